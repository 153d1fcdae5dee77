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
  const [rankA, suitA, rankB, suitB] = combo as unknown as [string, string, string, string];
  if (rankA === rankB) return rankA + rankB;
  const ranks = GRID_RANKS.indexOf(rankA) < GRID_RANKS.indexOf(rankB) ? rankA + rankB : rankB + rankA;
  return ranks + (suitA === suitB ? 's' : 'o');
}

/** The combos of a starting hand that hold no dead card: 6 of a pair, 4 suited and 12 offsuit ones when none is dead. */
export function liveCombosOfClass(handClass: string, deadCards: readonly Card[]): string[] {
  const [rankA, rankB, kind] = handClass;
  const isOfClass = (suitA: number, suitB: number) => {
    if (!kind) return suitA < suitB;
    return kind === 's' ? suitA === suitB : suitA !== suitB;
  };
  return GRID_SUITS.flatMap((suitA, a) =>
    GRID_SUITS.filter((_, b) => isOfClass(a, b)).map(suitB => [`${rankA}${suitA}`, `${rankB}${suitB}`]),
  )
    .filter(cards => !cards.some(card => deadCards.includes(card)))
    .map(cards => cards.join(''));
}

/** "AhKd" as "KdAh". */
export const swapComboCards = (combo: string) => (combo.length === 4 ? combo.slice(2) + combo.slice(0, 2) : combo);
