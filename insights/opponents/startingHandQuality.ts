/** A starting hand by its ranks, the higher first: an ace is 14. */
type StartingHand = { rank1: number; rank2: number; suited: 0 | 1 };

const [NINE, TEN, JACK, QUEEN, ACE] = [9, 10, 11, 12, 14];
const isPair = ({ rank1, rank2 }: StartingHand) => rank1 === rank2;

/** Neither a pair nor an ace, and too low or too far apart to make much: "K7", "T5", "72". */
export const isWeakStartingHand = (hand: StartingHand) =>
  !isPair(hand) && hand.rank1 < ACE && hand.rank2 < NINE && hand.rank1 - hand.rank2 > 2;

/** A pair from nines on, or two cards from jack on. */
export const isStrongStartingHand = (hand: StartingHand) => hand.rank2 >= JACK || (isPair(hand) && hand.rank2 >= NINE);

/** Jacks or better, ace-king, or ace-queen suited. */
export function isPremiumStartingHand(hand: StartingHand): boolean {
  const { rank1, rank2, suited } = hand;
  if (isPair(hand)) return rank2 > TEN;
  return rank1 === ACE && (rank2 > QUEEN || (rank2 === QUEEN && suited === 1));
}
