import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { expect, test, vi } from 'vitest';
import type { StreetProblem } from '../../solver/street';
import { solveStreet } from './solveStreet';

vi.mock('node:child_process', async importOriginal => {
  const original = await importOriginal<typeof import('node:child_process')>();
  return { ...original, fork: vi.fn(original.fork) };
});

test('a solve that is stopped ends its process at once, and one that is stopped before it begins has none', async () => {
  const abort = new AbortController();
  const options = { solveKey: 'key', signal: abort.signal };
  const solve = solveStreet({ board: ['Ks', '7d', '2c'] } as StreetProblem, options);
  const solver = vi.mocked(fork).mock.results[0]!.value as ChildProcess;
  const ended = once(solver, 'exit');
  abort.abort(new Error('Somebody waits for another one'));
  await expect(solve).rejects.toThrow('Somebody waits for another one');
  expect(await ended).toEqual([null, 'SIGKILL']);

  await expect(solveStreet({} as StreetProblem, options)).rejects.toThrow('Somebody waits for another one');
  expect(fork).toHaveBeenCalledTimes(1);
});
