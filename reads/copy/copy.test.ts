/*
 * Checks the decks of wordings as data, then how a key becomes text: a variant is picked, its
 * slots are filled, blanks are tidied and marked words are split off.
 */
import { afterEach, expect, test } from 'vitest';
import chips from '../data/chips.json';
import leads from '../data/leads.json';
import legacyLeads from '../data/legacyLeads.json';
import outlook from '../data/outlook.json';
import rangeReads from '../data/rangeReads.json';
import reads from '../data/reads.json';
import words from '../data/words.json';
import { copyParts, copyText, pickVariant } from './copy';
import { COPY_DECKS } from './decks';

// The overrides are global, so a wording tried in one test would otherwise leak into the next.
afterEach(() => {
  globalThis.__copyOverrides = undefined;
});

test('no key stands in two decks, and none is without a wording', () => {
  // A key in two decks would count once in COPY_DECKS but twice in this sum.
  const sizes = [chips, leads, legacyLeads, outlook, rangeReads, reads, words].map(deck => Object.keys(deck).length);
  expect(Object.keys(COPY_DECKS)).toHaveLength(sizes.reduce((sum, size) => sum + size));
  expect(Object.values(COPY_DECKS).filter(variants => variants.length === 0)).toEqual([]);
  // Ranges are told without a seed: of several wordings only the first would ever be read.
  expect(Object.entries(rangeReads).filter(([, variants]) => variants.length > 1)).toEqual([]);
});

// In the first row the mixed number is 2654435761, which is odd and so gives place 1 of 2. As a
// signed number it would be negative, and its remainder of -1 would find no variant.
test.each([
  [0, 0, 2, 1],
  [0, 1, 2, 0],
  [2 ** 32 - 1, 0, 3, 2],
  [2 ** 31, 4, 3, 1],
])('seed %d and salt %d choose among %d the one at %d', (seed, salt, count, place) => {
  expect(pickVariant(seed, salt, ['0', '1', '2'].slice(0, count))).toBe(String(place));
});

test('marked words become parts of their own, and a clause that is missing leaves no gap', () => {
  const slots = { stabFreq: 'often', preyClauseA: '', preyClauseB: '' };
  expect(copyParts('ambush.lead.clear', slots, { salt: 1 })).toEqual([
    { s: 'He bets ' },
    { s: 'often', claim: 'stab' },
    { s: ' when you check' },
  ]);
  // The lone blank in restClause would double a space, and runs of spaces shrink to one.
  expect(copyText('evidence.mix', { freq: 'often', topVerb: 'checks', restClause: ' ', approxTail: '' })).toBe(
    'The solver often checks here.',
  );
});

test('a wording that somebody tries replaces those of the deck', () => {
  // The empty list does not count as a try, so that key falls back to its deck.
  globalThis.__copyOverrides = { 'outlook.lens.bet': ['after a {verb}'], 'outlook.lens.check': [] };
  expect([copyText('outlook.lens.bet', { verb: 'bet' }), copyText('outlook.lens.check')]).toEqual([
    'after a bet',
    'if you check',
  ]);
});
