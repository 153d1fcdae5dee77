import { type Card, cardCode, FULL_DECK } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';

/** The combos of a player, as the loops of the solver need them. */
export type Hands = {
  combos: string[];
  /** How often each one gets to the start of the street. */
  weights: Float64Array;
  /** The codes of its two cards. */
  low: Uint8Array;
  high: Uint8Array;
  /** Where the other player has the same combo, which he then can't hold. The number of his combos when he lacks it. */
  twin: Uint16Array;
};
export type BothHands = Record<SolveSide, Hands>;
export const SIDES = ['oop', 'ip'] as const;

/** Combos that hold a card of the board are left out. */
export function readHands(ranges: Record<SolveSide, [combo: string, weight: number][]>, board: Card[]): BothHands {
  const oop = liveCombos(ranges.oop, board);
  const ip = liveCombos(ranges.ip, board);
  return { oop: toHands(oop, ip), ip: toHands(ip, oop) };
}

/** "KdAh" for both orders of these cards: the lower rank first, equal ranks in the order c d h s. */
export function orderedCombo(combo: string): string {
  const codes = [cardCode(combo.slice(0, 2)), cardCode(combo.slice(2))];
  return FULL_DECK[Math.min(...codes)]! + FULL_DECK[Math.max(...codes)]!;
}

function liveCombos(range: [string, number][], board: Card[]): Map<string, number> {
  const isLive = ([combo]: [string, number]) => !board.includes(combo.slice(0, 2)) && !board.includes(combo.slice(2));
  return new Map(range.map(([combo, weight]): [string, number] => [orderedCombo(combo), weight]).filter(isLive));
}

function toHands(own: Map<string, number>, others: Map<string, number>): Hands {
  const combos = [...own.keys()];
  const placeOfOther = new Map([...others.keys()].map((combo, place) => [combo, place]));
  return {
    combos,
    weights: Float64Array.from(own.values()),
    low: Uint8Array.from(combos, combo => cardCode(combo.slice(0, 2))),
    high: Uint8Array.from(combos, combo => cardCode(combo.slice(2))),
    twin: Uint16Array.from(combos, combo => placeOfOther.get(combo) ?? others.size),
  };
}
