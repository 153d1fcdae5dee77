import { expect, test, vi } from 'vitest';
import { findDifferences, findWrongRecords } from '../testing/hands/recordChecks';
import { WRITTEN_ROOMS } from '../testing/hands/writers';

vi.spyOn(console, 'info').mockImplementation(() => {}); // losers may hide their cards

test.each(WRITTEN_ROOMS)('%s: pots and results are those of the hands that were played', room => {
  expect(findWrongRecords(room, 800)).toEqual([]);
});

test.each(WRITTEN_ROOMS.filter(room => room !== 'pokerstars'))('%s tells the same hands as pokerstars', room => {
  expect(findDifferences(room, 'pokerstars', 400)).toEqual([]);
});
