import { groupBy } from '../../figures/groupBy';
import { inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import { type Card, remainingDeck } from '../../poker/cards';
import { withoutArticle } from '../../words/forms';
import { cardsOf, handArchetypeOf } from '../archetype';
import { exampleClasses } from '../blockerImpact';
import { boardSummaryOf } from '../boardSummary';
import type { SnapshotInput } from '../heroDecisions';
import { heldWords } from '../holdingWords';
import type { PotOdds } from '../price/potOdds';
import { madeWords } from './makeUp';
import { chancesOf, outsOf, outsWords, threatsWords } from './outs';
import type { CoachQuestion } from './question/coachQuestion';
import { type Holding, isDraw, isHolding } from './question/holdings';
import { comparedWith } from './strengths';

const MOST_LISTED = 6;
const MOST_BEATEN = 0.2;

/**
 * What the cards alone tell, where no solve knows the pot: "Am I ahead?" with a set, "Can he have a bigger one?", "Do I have the odds
 * for my draw?" Null for what hangs on how the others play.
 */
export function boardAnswer(
  { subject, holdings, actions, isAboutOpponent, card, condition }: CoachQuestion,
  combo: string,
  { board, potOdds, stack_bb }: SnapshotInput,
): string | null {
  if (subject === 'board') return `The board is ${boardSummaryOf(board).textureTags.join(', ')}.`;
  if (subject === 'callWorth') return potOdds.isFacingBet ? drawPriceWords(combo, board, potOdds, stack_bb) : null;
  if (subject === 'nextCards') {
    if (board.length === 5) return 'No card comes after the river.';
    if (!card) return [outsWords(combo, board, holdings), threatsWords(combo, board)].join(' ').trim();
    // What pairs the board is another matter.
    const next = remainingDeck([...cardsOf(combo), ...board])
      .filter(one => one.includes(card))
      .sort((a, b) => countOnBoard(a) - countOnBoard(b))[0];
    return next ? `Say it is the ${next}. ${standingOn([...board, next])}` : null;
  }
  const [asked] = holdings;
  if (subject === 'opponentRange' && asked) {
    const possible = handsBeside(combo, board).filter(({ other }) => isHolding(asked, other, board));
    if (possible.length === 0) return `Nobody can have ${asked} here.`;
    const listed = (some: typeof possible) =>
      exampleClasses(
        some.map(({ other }) => other),
        MOST_LISTED,
      ).join(', ');
    const beating = possible.filter(({ difference }) => difference > 0);
    return `Somebody can have ${asked}: ${listed(possible)}. ${
      beating.length > 0 ? `Of these, ${listed(beating)} beat you.` : 'None of these beats you.'
    }`;
  }
  const isOfOwnHand = (subject === 'equity' && !isAboutOpponent) || (subject === 'standing' && actions.length === 0);
  if (!isOfOwnHand || (asked && subject === 'equity')) return null;
  // "If he raises, am I beaten?" No hand that raises is a chance one.
  const isStronger = condition?.by === 'opponent' && isSizedAggression(condition.action);
  return `${standingOn(board, asked)}${isStronger ? ` Who ${inThirdPerson(condition.action)} has one of them far more often than that.` : ''}`;

  function countOnBoard(one: Card) {
    return board.filter(other => other[0] === one[0]).length;
  }

  /** What the player has, and which hands beat it, or which of the named ones. */
  function standingOn(cards: readonly Card[], named?: Holding) {
    const others = handsBeside(combo, cards);
    const better = others.flatMap(({ other, difference }) =>
      difference > 0 && (!named || isHolding(named, other, cards)) ? other : [],
    );
    return `You have ${heldWords(combo, cards)}. ${beatenWords(better, others.length, cards, named)}`;
  }
}

/** All that somebody can hold, the strongest first. */
function handsBeside(combo: string, board: readonly Card[]) {
  const differenceOf = comparedWith(combo, board);
  return combosBeside([...cardsOf(combo), ...board])
    .map(other => ({ other, difference: differenceOf(other) }))
    .sort((a, b) => b.difference - a.difference);
}

/** Which hands beat it, where they are few enough to be told. */
function beatenWords(better: readonly string[], all: number, board: readonly Card[], named = 'hand'): string {
  if (better.length === 0) return `No ${withoutArticle(named)} beats it as it stands.`;
  const share = better.length / all;
  const told = `${share < 0.01 ? better.length : `${Math.round(share * 100)}%`} of the ${all} hands that somebody can hold beat it as it stands`;
  if (share > MOST_BEATEN) return `${told}.`;
  const kinds = [...groupBy(better, other => madeWords(other, board))]
    .sort(([, a], [, b]) => b.length - a.length)
    .slice(0, MOST_LISTED)
    .map(([name, some]) => `${name} (${exampleClasses(some).join(', ')})`);
  return `${told}: ${kinds.join(', ')}.`;
}

/** "Do I have the odds to call?" A made hand may be ahead already, which no price tells. */
function drawPriceWords(combo: string, board: readonly Card[], { impliedOddsPercentage }: FacedOdds, leftBb: number) {
  const outs = outsOf(combo, board).made.length;
  if (outs === 0 || !isDraw(handArchetypeOf(combo, board))) return null;
  const { next, byRiver } = chancesOf(outs, board);
  const neededShare = impliedOddsPercentage / 100;
  const seen = leftBb === 0 ? byRiver : next;
  const verdict =
    seen >= neededShare
      ? 'Yes, by the price alone.'
      : leftBb > 0 && byRiver >= neededShare
        ? 'Yes, if you get paid when you hit.'
        : 'Not by the price alone.';
  return `**${verdict}** The call needs ${impliedOddsPercentage}% equity. ${outsWords(combo, board)}`;
}
type FacedOdds = Extract<PotOdds, { isFacingBet: true }>;

function combosBeside(known: readonly Card[]): string[] {
  const left = remainingDeck(known);
  return left.flatMap((card, place) => left.slice(place + 1).map(other => card + other));
}
