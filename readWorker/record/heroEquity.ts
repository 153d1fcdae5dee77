import type { Card } from '../../poker/cards';

/** What the next card does to a hand's equity, in percentage points and not rounded. */
export type NextStreetEquity = {
  startingEquity: number;
  /** In the order of the deck. */
  cardImpacts: { card: Card; equityDelta: number }[];
};
