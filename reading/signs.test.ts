/*
 * Pins down how readSigns cuts poker shorthand, and what cardsOf and amountAt make of the signs.
 * The tables of cards and amounts run raw text through readSigns first, so a change to the cutting
 * can fail them too. The last test compares freshly compiled kernel bytes with the stored ones.
 */
import { expect, test } from 'vitest';
import { compileKernel } from '../tools/makeKernel';
import { cardsOf } from './cardsOf';
import { amountAt, type FigureUnit } from './figures';
import { KERNEL } from './kernelBytes';
import { readSigns } from './signs';

test.each([
  ['AKo', 'AK', false],
  ['K♦10♥', 'KdTh', null],
  ['♠A', 'As', null],
  ['AClub Suit', 'Ac', null],
  ['98hh', '9h8h', null],
  ['tens', 'TT', null],
  ['9.9.2', '992', null],
  ["8's", '88', null],
  ['10hearts', 'Th', null],
  ['25', '25', null],
])('the cards of "%s"', (text, cards, isSuited) => {
  const [sign, ...more] = readSigns(text);
  // Each text has to stay one sign: "10hearts" cut into a figure and a word would fail here,
  // before its card is read.
  expect(more).toEqual([]);
  const read = cardsOf(sign!)!;
  expect(read.cards.map(({ rank, suit }) => `${rank}${suit ?? ''}`).join('')).toBe(cards);
  expect(read.isSuited).toBe(isSuited);
});

test('the signs of suits that a page has lost are no questions', () => {
  const read = (text: string) => readSigns(text).map(sign => sign.text);
  // The mark behind "Call" survives on both sides, as no rank stands before it.
  expect(read('Q?-J?. Flop K?8?4?, the 2? turn. Call?')).toEqual(read('Q-J. Flop K84, the 2 turn. Call?'));
  expect(read('with AxJx, bet?')).toEqual(read('with AJ, bet?'));
  // One rank with an x is not enough to count as lost suits, so "K97x" keeps its x.
  expect(read('A 10x raise with K97x?')).toContain('k97x');
});

test.each<[string, FigureUnit, number]>([
  ['$1,200', 'money', 1200],
  ['1.800', 'money', 1800],
  ['25k', 'money', 25_000],
  ['twelve hundred', 'money', 1200],
  ['25c', 'cents', 0.25],
  ['a dime', 'cents', 0.1],
  ['2/3', 'pot', 2 / 3],
  ['two thirds', 'pot', 2 / 3],
  ['b50', 'pot', 0.5],
  ['min-raise', 'times', 2],
])('"%s" in %s', (text, unit, amount) => {
  const signs = readSigns(text);
  const at = signs.findIndex((_, place) => amountAt(signs, place, unit) !== null);
  expect(amountAt(signs, at, unit)).toBeCloseTo(amount);
});

test('the compiled loops are those of kernel.assembly.ts: `npx tsx tools/makeKernel.ts` compiles them anew', async () => {
  expect(Buffer.from(await compileKernel('reading')).toString('base64')).toBe(KERNEL);
});
