import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import { flopSpotOf } from '../flopSpot';
import { heroDecisions } from '../heroDecisions';
import type { HandAnalysis } from '../studyRecords';
import type { SolveSubject } from './answers';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { decisionsAsked } from './decisionsAsked';
import { HAND_ANSWERS, preflopAnswer } from './handAnswers';
import type { CoachQuestion } from './readQuestions';

/** A piece of the coach's reply. `heading` names the decision; what only a solve can answer comes without a text. */
export type AnswerPart = { heading: string } & (
  | { text: string }
  | { question: SolveQuestion; decision: SolvedDecision }
);
export type SolveQuestion = CoachQuestion & { subject: SolveSubject };
export type SolvedDecision = AskedDecision & { ref: NonNullable<AskedDecision['ref']> };

const NOT_UNDERSTOOD =
  "I don't understand that question. I answer from this hand's solve: ask me how often a hand calls, what a size is worth, what the pot odds are, whose range is ahead, or whether a decision was a mistake.";
const LEFT_SOLVE = 'The hand had left the lines that the solve knows by then, so I have no figures for this decision.';

/** Everything that a reply says, in order. Questions about several decisions get the figures of each. */
export function answerParts(
  questions: readonly CoachQuestion[],
  hand: HandRecord,
  analysis: HandAnalysis,
  focusIndex: number | null,
): AnswerPart[] {
  const decisions = askedDecisions(hand, analysis);
  const parts = questions.flatMap(question => {
    const asked = decisionsAsked(question, decisions, focusIndex);
    const missing = question.streets.filter(street => !decisions.some(decision => decision.street === street));
    return [
      ...asked.map((decision): AnswerPart => ({ heading: headingOf(decision), ...answerAbout(question, decision) })),
      ...(asked.length === 0 || question.subject !== 'nextCards'
        ? missing.map((street): AnswerPart => ({ heading: '', text: `You had nothing to decide ${WHERE[street]}.` }))
        : []),
    ];
  });
  if (parts.length === 0) return [{ heading: '', text: NOT_UNDERSTOOD }];
  return parts.map((part, i) => (part.heading === parts[i - 1]?.heading ? { ...part, heading: '' } : part));

  function answerAbout(question: CoachQuestion, decision: AskedDecision) {
    const { subject } = question;
    if (subject === 'odds' || subject === 'mistakes') return { text: HAND_ANSWERS[subject](decision, decisions) };
    if (subject === 'preflopRange' || decision.street === 'preflop') {
      return { text: preflopAnswer(decision, decisions, flopSpotOf(hand)) };
    }
    const { ref } = decision;
    if (ref) return { question: { ...question, subject }, decision: { ...decision, ref } };
    return { text: analysis.studyUnsupported?.reason ?? analysis.studyFailed?.message ?? LEFT_SOLVE };
  }
}

const askedDecisions = (hand: HandRecord, { snapshots, studyDecisions, sizeSubstitutions }: HandAnalysis) =>
  heroDecisions(hand).map(
    (decision, place): AskedDecision => ({
      ...decision,
      row: studyDecisions[place]!,
      ref: snapshots[place]?.solverRef ?? null,
      isNearest: sizeSubstitutions.some(({ snapshotIndex }) => snapshotIndex === place),
    }),
  );

const WHERE: Record<BettingStreet, string> = {
  preflop: 'before the flop',
  flop: 'on the flop',
  turn: 'on the turn',
  river: 'on the river',
};

/** "**On the flop, against BTN's bet of 1.8bb**" */
function headingOf({ street, input }: AskedDecision): string {
  const { potOdds } = input;
  const opponent = opponentIn(input);
  const faced = !potOdds.isFacingBet
    ? // The blinds are a bet that he may have to call.
      `with no ${street === 'preflop' ? 'raise before you' : 'bet to call'}`
    : potOdds.isFacingRaise
      ? `against ${opponent}'s raise to ${inBb(potOdds.raiseToBB!)}`
      : `against ${opponent}'s bet of ${inBb(potOdds.betAmountBB)}`;
  return `**${capitalized(WHERE[street])}, ${faced}**`;
}
