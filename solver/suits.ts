import { type Card, cardCode, SUITS, type Suit } from '../poker/cards';
import { orderedCombo } from './hands';
import type { StreetProblem } from './street';

/** From the suits of a solve to those of the hand it is read for. */
export type SuitMap = Record<Suit, Suit>;

/**
 * The same problem in the suits in which it is solved and stored. All flops that differ in their suits alone become one, as
 * long as the ranges treat all suits alike, and so do the orders of a flop's cards and of a range's combos.
 */
export function canonicalProblem(problem: StreetProblem): { problem: StreetProblem; suitMap: SuitMap } {
  const { board, suitMap } = canonicalBoard(problem.board);
  const toSolve = reverseSuits(suitMap);
  const rename = (range: [string, number][]) =>
    range
      .map(([combo, weight]): [string, number] => [orderedCombo(renameSuits(combo, toSolve)), weight])
      .sort(([a], [b]) => comboOrder(b) - comboOrder(a));
  const ranges = { oop: rename(problem.ranges.oop), ip: rename(problem.ranges.ip) };
  return { problem: { ...problem, board, ranges }, suitMap };
}

/** The flop's highest card comes first; of all ways to name its suits the one whose cards come last in the deck. */
export function canonicalBoard(board: Card[]): { board: Card[]; suitMap: SuitMap } {
  const renamed = ALL_SUIT_MAPS.map(toSolve => {
    const cards = board.map(card => renameSuits(card, toSolve));
    const flop = cards.slice(0, 3).sort((a, b) => cardCode(b) - cardCode(a));
    return { board: [...flop, ...cards.slice(3)], suitMap: reverseSuits(toSolve) };
  });
  const isHigher = (a: Card[], b: Card[]) => {
    const differing = a.findIndex((card, i) => card !== b[i]);
    return differing >= 0 && cardCode(a[differing]!) > cardCode(b[differing]!);
  };
  return renamed.reduce((best, other) => (isHigher(other.board, best.board) ? other : best));
}

/** Of a card, a combo or any other row of cards. */
export const renameSuits = (cards: string, suits: SuitMap) => cards.replace(/[cdhs]/g, suit => suits[suit as Suit]);

export const reverseSuits = (suits: SuitMap) => Object.fromEntries(SUITS.map(suit => [suits[suit], suit])) as SuitMap;

const ALL_SUIT_MAPS = orders(SUITS).map(
  order => Object.fromEntries(SUITS.map((suit, i) => [suit, order[i]])) as SuitMap,
);

/** All orders of different suits, whatever stands for them. */
export function orders<T>(suits: readonly T[]): T[][] {
  if (suits.length === 0) return [[]];
  return suits.flatMap(first => orders(suits.filter(suit => suit !== first)).map(rest => [first, ...rest]));
}

const comboOrder = (combo: string) => 52 * cardCode(combo.slice(2)) + cardCode(combo.slice(0, 2));
