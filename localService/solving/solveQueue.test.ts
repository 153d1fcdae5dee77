import Database from 'better-sqlite3';
import { beforeEach, expect, test, vi } from 'vitest';
import type { StreetProblem } from '../../solver/street';
import { startSolveQueue } from './solveQueue';
import { solveStreet } from './solveStreet';
import { openSolves, type Solves } from './solves';

/** Solves that end when the test says so. */
type Run = { name: string; progress: (value: number) => void; end: () => void; fail: () => void; isStopped: boolean };
const runs: Run[] = [];
vi.mock('./solveStreet', () => ({ solveStreet: vi.fn() }));

let solves: Solves;
beforeEach(() => {
  runs.length = 0;
  solves = openSolves(new Database(':memory:'));
  vi.mocked(solveStreet).mockImplementation(({ board }, { signal, tellProgress }) => {
    return new Promise((resolve, reject) => {
      const run: Run = {
        name: board[0]!,
        progress: tellProgress!,
        end: () => resolve({ artifact: Buffer.from('zipped'), artifactBytes: 6 }),
        fail: () => reject(new Error('no memory')),
        isStopped: false,
      };
      runs.push(run);
      signal!.addEventListener('abort', () => {
        run.isStopped = true;
        reject(signal!.reason);
      });
    });
  });
});

const problem = (name: string) => ({ board: [name] }) as StreetProblem;
const begun = () => runs.map(({ name }) => name).join(' ');

test('one solve at a time, what a player waits for first, and each only once', async () => {
  const queue = startSolveQueue(solves);
  queue.request(problem('a'), false);
  const b = queue.request(problem('b'), false);
  queue.request(problem('b'), false);
  runs[0]!.progress(0.6);
  const c = queue.request(problem('c'), true);
  expect([begun(), runs[0]!.isStopped, queue.stateOf(c)!.status]).toEqual(['a', false, 'queued']);
  runs[0]!.end();
  await vi.waitFor(() => expect(begun()).toBe('a c'));
  runs[1]!.end();
  expect(await queue.finished(c)).toMatchObject({ status: 'ready', progress: 1 });
  await vi.waitFor(() => expect(begun()).toBe('a c b'));
  runs[2]!.end();
  await queue.finished(b);
  queue.request(problem('b'), true);
  expect(begun()).toBe('a c b');
});

test('a solve that has just begun makes way for a player, and one at the end of the service waits for the next start', async () => {
  const queue = startSolveQueue(solves);
  const a = queue.request(problem('a'), false);
  queue.request(problem('b'), true);
  await vi.waitFor(() => expect(begun()).toBe('a b'));
  runs[1]!.end();
  await vi.waitFor(() => expect(begun()).toBe('a b a'));
  await queue.stop();
  const next = startSolveQueue(solves);
  expect([begun(), next.stateOf(a)!.status]).toEqual(['a b a a', 'running']);
});

test('a solve that fails says so, and is tried again when somebody asks again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const queue = startSolveQueue(solves);
  const key = queue.request(problem('a'), true);
  runs[0]!.fail();
  expect(await queue.finished(key)).toMatchObject({ status: 'failed', error: { message: 'The solve failed.' } });
  queue.request(problem('a'), true);
  expect(begun()).toBe('a a');
});
