export { type DecisionContext, getDecisionContext } from './analysis/decisionContext';
export { PlayingCard } from './cards/PlayingCard';
export { cardFace } from './cards/studyCard.view';
