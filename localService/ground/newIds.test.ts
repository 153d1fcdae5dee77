import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import { openSessionStorage } from '../sessions/sessionStorage';
import { updateTables } from '../tables/updateTables';
import { leapToNewIds } from './newIds';

test('copies of a file never give the same ids, and each id is larger than the last', () => {
  const file = new Database(':memory:');
  updateTables(file);
  file.exec(
    "INSERT INTO users VALUES ('anna', 'Anna', ''); INSERT INTO sessions (id, user_id, file) VALUES (7, 'anna', '')",
  );
  const copy = file.serialize();
  const given = [file, new Database(copy), new Database(copy)].map(state => {
    const sessions = openSessionStorage(state);
    return Array.from({ length: 3 }, () => {
      leapToNewIds(state);
      return Number(sessions.add('anna', {} as never));
    });
  });
  for (const ids of given) expect(ids).toEqual(ids.toSorted((a, b) => a - b));
  expect(new Set(given.flat()).size).toBe(9);
  expect(given.flat().every(id => Number.isSafeInteger(id) && String(id).length === 16)).toBe(true);
});
