import type { Card } from '../handHistory/parsedHand';

/** The order of rows and columns in the grid of starting hands. */
const HAND_CLASS_RANKS = 'AKQJT98765432';

/**
 * The place of two hole cards in the grid of the 169 starting hands, counted from 1 row by row: pairs on the diagonal,
 * suited hands above it, others below. 0 when one of the cards is unknown.
 */
export function handClassId(card1: Card | undefined, card2: Card | undefined): number {
  if (!card1 || !card2 || card1.length < 2 || card2.length < 2) return 0;
  const [index1, index2] = [card1, card2].map(card => HAND_CLASS_RANKS.indexOf(card[0]!.toUpperCase())) as [
    number,
    number,
  ];
  if (index1 < 0 || index2 < 0) return 0;

  const [higher, lower] = [Math.min(index1, index2), Math.max(index1, index2)];
  const isSuited = card1[1]!.toLowerCase() === card2[1]!.toLowerCase();
  const [row, column] = isSuited ? [higher, lower] : [lower, higher];
  return row * HAND_CLASS_RANKS.length + column + 1;
}
