import { useCallback } from 'react';
import { type DrillSignature, findPlanBlock, type PlanBlockMatch } from '../../drills/trainingPlan';
import { useLoaded } from '../kit/latest';
import { readTrainingPlan } from './useTrainingPlan';

/** `readAtMs`: what is played later is not counted in it. */
export type ReadPlanBlock = PlanBlockMatch & { readAtMs: number };

/** The block of the training plan that a drilled session trains, or did when it was played. Null where there is none, or as long as nobody knows. */
export function usePlanBlockForSignature(
  signature: DrillSignature | null,
  sessionId: string | null,
): ReadPlanBlock | null {
  const text = signature && JSON.stringify(signature);
  const read = useCallback(async () => {
    const match = findPlanBlock(await readTrainingPlan(sessionId ?? undefined), JSON.parse(text!));
    return match && { ...match, readAtMs: Date.now() };
  }, [text, sessionId]);
  return useLoaded(text ? read : null).data;
}
