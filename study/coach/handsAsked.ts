import type { HandRecord } from '../../handHistory/handRecord';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { unsolvedQuestion } from '../openDecision';
import { refusalOf } from '../refusals';
import type { HandAnalysis } from '../studyRecords';
import { type AnswerPart, answerParts, askedDecisions } from './answerParts';
import { decisionsAsked } from './decisionsAsked';
import type { Equities } from './preflopWorth';
import type { CoachQuestion } from './question/coachQuestion';
import { type SupposedHand, supposedHand } from './supposedHand';

/** Questions and the hand that they are about. */
export type HandAsked = {
  questions: readonly CoachQuestion[];
  hand: HandRecord;
  analysis: HandAnalysis;
  focusIndex: number | null;
  /** What is other than in the hand that was played. Null for that one. */
  supposed: Omit<SupposedHand, 'hand'> | null;
};

/** The hand that was played, and any other that a question supposes before the flop: "And with 20bb?" */
export function handsAsked(
  questions: readonly CoachQuestion[],
  hand: HandRecord,
  analysis: HandAnalysis,
  focusIndex: number | null,
): HandAsked[] {
  const decisions = askedDecisions(hand, analysis);
  const asPlayed = { hand, analysis, focusIndex, supposed: null };
  const asked = questions.map((question): HandAsked => {
    const [decision] = decisionsAsked(question, decisions, focusIndex);
    const other = decision?.street === 'preflop' && supposedHand(question, hand, decision);
    if (!other) return { ...asPlayed, questions: [question] };
    return {
      questions: [
        { ...question, streets: [], condition: null, preflop: null, seat: null, depthBb: null, isPast: false },
      ],
      hand: other.hand,
      analysis: unsolvedQuestion(other.hand, refusalOf('open_preflop')),
      focusIndex: null,
      supposed: other,
    };
  });
  return asked.some(({ supposed }) => supposed) ? asked : [{ ...asPlayed, questions }];
}

/** What is said about one of these hands. */
export function partsAbout(
  { questions, hand, analysis, focusIndex, supposed }: HandAsked,
  allIns: readonly (AllInAnswer | null)[],
  equities: Equities | null,
): AnswerPart[] {
  const parts = answerParts(questions, hand, analysis, focusIndex, allIns, equities);
  if (!supposed) return parts;
  const { words, note } = supposed;
  return parts.map(part => {
    const heading = part.heading && `**${words}**`;
    if (!('text' in part) || !note || !/\bthe charts\b/i.test(part.text)) return { ...part, heading };
    // What is right at another size is no sure play here.
    return { heading, text: `${part.text.replace(VERDICT, '')} ${note}` };
  });
}
const VERDICT = /^\*\*[^*]+\.\*\* /;
