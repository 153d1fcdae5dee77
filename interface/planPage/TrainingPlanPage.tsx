/*
 * Reads the training plan and chooses between a failure screen, a loading shape, an empty state
 * and the blocks. The cards and the `?start=` address both begin a drill through the same `start`.
 * How that goes comes back from the drill hook, as the alert in the header and as the key of the
 * busy card.
 */
import { useEffect } from 'react';
import { useSearchParams } from 'react-router';
import {
  lastCompletedPlan,
  type PlanBlock,
  planBlockSessionConfig,
  type TrainingPlan,
} from '../../drills/trainingPlan';
import { countOf } from '../../words/forms';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { type StartFailure, useSignatureDrill } from '../drillPlay';
import { importHands } from '../imports/importHands';
import { FailedScreen } from '../pieces/FailedScreen';
import { LoadingShape } from '../pieces/LoadingShape';
import { TrainingPlanEmptyState, useTrainingPlan } from '../trainingPlan';
import { PlanBlocksView } from './PlanBlocksView';
import { PlanCompleteBanner } from './PlanCompleteBanner';

/**
 * Being a `Record`, it fails the type check when a new `StartFailure` has no words here.
 */
const FAILURES: Record<StartFailure, string> = {
  nothing: 'No drillable spots for this one yet. Try another block.',
  failed: 'Could not start that block. Try again.',
};

/** What the player works on, and the way into its drills. `?start=` names a block that begins at once. */
export function TrainingPlanPage() {
  useGlobalShortcuts({ onImport: importHands });
  const { data: plan, hasFailed, reread } = useTrainingPlan();
  const drill = useSignatureDrill();
  const start = (block: PlanBlock) => {
    const config = planBlockSessionConfig(block);
    // The promise isn't awaited: the page learns the outcome from `drill.failure` and
    // `drill.startingKey`.
    if (config) void drill.start(config.signature);
  };
  // Stands above the early return because it calls hooks. Until there is a plan it does nothing.
  useStartFromAddress(plan, start);
  // A failure takes over the page only when there is no plan; one that is at hand stays in view.
  if (!plan && hasFailed) return <FailedScreen title="Your plan can't be read right now" onRetry={reread} />;

  // Still empty while the plan loads, so the banner can't come before the plan does.
  const finished = plan && lastCompletedPlan(plan);
  return (
    <div className="@container h-full overflow-y-auto [scrollbar-gutter:stable]">
      <div className="mx-auto max-w-[1240px] space-y-6 p-6 low:space-y-4 low:p-4">
        <header className="flex items-end justify-between gap-4">
          <div>
            <div className="flex flex-wrap items-baseline gap-x-3">
              <h1 className="type-heading">
                Training plan<span className="text-accent">.</span>
              </h1>
              {plan?.eligible && (
                <span className="type-small text-text-2">{countOf(plan.blocks?.length ?? 0, 'block')}</span>
              )}
            </div>
            <p className="text-text-2">The drills that train your top leak.</p>
          </div>
          {drill.failure && (
            <p role="alert" className="type-small rounded-control border border-caution/40 px-4 py-2">
              {FAILURES[drill.failure]}
            </p>
          )}
        </header>
        {finished && <PlanCompleteBanner finished={finished} />}
        {!plan && <Loading />}
        {plan && !plan.eligible && <TrainingPlanEmptyState plan={plan} />}
        {plan?.eligible && <PlanBlocksView plan={plan} busyKey={drill.startingKey} onStart={start} />}
      </div>
    </div>
  );
}

/** The address names its block once: whoever comes back to the plan doesn't start it again. */
function useStartFromAddress(plan: TrainingPlan | null, start: (block: PlanBlock) => void) {
  const [query, setQuery] = useSearchParams();
  const key = query.get('start');
  // Without a dependency list this runs after each render, and so sees the latest `plan` and
  // `start`. The key waits in the address until an eligible plan is there.
  useEffect(() => {
    if (key === null || !plan?.eligible) return;
    // Clears the whole query, and replaces the history entry so that going back doesn't find the
    // key again. As this comes before the search, a key that no block has is cleared too.
    setQuery({}, { replace: true });
    const block = plan.blocks?.find(one => one.key === key);
    if (block) start(block);
  });
}

/**
 * Repeats the column widths of `PlanBlocksView`, so that the plan appears where its shapes were.
 * Change them together.
 */
const Loading = () => (
  <div
    role="status"
    aria-label="Loading"
    className="grid gap-6 @min-[960px]:grid-cols-[minmax(0,1fr)_280px] @min-[1120px]:grid-cols-[minmax(0,1fr)_360px]"
  >
    <LoadingShape className="h-[420px] rounded-card!" />
    <LoadingShape className="h-[420px] rounded-card! @max-[959px]:hidden" />
  </div>
);
