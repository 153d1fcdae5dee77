/*
 * Holds random hands against the judge: five and six cards are ranked by masks, seven by their
 * summed weights.
 */
import { expect, test } from 'vitest';
import { cardCode, FULL_DECK } from './cards';
import { rankCodes } from './ranking';
import { judgeHand, randomHands } from './ranking.judge';

test.each([5, 6, 7])('hands of %i cards are ranked as the rules have it', cardCount => {
  const hands = randomHands(3000, cardCount, FULL_DECK);
  expect(hands.filter(cards => rankCodes(cards.map(cardCode)) !== judgeHand(cards))).toEqual([]);
});
