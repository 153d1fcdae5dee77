import { cardsOn } from '../../../handHistory/board';
import type { BettingStreet, HandRecord } from '../../../handHistory/handRecord';
import { type Card, remainingDeck } from '../../../poker/cards';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { capitalized } from '../../../words/forms';
import { percent } from '../mix';
import { isCardNamed, type NamedCard } from '../question/cardNamed';
import type { CoachQuestion } from '../question/coachQuestion';
import { STREET_WORDS } from '../question/questionInWords';
import { combosOf } from '../strangeHand';
import { boardDrawsWords, lastCardWords } from './boardDraws';

const CARDS_ON = { preflop: 0, flop: 3, turn: 4, river: 5 };

/** The board of a street. Null where the hand didn't come so far. */
export function dealtOn(street: BettingStreet, { board }: Pick<HandRecord, 'board'>): Card[] | null {
  const cards = cardsOn(board);
  return cards.length < CARDS_ON[street] ? null : cards.slice(0, CARDS_ON[street]);
}

/**
 * "Did the river change much?" "How often do I still win against AT there?" What the cards tell of a street on which the player had
 * nothing to decide. Null for any other question, and where the hand didn't come so far.
 */
export function answerByBoard(
  street: BettingStreet,
  { subject, holdings, card, follows }: CoachQuestion,
  { board, preflopSummary, spoilers = [] }: HandRecord,
): string | null {
  const cards = dealtOn(street, { board });
  if (!cards?.length) return null;
  if (subject === 'board') return [lastCardWords(cards), boardDrawsWords(cards)].filter(Boolean).join(' ');
  const { card1, card2 } = preflopSummary.cards!;
  if (subject === 'nextCards') {
    // "And with one card to come?" That one lies on the next street.
    const named = card ?? follows?.card ?? null;
    const boards = [cards, street === 'turn' ? (dealtOn('river', { board }) ?? []) : []];
    return boards.flatMap(one => chanceOfCame([card1, card2], spoilers[0]?.cards, one, named) ?? [])[0] ?? null;
  }
  const [other] = subject === 'equity' ? holdings.flatMap(holding => combosOf(holding, { board: cards })) : [];
  const match = other && comboEquityVsRange(card1 + card2, [{ combo: other, weight: 1 }], cards);
  return match
    ? `${capitalized(STREET_WORDS[street])} you have **${percent(match.equity)}** equity against ${holdings[0]}.`
    : null;
}

/** "River ace. What were the odds of that?" Null for another card than the last one. */
function chanceOfCame(
  own: readonly Card[],
  his: { card1: Card; card2: Card } | undefined,
  board: readonly Card[],
  named: NamedCard | null,
): string | null {
  const before = board.slice(0, -1);
  const shown = his ? [his.card1, his.card2] : [];
  const left = remainingDeck([...own, ...shown, ...before]);
  const such = left.filter(one => named !== null && isCardNamed(one, named, before));
  if (board.length < 4 || !such.includes(board.at(-1)!)) return null;
  const match = his && comboEquityVsRange(own.join(''), [{ combo: shown.join(''), weight: 1 }], before);
  const equity = match
    ? ` Before it ${own.join('')} had **${percent(match.equity)}** equity against ${shown.join('')}.`
    : '';
  return `**${percent(such.length / left.length)}**: ${such.length} of the ${left.length} cards that were left.${equity}`;
}
