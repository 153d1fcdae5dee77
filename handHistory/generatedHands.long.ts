/*
 * Checks 10,000 generated hands of each room for wrong records, then compares the rooms with
 * pokerstars.
 */
import { expect, test, vi } from 'vitest';
import { findDifferences, findWrongRecords } from '../testing/hands/recordChecks';
import { WRITTEN_ROOMS } from '../testing/hands/writers';

vi.spyOn(console, 'info').mockImplementation(() => {}); // losers may hide their cards

test.each(WRITTEN_ROOMS)('%s: 10,000 hands give true records', room => {
  expect(findWrongRecords(room, 10_000)).toEqual([]);
});

// Pokerstars is the yardstick here, so comparing it with itself would show nothing.
test.each(WRITTEN_ROOMS.filter(room => room !== 'pokerstars'))('%s: 10,000 hands as pokerstars tells them', room => {
  expect(findDifferences(room, 'pokerstars', 10_000)).toEqual([]);
});
