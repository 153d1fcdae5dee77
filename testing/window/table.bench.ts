/*
 * Times how long the poker table takes to redraw after a replay step, and reports it beside the
 * cost of a bare layout of the same page. The built gallery shows the scene, measureSteps runs
 * inside that page and hands back two averages in milliseconds, and the gallery closes even when
 * measuring throws.
 */
import type { replayStore as Store } from '../../interface/replay/replayStore';
import { reportBench } from '../benchmark';
import { openGallery } from '../gallery/openGallery';

/** What the page does for one step of a replay with nine players, beside laying the same page out anew. */
const STEPS = 1000;

const gallery = await openGallery({ isBuilt: true });
try {
  await gallery.page.setViewport({ width: 1280, height: 900 });
  await gallery.open('table/PokerTable');
  const { stepMs, layoutMs } = await gallery.page.evaluate(measureSteps, STEPS);
  reportBench(`${STEPS} steps through a hand of nine players`, {
    value: stepMs,
    floor: layoutMs,
    unit: 'ms a step',
    floorName: 'a new layout of the page',
  });
} finally {
  await gallery.close();
}

/** Runs in the page. */
async function measureSteps(steps: number) {
  const { replayStore } = window as unknown as { replayStore: typeof Store };
  const length = replayStore.getState().hand!.actionScript!.length;
  let stepMs = 0;
  for (let step = 0; step < steps; step++) {
    await new Promise(requestAnimationFrame);
    // The clock starts after the frame has come, so the idle time between frames isn't counted.
    const startedMs = performance.now();
    replayStore.setState({ currentActionIndex: step % length });
    await null; // React draws before anything that waits
    await null;
    document.body.getBoundingClientRect();
    stepMs += performance.now() - startedMs;
  }

  const LAYOUTS = 100;
  const startedMs = performance.now();
  for (let layout = 0; layout < LAYOUTS; layout++) {
    // The inline size changes on each round; with untouched styles the read below could be
    // answered from the layout already made.
    document.body.style.fontSize = layout % 2 === 0 ? '16px' : '';
    document.body.getBoundingClientRect();
  }
  return { stepMs: stepMs / steps, layoutMs: (performance.now() - startedMs) / LAYOUTS };
}
