import { answerByPrice, isDear } from '../allIn/priceAnswer';
import { type CommentFacts, decisionComment } from '../decisionComment';
import { NO_GRADE_REASONS, unansweredReason } from '../noGrade';
import { codeWords } from '../playWords';
import { isRareLine } from '../rareLine';
import { slowPlayWords } from '../slowPlay';
import type { DecisionSpot } from './decisionSpot';
import type { HAND_ANSWERS } from './handAnswers';
import { mixOf, mixWords, PRACTICALLY_NEVER } from './mix';
import { OPPONENT_ANSWERS } from './opponentAnswers';
import { NO_ALL_IN, spotIf } from './otherLines';
import { PLAY_ANSWERS } from './playAnswers';
import { RANGE_ANSWERS } from './rangeAnswers';
import type { CoachQuestion } from './readQuestions';
import type { Subject } from './subjects';

/** What only the solve can tell. */
export type SolveSubject = Exclude<Subject, keyof typeof HAND_ANSWERS | 'preflopRange' | 'unknown'>;

const SOLVE_ANSWERS: Record<SolveSubject, (spot: DecisionSpot, question: CoachQuestion) => string> = {
  ...PLAY_ANSWERS,
  ...RANGE_ANSWERS,
  ...OPPONENT_ANSWERS,
  review: ({ decision, grade, block, node, before }) => {
    const { row, input, isNearest, noGrade = 'line' } = decision;
    const faced = before?.code;
    if (grade) return decisionComment({ row, grade, input, isNearest, faced, block: block() } satisfies CommentFacts);
    if (noGrade === 'price') return NO_GRADE_REASONS.price;
    return `${NO_GRADE_REASONS[noGrade]} With your whole range it plays ${mixWords(mixOf(node)!)}.`;
  },
};

/** These say what one play wins more than another. */
const COMPARING = new Set<SolveSubject>(['choice', 'comparison', 'options']);

/** What the solve says to a question about one decision. */
export function answerFromSolve(spot: DecisionSpot, question: CoachQuestion & { subject: SolveSubject }): string {
  const { subject, condition } = question;
  const isOwnPlay = subject in PLAY_ANSWERS && question.holdings.length === 0;
  const answerAt = (at: DecisionSpot) => {
    const slowPlay = COMPARING.has(subject) && isOwnPlay && at.slowPlay();
    const answer = SOLVE_ANSWERS[subject](at, question);
    const told = slowPlay ? `${answer}\n\n${slowPlayWords(codeWords(slowPlay))}` : answer;
    const isUnexpected = isOwnPlay && at.decision.noGrade === 'hand';
    return withCaution(highCardFirst(told, at), at) + (isUnexpected ? `\n\n${NO_GRADE_REASONS.hand}` : '');
  };
  // What led to a line that is never played is known all the same.
  if (subject in OPPONENT_ANSWERS) return answerAt(spot);
  const answerIfKnown = (at: DecisionSpot) => {
    const { noGrade, input } = at.decision;
    if (noGrade === 'rare' || noGrade === 'allIn' || isDear(input) || isRareLine(at.node)) {
      const allIn = answerByPrice(at.node, at.combo, input);
      return allIn ? `**${allIn.headline}.** ${allIn.sentence}` : NO_GRADE_REASONS.rare;
    }
    // Only his own hand is one that nobody expects.
    const isAsked = noGrade === 'hand' ? isOwnPlay : subject in PLAY_ANSWERS;
    return (isAsked && unansweredReason(noGrade, input)) || answerAt(at);
  };
  if (condition?.by !== 'opponent') return answerIfKnown(spot);
  const other = spotIf(spot, condition);
  if (!other) {
    return condition.action === 'all-in'
      ? `${NO_ALL_IN} So it has no answer to one.`
      : "After that you have nothing to decide on this street, so the solve can't tell.";
  }
  return `${other.words}: ${answerIfKnown(other.spot)}`;
}

/** "AcKd", as everywhere else. Solves have the lower card first. */
const highCardFirst = (text: string, { combo }: DecisionSpot) =>
  text.replaceAll(combo, combo.slice(2) + combo.slice(0, 2));

/** What is practically never played has a value in the solve, but none to rely on. */
function withCaution(text: string, { lineShare }: DecisionSpot): string {
  if (lineShare < PRACTICALLY_NEVER && /\b(?:wins|loses) /.test(text)) {
    return `${text}\n\nIn the solve this line is practically never played, so take its values as rough.`;
  }
  return text.includes('roughly')
    ? `${text}\n\n"Roughly" stands where the solver practically never plays so, and its value is not certain.`
    : text;
}
