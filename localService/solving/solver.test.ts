import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { gunzipSync } from 'node:zlib';
import { afterEach, expect, test, vi } from 'vitest';
import { crewOfOne } from '../../solver/crew';
import { planStreet, solvePlan } from '../../solver/solve';
import type { StreetArtifact, StreetProblem } from '../../solver/street';
import { writeStreet } from '../../solver/writeStreet';
import { openSolver } from './solver';

vi.mock('node:child_process', async importOriginal => {
  const original = await importOriginal<typeof import('node:child_process')>();
  return { ...original, fork: vi.fn(original.fork) };
});
const processes = () => vi.mocked(fork).mock.results.map(({ value }) => value as ChildProcess);

const solver = openSolver();
afterEach(() => {
  solver.end();
  vi.mocked(fork).mockClear();
});

const bets = { oop: { bets: [66], raisePcts: [] }, ip: { bets: [66], raisePcts: [] } };
const problem: StreetProblem = {
  board: ['Kd', '9h', '5c', '2d'],
  positions: { oop: 'BB', ip: 'BTN' },
  profile: 'srp',
  potChips: 100,
  stackChips: 300,
  ranges: {
    oop: ['AcKc', 'QhQs', '7c8c', 'JdJh', 'AhTh'].map(combo => [combo, 1]),
    ip: ['AdAh', 'KsQs', 'ThJh', '8d8h', '5s6s'].map(combo => [combo, 1]),
  },
  betSizes: { flop: bets, turn: bets, river: bets },
};
const read = ({ artifact }: { artifact: Uint8Array }): StreetArtifact => JSON.parse(gunzipSync(artifact).toString());
const boardOf = (solve: { artifact: Uint8Array }) => read(solve).viewer.board;

test('one process solves street after street, as one thread alone would, and ends at once when it is stopped', async () => {
  const solved = read(await solver.solve(problem, { solveKey: 'turn' }));
  const plan = planStreet(problem);
  const run = { solveKey: 'turn', elapsedMs: solved.metadata.elapsed_ms };
  expect(solved).toEqual(writeStreet(plan, solvePlan(plan, crewOfOne(plan.byteLength)), run));
  const river = { ...problem, board: [...problem.board, 'Ts'] };
  expect(boardOf(await solver.solve(river, { solveKey: 'river' }))).toEqual(river.board);
  expect(processes()).toHaveLength(1);

  const abort = new AbortController();
  const options = { solveKey: 'key', signal: abort.signal };
  const stopped = solver.solve(problem, options);
  const ended = once(processes()[0]!, 'exit');
  abort.abort(new Error('Somebody waits for another one'));
  await expect(stopped).rejects.toThrow('Somebody waits for another one');
  expect(await ended).toEqual([null, 'SIGKILL']);
  await expect(solver.solve(problem, options)).rejects.toThrow('Somebody waits for another one');
  expect(processes()).toHaveLength(1);

  expect(boardOf(await solver.solve(river, { solveKey: 'river' }))).toEqual(river.board);
  expect(processes()).toHaveLength(2);
});

test('a solve whose process or thread dies has failed, and the next one has a new process', async () => {
  const killed = solver.solve(problem, { solveKey: 'key' });
  processes()[0]!.kill('SIGKILL');
  await expect(killed).rejects.toThrow('The solver has ended');

  const unwritable = 1n as unknown as string; // its thread fails at the end, where it writes the solve
  await expect(solver.solve(problem, { solveKey: unwritable })).rejects.toThrow('BigInt');
  expect(boardOf(await solver.solve(problem, { solveKey: 'key' }))).toEqual(problem.board);
  expect(processes()).toHaveLength(3);
});

test('a solver that waits for work ends with the service', async () => {
  solver.prepare();
  const waiting = processes()[0]!;
  waiting.disconnect();
  expect(await once(waiting, 'exit')).toEqual([null, 'SIGKILL']);
});
