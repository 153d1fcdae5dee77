/*
 * Drives the queue with a solver whose runs report progress, end or fail only when a test says so.
 * Runs are recorded in the order in which they start, so a name that appears twice was begun anew.
 * The solves are kept in a fresh in-memory database for each test, and a second queue over the
 * same solves plays the part of a restart.
 */
import Database from 'better-sqlite3';
import { beforeEach, expect, test, vi } from 'vitest';
import type { StreetProblem } from '../../solver/street';
import { updateTables } from '../tables/updateTables';
import { startSolveQueue } from './solveQueue';
import type { Solver } from './solver';
import { openSolves, RANK, type Solves } from './solves';

/** Solves that end when the test says so. */
type Run = { name: string; progress: (value: number) => void; end: () => void; fail: () => void; isStopped: boolean };
const runs: Run[] = [];
const solver: Solver = {
  solve: ({ board }, { signal, tellProgress }) =>
    new Promise((resolve, reject) => {
      // `problem` fills the board with the test's name, so the first card identifies the run.
      const run: Run = {
        name: board[0]!,
        progress: tellProgress!,
        end: () => resolve({ artifact: Buffer.from('zipped'), artifactBytes: 6 }),
        fail: () => reject(new Error('no memory')),
        isStopped: false,
      };
      runs.push(run);
      // The queue looks at the signal, not at the error, to tell a stopped solve from a failed
      // one. Without this rejection it would wait for the stopped run forever.
      signal!.addEventListener('abort', () => {
        run.isStopped = true;
        reject(signal!.reason);
      });
    }),
  prepare: vi.fn(),
  end: vi.fn(),
};

let solves: Solves;
beforeEach(() => {
  // Emptied in place, since the solver above keeps writing to this same array.
  runs.length = 0;
  const state = new Database(':memory:');
  updateTables(state);
  solves = openSolves(state);
});

/**
 * Name and number of cards are all that the key depends on here. Three cards make a flop, and more
 * than three make a solve that the queue counts as quick.
 */
const problem = (name: string, cards = 3) => ({ board: Array(cards).fill(name) }) as StreetProblem;
const begun = () => runs.map(({ name }) => name).join(' ');

test('one solve at a time, what a player waits for first, and each only once', async () => {
  const queue = startSolveQueue(solves, solver);
  // An idle queue calls the solver before `request` returns, so `runs[0]` is there without
  // waiting.
  queue.request(problem('a'), RANK.studied);
  const b = queue.request(problem('b'), RANK.studied);
  queue.request(problem('b'), RANK.studied);
  // Past the mark of 0.5 a solve is no longer stopped, so c has to wait although its rank is
  // higher.
  runs[0]!.progress(0.6);
  const c = queue.request(problem('c'), RANK.watched);
  expect([begun(), runs[0]!.isStopped, queue.stateOf(c)!.status]).toEqual(['a', false, 'queued']);
  runs[0]!.end();
  await vi.waitFor(() => expect(begun()).toBe('a c'));
  runs[1]!.end();
  expect(await queue.finished(c)).toMatchObject({ status: 'ready', progress: 1 });
  await vi.waitFor(() => expect(begun()).toBe('a c b'));
  runs[2]!.end();
  await queue.finished(b);
  // A solve that is ready is answered from the store, and no run is added.
  queue.request(problem('b'), RANK.watched);
  expect(begun()).toBe('a c b');
});

test('a solve that has just begun makes way for a player, and one at the end of the service waits for the next start', async () => {
  const queue = startSolveQueue(solves, solver);
  const a = queue.request(problem('a'), RANK.studied);
  // The first solve is still at 0, so it is aborted but stays queued. It begins from the start
  // once b is done.
  queue.request(problem('b'), RANK.watched);
  await vi.waitFor(() => expect(begun()).toBe('a b'));
  runs[1]!.end();
  await vi.waitFor(() => expect(begun()).toBe('a b a'));
  // Stopping aborts the run without marking it as failed, so the next queue finds it waiting and
  // begins it as soon as it is created.
  await queue.stop();
  const next = startSolveQueue(solves, solver);
  expect([begun(), next.stateOf(a)!.status]).toEqual(['a b a a', 'running']);
});

test('a turn makes way for nobody, since it is there sooner than another process', () => {
  const queue = startSolveQueue(solves, solver);
  // Rank and progress alone would let b interrupt this one; only the fourth card prevents it.
  queue.request(problem('a', 4), RANK.ahead);
  queue.request(problem('b'), RANK.watched);
  expect([begun(), runs[0]!.isStopped]).toEqual(['a', false]);
});

test('a solve that fails says so, and is tried again when somebody asks again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const queue = startSolveQueue(solves, solver);
  const key = queue.request(problem('a'), RANK.watched);
  runs[0]!.fail();
  expect(await queue.finished(key)).toMatchObject({ status: 'failed', error: { message: 'The solve failed.' } });
  // Only a ready solve is answered without work, so a failed one is queued again under the same
  // key.
  queue.request(problem('a'), RANK.watched);
  expect(begun()).toBe('a a');
});

test('what is solved ahead waits behind all else, also after a restart', async () => {
  const before = startSolveQueue(solves, solver);
  before.request(problem('a'), RANK.watched);
  before.request(problem('b'), RANK.ahead);
  before.request(problem('c'), RANK.studied);
  before.request(problem('d'), RANK.watched);
  await before.stop();
  const queue = startSolveQueue(solves, solver);
  // Rank decides first: a and d are watched, c is studied, and b, solved ahead, comes last
  // although it was asked for before c and d.
  for (const expected of ['a a', 'a a d', 'a a d c']) {
    await vi.waitFor(() => expect(begun()).toBe(expected));
    runs.at(-1)!.end();
  }
  await vi.waitFor(() => expect(begun()).toBe('a a d c b'));
  // Studied outranks ahead, and b has made no progress yet, so it makes way.
  queue.request(problem('e'), RANK.studied);
  await vi.waitFor(() => expect(begun()).toBe('a a d c b e'));
});

test('a solve is withdrawn when the last one who asked for it no longer needs it', async () => {
  const queue = startSolveQueue(solves, solver);
  const running = queue.request(problem('a'), RANK.studied);
  const waiting = queue.request(problem('b'), RANK.ahead);
  // Asked for twice, so the single withdrawal below leaves one request and the solve still runs.
  const shared = queue.request(problem('c'), RANK.ahead);
  queue.request(problem('c'), RANK.ahead);
  // The listeners have to be there before the withdrawals, which tell them of the end at once.
  const ends = Promise.all([running, waiting].map(queue.finished));
  for (const key of [running, waiting, shared]) queue.withdraw(key);
  expect(await ends).toMatchObject(Array(2).fill({ status: 'failed', error: { code: 'SOLVE_WITHDRAWN' } }));
  await vi.waitFor(() => expect(begun()).toBe('a c'));
  expect(runs[0]!.isStopped).toBe(true);

  runs[1]!.end();
  expect(await queue.finished(shared)).toMatchObject({ status: 'ready' });
  // Withdrawing touches only what is still queued or running, so a finished solve stays ready.
  queue.withdraw(shared);
  expect(queue.stateOf(shared)!.status).toBe('ready');
  queue.request(problem('a'), RANK.ahead);
  expect([begun(), queue.stateOf(running)!.status]).toEqual(['a c a', 'running']);
});
