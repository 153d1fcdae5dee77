import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import { tableAppearanceStore } from '../../interface/table/appearance/tableAppearanceStore';
import { ActionHistoryList } from '../../interface/table/history/ActionHistoryList';
import { PokerTable } from '../../interface/table/PokerTable';
import { startAutoplay } from '../../interface/table/replay/autoplay';
import { replayStore, useReplay } from '../../interface/table/replay/replayStore';
import '../../interface/app/look/fonts';
import './gallery.css';
import { galleryHands } from './hands';

const STATS = {
  vpip_pct: 41.2,
  pfr_pct: 9.4,
  three_bet_pct: 6.1,
  cbet_flop_pct: 52,
  fold_to_cbet_pct: 38.5,
  wtsd_pct: null,
  aggression_factor: 1.4,
  bb_per_100: -12.3,
};
const platform = { isMac: false };
const vov = {
  isVovEnabled: async () => true,
  getPlayerStatsBatch: async (names: string[]) =>
    names.map((name, index) => ({ ...STATS, player_name: name, total_hands: 15 + 40 * index })),
};
const db = { getPreference: async () => null, setPreference: async () => {} };
Object.assign(window, { ostelvan: { platform, vov, db }, tableAppearanceStore, replayStore });

const wanted = new URLSearchParams(location.search);
const hands = galleryHands();
replayStore.getState().initializeWithHand(hands[Number(wanted.get('hand') ?? 2)]!, hands);
startAutoplay();

/** The table as wide as the window, with all controls. `?hand=0` has two players, `?upright` stands it up. */
function TableGallery() {
  const currentActionIndex = useReplay(replay => replay.currentActionIndex);
  return (
    <main className="h-full overflow-y-auto p-4">
      <PokerTable forceVertical={wanted.has('upright')} />
      {wanted.has('list') && (
        <div className="mx-auto max-w-sm">
          <ActionHistoryList
            currentActionIndex={currentActionIndex}
            onActionSelect={replayStore.getState().setCurrentActionIndex}
          />
        </div>
      )}
    </main>
  );
}

createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <TableThemeProvider>
      <TableGallery />
    </TableThemeProvider>
  </MotionConfig>,
);
