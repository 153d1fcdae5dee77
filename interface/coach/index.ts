export { CoachInterface } from './CoachInterface';
export { HandSummaryCard } from './cards/HandSummaryCard';
export { SolverAnswerCard } from './cards/SolverAnswerCard';
export { SolvingStateCard } from './cards/SolvingStateCard';
export { useCoachOpening } from './coachPresence';
