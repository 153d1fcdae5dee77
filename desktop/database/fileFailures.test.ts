/*
 * Provokes a full disk and a damaged file with real SQLite databases, and checks the message, the
 * damage note and the renaming that follow. The connection is what passes failures on, so the
 * tests go through its statements and transactions and then look at the folder.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { DISK_FULL } from '../../bridge/failures';
import { createConnection } from './connection';
import { hasDamageNote, setAside } from './fileFailures';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('a full disk is told in words that help, whatever was to be stored', () => {
  const connection = createConnection(join(folder, 'full.db'));
  connection.open();
  connection.execute('CREATE TABLE notes (text TEXT)');
  // The file may not grow past three pages, so the text of 50,000 characters cannot fit and SQLite
  // reports a full disk.
  connection.getDb().pragma('max_page_count = 3');
  const write = connection.prepare<[text: string]>('INSERT INTO notes (text) VALUES (?)');
  const long = 'a'.repeat(50_000);
  expect(() => write.run(long)).toThrow(DISK_FULL);
  expect(() => connection.transact(() => write.run(long))).toThrow(DISK_FULL);
  connection.close();
});

test('damage deep in a file is remembered, and a file that is set aside takes along what belongs to it', () => {
  const path = join(folder, 'hands.db');
  const connection = createConnection(path);
  connection.open();
  connection.execute('CREATE TABLE hands (text TEXT)');
  const write = connection.prepare<[text: string]>('INSERT INTO hands (text) VALUES (?)');
  for (let hand = 0; hand < 200; hand++) write.run('a'.repeat(1000));
  connection.close();
  const bytes = readFileSync(path);
  // Overwrites bytes 12,288 to 81,919 and leaves the beginning whole. The file therefore still
  // opens, and the damage is met only when the rows are read.
  writeFileSync(path, bytes.fill(255, 4096 * 3, 4096 * 20));

  connection.open();
  expect(hasDamageNote(path)).toBe(false);
  expect(() => connection.prepare('SELECT text FROM hands').all()).toThrow('malformed');
  expect(hasDamageNote(path)).toBe(true);
  connection.close();

  // The connection is closed, so this stands in for a log that a crash left behind.
  writeFileSync(`${path}-wal`, 'the last hands');
  setAside(path);
  const names = readdirSync(folder).filter(name => name.startsWith('hands'));
  // The list is exact: the old name and the damage note must be gone as well.
  expect(names).toEqual([
    expect.stringMatching(/^hands-damaged-[\dT-]+\.db$/),
    expect.stringMatching(/^hands-damaged-[\dT-]+\.db-wal$/),
  ]);
});
