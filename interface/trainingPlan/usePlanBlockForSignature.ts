import { useCallback, useRef } from 'react';
import { type DrillSignature, findPlanBlock, type PlanBlockMatch, type TrainingPlan } from '../../drills/trainingPlan';
import { useLoaded } from '../kit/latest';
import { apiClient } from '../service';

/** The block of the player's plan that a session drills. Null without one, and while nothing is asked. */
export function usePlanBlockForSignature(
  signature: DrillSignature | null,
  { enabled = true } = {},
): PlanBlockMatch | null {
  const written = enabled && signature ? JSON.stringify(signature) : null;
  const read = useCallback(() => readPlanBlock(JSON.parse(written!)), [written]);
  const { data, loading } = useLoaded(written === null ? null : read);
  const known = useRef(data); // stays until there is another answer
  if (!loading) known.current = data;
  return known.current;
}

/** The screens can do without it. */
const readPlanBlock = (signature: DrillSignature) =>
  apiClient.get('/v1/training-plan').then(
    ({ data: body }) => {
      const plan: TrainingPlan | null = body?.data ?? (body as TrainingPlan | null);
      return plan && findPlanBlock(plan, signature);
    },
    () => null,
  );
