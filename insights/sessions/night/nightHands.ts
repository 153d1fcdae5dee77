import type { HoleCards } from '../../../handHistory/parsedHand';
import type { Card } from '../../../poker/cards';

/** A hand of the session or sitting that is told, in the order in which they were played. */
export type SignalHand = {
  /** Its place among these hands, from 0. */
  index: number;
  handId: number;
  /** The hero's result. */
  bb: number;
  isShowdown: boolean;
  isVpip: boolean;
  position: string | null;
  potType: string | null;
  heroCards: Card[];
  /** How well the hero played it, from 0 to 100. Null before an analysis. */
  score: number | null;
  timestamp: string;
};

/** With what only some sections read. */
export type NightHand = SignalHand & {
  /** Of a session the hand's own number in it, of a sitting its place. */
  indexInSession: number;
  effectiveStackBb: number | null;
  headline: string | null;
};

/** Reads "AhKd", "Ah Kd" and "Ah,Kd". */
export function splitHeroCards(text: string | null): Card[] {
  if (text?.length === 4 && !/[\s,]/.test(text)) return [text.slice(0, 2), text.slice(2)]; // as nearly all are
  const pieces = (text ?? '').split(/[\s,]+/).filter(Boolean);
  return pieces.flatMap(piece => (piece.length % 2 === 0 ? piece.match(/../g)! : piece)).slice(0, 2);
}

export const cardsOf = ({ card1, card2 }: HoleCards): Card[] => [card1, card2];

/** If two items are equally large, the first one. */
export function largestOf<Item>(items: Item[], sizeOf: (item: Item) => number): Item | undefined {
  let largest: Item | undefined;
  for (const item of items) if (!largest || sizeOf(item) > sizeOf(largest)) largest = item;
  return largest;
}
