/*
 * Checks which hands readSession picks for study. Hands in short notation are written out, joined
 * into one text and read, and the picked ones are matched to their names by place, so the hands
 * must come back in the order of the text.
 */
import { expect, test } from 'vitest';
import { type ShortHand, writeShortHand } from '../../testing/shortHand';
import { readSession } from './readSession';

const BASE: ShortHand = { hero: 'BTN', cards: 'AhKh', preflop: 'BTN r2.5, BB c', board: 'Ks7d2c', flop: 'BB x, BTN x' };
const HANDS = {
  played: BASE,
  'in a small pot': { ...BASE, preflop: 'BTN r2, BB c' },
  'folded before the flop': { ...BASE, preflop: 'BTN r2.5, BB r9, BTN f', board: undefined, flop: undefined },
  'from the blind for free': { ...BASE, hero: 'BB', preflop: 'BTN c, SB f, BB x' },
  'never in': { ...BASE, hero: 'CO', preflop: 'CO f, BTN r2.5, BB c' },
} satisfies Record<string, ShortHand>;
type Name = keyof typeof HANDS;

// Beside 'played' the three weaker hands are passed over; without it they are studied. 'never in'
// stays out even when it is alone.
test.each<[Name[], Name[]]>([
  [Object.keys(HANDS) as Name[], ['played']],
  [
    ['never in', 'from the blind for free', 'folded before the flop', 'in a small pot'],
    ['from the blind for free', 'folded before the flop', 'in a small pot'],
  ],
  [['never in'], []],
])('of the hands %j those are studied: %j', (names, expected) => {
  const { hands, studied } = readSession(names.map(name => writeShortHand(HANDS[name])).join('\n\n\n'));
  expect(names.filter((_name, place) => studied.has(hands[place]!))).toEqual(expected);
});
