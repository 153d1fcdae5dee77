import { expect, test } from 'vitest';
import { playOf } from '../poker/actionCodes';
import { kindOfMistake } from './mistakeKind';

test.each([
  ['F', 'C', true, 'overfold'],
  ['F', 'A 975', true, 'overfold'],
  ['C', 'F', true, 'overcontinue'],
  ['R 90', 'F', true, 'overcontinue'],
  ['X', 'B 33', false, 'missed_aggression'],
  ['A 975', 'X', false, 'excess_aggression'],
  ['C', 'A 975', true, 'missed_raise'],
  ['R 90', 'C', true, 'overraise'],
  ['B 33', 'A 975', false, null], // the right play in a wrong size
])('%s in place of %s', (played, best, isFacingBet, kind) => {
  expect(kindOfMistake(playOf(played, isFacingBet), playOf(best, isFacingBet))).toBe(kind);
});
