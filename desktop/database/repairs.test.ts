/*
 * Gives `runRepairs` a few made-up repairs over an in-memory database and looks at which ones ran
 * and what was logged. The preferences table carries what is done from one start to the next.
 */
import { expect, test, vi } from 'vitest';
import { createConnection } from './connection';
import { preparePreferences } from './queries/preferences';
import { prepareSchema } from './queries/schema';
import { type Repair, runRepairs } from './repairs';

test('each repair runs once, and one that fails keeps no other from running', () => {
  const db = createConnection(':memory:');
  db.open();
  db.execute('CREATE TABLE preferences (key TEXT PRIMARY KEY, value TEXT NOT NULL)');
  const preferences = preparePreferences(db);
  const log = [vi.spyOn(console, 'info').mockReturnValue(), vi.spyOn(console, 'warn').mockReturnValue()];
  const ran: string[] = [];
  const repair = (key: string, run = () => `${key} done`): Repair => ({
    key,
    version: 'v2',
    failure: `${key} failed (non-fatal):`,
    run: () => {
      ran.push(key);
      return run();
    },
  });
  const broken = repair('b', () => {
    throw new Error('full disk');
  });
  const start = (repairs: Repair[]) => {
    runRepairs(repairs, preferences, prepareSchema(db));
    // Answers the keys that ran and empties the list, so each start is seen by itself.
    return ran.splice(0);
  };

  preferences.setPreference('a', 'v1');
  // `a` runs because its stored v1 is not v2. `b` throws and `c` lacks its table, so neither is
  // marked as done, and both run at the second start.
  expect(start([repair('a'), broken, { ...repair('c'), needsSittings: true }, repair('d')])).toEqual(['a', 'b', 'd']);
  db.execute('CREATE TABLE sittings (id)');
  expect(start([repair('a'), repair('b'), { ...repair('c'), needsSittings: true }, repair('d')])).toEqual(['b', 'c']);
  expect(log.map(({ mock }) => mock.calls.map(([line]) => line))).toEqual([
    ['a done', 'd done', 'b done', 'c done'],
    ['b failed (non-fatal):'],
  ]);
});
