export { GradingPlaceholder } from './narration/CommentStates';
export { DecisionNarration } from './narration/DecisionNarration';
export { NodeReadView } from './node/NodeReadView';
export { ShownNodeRead } from './node/ShownNodeRead';
