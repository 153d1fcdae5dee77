/*
 * Finds out how a preflop answer changes with the stacks by trying the same decision at a row of
 * depths. stacksTried builds the supposed hands, and answerForStacks takes them back together with
 * one all-in answer for each, in the same order. From there limitOf looks for the deepest stack at
 * which the play is still best, while foldsByStack lists how often everybody folds. Which of the
 * two speaks depends on the subject of the question.
 */
import type { HandRecord } from '../../../handHistory/handRecord';
import { allOf } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { allInSpotAt } from '../../allIn/allInSpot';
import { inBb } from '../../commentRules';
import { heroDecisions } from '../../heroDecisions';
import { preflopAdvice, SMALL_RAISE_FROM_BB } from '../../preflop/advice';
import type { AskedDecision } from '../decisionSpot';
import type { CoachQuestion } from '../question/coachQuestion';
import { supposedHand } from '../supposedHand';
import { classesAsked } from './preflopClasses';

/** The same decision before the flop, where everybody has so many big blinds. */
export type StackTried = { stackBb: number; hand: HandRecord };

/** With more, nobody knows what an all-in is worth. */
const STACKS_BB = [5, 8, 10, 12, 15, 18, 20, 25, 30, 35, 40];

/** "How many blinds until I stop shoving this?" Trying tells. Empty where the question is about a smaller raise. */
export function stacksTried(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): StackTried[] {
  const spot = allInSpotAt(hand, decision.actionIndex);
  if (!isOfLimit(question) && !(spot?.play === 'all-in' && spot.isOnlyChoice)) return [];
  return STACKS_BB.flatMap(stackBb => {
    // Only the depth may differ from the real decision, so whatever else the question supposes is
    // cleared. A depth for which no hand can be made is left out of the list.
    const asked = { ...question, condition: null, preflop: null, isAboutOpponent: false, depthBb: stackBb };
    const other = supposedHand(asked, hand, decision);
    return other ? { stackBb, hand: other.hand } : [];
  });
}

/** "What makes him fold more?" asks for his answers and not for the player's own play. */
const isOfLimit = ({ subject }: CoachQuestion) => subject === 'choice';

/** Up to which stack all the chips go in, or what more chips change for those who may call. */
export function answerForStacks(
  tried: readonly StackTried[],
  question: CoachQuestion,
  hand: HandRecord,
  allIns: readonly (AllInAnswer | null)[],
): string {
  // Paired by place before anything is dropped: filtering either list first would put an answer
  // beside the wrong stack.
  const known = tried.flatMap(({ stackBb, hand }, place) => {
    const allIn = allIns[place];
    return allIn ? { stackBb, hand, allIn } : [];
  });
  const classes = classesAsked(question, hand);
  if (known.length === 0 || classes.length === 0) return UNKNOWN;
  const tell = isOfLimit(question) ? limitOf : foldsByStack;
  return classes.map(handClass => tell(known, handClass)).join('\n\n');
}

type KnownStack = StackTried & { allIn: AllInAnswer };

function limitOf(known: readonly KnownStack[], handClass: string): string {
  // The deepest known stack stands for all of them here. The caller makes sure that there is one.
  const { play, versus, opens, isTournament } = known.at(-1)!.allIn;
  const name = `${play === 'call' ? 'a call' : 'an all-in'} with ${handClass}`;
  const plays = known.map(({ stackBb, hand, allIn }) => {
    const { actionIndex } = heroDecisions(hand).at(-1)!;
    return { stackBb, best: preflopAdvice(hand, actionIndex, allIn, handClass)?.play ?? null };
  });
  // The last match counts, even if a smaller stack has another best play. With all-in best from 5
  // to 12bb and a fold at 15bb, most is 12 and next is the fold at 15bb. Without a match the index
  // is -1, most is undefined, and the answer is "Never".
  const last = plays.findLastIndex(({ best }) => best === play);
  const next = plays[last + 1];
  const most = plays[last]?.stackBb;
  if (!most) return `**Never.** From ${inBb(plays[0]!.stackBb)} to ${inBb(plays.at(-1)!.stackBb)} ${name} is wrong.`;
  const counted = isTournament ? " Prize money isn't counted." : '';
  const after =
    !next || next.best === null
      ? `With more ${play === 'call' ? 'it depends on what he has' : "I can't tell"}.`
      : `With ${inBb(next.stackBb)} it is a ${next.best === 'raise' ? 'small raise' : next.best}.`;
  // Beyond SMALL_RAISE_FROM_BB a hand that is mostly opened has a small raise as its rival, so
  // that border leads the answer and the deeper one comes second.
  if ((opens?.[handClass] ?? 0) > 0.5 && most > SMALL_RAISE_FROM_BB) {
    const lead = `**Some ${inBb(SMALL_RAISE_FROM_BB)}.** With less, go all-in with ${handClass}. With more you can raise small and still fold to an all-in.`;
    return `${lead} Up to ${inBb(most)} the all-in wins more than a fold, too, but I can't compare it with the small raise. ${after}${counted}`;
  }
  const compared = play === 'all-in' && versus !== null ? ', though calling the raise is not compared' : '';
  return `**${inBb(most)}.** Up to there ${name} is right${compared}. ${after}${counted}`;
}

/** "What makes him fold more?" */
function foldsByStack(known: readonly KnownStack[], handClass: string): string {
  const folds = known.flatMap(({ stackBb, allIn }) => {
    const pct = allIn.hands[handClass]!.unansweredPct;
    return pct === null || pct < 1 || !FOLDS_TOLD_BB.includes(stackBb)
      ? []
      : `${Math.round(pct)}% with ${inBb(stackBb)}`;
  });
  if (folds.length === 0) return UNKNOWN;
  return `**More chips behind.** A call gets dearer then, so fewer hands make it. How often everybody folds to the all-in: ${allOf(folds)}. Somebody who is afraid to bust folds more, too.`;
}
/**
 * Each must also be in STACKS_BB, or it is never tried and never told.
 */
const FOLDS_TOLD_BB = [10, 15, 20, 30];

const UNKNOWN = "I can't work out what an all-in is worth there.";
