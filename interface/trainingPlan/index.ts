export { PlanAscentMedallion } from './PlanAscentMedallion';
export { PlanBlockRow } from './PlanBlockRow';
export { usePlanBlockForSignature } from './usePlanBlockForSignature';
