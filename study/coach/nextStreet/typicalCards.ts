import type { Card } from '../../../poker/cards';
import type { DecisionSpot } from '../decisionSpot';
import { isCardMeant } from '../outs';
import { isCardNamed } from '../question/cardNamed';
import type { NextStreetAsked } from './nextStreetAsked';

/** Of ten cards one is better than "one of the best", and one worse than "one of the worst". */
const EXTREME = 0.1;
const MOST_SOLVED = 3;

/** A card, and in words for which others it stands: "an ordinary turn, such as the 2c". */
export type TypicalCard = { card: Card; words: string };

/** The cards that stand for all that are meant. By what the hand wins after them, each is in the middle of its kind. */
export function typicalCards(
  { block, combo, node }: Pick<DecisionSpot, 'block' | 'combo' | 'node'>,
  card: NextStreetAsked['card'],
): TypicalCard[] {
  if (card && 'came' in card) return [{ card: card.came, words: `the ${card.came}` }];
  // "The Th and the Jh": each has an answer of its own.
  const alternatives = card && /^[2-9TJQKA][^-]*\/[^-]*$/.test(card.named) ? card.named.split('/') : [];
  if (alternatives.length > 0 && alternatives.length <= MOST_SOLVED)
    return alternatives.flatMap(named => typicalCards({ block, combo, node }, { named }));
  const isMeant = card ? isCardMeant(card.named, combo, node.board) : () => true;
  const cards = (block().handFeatures?.nextStreetAnalysis?.cardImpacts ?? [])
    .toSorted((a, b) => b.equityAfter - a.equityAfter)
    .map(one => one.card)
    .filter(isMeant);
  const at = (place: number, some: readonly Card[]) => some[Math.floor(place * some.length)]!;
  // A card may leave the equity as it is and change the play all the same. To who draws a king is a blank, too, but none that he thinks of.
  const isBlank = isCardMeant('blank', combo, node.board);
  const blanks = cards.filter(one => isBlank(one) && isCardNamed(one, 'blank', node.board));
  const unpaired = cards.filter(one => !isCardNamed(one, 'pairing', node.board));
  const usual = at(0.5, [blanks, unpaired, cards].find(some => some.length > 0) ?? []);
  const [best, worst] = [EXTREME, 1 - EXTREME].map(place => at(place, card && blanks.length > 0 ? blanks : cards));
  if (cards.length === 0) return [];
  if (cards.length === 1) return [{ card: cards[0]!, words: `the ${cards[0]}` }];
  const street = node.board.length === 3 ? 'turn' : 'river';
  if (card && card.named !== 'blank') return [{ card: usual, words: `such a ${street}, like the ${usual}` }];
  const kind = card ? 'blank' : street;
  return [
    { card: usual, words: `an ordinary ${kind}, such as the ${usual}` },
    // Among blanks none is the best card of all.
    { card: best!, words: card ? `a better one, the ${best}` : `one of the best, the ${best}` },
    { card: worst!, words: card ? `a worse one, the ${worst}` : `one of the worst, the ${worst}` },
  ].filter((one, place, all) => all.findIndex(other => other.card === one.card) === place);
}
