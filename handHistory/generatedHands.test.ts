/*
 * Runs generated hands of each written room through the record checks, compares the other rooms
 * with pokerstars, and sees that a hand is stored under its room's key.
 */
import { expect, test, vi } from 'vitest';
import { findDifferences, findWrongRecords } from '../testing/hands/recordChecks';
import { generateSession } from '../testing/hands/sessions';
import { WRITTEN_ROOMS } from '../testing/hands/writers';
import { ROOM_KEYS } from './pokerRooms';
import { processHands } from './processHands';

vi.spyOn(console, 'info').mockImplementation(() => {}); // losers may hide their cards

test.each(WRITTEN_ROOMS)('%s: pots and results are those of the hands that were played', room => {
  expect(findWrongRecords(room, 800)).toEqual([]);
});

test.each(WRITTEN_ROOMS.filter(room => room !== 'pokerstars'))('%s tells the same hands as pokerstars', room => {
  expect(findDifferences(room, 'pokerstars', 400)).toEqual([]);
});

// Goes through ROOM_KEYS, not WRITTEN_ROOMS. Comparing the whole list also fails when the one hand
// is dropped or read as two.
test.each(ROOM_KEYS)('%s: its hands are stored under its own key', room => {
  const { text } = generateSession({ seed: 1, hands: 1, room });
  expect(processHands(text).map(({ header }) => header.room)).toEqual([room]);
});
