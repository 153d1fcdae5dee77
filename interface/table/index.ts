export { ComboChip } from './cards/ComboChip';
export { DotSphereSpinner } from './cards/DotSphereSpinner';
export { PlayingCard } from './cards/PlayingCard';
export { StudyCard, SuitIcon } from './cards/StudyCard';
export { type DecisionSnapshot, type HandAnalysisRecord, isStudyAnalysis } from './hand/handAnalysis';
export { findDecisionAt, formatDecisionLabel, getHandDecisions, type HandDecision } from './hand/handDecisions';
export { bigBlindOf, type ReplayHand } from './hand/replayHand';
export { replayStore, useReplay, useReplayStore } from './replay/replayStore';
