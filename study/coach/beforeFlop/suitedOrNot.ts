/*
 * Compares the suited and the offsuit form of the player's own two ranks, and puts the result
 * before what his cards block. Both forms are looked up for the same decision. The blocker text is
 * built first, since it is the whole answer where nothing can be compared.
 */
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { preflopAdvice } from '../../preflop/advice';
import { preflopBlockers } from './preflopBlockers';
import { ownClass } from './preflopClasses';
import type { PreflopFacts } from './preflopWorth';

/** "If they had both been hearts?" The same ranks are played otherwise when they are suited. */
export function otherSuits(
  { hand, decision, question }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string | null {
  if (question.subject !== 'ownCards') return null;
  const blockers = preflopBlockers({ hand, decision, question });
  const own = ownClass(hand);
  // "Does the ace of spades matter?"
  if (own.length === 2 || question.card) return blockers;
  // Either of AKs and AKo gives both names, whichever is held.
  const [suited, offsuit] = ['s', 'o'].map(suits => own.slice(0, 2) + suits) as [string, string];
  const [first, second] = [suited, offsuit].map(
    name => preflopAdvice(hand, decision.actionIndex, allIn, name)?.play ?? null,
  );
  if (!first || !second) return blockers;
  const told =
    first === second
      ? `${suited} and ${offsuit} are both ${withArticle(first)}`
      : `${suited} is ${withArticle(first)}, and ${offsuit} ${withArticle(second)}`;
  // A bold opening of the blocker text is cut, as the comparison takes its place.
  return `**${told}.** ${blockers.replace(/^\*\*[^*]+\*\* /, '')}`;
}

const withArticle = (play: string) => `${play.startsWith('all-in') ? 'an' : 'a'} ${play}`;
