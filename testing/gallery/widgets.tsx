/*
 * Starts the gallery page: it puts the bridge on `window`, waits for a solved hand, loads that
 * into the replay store and only then mounts the widgets.
 */
import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import type { ServiceHand } from '../../bridge/service';
import { replayStore } from '../../interface/replay/replayStore';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import '../../interface/look/fonts';
import './gallery.css';
import { tableBridge } from './tableBridge';
import { WidgetsGallery } from './WidgetsGallery';

Object.assign(window, { ostelvan: tableBridge });

const hand: ServiceHand = await (await fetch('/solved.json')).json();
const { analysis } = hand;
if (!analysis) throw new Error('The hand came without its analysis');
// This has to precede the render, so that widgets reading the store find the hand at their first
// draw.
replayStore.getState().initializeWithHand(hand, [hand], analysis);

createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <TableThemeProvider>
      <WidgetsGallery snapshot={analysis.snapshots.at(-1)!} />
    </TableThemeProvider>
  </MotionConfig>,
);
