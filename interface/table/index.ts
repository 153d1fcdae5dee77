export { type DecisionContext, getDecisionContext } from './analysis/decisionContext';
export { PlayingCard } from './cards/PlayingCard';
export { cardFace, comboFaces } from './cards/studyCard.view';
