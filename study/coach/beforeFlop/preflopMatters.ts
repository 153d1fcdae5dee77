/*
 * Tries a fixed list of special topics on a question and returns the first answer found, so the
 * order of the list decides which topic wins when several apply.
 */
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { blindsCompared } from './blindsCompared';
import { defenceAnswer } from './foldedTooOften';
import { hisSize } from './hisSize';
import { likelyRaise } from './likelyRaise';
import { aboutLimps } from './limps';
import type { PreflopFacts } from './preflopWorth';
import { ownBluffs, raisedRather, whyAnAce } from './raisedHands';
import { setMining } from './setMining';
import { squeezeVerdict } from './squeeze';
import { otherSuits } from './suitedOrNot';

/**
 * The facts come without charts, so a matter that needs one has to look it up itself.
 */
type Matter = (facts: Omit<PreflopFacts, 'charts'>, allIn: AllInAnswer | null) => string | null;

/** What is more than the play of one hand. The first that has an answer gives it. */
const MATTERS: readonly Matter[] = [
  aboutLimps,
  ownBluffs,
  raisedRather,
  whyAnAce,
  blindsCompared,
  setMining,
  defenceAnswer,
  otherSuits,
  likelyRaise,
  hisSize,
  squeezeVerdict,
];

export function matterAnswer(...asked: Parameters<Matter>): string | null {
  for (const matter of MATTERS) {
    const answer = matter(...asked);
    // An empty string counts as no answer, like null, and the search goes on.
    if (answer) return answer;
  }
  return null;
}
