import { eitherOf } from '../../words/forms';
import { unansweredReason } from '../noGrade';
import type { AskedDecision } from './decisionSpot';

type Facts = { isGraded: boolean; isKnown: boolean; isFacing: boolean; isFlopSeen: boolean };

/** Questions that have an answer of their own. The first that fit a decision are offered. */
const EXAMPLES: { question: string; fits: (facts: Facts) => boolean }[] = [
  { question: 'Was that a mistake?', fits: facts => facts.isGraded },
  { question: 'What should I do?', fits: facts => facts.isKnown && !facts.isGraded },
  { question: 'Which hands do I play here?', fits: facts => facts.isKnown && !facts.isFlopSeen },
  { question: 'How often does he bluff here?', fits: facts => facts.isKnown && facts.isFlopSeen && facts.isFacing },
  {
    question: 'How often does he fold if I bet half pot?',
    fits: facts => facts.isKnown && facts.isFlopSeen && !facts.isFacing,
  },
  { question: 'How often must he bluff for a call to pay?', fits: facts => facts.isFlopSeen && facts.isFacing },
  { question: 'What are the pot odds?', fits: facts => facts.isFacing },
  { question: 'How often must he fold if I bet half pot?', fits: facts => facts.isFlopSeen && !facts.isFacing },
  { question: 'How big is the pot?', fits: () => true },
];
const MOST_OFFERED = 3;

/** Why something has no answer, and what has one. */
export function withExamples(reason: string, { row, ref, noGrade, street, input }: AskedDecision, hasCharts = false) {
  const isFlopSeen = street !== 'preflop';
  const facts = {
    isGraded: row.graded,
    isKnown: isFlopSeen ? ref !== null && !unansweredReason(noGrade, input) : hasCharts,
    isFacing: input.potOdds.isFacingBet,
    isFlopSeen,
  };
  const questions = EXAMPLES.filter(({ fits }) => fits(facts)).map(({ question }) => `"${question}"`);
  return `${reason} Ask me, for instance: ${eitherOf(questions.slice(0, MOST_OFFERED))}`;
}
