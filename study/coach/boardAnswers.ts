import { groupBy } from '../../figures/groupBy';
import { type Card, cardCode, FULL_DECK } from '../../poker/cards';
import { rankCodes } from '../../poker/ranking';
import { handArchetypeOf } from '../archetype';
import { exampleClasses } from '../blockerImpact';
import { boardSummaryOf } from '../boardSummary';
import { heldWords } from '../holdingWords';
import type { CoachQuestion } from './question/coachQuestion';
import { isHolding } from './question/holdings';

const MOST_LISTED = 6;
const MOST_BEATEN = 0.2;

/**
 * What the cards alone tell, where no solve knows the pot: "Am I ahead?" with a set, "Can he have a bigger one?" Null for what
 * hangs on how the others play.
 */
export function boardAnswer(
  { subject, holdings, actions, isAboutOpponent }: CoachQuestion,
  combo: string,
  board: readonly Card[],
): string | null {
  if (subject === 'board') return `The board is ${boardSummaryOf(board).textureTags.join(', ')}.`;
  const strengthOf = (one: string) => rankCodes([one.slice(0, 2), one.slice(2), ...board].map(cardCode));
  const own = strengthOf(combo);
  const others = combosBeside([combo.slice(0, 2), combo.slice(2), ...board]);
  const isBetter = (other: string) => strengthOf(other) > own;
  const [asked] = holdings;
  if (subject === 'opponentRange' && asked) {
    const possible = others
      .filter(other => isHolding(asked, other, board))
      .sort((a, b) => strengthOf(b) - strengthOf(a));
    if (possible.length === 0) return `Nobody can have ${asked} here.`;
    const beating = possible.filter(isBetter);
    return `Somebody can have ${asked}: ${exampleClasses(possible, MOST_LISTED).join(', ')}. ${
      beating.length > 0
        ? `Of these, ${exampleClasses(beating, MOST_LISTED).join(', ')} beat you.`
        : 'None of these beats you.'
    }`;
  }
  const isOfOwnHand = (subject === 'equity' && !isAboutOpponent) || (subject === 'standing' && actions.length === 0);
  if (!isOfOwnHand || holdings.length > 0) return null;
  const better = others.filter(isBetter);
  return `You have ${heldWords(combo, board)}. ${beatenWords(better, others.length, board)}`;
}

/** Which hands beat it, where they are few enough to be told. */
function beatenWords(better: readonly string[], all: number, board: readonly Card[]): string {
  if (better.length === 0) return 'No hand beats it as it stands.';
  const share = better.length / all;
  const told = `${share < 0.01 ? better.length : `${Math.round(share * 100)}%`} of the ${all} hands that somebody can hold beat it as it stands`;
  if (share > MOST_BEATEN) return `${told}.`;
  const kinds = [...groupBy(better, other => handArchetypeOf(other, board).displayName.toLowerCase())]
    .sort(([, a], [, b]) => b.length - a.length)
    .slice(0, MOST_LISTED)
    .map(([name, some]) => `${name} (${exampleClasses(some).join(', ')})`);
  return `${told}: ${kinds.join(', ')}.`;
}

function combosBeside(known: readonly Card[]): string[] {
  const left = FULL_DECK.filter(card => !known.includes(card));
  return left.flatMap((card, place) => left.slice(place + 1).map(other => card + other));
}
