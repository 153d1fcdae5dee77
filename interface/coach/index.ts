export { CoachInterface } from './CoachInterface';
export { CoachMascot } from './CoachMascot';
export { SolvingStateCard } from './cards/SolvingStateCard';
export { useCoachOpening } from './coachPresence';
export { CoachMessage } from './conversation/CoachMessage';
export { Conversation } from './conversation/Conversation';
