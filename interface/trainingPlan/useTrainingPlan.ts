import type { TrainingPlan } from '../../drills/trainingPlan';
import { createLiveOfUser } from '../account';
import { apiClient } from '../service';

/** Today's plan, or that of a drilled session. Some services answer the plan itself, and write null for what others leave out. */
export async function readTrainingPlan(drill?: string): Promise<TrainingPlan> {
  const { data } = await apiClient.get('/v1/training-plan', { params: { drill } });
  return JSON.parse(JSON.stringify(data.data ?? data), (_key, value) => value ?? undefined);
}

/** The plan of the signed-in user. Who is signed out has none yet. */
export const useTrainingPlan = createLiveOfUser<TrainingPlan>({
  failure: '[TrainingPlan] fetch error',
  read: () => readTrainingPlan(),
  signedOut: { eligible: false },
  isNothing: plan => !plan.eligible,
});
