/*
 * Follows one player through a drill and checks that the next spot is dealt early, and that a slow
 * one is kept for him. The dealer is a mock whose promises the test settles by hand, and fake
 * timers replace the waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SPOT_IN_WORK } from '../../drills/drillSpot';
import type { SolveQueue } from '../solving/solveQueue';
import type { Boards } from './boards';
import type { Dealer, DealtSpot } from './dealing';
import { createNextSpots } from './nextSpots';
import { startSolvingAhead } from './solvingAhead';
import { readWish } from './wishes';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a spot is dealt while the player has the last one, and one that takes long is told and kept for him', async () => {
  // Holds one resolver for each call of the dealer, so ends[1] finishes the second deal.
  const ends: ((spot: DealtSpot | null) => void)[] = [];
  const deal = vi.fn<Dealer>(() => new Promise(resolve => ends.push(resolve)));
  const spotOn = (boardSig: string) => ({ spot: { _id: boardSig, boardSig } }) as DealtSpot;
  const boards = { ready: () => [], solveOne: async () => null } as unknown as Boards;
  const ahead = startSolvingAhead({ boards, queue: {} as SolveQueue });
  const nextSpot = createNextSpots({ deal, ahead });
  const ask = (excludeBoards: string) =>
    nextSpot('anna', readWish(new URLSearchParams({ concept: 'double-barrel', excludeBoards })));

  const asked = ask('');
  // Longer than the 2000 ms after which a waiting player is told that his spot is in work.
  await vi.advanceTimersByTimeAsync(5000);
  expect(await asked).toBe(SPOT_IN_WORK);
  const askedAgain = ask('');
  ends[0]!(spotOn('first'));
  expect(await askedAgain).toEqual(spotOn('first'));

  // Two deals for three events: asking again took over the first deal, and handing out its spot
  // began the second, which excludes that board.
  expect(deal.mock.calls.map(([{ excluded }]) => excluded)).toEqual([[], ['first']]);
  ends[1]!(spotOn('second'));
  expect(await ask('first')).toEqual(spotOn('second'));
  ends[2]!(null); // nothing was left for him just then
  const third = ask('first,second');
  // Lets the pending promises run. The null has to arrive before the fourth deal starts and
  // ends[3] exists.
  await vi.advanceTimersByTimeAsync(0);
  ends[3]!(spotOn('third'));
  expect(await third).toEqual(spotOn('third'));
  ahead.stop();
});
