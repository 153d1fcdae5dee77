/*
 * Plays through a damaged database whose move is blocked at first, with a mocked `ask` in the
 * player's place. The first answer puts the obstacle there, and the second removes it and tries
 * again.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import type { StartQuestion } from '../platform/startQuestion';
import { openHands } from './askForFiles';

for (const method of ['info', 'log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => {
  vi.useRealTimers();
  rmSync(folder, { recursive: true });
});

test('while another program holds the damaged file, nothing of it moves, and the player can try again', async () => {
  // The name of the file set aside holds the time, so the clock must stand still for `aside` to be
  // known beforehand.
  vi.useFakeTimers({ now: new Date('2027-01-01T12:00:00Z') });
  const path = join(folder, 'hands.db');
  const aside = 'hands-damaged-2027-01-01T12-00-00.db';
  writeFileSync(path, 'no database '.repeat(1000));
  const ask = vi
    .fn<(question: StartQuestion) => Promise<string>>()
    .mockImplementationOnce(async () => {
      // The write-ahead log has to move along with its database. Left behind, its hands would be
      // lost to the damaged file.
      writeFileSync(`${path}-wal`, 'the last hands');
      mkdirSync(join(folder, aside)); // holds it in its place, as programs do on Windows
      return 'new';
    })
    .mockImplementationOnce(async ({ choices }) => {
      // After the failed attempt both files must still have their old names, not just one of them.
      expect(readdirSync(folder).sort()).toEqual([aside, 'hands.db', 'hands.db-wal']);
      rmdirSync(join(folder, aside));
      return choices[0]!.value;
    });

  const { connection, database, failure } = await openHands(path, ask);
  expect(failure).toBeUndefined();
  // One question about the damage and one about the held file. After that the new database opens
  // without asking.
  expect(ask).toHaveBeenCalledTimes(2);
  expect(readdirSync(folder)).toEqual(expect.arrayContaining([aside, `${aside}-wal`, 'hands.db']));
  database?.close();
  connection?.close();
});
