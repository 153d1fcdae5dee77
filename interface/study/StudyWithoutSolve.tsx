/*
 * Draws the study pane for a decision that has no solve to show. The status, reason and spot of
 * the study state pick one of four bodies, while the hero's cards come separately from the replay
 * store. The header with the strip and the timeline stays above each of them, so the player can
 * step on to another decision.
 */
import type { ReactNode } from 'react';
import { useReplay } from '../replay';
import { NO_SOLUTION, OUTSIDE_LIBRARY, PREFLOP_REASON } from '../solves/readDecision';
import type { StudyState } from '../solves/studyStore';
import { PreflopChartView } from './preflop/PreflopChartView';
import { State } from './SolveStateView';
import { DecisionStrip } from './timeline/DecisionStrip';
import { HandTimeline } from './timeline/HandTimeline';

const PREFLOP_HELP = 'Step forward to the flop to read the ranges this hand was solved against.';
const OTHER_ACCOUNT_HELP =
  'Some spots have no solver solution yet. A session uploaded from another Ostelvan account shows here too: sign in with that account to see its ranges.';
const OTHER_DECISION_HELP = 'The rest of this hand may still be solved. Step to another decision to check.';

/** A decision that no solve is for: before the flop its charts are shown. */
export function StudyWithoutSolve({ study: { status, reason, spot } }: { study: StudyState }) {
  const heroCards = useReplay(({ hand }) => hand?.preflopSummary?.cards);
  const isPreflop = status === 'preflop';
  let content: ReactNode;
  // The order of the tests carries meaning: a spot wins, `undefined` is a chart still being read,
  // and what is left, such as null, is a chart that won't come.
  if (isPreflop && spot) content = <PreflopChartView spot={spot} heroCards={heroCards} />;
  else if (isPreflop && spot === undefined) content = <p className="text-text-2">Reading the ranges</p>;
  else if (isPreflop) {
    content = (
      <State eyebrow="Preflop" title={reason || PREFLOP_REASON}>
        {PREFLOP_HELP}
      </State>
    );
  } else {
    // NO_SOLUTION is compared by value, so the account hint shows for that one reason, and other
    // reasons, or none, get the general advice.
    content = (
      <State eyebrow="Not in the library" title={reason || OUTSIDE_LIBRARY}>
        {reason === NO_SOLUTION ? OTHER_ACCOUNT_HELP : OTHER_DECISION_HELP}
      </State>
    );
  }
  return (
    <div className="flex h-full min-h-0 flex-col">
      <header className="@container flex h-10 shrink-0 items-center justify-between gap-x-6 border-line border-b px-4">
        <DecisionStrip />
        <HandTimeline />
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto p-4 low:py-2">{content}</div>
    </div>
  );
}
