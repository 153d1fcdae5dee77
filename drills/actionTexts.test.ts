/*
 * Runs sample action texts through the drill action readers and pins the kind, history row, label
 * and big-blind amount they give at the default ten chips per big blind.
 */
import { expect, test } from 'vitest';
import {
  allInAmountBB,
  drillActionKind,
  isAggressiveAction,
  parseHistoryEntry,
  solverActionLabel,
} from './actionTexts';

// All-ins have a null amount even with a number, since only bets and raises get theirs read.
test.each([
  ['Bet 45', 'bet', { action: 'Bet', amount: '4.5bb' }, 'Bet 4.5bb'],
  ['r 250', 'raise', { action: 'Raise', amount: '25bb' }, 'Raise 25bb'],
  ['x', 'check', { action: 'Check', amount: null }, 'Check'],
  ['c', 'call', { action: 'Call', amount: null }, 'Call'],
  ['all-in 975', 'allin', { action: 'All-In', amount: null }, 'All-in'],
  ['a 975', 'allin', { action: 'All-In', amount: null }, 'All-in'],
  ['bet', 'bet', { action: 'Bet', amount: null }, 'Bet'],
  ['straddle', null, { action: 'straddle', amount: null }, 'straddle'],
  ['', null, { action: '?', amount: null }, ''],
])('"%s" is a %s', (text, kind, entry, label) => {
  expect([drillActionKind(text), parseHistoryEntry(text), solverActionLabel(text)]).toEqual([kind, entry, label]);
});

// The number at the end counts: "bb" leaves 4.5 undivided, while 975 chips become 97.5.
test.each([
  ['raise 45', 4.5],
  ['raise to 4.5bb', 4.5],
  ['all-in 975', 97.5],
  ['call', 0],
])('"%s" is %s big blinds', (text, bb) => expect(allInAmountBB(text)).toBe(bb));

test('a record says its kind itself, or its text does', () => {
  expect(drillActionKind({ actionType: 'R', action: 'bet 10' })).toBe('raise');
  // The type table has no hyphenated "all-in", so here the text decides.
  expect(isAggressiveAction({ actionType: 'all-in', action: 'all-in' })).toBe(true);
});
