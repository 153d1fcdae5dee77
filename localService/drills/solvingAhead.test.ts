/*
 * Checks when boards are solved for a drill and when that work is withdrawn, with solves that stay
 * pending until a test settles them. `drill` sends a wish through `follow` and `goOn`, the worker
 * waits on the fake `solveOne`, and `finish` or the fake `withdraw` settles the newest solve.
 * Advancing the fake timers also lets the waiting worker resume.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK } from '../solving/solves';
import type { Boards, SolvedBoard } from './boards';
import { startSolvingAhead } from './solvingAhead';
import { readWish } from './wishes';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const FLOP: SolvedBoard = { board: ['Ks', '7h', '2d'], codes: [], solveKeys: ['k'] };

/** Solves that end when the test says so. */
function startDrilling() {
  const ready: SolvedBoard[] = [];
  const ends: ((solved: SolvedBoard | null) => void)[] = [];
  const solveOne = vi.fn((_place, _fits, _rank, tellKey: (key: string) => void) => {
    tellKey(`solve ${ends.length}`);
    return new Promise<SolvedBoard | null>(resolve => ends.push(resolve));
  });
  // A drill is ended before the next one starts its solve, so the newest solve is still the old
  // drill's.
  const withdraw = vi.fn(() => ends.at(-1)!(null));
  const boards = { ready: () => ready, solveOne } as unknown as Boards;
  const ahead = startSolvingAhead({ boards, queue: { withdraw } as unknown as SolveQueue });
  const drill = (concept: string) => {
    ahead.goOn(ahead.follow('anna', readWish(new URLSearchParams({ concept }))));
  };
  const finish = async () => {
    // The board must be there before the solve settles, since the worker counts `ready` again as
    // soon as it resumes.
    ready.push(FLOP);
    ends.at(-1)!(FLOP);
    await vi.advanceTimersByTimeAsync(0);
  };
  return { ahead, drill, finish, solveOne, withdraw };
}

test('boards are solved one after the other, behind all else, until there are enough', async () => {
  const { drill, finish, solveOne } = startDrilling();
  drill('double-barrel');
  drill('double-barrel');
  expect(solveOne).toHaveBeenCalledTimes(1);
  expect(solveOne.mock.calls[0]).toMatchObject([{ line: 'SRP BTN BB', before: ['XBC'] }, {}, RANK.ahead, {}]);
  // The first seven each lead to another solve; after the eighth, `ready` counts 8 and the worker
  // returns.
  for (let i = 0; i < 8; i++) await finish();
  expect(solveOne).toHaveBeenCalledTimes(8);
});

test('what is being solved for a drill ends with it: by another drill, by a long silence, by the end of the service', async () => {
  const { ahead, drill, solveOne, withdraw } = startDrilling();
  drill('double-barrel');
  drill('cbet-oop');
  await vi.advanceTimersByTimeAsync(0);
  expect([withdraw.mock.calls, solveOne.mock.calls.length]).toEqual([[['solve 0']], 2]);
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(withdraw).toHaveBeenLastCalledWith('solve 1');
  // The silence has ended the drill, so the same wish begins a new one with `solve 2`, which
  // `stop` withdraws.
  drill('cbet-oop');
  ahead.stop();
  await vi.advanceTimersByTimeAsync(0);
  expect([withdraw.mock.calls.length, solveOne.mock.calls.length]).toEqual([3, 3]);
});
