import { type CommentFacts, decisionComment } from '../decisionComment';
import type { DecisionSpot } from './decisionSpot';
import type { HAND_ANSWERS } from './handAnswers';
import { mixOf, mixWords } from './mix';
import { PLAY_ANSWERS } from './playAnswers';
import { RANGE_ANSWERS } from './rangeAnswers';
import type { CoachQuestion } from './readQuestions';
import type { Subject } from './subjects';

/** What only the solve can tell. */
export type SolveSubject = Exclude<Subject, keyof typeof HAND_ANSWERS | 'preflopRange'>;

const SOLVE_ANSWERS: Record<SolveSubject, (spot: DecisionSpot, question: CoachQuestion) => string> = {
  ...PLAY_ANSWERS,
  ...RANGE_ANSWERS,
  review: ({ decision, grade, block, node }) => {
    const { row, input, isNearest } = decision;
    if (grade) return decisionComment({ row, grade, input, isNearest, block: block() } satisfies CommentFacts);
    return `The solver knows too little of this line to grade the decision. With your whole range it plays ${mixWords(mixOf(node)!)}.`;
  },
};

/** What the solve says to a question about one decision. */
export const answerFromSolve = (spot: DecisionSpot, question: CoachQuestion & { subject: SolveSubject }) =>
  SOLVE_ANSWERS[question.subject](spot, question);
