/*
 * Checks the pricing of old answers, which runs in the background on timers: that it can be
 * stopped and taken up again, that it replaces a verdict the solve contradicts, and that errors
 * don't bring the service down. The answers wait in the table old_prices, and fake timers move the
 * work along. A real database in memory shows what was stored at each point.
 */
import Database from 'better-sqlite3';
import { afterEach, expect, test, vi } from 'vitest';
import type { DrillAttempt, DrillSpot } from '../../bridge/service';
import { updateTables } from '../tables/updateTables';
import { openDrillStorage } from './drillStorage';
import { startPricingAnew } from './pricingAnew';

afterEach(() => void vi.useRealTimers());

/** Its solve says what the answers cost. */
const SOLVED: Partial<DrillSpot> = {
  potBB: 5.5,
  stackBB: 98,
  comboStrategy: {
    topActions: [
      { action: 'check', freq: 77, lossBb: 0 },
      { action: 'bet 18', freq: 23, lossBb: 0 },
      { action: 'all-in', freq: 0, lossBb: 5 },
    ],
  },
};
/** The stack is worth nearly as much as the solver's bet, and no size of his. */
const CHEAP_STACK: Partial<DrillSpot> = {
  ...SOLVED,
  comboStrategy: {
    topActions: [
      { action: 'bet 18', freq: 100, lossBb: 0 },
      { action: 'all-in', freq: 0, lossBb: 0.04 },
    ],
  },
};

test('old answers get their price over several starts, and a new verdict where it contradicts the one that was read', async () => {
  vi.useFakeTimers();
  const state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', '')");
  const storage = openDrillStorage(state);
  const answer = (
    spotId: string,
    selectedAction: string,
    selectedSizeBB: number | null,
    read: Partial<DrillAttempt>,
  ) => {
    // The stored facts hold no strategy, so a price can only come from the study.
    storage.addSpot('anna', { facts: { _id: spotId, street: 'FLOP' }, solveKeys: ['solve'] });
    const { _id } = storage.addAttempt('anna', {
      ...{ spotId, selectedAction, selectedSizeBB, createdAt: 1, concept: 'cbet-ip', sessionId: '', lossBb: 0.05 },
      ...read,
    } as DrillAttempt);
    // Puts the answer on the list of those that still need a price.
    state.prepare('INSERT INTO old_prices VALUES (?)').run(_id);
  };
  answer('stack', 'Bet 980', 98, { result: 'correct', resultBanner: 'Correct!', sizingResult: 'correct' });
  answer('gone', 'Bet 980', 98, { result: 'acceptable', resultBanner: 'In the Mix' });
  answer('all-in', 'Bet 980', 98, { result: 'acceptable', resultBanner: 'In the Mix' });
  answer('bet', 'Bet 18', 1.8, { result: 'correct', resultBanner: 'Correct!' });
  const study = async (facts: DrillSpot) => {
    // Stands for an answer whose solve can't be had any more.
    if (facts._id === 'gone') throw new Error('There is no such solve');
    return { spot: { ...facts, ...(facts._id === 'stack' ? CHEAP_STACK : SOLVED) }, analysis: null! };
  };
  const said = () =>
    ['stack', 'gone', 'all-in', 'bet'].map(spot => {
      const { resultBanner, result, lossBb } = storage.attemptAt(spot)!;
      return [resultBanner, result, lossBb];
    });

  const stop = startPricingAnew({ storage, study });
  await vi.advanceTimersByTimeAsync(5000);
  // The further 5000 ms after the stop must change nothing.
  stop();
  await vi.advanceTimersByTimeAsync(5000);
  // One answer was priced before the stop, the one added last: its loss went from 0.05 to 0 and
  // its verdict stayed. The others still show what they were stored with.
  expect(said()).toEqual([
    ['Correct!', 'correct', 0.05],
    ['In the Mix', 'acceptable', 0.05],
    ['In the Mix', 'acceptable', 0.05],
    ['Correct!', 'correct', 0],
  ]);

  vi.spyOn(console, 'error').mockImplementation(() => {});
  // A second start finds the rest of the list in the database and goes on from there.
  startPricingAnew({ storage, study });
  await vi.advanceTimersByTimeAsync(10_000);
  // The stack loses just 0.04 but is no choice of the solver, so "Correct!" becomes "In the Mix".
  // The other all-in loses 5 and turns incorrect. The one without a solve keeps its old verdict
  // and price.
  expect(said()).toEqual([
    ['In the Mix', 'acceptable', 0.04],
    ['In the Mix', 'acceptable', 0.05],
    ['Not Optimal', 'incorrect', 5],
    ['Correct!', 'correct', 0],
  ]);
  // The answer without a solve has left the list too, so it isn't tried again at each start.
  expect(storage.nextOldPrice()).toBeNull();
});

test('a disk that is full stops the pricing, not the service', async () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Fails at the first step, before any answer is read, so the study is never needed and may be
  // null.
  const nextOldPrice = vi.fn(() => {
    throw new Error('database or disk is full');
  });
  startPricingAnew({ storage: { nextOldPrice } as never, study: null! });
  await vi.advanceTimersByTimeAsync(60_000);
  // A minute passes without a second try: after such an error the work rests until the next start,
  // as the log says.
  expect(nextOldPrice).toHaveBeenCalledOnce();
  expect(log).toHaveBeenLastCalledWith(expect.stringContaining('until the next start'), expect.any(Error));
});
