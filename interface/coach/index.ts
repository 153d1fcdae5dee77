export { CoachInterface } from './CoachInterface';
export { SolvingStateCard } from './cards/SolvingStateCard';
export { useCoachOpening } from './coachPresence';
