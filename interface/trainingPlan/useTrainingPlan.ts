import type { TrainingPlan } from '../../drills/trainingPlan';
import { createLiveOfUser } from '../account';
import { apiClient } from '../service';

/** Some services answer the plan itself. */
export async function readTrainingPlan(): Promise<TrainingPlan> {
  const { data } = await apiClient.get('/v1/training-plan');
  return data.data ?? data;
}

/** The plan of the signed-in user. Who is signed out has none yet. */
export const useTrainingPlan = createLiveOfUser<TrainingPlan>({
  failure: '[TrainingPlan] fetch error',
  read: readTrainingPlan,
  signedOut: { eligible: false },
  isNothing: plan => !plan.eligible,
});
