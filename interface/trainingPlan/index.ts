export { HandFunctionGlyph } from './HandFunctionGlyph';
export { PlanAscentMedallion } from './PlanAscentMedallion';
export { PlanBlockRow } from './PlanBlockRow';
export { type ReadPlanBlock, usePlanBlockForSignature } from './usePlanBlock';
