/*
 * Finds the raise at which a preflop hand stops going on, by replaying the asked decision against
 * a ladder of sizes. Each rung is a multiple of the raise really faced, made into a supposed hand
 * and put to the preflop advice. Rungs without advice drop out. The sizes have to rise, because
 * the first fold among the rest marks the two that the answer names.
 */
import type { HandRecord } from '../../handHistory/handRecord';
import { inBb } from '../commentRules';
import { heroDecisions } from '../heroDecisions';
import { preflopAdvice } from '../preflop/advice';
import { raisesBefore } from '../preflop/table';
import type { AskedDecision } from './decisionSpot';
import type { CoachQuestion, Condition } from './question/coachQuestion';
import { supposedHand } from './supposedHand';

/** So many times the raise that he faces. */
const TIMES = [0.8, 1, 1.25, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10, 12];

/** "What's the most that I can call there?" Trying tells with which raise a hand stops to go on. Null where nobody has raised. */
export function largestRaise(
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
  handClass: string,
): string | null {
  const facedBb = raisesBefore(hand, decision.actionIndex).at(-1)?.toBb;
  if (!facedBb) return null;
  const tried = TIMES.flatMap(times => {
    // Rounded to half blinds: facing 2.5bb, the multiple 1.25 gives 3.125 and so 3bb.
    const bb = Math.round(times * facedBb * 2) / 2;
    const condition: Condition = {
      ...{ by: 'opponent', action: 'raise', size: { bb }, isInstead: true },
      ...{ raise: null, street: null, seat: null, after: null, isTold: false },
    };
    const asked = { ...question, condition, preflop: null, isAboutOpponent: false };
    const other = bb < hand.info.effStack / 2 ? supposedHand(asked, hand, decision) : null;
    const play =
      other && preflopAdvice(other.hand, heroDecisions(other.hand).at(-1)!.actionIndex, null, handClass)?.play;
    return play ? [{ bb, play }] : [];
  });
  const end = tried.findIndex(({ play }) => play.includes('fold'));
  // A fold at the first rung leaves `last` undefined, as index -1 holds nothing; without a fold it
  // is `next` that is undefined.
  const [last, next] = end === -1 ? [tried.at(-1), undefined] : [tried[end - 1], tried[end]];
  if (tried.length === 0) return null;
  if (!last) return `**None.** Even against a raise to ${inBb(tried[0]!.bb)} ${handClass} is a ${next!.play}.`;
  const after = next
    ? `Against ${inBb(next.bb)} it is a ${next.play}.`
    : 'A raise that takes half of the stack or more is as good as an all-in, and then it depends on what he has.';
  return `**A raise to some ${inBb(last.bb)}.** Up to there ${handClass} goes on. ${after}`;
}
