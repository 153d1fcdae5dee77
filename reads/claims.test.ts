import { expect, test } from 'vitest';
import { groupBy } from '../figures/groupBy';
import { type Card, countBySuit, uniqueRanks } from '../poker/cards';
import { createRandom } from '../testing/hands/random';
import { stockedHands } from '../testing/stockedHands';
import { checkReads } from '../testing/toldReads';

/** A board costs more than a hand. */
const [BOARDS_OF_EACH_KIND, READS_OF_EACH_BOARD] = [3, 5];

/** A paired flop, a river with three spades. */
function kindOf(board: Card[]): string {
  const isPaired = uniqueRanks(board).length < board.length;
  const isSuited = Object.values(countBySuit(board)).some(count => count >= 3);
  return `${board.length} ${isPaired ? 'paired' : isSuited ? 'suited' : ''}`;
}

/** Whole ranges: ten classes for each player would hide what is said of hands that seldom come. */
test('nothing that is said of a hand, of his line or of a range is contradicted by its solve', () => {
  const random = createRandom(1);
  const kinds = groupBy(stockedHands(), ({ board }) => kindOf(board));
  expect([...kinds.keys()]).toEqual(expect.arrayContaining(['3 paired', '3 suited', '5 ']));
  const reads = [...kinds.values()]
    .flatMap(hands => hands.slice(0, BOARDS_OF_EACH_KIND))
    .flatMap(({ openHand }) => checkReads(openHand(), READS_OF_EACH_BOARD, random));
  expect(reads.flatMap(({ texts }) => texts).length).toBeGreaterThan(1000);
  expect(reads.flatMap(({ wrong }) => wrong)).toEqual([]);
}, 400_000);
