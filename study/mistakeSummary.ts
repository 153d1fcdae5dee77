import { countOf } from '../words/forms';

type Counts = { mistakes?: number; inaccuracies?: number; gradedDecisions?: number; decisions?: number };

/** "2 mistakes · 1 inaccuracy". Where not every decision has a grade, "No mistakes" would speak for the others, too. */
export function mistakeSummaryText(counts: Counts): string {
  const { mistakes = 0, inaccuracies = 0, gradedDecisions = 0, decisions = 0 } = counts;
  const found = mistakes > 0 && countOf(mistakes, 'mistake');
  const alsoFound = inaccuracies > 0 && countOf(inaccuracies, 'inaccuracy', 'inaccuracies');
  if (gradedDecisions < decisions) {
    const graded = `${gradedDecisions} of ${countOf(decisions, 'decision')} graded`;
    return [found, alsoFound, graded].filter(Boolean).join(' · ');
  }
  return alsoFound ? `${found || 'No mistakes'} · ${alsoFound}` : `${found || 'No mistakes'} found`;
}
