import type { Card } from '../poker/cards';
import { rangeVsRangeEquity } from '../poker/rangeEquity';
import type { WeightedCombo } from '../poker/weightedCombos';

/** The part of a range that wins most from another one, the best hand first. `share` is from 0 to 1. */
export function strongestOf(
  range: readonly WeightedCombo[],
  others: readonly WeightedCombo[],
  board: readonly Card[],
  share: number,
): WeightedCombo[] {
  const equities = rangeVsRangeEquity(range, others, board)?.hero;
  const equityOf = ({ combo }: WeightedCombo) => equities?.get(combo) ?? 0;
  let left = share * range.reduce((sum, { weight }) => sum + weight, 0);
  return range
    .toSorted((a, b) => equityOf(b) - equityOf(a))
    .filter(({ weight }) => {
      left -= weight;
      return left > -weight;
    });
}

/** What can still be held beside these two cards. */
export const withoutCards = (range: readonly WeightedCombo[], cards: string): WeightedCombo[] =>
  range.filter(({ combo }) => !cards.includes(combo.slice(0, 2)) && !cards.includes(combo.slice(2)));
