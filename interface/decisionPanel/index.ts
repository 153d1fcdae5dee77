export { PreflopRangesPanel } from './preflop/PreflopRangesPanel';
export { SolverDataPanel } from './SolverDataPanel';
export { SolverDecisionPanel } from './SolverDecisionPanel';
export { StreetHeader } from './sections/FacingSummary';
export { type SolvedDecision, useSolvedDecision } from './useSolvedDecision';
