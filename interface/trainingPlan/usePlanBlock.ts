import { useCallback } from 'react';
import { type DrillSignature, findPlanBlock, type PlanBlockMatch } from '../../drills/trainingPlan';
import { useLastKnown, useLoaded } from '../kit/latest';
import { readTrainingPlan } from './useTrainingPlan';

/**
 * The block of the training plan that a drilled session trains, or did when it was played. Null where there is none, or as long as
 * nobody knows. It is read anew with every hand that is graded, since the plan alone says what came of a block.
 */
export function usePlanBlockForSignature(
  signature: DrillSignature | null,
  sessionId: string | null,
  gradedHands = 0,
): PlanBlockMatch | null {
  const text = signature && JSON.stringify(signature);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another graded hand counts in the plan
  const read = useCallback(
    async () => findPlanBlock(await readTrainingPlan(sessionId ?? undefined), JSON.parse(text!)),
    [text, sessionId, gradedHands],
  );
  const { data, loading } = useLoaded(text ? read : null);
  const known = useLastKnown(data);
  return loading ? known : data;
}
