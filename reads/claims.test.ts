import { expect, test } from 'vitest';
import { createRandom } from '../testing/hands/random';
import { stockedHands } from '../testing/stockedHands';
import { checkReads } from '../testing/toldReads';

/** A board costs more than a hand. */
const [BOARDS, READS_OF_EACH_BOARD] = [24, 5];

/** Whole ranges on flops, turns and rivers: ten classes for each player would hide what is said of hands that seldom come. */
test('nothing that is said of a hand, of his line or of a range is contradicted by its solve', () => {
  const random = createRandom(1);
  const stock = stockedHands();
  const step = Math.ceil(stock.length / BOARDS);
  const reads = stock
    .filter((_, place) => place % step === 0)
    .flatMap(openHand => checkReads(openHand(), READS_OF_EACH_BOARD, random));
  expect(reads.flatMap(({ texts }) => texts).length).toBeGreaterThan(1000);
  expect(reads.flatMap(({ wrong }) => wrong)).toEqual([]);
}, 400_000);
