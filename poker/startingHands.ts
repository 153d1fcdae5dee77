import { type Card, RANKS, SUITS, type Suit } from './cards';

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

/** The 169 starting hands, row by row: "AA", "AKs" ... "32o", "22". */
export const handGridNames: readonly string[] = GRID_RANKS.flatMap((_, row) =>
  GRID_RANKS.map((_, column) => gridCellClass(row, column)),
);

/** "KdAh" is "AKo". */
export function handClassOfCombo(combo: string): string {
  const ranks = [combo[0]!, combo[2]!].sort((a, b) => GRID_RANKS.indexOf(a) - GRID_RANKS.indexOf(b)).join('');
  if (ranks[0] === ranks[1]) return ranks;
  return ranks + (combo[1] === combo[3] ? 's' : 'o');
}

/** The combos of a starting hand: 6 of a pair, 4 suited and 12 offsuit ones. Ranges name them in this order. */
export const combosForHandClass = (handClass: string) => combosOfClass(handClass, ['h', 'd', 'c', 's']);

/** The combos of a starting hand that hold no dead card. */
export function liveCombosOfClass(handClass: string, deadCards: readonly Card[]): string[] {
  const isLive = (card: Card) => !deadCards.includes(card);
  return combosOfClass(handClass, GRID_SUITS).filter(combo => isLive(combo.slice(0, 2)) && isLive(combo.slice(2)));
}

function combosOfClass([rankA, rankB, kind]: string, suits: readonly Suit[]): string[] {
  const isOfClass = (placeA: number, placeB: number) => {
    if (!kind) return placeA < placeB;
    return kind === 's' ? placeA === placeB : placeA !== placeB;
  };
  return suits.flatMap((suitA, placeA) =>
    suits.filter((_, placeB) => isOfClass(placeA, placeB)).map(suitB => `${rankA}${suitA}${rankB}${suitB}`),
  );
}

/** "AhKd" as "KdAh". */
export const swapComboCards = (combo: string) => (combo.length === 4 ? combo.slice(2) + combo.slice(0, 2) : combo);
