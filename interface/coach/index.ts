export { CoachInterface } from './CoachInterface';
export { CoachMascot } from './CoachMascot';
export { SolvingStateCard } from './cards/SolvingStateCard';
export { useCoachOpening } from './coachPresence';
export { Conversation } from './conversation/Conversation';
