/*
 * Checks the two ways of filling a text where words are missing.
 */
import { expect, test } from 'vitest';
import { fillKnownParts, fillText } from './fillText';

test('a slot without a word shows its name, and a word is never read as a text', () => {
  // Zero and the empty string count as words.
  const words = { n: 0, none: '', unknown: null, name: '{n}' };
  expect(fillText('{n}{none} {unknown} {street} {cbet.foldPct} {name}', words)).toBe(
    '0 unknown street cbet.foldPct {n}',
  );
});

test('a part is left out when its word is unknown, not when it is misspelt', () => {
  // "sise" is no key, so its part stays; street and size are keys without a word.
  const parts = ['Folds {rate}', ' on the {street}', ' against {size}', ' {sise}.'];
  expect(fillKnownParts(parts, { rate: '60%', street: null, size: undefined })).toBe('Folds 60% sise.');
});
