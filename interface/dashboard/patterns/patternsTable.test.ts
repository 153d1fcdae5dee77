/*
 * Checks which patterns are picked, and in which order, with streets written as words in one
 * string.
 */
import { expect, test } from 'vitest';
import { shownPatterns } from './patternsTable.view';

test.each([
  ['not all tell of one street', 'flop flop flop turn flop flop flop', '', 'flop flop turn flop flop flop'],
  ['what was practised fills up', 'flop turn flop turn river', 'p1 p2 p3', 'flop turn flop turn river p1'],
  ['and keeps two rows where there are enough', 'a b c d e f', 'p1 p2 p3', 'a b c d p1 p2'],
  ['or one', 'a b c d e f', 'p1', 'a b c d e p1'],
])('%s', (_name, played, practised, shown) => {
  // An empty string matches nothing and gives no entries. The entries carry just the two fields
  // that the choice looks at.
  const entriesOf = (streets: string, isPractice: boolean) =>
    (streets.match(/\S+/g) ?? []).map(street => ({ pattern: { street }, isPractice }));
  const entries = [...entriesOf(played, false), ...entriesOf(practised, true)];
  expect(
    shownPatterns(entries)
      .map(({ pattern }) => pattern.street)
      .join(' '),
  ).toBe(shown);
});
