/*
 * Runs the replay of a live hand on fake timers and checks which script index is shown at which
 * millisecond. The small builders make scripts that go through show, and the index is then read
 * back from the replay store. The key of the last shown hand is kept by the module and outlives a
 * test, so a hand that is meant to be new needs an id that the test before it did not use.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { boardOf } from '../../../handHistory/board';
import type { DrillHand } from '../drillTable';
import { createLiveHandReplay } from './liveHandReplay';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

type Entry = NonNullable<DrillHand['actionScript']>[number];
const street = (name: 'preflop' | 'flop' | 'turn'): Entry => ({ isNewStreet: true, street: name });
const does = (type: string, _meta?: Entry['_meta']): Entry => ({
  street: 'flop',
  playerIndex: 0,
  action: { type, chips: 100, chipsAfter: 100 },
  ...(_meta && { _meta }),
});
/**
 * The tail is index 2. From index 0 the flop takes 500 ms and the check 550 ms.
 */
const dealt = [street('preflop'), street('flop'), does('check')];
const optimistic = does('bet', { clientActionId: 'act_1', optimistic: true });
/**
 * It has the id of the optimistic bet but not its flag, as when the service has answered.
 */
const confirmed = does('bet', { clientActionId: 'act_1' });

test('the own action lies there at once, the answer comes step by step, and what is taken back is gone', () => {
  const { replay, show, isAtTail } = createLiveHandReplay();
  const shown = () => replay.getState().currentActionIndex;
  const hand = (...more: Entry[]): DrillHand => ({ _id: 'steps', actionScript: [...dealt, ...more] });
  show(hand());
  expect(shown()).toBe(0);
  vi.advanceTimersByTime(500 + 550);
  expect([shown(), isAtTail()]).toEqual([2, true]);
  show(hand(optimistic));
  expect(shown()).toBe(3);
  // The script shrinks from four entries to three, so the replay jumps back to the new tail at
  // once.
  show(hand());
  expect([shown(), isAtTail()]).toEqual([2, true]);

  show(hand(optimistic));
  show(hand(confirmed, does('call'), street('turn'), does('bet')));
  // The confirmed bet takes index 3, which is already shown, so the wait begins with the call: 700
  // ms, then 500 for the turn and 850 for the bet. Each pair stops 1 ms before a step and then on
  // it.
  const places = [699, 1, 499, 1, 849, 1].map(ms => {
    vi.advanceTimersByTime(ms);
    return shown();
  });
  expect(places).toEqual([3, 4, 4, 5, 5, 6]);
});

test.each<[string, DrillHand, before: DrillHand | null, shown: number]>([
  ['a new hand begins with its cards', { _id: 'new', actionScript: dealt }, null, 0],
  ['who comes back to a hand has seen it', { _id: 'same', actionScript: dealt }, { _id: 'same', actionScript: [] }, 2],
  ['who has acted in it, too', { _id: 'other', actionScript: [...dealt, confirmed] }, null, 3],
  [
    'a hand without ids is known by its cards',
    { board: boardOf(['2c', '7d', 'Ks']), actionScript: dealt },
    { board: boardOf(['2c', '7d', 'Ks']), actionScript: [] },
    2,
  ],
  ['one without cards is always new', { actionScript: dealt }, { actionScript: [] }, 0],
])('%s', (_name, hand, before, shown) => {
  // Another replay shows the earlier hand, so only the key kept by the module can tell the second
  // one that it is known.
  if (before) createLiveHandReplay().show(before);
  const { replay, show } = createLiveHandReplay();
  show(hand);
  expect(replay.getState().currentActionIndex).toBe(shown);
});

test('a reveal that has got stuck is brought to its end', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { replay, show, isAtTail } = createLiveHandReplay();
  show({ _id: 'stuck', actionScript: dealt });
  vi.advanceTimersByTime(2000);
  replay.getState().setCurrentActionIndex(0); // no timer waits any more
  // Setting the index arms the guard anew with 500 + 550 + 1500 = 2550 ms, and this stops at 2549.
  vi.advanceTimersByTime(500 + 550 + 1499);
  expect(isAtTail()).toBe(false);
  vi.advanceTimersByTime(1);
  expect([isAtTail(), warn.mock.calls.length]).toEqual([true, 1]);
});

test('while something lies over the table it stands still, and then goes on where it was', () => {
  const { replay, show, pause } = createLiveHandReplay();
  const shown = () => replay.getState().currentActionIndex;
  show({ _id: 'covered', actionScript: dealt });
  const goOn = pause();
  show({ _id: 'covered', actionScript: [...dealt, does('bet')] });
  vi.advanceTimersByTime(60_000);
  expect(shown()).toBe(0);
  goOn();
  // The wait that the pause cut off starts again in full.
  vi.advanceTimersByTime(500);
  expect(shown()).toBe(1);
});
