/*
 * Pins down how cards are read, rejected and ordered. Different spellings must end in one form,
 * since sets of cards compare plain strings. The error table fixes both type and message, and
 * thereby the order of the checks.
 */
import { expect, test } from 'vitest';
import { assertDisjoint, canonicalBoardKey, normalizeCard, normalizeCards, remainingDeck } from './cards';

test('cards are read however they are written', () => {
  expect(['10h', ' As ', 'tH', '2c'].map(normalizeCard)).toEqual(['Th', 'As', 'Th', '2c']);
  for (const text of ['AhKd', 'Ah Kd', 'ah,kd', 'Ah/Kd', 'Ah-Kd']) expect(normalizeCards(text)).toEqual(['Ah', 'Kd']);
  expect(normalizeCards('10h10d')).toEqual(['Th', 'Td']);
  expect(normalizeCards([])).toEqual([]);
});

// "AhKx" is a TypeError, not an invalid card, because a text that does not split completely is
// refused before its cards are read. An empty text fails the same way, while an empty list passes.
// "Ah ah" reports the duplicate before the wrong count.
test.each([
  [() => normalizeCard('1h'), new RangeError('Invalid card: 1h')],
  [() => normalizeCard(' Ahh'), new RangeError('Invalid card:  Ahh')],
  [() => normalizeCard(7 as never), new TypeError('Card must be a string, received number')],
  [() => normalizeCards('AhKx'), new TypeError('Cards must be an array or a compact card string')],
  [() => normalizeCards(''), new TypeError('Cards must be an array or a compact card string')],
  [() => normalizeCards(['Ah', 'ah'], { count: 3 }), new RangeError('Duplicate card in Ah Ah')],
  [() => normalizeCards('AhKdQc', { count: 2 }), new RangeError('Expected 2 cards, received 3')],
  [() => normalizeCards('AhKd', { min: 3 }), new RangeError('Expected at least 3 cards, received 2')],
  [() => normalizeCards('2c3c4c5c6c7c', { max: 5 }), new RangeError('Expected at most 5 cards, received 6')],
  [() => assertDisjoint(['Ah', 'Kd'], ['Qc', 'Ah']), new RangeError('Duplicate card across inputs: Ah')],
])('%s fails with its own message', (read, error) => {
  expect(read).toThrow(error);
});

test('decks and boards have one order', () => {
  const unseen = remainingDeck(['2c', '10h', 'As']);
  expect([unseen.length, unseen[0], unseen[1], unseen.at(-1)]).toEqual([49, '2d', '2h', 'Ah']);
  // Ranks fall while suits rise, c d h s, so Ad stands before Ah.
  expect(canonicalBoardKey(['2c', 'Ah', 'Ad'])).toBe('AdAh2c');
});
