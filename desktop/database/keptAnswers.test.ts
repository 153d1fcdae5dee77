/*
 * Checks how long a kept answer lasts, using two connections to one file. Counting how often the
 * question is really worked out shows whether an answer was kept, since a stale answer and a fresh
 * one may look alike.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { initVovService } from '../analytics/vovService';
import { createConnection } from './connection';
import { createDatabaseService } from './databaseService';
import { createKeptAnswers } from './keptAnswers';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const [own, other] = [createConnection(join(folder, 'a.db')), createConnection(join(folder, 'a.db'))];
beforeEach(() => {
  own.open();
  other.open();
});
afterEach(() => {
  own.close();
  other.close();
  rmSync(folder, { recursive: true });
});

test('an answer is kept until this connection or another one writes', () => {
  own.execute('CREATE TABLE hands (id)');
  const count = own.prepare<[], { hands: number }>('SELECT COUNT(*) AS hands FROM hands');
  let reads = 0;
  const keep = createKeptAnswers<number>(own);
  const ask = () => {
    const answer = keep('hands', () => {
      reads++;
      return count.get()!.hands;
    });
    return [answer, reads];
  };

  // Each pair is the answer and the number of reads so far; the second call must not raise the
  // number.
  expect([ask(), ask()]).toEqual([
    [0, 1],
    [0, 1],
  ]);
  // The asking connection did not make this write itself and still has to notice it.
  other.execute('INSERT INTO hands VALUES (1)');
  expect([ask(), ask()]).toEqual([
    [1, 2],
    [1, 2],
  ]);
  own.execute('INSERT INTO hands VALUES (2)');
  expect(ask()).toEqual([2, 3]);
});

test('the start of another process changes nothing, so the answers for the first screen are kept', () => {
  const startProcess = () => {
    const database = createDatabaseService(join(folder, 'a.db'));
    database.initialize();
    initVovService(database.connection);
    database.close();
  };
  // The first start sets up the tables, which is a real change, so it has to happen before the
  // answer is kept.
  startProcess();
  let reads = 0;
  const ask = createKeptAnswers<number>(own);
  ask('hands', () => ++reads);
  startProcess();
  // Working it out again would give 2.
  expect(ask('hands', () => ++reads)).toBe(1);
});
