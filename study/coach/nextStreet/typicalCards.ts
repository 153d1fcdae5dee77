import { type Card, countBySuit, rankOf, suitOf } from '../../../poker/cards';
import { STRAIGHT_WINDOWS } from '../../../poker/straightWindows';
import { cardsOf } from '../../archetype';
import { isCardMeant } from '../cards/outs';
import type { DecisionSpot } from '../decisionSpot';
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
  const blanks = cards.filter(
    one => isBlank(one) && isCardNamed(one, 'blank', node.board) && !isFlushDrawWith(one, combo, node.board),
  );
  if (card && card.named === 'blank' && blanks.length > 0) {
    const blank = blankest(blanks, node.board);
    return [{ card: blank, words: `a blank, such as the ${blank}` }];
  }
  const unpaired = cards.filter(one => !isCardNamed(one, 'pairing', node.board));
  const usual = at(0.5, [blanks, unpaired, cards].find(some => some.length > 0) ?? []);
  if (cards.length === 0) return [];
  if (cards.length === 1) return [{ card: cards[0]!, words: `the ${cards[0]}` }];
  const street = node.board.length === 3 ? 'turn' : 'river';
  if (card) return [{ card: usual, words: `such a ${street}, like the ${usual}` }];
  const [best, worst] = [EXTREME, 1 - EXTREME].map(place => at(place, cards));
  return [
    { card: usual, words: `an ordinary ${street}, such as the ${usual}` },
    { card: best!, words: `one of the best, the ${best}` },
    { card: worst!, words: `one of the worst, the ${worst}` },
  ].filter((one, place, all) => all.findIndex(other => other.card === one.card) === place);
}

/** The 3s gives 8s7s a flush draw on 9c6d2s. */
const isFlushDrawWith = (card: Card, combo: string, board: readonly Card[]) =>
  board.length === 3 && countBySuit([card, ...cardsOf(combo), ...board])[suitOf(card)] === 4;

/** Many cards bring a straight to some hand. A blank does so to the fewest, and is low. */
function blankest(blanks: readonly Card[], board: readonly Card[]): Card {
  const straightsWith = (card: Card) => {
    const ranks = new Set([card, ...board].map(rankOf));
    return STRAIGHT_WINDOWS.filter(
      ({ ranks: run }) => run.includes(rankOf(card)) && run.filter(rank => ranks.has(rank)).length >= 3,
    ).length;
  };
  return blanks.toSorted((a, b) => straightsWith(a) - straightsWith(b) || rankOf(a) - rankOf(b))[0]!;
}
