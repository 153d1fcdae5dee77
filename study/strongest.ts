import { sumOf } from '../figures/sums';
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
  return firstPartOf(
    range.toSorted((a, b) => equityOf(b) - equityOf(a)),
    share,
  );
}

/** Hands from the start of a list, up to this share of their weight. */
export function firstPartOf(hands: readonly WeightedCombo[], share: number): WeightedCombo[] {
  let left = share * sumOf(hands, ({ weight }) => weight);
  return hands.filter(({ weight }) => {
    left -= weight;
    return left > -weight;
  });
}

/** What can still be held beside these two cards. */
export const withoutCards = (range: readonly WeightedCombo[], cards: string): WeightedCombo[] =>
  range.filter(({ combo }) => !cards.includes(combo.slice(0, 2)) && !cards.includes(combo.slice(2)));
