/*
 * Checks both readers of a tournament's price against the ways in which rooms write it: one gives
 * a short label, the other an amount with its currency or null.
 */
import { expect, test } from 'vitest';
import { parseTournamentBuyIn, parseTournamentBuyInLabel } from './tournamentBuyIn';

// A comma may mark decimals or thousands: 1,50€+0,10€ makes €1.60, but $1,050 + $50 makes $1100.
// In the last row the tournament stands on the second line, where only the fallback to
// `parseTournamentBuyIn` finds it.
test.each([
  ["Hand #7: Tournament #123, $10+$1 USD Hold'em No Limit - Level I", '$11'],
  ["Tournament #5, $4.40+$0.60 USD Hold'em No Limit", '$5'],
  ['Tournament #5, $1.50+$0.10 USD Omaha Pot Limit', '$1.60'],
  ['Tournament #9, 1,50€+0,10€ Omaha', '€1.60'],
  ["Tournament #9, $1,050 + $50 Hold'em", '$1100'],
  ["Tournament #9, Sunday Special $250 [$1M GTD] Hold'em No Limit", '$250'],
  ['Winamax Poker - Tournament "Deepstack" buyIn: 5€ + 0.50€ level: 1 - Holdem no limit (10/20)', '€5.50'],
  ["Tournament #7, Freeroll  Hold'em No Limit", 'Free'],
  ["Tournament #7, 1000+100 Hold'em No Limit", null],
  ["Hand #7: Hold'em No Limit ($1/$2)\nTournament #123, $10+$1 USD Hold'em", '$11'],
])('%s costs %s', (text, label) => {
  expect(parseTournamentBuyInLabel(text)).toBe(label);
});

/**
 * No header below costs 7, so this answer shows that the parser's value was used: for a single
 * amount, or a price after the fourth line. Mixed currencies give null instead.
 */
const parsed = { amount: 7, currency: '$' };
test.each([
  ["Tournament #123, $4.40+$4.40+$1.20 USD Hold'em", { amount: 10, currency: '$' }],
  ['Winamax - Tournament "Cup" buyIn: 4,50€ + 0,50€ level: 1', { amount: 5, currency: '€' }],
  ['Hand #1\nTournament #123 $10 + 1€ - Table 1', null],
  ["Tournament #123, Special $250 Hold'em", parsed],
  [`${'\n'.repeat(4)}Tournament #123, $10+$1`, parsed],
])('the price in %j is %j', (head, price) => {
  expect(parseTournamentBuyIn(head, { buyin: 7, currency: '$' })).toEqual(price);
});

test('a freeroll has no price', () => {
  expect(parseTournamentBuyIn("Tournament #7, Freeroll Hold'em", { buyin: 0, currency: '$' })).toBeNull();
});
