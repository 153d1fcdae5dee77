/*
 * Chooses what fills the plan's place on the dashboard: the card, the empty state, a loading shape
 * or an error with a retry.
 */
import { FailedState } from '../../pieces/FailedState';
import { LoadingShape } from '../../pieces/LoadingShape';
import { TrainingPlanEmptyState, useTrainingPlan } from '../../trainingPlan';
import { HeldPlace } from '../HeldPlace';
import { TrainingPlanCard } from './TrainingPlanCard';

/** What the player works on, or what it takes until there is something. */
export function TrainingPlanSection() {
  // A plan that is there wins over a failure: the error shows only without one. Without a plan or
  // a failure, it still counts as loading.
  const { data: plan, hasFailed, reread } = useTrainingPlan();
  return (
    <HeldPlace name="plan" firstHeightPx={272} isReady={plan !== null}>
      {plan?.eligible && <TrainingPlanCard plan={plan} />}
      {plan && !plan.eligible && <TrainingPlanEmptyState plan={plan} isCompact />}
      {!plan && !hasFailed && <LoadingShape className="rounded-card!" />}
      {!plan && hasFailed && <FailedState title="Your training plan can't be read right now" onRetry={reread} />}
    </HeldPlace>
  );
}
