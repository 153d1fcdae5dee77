export { PreflopRangesPanel } from './preflop/PreflopRangesPanel';
export { SolverDataPanel } from './SolverDataPanel';
export { SolverDecisionPanel } from './SolverDecisionPanel';
export { StreetHeader } from './sections/FacingSummary';
export { useSolvedDecision } from './useSolvedDecision';
