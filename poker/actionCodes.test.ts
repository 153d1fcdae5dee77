/*
 * Pins down how solver action codes become words, comparison keys, button labels, menu orders and
 * a colour legend. Codes count in chips and words in bb, ten chips to one, so 33 reads 3.3bb.
 * Running text and labels build on formatActionCode, so a change there shows in several of these
 * tests.
 */
import { expect, test } from 'vitest';
import {
  actionKey,
  actionWords,
  describeSizing,
  formatActionCode,
  inThirdPerson,
  playOf,
  shortActionLabel,
  sortActionMenu,
} from './actionCodes';
import { sizingGradient } from './actionColors';

// Words and keys are derived separately: "Allin" reads like "A" but keeps a key of its own, and
// "+5" loses its sign only in the words. "x" and "B33" fit neither pattern and are not translated.
test.each([
  ['X', 'Check', 'check'],
  ['A', 'All-in', 'all-in'],
  ['B 33', 'Bet 3.3bb', 'bet 33'],
  ['BET 33.0', 'Bet 3.3bb', 'bet 33'],
  ['B 033', 'Bet 3.3bb', 'bet 33'],
  ['R 90', 'Raise 9bb', 'raise 90'],
  ['Allin', 'All-in', 'allin'],
  ['B +5', 'Bet 0.5bb', 'bet +5'],
  ['B  33%', 'Bet 33%', 'bet 33%'],
  ['A 33%', 'All-in 33%', 'all-in 33%'],
  ['x', 'x', 'x'],
  ['B33', 'B33', 'b33'],
])('"%s" reads "%s" and compares as "%s"', (code, words, key) => {
  expect([formatActionCode(code), actionKey(code)]).toEqual([words, key]);
});

test('an action is told of somebody else', () => {
  const words = ['X', 'C', 'F', 'B 33', 'R 90', 'A 975'].map(actionWords);
  expect(words.map(inThirdPerson)).toEqual([
    'checks',
    'calls',
    'folds',
    'bets 3.3bb',
    'raises 9bb',
    'goes all-in 97.5bb',
  ]);
});

test('an all-in is a bet, or a raise against one', () => {
  expect(['A 975', 'B 33', 'X'].map(code => playOf(code, false))).toEqual(['bet', 'bet', 'check']);
  expect(['A', 'R 90', 'C', 'F'].map(code => playOf(code, true))).toEqual(['raise', 'raise', 'call', 'fold']);
});

test('menus show the largest action first', () => {
  expect(sortActionMenu(['X', 'B 33', 'B 100', 'A'])).toEqual(['A', 'B 100', 'B 33', 'X']);
  expect(sortActionMenu(['F', 'C', 'R 90'])).toEqual(['R 90', 'C', 'F']);
  // Equal sizes compare as 0, so the stable sort leaves them in menu order.
  expect(sortActionMenu(['B 50', 'R 50', 'X'])).toEqual(['B 50', 'R 50', 'X']);
});

test('a row of buttons names its verb once', () => {
  const labels = (row: string[]) => row.map((code, i) => shortActionLabel(code, i, row));
  // "All-in" stays whole after a named verb, because a verb is cut off only where a blank follows
  // it.
  expect(labels(['X', 'B 33', 'B 100', 'A'])).toEqual(['Check', 'Bet 3.3bb', '10bb', 'All-in']);
  expect(actionWords('B 33')).toBe('bet 3.3bb');
});

test('two sizes or more share a gradient', () => {
  expect(sizingGradient(['X', 'B 33'])).toBeNull();
  // The doubled B 33 counts once, and a single raise decides the label.
  expect(sizingGradient(['R 90', 'B 33', 'B 33'])).toMatchObject({
    label: 'Raises',
    sizes: ['Bet 3.3bb', 'Raise 9bb'],
  });
  expect(sizingGradient(['A', 'A 500'])).toMatchObject({ label: 'All-ins', sizes: ['All-in 50bb', 'All-in'] });
});

// The limits are inclusive: 150 / 60 is exactly 2.5 and still small, 151 / 60 is not. A pot of 0
// gives no share, so the action's own words remain.
test.each([
  ['B 20', 60, 'a small bet'],
  ['B 45', 60, 'a medium bet'],
  ['B 60', 60, 'a pot-sized bet'],
  ['B 90', 60, 'an overbet'],
  ['R 150', 60, 'a small raise'],
  ['R 151', 60, 'a big raise'],
  ['A 500', 60, 'the all-in'],
  ['B 50', 0, 'bet 5bb'],
  ['X', 60, 'check'],
])('%s into %i is "%s"', (code, pot, words) => {
  expect(describeSizing(code, pot)).toBe(words);
});
