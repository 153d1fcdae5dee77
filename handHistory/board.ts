import type { Card } from '../poker/cards';

/** The cards that lie, each under its own name. One that is still to come has no name, not even an empty one. */
export type Board = NoCards | Flop | Turn | River;
type NoCards = { card1?: undefined; card2?: undefined; card3?: undefined } & BeforeTurn;
type Flop = FlopCards & BeforeTurn;
type Turn = FlopCards & { card4: Card; card5?: undefined };
type River = FlopCards & { card4: Card; card5: Card };
type FlopCards = { card1: Card; card2: Card; card3: Card };
type BeforeTurn = { card4?: undefined; card5?: undefined };

export function boardOf([card1, card2, card3, card4, card5]: readonly Card[]): Board {
  if (!card1 || !card2 || !card3) return {};
  const flop = { card1, card2, card3 };
  if (!card4) return flop;
  return card5 ? { ...flop, card4, card5 } : { ...flop, card4 };
}

/** In the order in which they came. */
export const cardsOn = ({ card1, card2, card3, card4, card5 }: Board): Card[] =>
  [card1, card2, card3, card4, card5].filter(card => card !== undefined);
