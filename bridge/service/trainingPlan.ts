import type { TrainingPlan } from '../../drills/trainingPlan';

/** What the player should work on. */
export type TrainingPlanService = {
  'GET /v1/training-plan': { answer: { status: 'success'; data: TrainingPlan } };
};
