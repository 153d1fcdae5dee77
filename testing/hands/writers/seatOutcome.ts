import type { PlayedHand } from '../playedHand';
import { foldOf, hasBet, playerAt, wonBy } from './facts';
import { describeHand, type Money } from './words';

type Wording = {
  money: Money;
  /** The best five of these cards; the words that most rooms share unless told otherwise. */
  describe?: (cards: string[]) => string;
  wonByFold?: 'collected' | 'won';
};

/** How the summary tells what became of a seat, in the words of PokerStars and of rooms that took them over. */
export function seatOutcome(hand: PlayedHand, seat: number, wording: Wording): string {
  const { money, describe = describeHand, wonByFold = 'collected' } = wording;
  const fold = foldOf(hand, seat);
  if (fold?.street === 'preflop') return `folded before Flop${hasBet(hand, seat) ? '' : " (didn't bet)"}`;
  if (fold) return `folded on the ${fold.street[0]!.toUpperCase()}${fold.street.slice(1)}`;

  const opened = hand.showdown.find(entry => entry.seat === seat);
  if (!opened) return `${wonByFold} (${money(wonBy(hand, seat))})`;
  const cards = playerAt(hand, seat).cards!;
  if (opened.isMucked) return `mucked [${cards.join(' ')}]`;
  const results = hand.boards.map((board, b) => {
    const won = wonBy(hand, seat, b);
    return `${won ? `won (${money(won)})` : 'lost'} with ${describe([...cards, ...board])}`;
  });
  return `showed [${cards.join(' ')}] and ${results.join(', and ')}`;
}
