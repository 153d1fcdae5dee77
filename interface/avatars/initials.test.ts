/*
 * Checks initialsOf on two words, one word, joined emoji and an empty name.
 */
import { expect, test } from 'vitest';
import { initialsOf } from './initials';

test.each([
  ['river rat', 'RR'],
  ['anna', 'AN'],
  ['🦈 Shark', '🦈S'],
  ['👨‍👩‍👧é', '👨‍👩‍👧É'],
  ['', '?'],
])('the initials of "%s" are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});
