export { SolverDataPanel } from './SolverDataPanel';
export { SolverDecisionPanel } from './SolverDecisionPanel';
