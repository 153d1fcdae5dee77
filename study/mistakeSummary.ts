import { countOf } from '../words/forms';
import type { DecisionSnapshot } from './decisionSnapshot';
import type { HandAnalysis } from './studyRecords';

type GradedShare = { gradedDecisions?: number; decisions?: number; preflopMistakes?: number };
type Counts = GradedShare & { mistakes?: number; inaccuracies?: number };

/**
 * "2 mistakes · 1 inaccuracy". Where not every decision has a grade, "No mistakes" would speak for the others, too. Grades begin with
 * the flop, which is said where something was wrong before.
 */
export function mistakesText(counts: Counts): string {
  const { mistakes = 0, inaccuracies = 0, gradedDecisions = 0, decisions = 0, preflopMistakes = 0 } = counts;
  const isPartly = gradedDecisions < decisions;
  const from = preflopMistakes > 0 ? ' from the flop on' : '';
  return [
    mistakes > 0 ? countOf(mistakes, 'mistake') + from : !isPartly && `No mistakes${from}`,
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
 * What was judged: how many decisions from the flop on have a grade, without those that a drill made or that the player still asks
 * about. Older analyses tell it by their snapshots alone, which lists leave out.
 */
export function gradedShareOf({ scoredDecisionCount, studySummary, snapshots }: Graded): GradedShare {
  if (scoredDecisionCount === undefined) return {};
  const { decisionCount, preflopMistakeCount } = (studySummary ?? {}) as Partial<
    NonNullable<HandAnalysis['studySummary']>
  >;
  const gradable = snapshots?.filter(
    ({ street, noGrade, decisionPoint }) => street !== 'PREFLOP' && noGrade !== 'drill' && decisionPoint?.heroAction,
  );
  return {
    gradedDecisions: scoredDecisionCount,
    decisions: decisionCount ?? gradable?.length,
    preflopMistakes: preflopMistakeCount,
  };
}
