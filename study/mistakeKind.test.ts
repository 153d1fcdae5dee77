import { expect, test } from 'vitest';
import { actionKindOf } from '../poker/actionCodes';
import { kindOfMistake } from './mistakeKind';

test.each([
  ['F', 'C', 'overfold'],
  ['F', 'A 975', 'overfold'],
  ['C', 'F', 'overcontinue'],
  ['R 90', 'F', 'overcontinue'],
  ['X', 'B 33', 'missed_aggression'],
  ['A 975', 'X', 'excess_aggression'],
  ['C', 'A 975', 'missed_raise'],
  ['R 90', 'C', 'overraise'],
  ['A 975', 'C', 'overraise'],
  ['A 975', 'B 33', 'overshove'],
  ['A 975', 'R 90', 'overshove'],
  // The right play in a wrong size.
  ['B 33', 'A 975', null],
  ['B 33', 'B 75', null],
])('%s in place of %s', (played, best, kind) => {
  expect(kindOfMistake(actionKindOf(played), actionKindOf(best))).toBe(kind);
});
