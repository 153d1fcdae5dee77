import { countOf } from '../words/forms';
import type { DecisionSnapshot } from './decisionSnapshot';

type GradedShare = { gradedDecisions?: number; decisions?: number };
type Counts = GradedShare & { mistakes?: number; inaccuracies?: number };

/** "2 mistakes · 1 inaccuracy". Where not every decision has a grade, "No mistakes" would speak for the others, too. */
export function mistakesText({ mistakes = 0, inaccuracies = 0, gradedDecisions = 0, decisions = 0 }: Counts): string {
  const isPartly = gradedDecisions < decisions;
  return [
    mistakes > 0 ? countOf(mistakes, 'mistake') : !isPartly && 'No mistakes',
    inaccuracies > 0 && countOf(inaccuracies, 'inaccuracy', 'inaccuracies'),
    isPartly && `${gradedDecisions} of ${countOf(decisions, 'decision')} graded`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** The same as a sentence: "No mistakes found". */
export const mistakeSummaryText = (counts: Counts) => mistakesText(counts).replace(/^\S+ mistakes?$/, '$& found');

type Graded = {
  scoredDecisionCount?: number;
  studySummary?: unknown;
  snapshots?: Pick<DecisionSnapshot, 'street' | 'noGrade' | 'decisionPoint'>[];
};

/**
 * How many decisions from the flop on have a grade, without those that a drill made or that the player still asks about. Older analyses
 * tell it by their snapshots alone, which lists leave out.
 */
export function gradedShareOf({ scoredDecisionCount, studySummary, snapshots }: Graded): GradedShare {
  if (scoredDecisionCount === undefined) return {};
  const { decisionCount } = (studySummary ?? {}) as { decisionCount?: number };
  const gradable = snapshots?.filter(
    ({ street, noGrade, decisionPoint }) => street !== 'PREFLOP' && noGrade !== 'drill' && decisionPoint?.heroAction,
  );
  return { gradedDecisions: scoredDecisionCount, decisions: decisionCount ?? gradable?.length };
}
