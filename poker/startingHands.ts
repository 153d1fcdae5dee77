import { type Card, RANKS, SUITS } from './cards';

/** The rows and columns of the 13 x 13 grid of starting hands, strongest first. */
export const GRID_RANKS: readonly string[] = [...RANKS].reverse();
export const GRID_SUITS = SUITS;
/** The deck in the grid's order: "Ac", "Ad" ... "2s". */
export const GRID_DECK: readonly Card[] = GRID_RANKS.flatMap(rank => GRID_SUITS.map(suit => rank + suit));

/** Suited hands stand above the diagonal of pairs: row 0, column 1 is "AKs", row 1, column 0 "AKo". */
export function gridCellClass(row: number, column: number): string {
  const ranks = GRID_RANKS[Math.min(row, column)]! + GRID_RANKS[Math.max(row, column)]!;
  if (row === column) return ranks;
  return ranks + (row < column ? 's' : 'o');
}

/** "KdAh" is "AKo". */
export function handClassOfCombo(combo: string): string {
  const ranks = [combo[0]!, combo[2]!].sort((a, b) => GRID_RANKS.indexOf(a) - GRID_RANKS.indexOf(b)).join('');
  if (ranks[0] === ranks[1]) return ranks;
  return ranks + (combo[1] === combo[3] ? 's' : 'o');
}

/** The combos of a starting hand that hold no dead card: 6 of a pair, 4 suited and 12 offsuit ones when none is dead. */
export function liveCombosOfClass(handClass: string, deadCards: readonly Card[]): string[] {
  const [rankA, rankB, kind] = handClass;
  const liveCards = (rank = '') => GRID_SUITS.map(suit => rank + suit).filter(card => !deadCards.includes(card));
  const isOfClass = (suitA: string, suitB: string) => {
    if (!kind) return suitA < suitB;
    return kind === 's' ? suitA === suitB : suitA !== suitB;
  };
  return liveCards(rankA).flatMap(a =>
    liveCards(rankB)
      .filter(b => isOfClass(a[1]!, b[1]!))
      .map(b => a + b),
  );
}

/** "AhKd" as "KdAh". */
export const swapComboCards = (combo: string) => (combo.length === 4 ? combo.slice(2) + combo.slice(0, 2) : combo);
