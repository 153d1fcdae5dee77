/*
 * Renders the notes gallery against a small bridge with fixed answers. The bridge and the replay
 * store are filled first, and the render comes last. The store opens on the third hand, while the
 * gallery is given the first.
 */
import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import { HashRouter } from 'react-router';
import { replayStore } from '../../interface/replay/replayStore';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import '../../interface/look/fonts';
import './gallery.css';
import { galleryHands } from './hands';
import { NotesGallery } from './NotesGallery';

const answers = async () => null;
const bridge = {
  platform: { isMac: false },
  // Subscribing gives back a function to unsubscribe with, though no event is sent.
  on: () => () => {},
  db: { getPreference: answers, setPreference: answers, getAnalysis: answers },
  vov: {
    isVovEnabled: async () => false,
    // Only the name "Nobody" has no profile; others get one with just their name.
    getVillainProfileSummary: async (name: string) => (name === 'Nobody' ? null : { player_name: name }),
    getHeadToHeadResults: answers,
    // Rejects, so that the failing case can be seen too.
    getVillainPatternsContext: () => Promise.reject(new Error('No patterns here')),
  },
};
Object.assign(window, { ostelvan: bridge });
const hands = galleryHands();
replayStore.getState().initializeWithHand(hands[2]!, hands);

createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <HashRouter>
      <TableThemeProvider>
        <NotesGallery hand={hands[0]!} />
      </TableThemeProvider>
    </HashRouter>
  </MotionConfig>,
);
