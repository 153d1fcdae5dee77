import type { TrainingPlan } from '../../drills/trainingPlan';

/** What the player should work on. */
export type TrainingPlanService = {
  /** With the id of a drilled session: the plan that it was played for, as it stood at its end. */
  'GET /v1/training-plan': { query: { drill?: string }; answer: { status: 'success'; data: TrainingPlan } };
};
