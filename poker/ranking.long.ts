/*
 * Deals every hand of five and of seven cards and compares the category counts with the known
 * totals. Hands of five are also judged one by one; for seven cards the judge goes through 42
 * fives a hand, so it gets only 300,000 random ones.
 */
import { expect, test } from 'vitest';
import { cardCode, FULL_DECK } from './cards';
import { categoryOfStrength, rankCodes } from './ranking';
import { judgeHand, randomHands } from './ranking.judge';

// From high card to straight flush, as combinatorics has them.
const FIVE_CARD_HANDS = [1302540, 1098240, 123552, 54912, 10200, 5108, 3744, 624, 40];
const SEVEN_CARD_HANDS = [23294460, 58627800, 31433400, 6461620, 6180020, 4047644, 3473184, 224848, 41584];

test('all 2,598,960 hands of five cards are ranked as the rules have it', () => {
  const counts = new Array<number>(9).fill(0);
  const misjudged: string[] = [];
  forEachHand(5, codes => {
    const strength = rankCodes(codes);
    counts[categoryOfStrength(strength)]!++;
    // This relies on a card's code being its place in `FULL_DECK`.
    const cards = Array.from(codes, code => FULL_DECK[code]!);
    if (strength !== judgeHand(cards)) misjudged.push(cards.join(' '));
  });
  expect(misjudged).toEqual([]);
  expect(counts).toEqual(FIVE_CARD_HANDS);
});

test('all 133,784,560 hands of seven cards have the right category, and many of them the right strength', () => {
  const counts = new Array<number>(9).fill(0);
  forEachHand(7, codes => {
    counts[categoryOfStrength(rankCodes(codes))]!++;
  });
  expect(counts).toEqual(SEVEN_CARD_HANDS);

  const hands = randomHands(300_000, 7, FULL_DECK);
  expect(hands.filter(cards => rankCodes(cards.map(cardCode)) !== judgeHand(cards))).toEqual([]);
});

function forEachHand(cardCount: number, visit: (codes: Uint8Array) => void) {
  // One buffer serves all hands, so a visitor must read it before it returns.
  const codes = new Uint8Array(cardCount);
  const deal = (place: number, from: number) => {
    if (place === cardCount) return visit(codes);
    for (let code = from; code < FULL_DECK.length; code++) {
      codes[place] = code;
      // Starting above the last code keeps the codes ascending, so a set of cards comes up once
      // and not in every order.
      deal(place + 1, code + 1);
    }
  };
  deal(0, 0);
}
