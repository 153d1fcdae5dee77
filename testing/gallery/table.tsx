import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import { replayStore } from '../../interface/replay/replayStore';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import { tableAppearanceStore } from '../../interface/table/appearance/tableAppearanceStore';
import { PokerTable } from '../../interface/table/PokerTable';
import '../../interface/look/fonts';
import './gallery.css';
import { HandDrawer } from './HandDrawer';
import { galleryHands } from './hands';
import { TablePieces } from './TablePieces';
import { tableBridge } from './tableBridge';

// The stores are for the console: any moment and any look can be set there.
Object.assign(window, { ostelvan: tableBridge, replayStore, tableAppearanceStore });

const wanted = new URLSearchParams(location.search);
const hands = galleryHands();
/** Elsewhere the screen with the list of hands does this. */
const loadHand = (place: number) => replayStore.getState().initializeWithHand(hands[place]!, hands);
if (!wanted.has('empty')) {
  loadHand(Number(wanted.get('hand') ?? 2));
  replayStore.subscribe((now, before) => {
    if (now.currentHandIndex !== before.currentHandIndex) loadHand(now.currentHandIndex);
  });
}

/** The table as wide as the window. `?hand=0` begins with two players, `?upright` stands the table up, `?empty` clears it, `?alone` leaves out the rest. */
function TableGallery() {
  return (
    <main className="h-full overflow-y-auto p-4">
      <PokerTable forceVertical={wanted.has('upright')} />
      {!wanted.has('empty') && !wanted.has('alone') && (
        <>
          <HandDrawer hand={hands[0]!} />
          <TablePieces />
        </>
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
