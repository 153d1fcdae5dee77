export { HandFunctionGlyph } from './HandFunctionGlyph';
export { cornersText, MEDALLION_WIDTH, type MedallionTier, medallionShape } from './medallion';
export { PlanAscentMedallion } from './PlanAscentMedallion';
export { PlanBlockRow } from './PlanBlockRow';
export { TrainingPlanEmptyState } from './TrainingPlanEmptyState';
export { usePlanBlockForSignature } from './usePlanBlock';
export { useTrainingPlan } from './useTrainingPlan';
