import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { capitalized } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { inBb } from '../commentRules';
import { heroDecisions } from '../heroDecisions';
import { asOpen } from '../openDecision';
import type { HandAnalysis } from '../studyRecords';
import { unsolvedDecision } from '../studyStreet';
import type { SolveSubject } from './answers';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { decisionsAsked } from './decisionsAsked';
import { HAND_ANSWERS } from './handAnswers';
import { preflopAnswer } from './preflopAnswers';
import type { CoachQuestion } from './readQuestions';
import type { Subject } from './subjects';

/** A piece of the coach's reply. `heading` names the decision; what only a solve can answer comes without a text. */
export type AnswerPart = { heading: string } & (
  | { text: string }
  | { question: SolveQuestion; decision: SolvedDecision }
);
export type SolveQuestion = CoachQuestion & { subject: SolveSubject };
export type SolvedDecision = AskedDecision & { ref: NonNullable<AskedDecision['ref']> };

const NOT_UNDERSTOOD =
  "I don't understand that question. I answer from this hand's solve: ask me how often a hand calls, what a size is worth, what the pot odds are, whose range is ahead, or whether a decision was a mistake.";
const UNKNOWN_CONDITION =
  "The solve knows only what can be bet, raised, called and folded, and an opponent who plays as well as it does. What you suppose is not in it, so I can't answer that.";
const LEFT_SOLVE = 'The hand had left the lines that the solve knows by then, so I have no figures for this decision.';

/** Everything that a reply says, in order. Questions about several decisions get the figures of each. */
export function answerParts(
  questions: readonly CoachQuestion[],
  hand: HandRecord,
  analysis: HandAnalysis,
  focusIndex: number | null,
  allIns: readonly (AllInAnswer | null)[] = [],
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
    const subject = subjectFor(question, decision);
    if (subject === 'unknown') return { text: UNKNOWN_CONDITION };
    const beforeFlop = (asked: Subject) =>
      preflopAnswer({ ...question, subject: asked }, hand, decision, allIns[decision.snapshotIndex]);
    if (subject === 'odds' || subject === 'mistakes') {
      const told = HAND_ANSWERS[subject](decision, decisions);
      const isAdvised = subject === 'mistakes' && decision.street === 'preflop';
      return { text: isAdvised ? [beforeFlop('review'), told].filter(Boolean).join('\n\n') : told };
    }
    if (subject === 'preflopRange' || decision.street === 'preflop') return { text: beforeFlop(subject) };
    const otherSeat = seatOutside(question, hand, decision);
    if (otherSeat) return { text: otherSeat };
    const { ref } = decision;
    if (ref) return { question: { ...question, subject }, decision: { ...decision, ref } };
    return { text: analysis.studyUnsupported?.reason ?? analysis.studyFailed?.message ?? LEFT_SOLVE };
  }
}

/** Nobody is answered with the play of another. Null for a question about the opponent of this decision. */
function seatOutside({ isAboutOpponent, seat }: CoachQuestion, hand: HandRecord, { input }: AskedDecision) {
  const opponent = opponentIn(input);
  const place = hand.playerChips.findIndex(({ pos }) => seatName(pos) === seat);
  if (!isAboutOpponent || place === -1 || seat === opponent) return null;
  return place === hand.info.heroSeatIndex
    ? `${seat} is your own seat. Ask what you should do, or how ${opponent} plays.`
    : `${seat} has no part in this decision. Your opponent is ${opponent}.`;
}

function subjectFor({ subject, actions, condition }: CoachQuestion, { row, noGrade }: AskedDecision): Subject {
  if (subject === 'mistakes' && noGrade === 'allIn') return 'review';
  // A drilled hand ends before his decision: there is nothing to judge, but an action that he names has its price.
  if (row.played === '' && subject === 'mistakes' && actions.length > 0) return 'comparison';
  if (row.played === '' && (subject === 'review' || subject === 'mistakes')) return 'choice';
  return subject === 'odds' && condition ? 'callWorth' : subject;
}

const askedDecisions = (hand: HandRecord, { snapshots, studyDecisions, sizeSubstitutions }: HandAnalysis) =>
  heroDecisions(hand).map(
    (decision, place): AskedDecision => ({
      ...decision,
      row: studyDecisions[place] ?? asOpen(unsolvedDecision(decision)).row,
      ref: snapshots[place]?.solverRef ?? null,
      noGrade: snapshots[place]?.noGrade,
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
