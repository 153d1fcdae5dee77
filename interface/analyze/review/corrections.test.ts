/*
 * Tests how edits become corrections: `unedited` turns a check into edits, and `correctionsOf`
 * turns them back into what differs. It also covers the cycle of options and corrections made
 * before a hand was read again.
 */
import { expect, test } from 'vitest';
import type { ParsedHandCheck } from '../../../bridge/service';
import { type CheckEdits, correctionsOf, nextOption, unedited } from './corrections';

/**
 * The second hole card is missing and there are no earlier corrections; the cases below count on
 * both.
 */
const check = {
  stacks: { BTN: 100, BB: 80 },
  heroCards: { card1: 'Ah' },
  board: { card1: 'Ks', card2: '7h', card3: '2d' },
  parsedHand: {},
} as unknown as ParsedHandCheck;

// Each row has a name, the keys to replace in untouched edits, and the result. With BB at 60
// instead of 80, only BB comes back, as BTN is still 100.
test.each<[string, Partial<CheckEdits>, object | null]>([
  ['nothing', {}, null],
  ['a stack', { stacks: { BTN: 100, BB: 60 } }, { stacks: { BB: 60 } }],
  ['a stack that was not known', { stacks: { BTN: 100, BB: 80, SB: 40 } }, { stacks: { SB: 40 } }],
  ['the card that was there', { cards: { card1: 'Ah' } }, null],
  ['the missing card', { cards: { card1: 'Ah', card2: 'Kd' } }, { heroCards: ['Ah', 'Kd'] }],
  ['a card of the board', { board: ['Ks', '7h', '2c'] }, { board: ['Ks', '7h', '2c'] }],
  ['an assumption, back to what it was', { assumptions: { players: 6 } }, { players: 6 }],
])('hands back what the player changed: %s', (_name, edits, corrections) => {
  expect(correctionsOf(check, { ...unedited(check), ...edits })).toEqual(corrections);
});

// An unknown value has index -1, so the next is (-1 + 1) % 2 = 0, the first option.
test.each([
  ['cash', 'mtt'],
  ['mtt', 'cash'],
  ['unheard of', 'cash'],
])('after "%s" comes "%s"', (assumed, next) => {
  expect(nextOption(assumed, ['cash', 'mtt'])).toBe(next);
});

test('what was changed before the hand was read again holds', () => {
  const corrections = { stacks: { SB: 40, BB: 70 }, heroCards: ['Ah', 'Kd'], players: 6 };
  const readAgain = { ...check, parsedHand: { ...check.parsedHand, corrections } };
  const edits = unedited(readAgain);
  // The edits equal the check here, so the result comes from the earlier corrections alone.
  expect(correctionsOf(readAgain, edits)).toEqual(corrections);
  // BB at 60 differs from the 80 in the check and replaces the earlier 70, while SB stays at 40
  // though these edits don't mention it.
  expect(correctionsOf(readAgain, { ...edits, stacks: { BTN: 100, BB: 60 } })).toEqual({
    ...corrections,
    stacks: { SB: 40, BB: 60 },
  });
});
