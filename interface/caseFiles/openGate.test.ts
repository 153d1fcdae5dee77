/*
 * Drives the gate through scripted answers of a fake bridge and checks the views it shows. `pass`
 * queues the answers, opens the gate, enables analysis where that is offered, and returns every
 * view along with the number of runs nobody asked for. The table covers how a gate can end; the
 * last test covers progress and closing.
 */
import { expect, test, vi } from 'vitest';
import type { BulkClassification, VovStatus } from '../../bridge/requests';
import { givePageBridge } from '../../testing/pageBridge';
import { type GateView, openGate } from './openGate';

// The gate keeps its finished bar up for 800 ms; with fake timers no test waits for that.
vi.useFakeTimers();

const status = (status: Partial<VovStatus>): VovStatus => ({
  enabled: true,
  total: 50,
  classified: 0,
  pending: 0,
  ...status,
});
/**
 * Used twice in a row for a first run: the opening check takes one answer, and `enable` takes the
 * next to count the waiting hands. The third answer is read after the run.
 */
const OFF = status({ enabled: false, total: 0 });

/** Opens a gate whose questions get these answers one after the other, and presses "Enable Analysis" when it offers that. */
async function pass(statuses: VovStatus[], runs: (BulkClassification | Error)[]) {
  const shown: GateView[] = [];
  const bridge = givePageBridge({
    vov: {
      // Answers are used up in order, so a row must list one for each time the gate asks.
      getGateStatus: async () => statuses.shift()!,
      enableVov: async () => {
        // Sent before the run answers, so it reaches the gate while its bar is showing.
        bridge.send('vov:classification-progress', { processed: 7, total: 50 });
        const run = runs.shift()!;
        if (run instanceof Error) throw run;
        return run;
      },
      onClassificationProgress: listener => subscribe('vov:classification-progress', listener),
      onClassificationComplete: listener => subscribe('vov:classification-complete', listener),
    },
  });
  // Assigned after the bridge is built, which works because the listeners above call it only
  // later, once a gate subscribes.
  const subscribe = window.ostelvan.on;
  // Failing runs are expected here, and their errors would clutter the output.
  vi.spyOn(console, 'error').mockReturnValue();
  const gate = openGate(view => shown.push(view));
  await vi.runAllTimersAsync();
  if (shown.at(-1)?.state === 'disabled') {
    void gate.enable();
    await vi.runAllTimersAsync();
  }
  gate.close();
  return { shown, runsLeft: runs.length };
}

const FAILED = 'Classification did not complete. Try restarting the app.';

// Each row holds a name, the status answers, the run answers and the last view.
test.each<[string, VovStatus[], (BulkClassification | Error)[], GateView]>([
  ['classified hands open at once', [status({ classified: 50 })], [], { state: 'ready' }],
  ['no hands at all, too', [status({ total: 0 })], [], { state: 'ready' }],
  ['a run that was left is joined', [status({ pending: 50 })], [{ processed: 50, total: 50 }], { state: 'ready' }],
  [
    'a joined run that breaks says so',
    [status({ pending: 50 })],
    [new Error('gone')],
    { state: 'error', message: 'Classification failed unexpectedly.' },
  ],
  ['a first run', [OFF, OFF, status({ classified: 50 })], [{ processed: 50, total: 50 }], { state: 'ready' }],
  [
    'a hand that comes in during the run spoils nothing, and is classified behind the screen',
    [OFF, OFF, status({ classified: 50, pending: 1 })],
    [
      { processed: 50, total: 50 },
      { processed: 1, total: 1 },
    ],
    { state: 'ready' },
  ],
  [
    'a run that did nothing has failed',
    [OFF, OFF, status({ pending: 50 })],
    [{ processed: 0, total: 0 }],
    { state: 'error', message: FAILED },
  ],
  [
    'the main process says what is wrong',
    [OFF, OFF],
    [{ processed: 0, total: 0, error: 'Database not initialized' }],
    { state: 'error', message: 'Database not initialized' },
  ],
])('%s', async (_name, statuses, runs, last) => {
  const { shown, runsLeft } = await pass(statuses, runs);
  expect(shown.at(-1)).toEqual(last);
  // Proves that the second run behind the open screen was really started, which the views alone
  // don't show.
  expect(runsLeft).toBe(0);
});

test('the bar follows the run, and nothing is shown once the gate is closed', async () => {
  const { shown } = await pass([OFF, OFF, status({ classified: 50 })], [{ processed: 50, total: 50 }]);
  expect(shown).toContainEqual({ state: 'enabling', processed: 7, total: 50 });

  givePageBridge({ vov: { getGateStatus: async () => OFF } });
  const show = vi.fn();
  // Closed before the first status arrives, so the answer must be dropped silently.
  openGate(show).close();
  await vi.runAllTimersAsync();
  expect(show).not.toHaveBeenCalled();
});
