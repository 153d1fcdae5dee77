export { type DecisionContext, getDecisionContext } from './analysis/decisionContext';
export {
  applyLiveNarration,
  applyLiveStreetComments,
  getLiveStudyRow,
  type LiveStudyRow,
  markStudyPending,
  mergeStreetComments,
  narrationStatusOf,
  studyHandId,
} from './analysis/liveStudy';
export { describeHandStudyStatus, getHandStudyStage } from './analysis/studyStatus';
export { ComboChip } from './cards/ComboChip';
export { DotSphereSpinner } from './cards/DotSphereSpinner';
export { PlayingCard } from './cards/PlayingCard';
export { StudyCard, SuitIcon } from './cards/StudyCard';
export { cardFace, comboFaces } from './cards/studyCard.view';
export { scriptWithSizes } from './hand/chipsInFront';
export { type HandAnalysisRecord, isStudyAnalysis, type MistakeFlag, readAnalysisRow } from './hand/handAnalysis';
export { findDecisionAt, formatDecisionLabel, getHandDecisions, type HandDecision } from './hand/handDecisions';
export { bigBlindOf, boardOf, cardsOf, type ReplayHand, readHandRow, seatName } from './hand/replayHand';
export { hasNotes, type NotesDocument, readNotes, storedNotes } from './hand/storedNotes';
export { ActionHistoryList } from './history/ActionHistoryList';
export { HandInfoChips } from './history/HandInfoChips';
export { formatCompactNumber, gameOf } from './history/handInfo.view';
export { PokerTable } from './PokerTable';
export { createReplay, type Replay } from './replay/createReplay';
export { ReplayControls } from './replay/ReplayControls';
export { ReplayScope } from './replay/ReplayScope';
export type { SessionMilestone } from './replay/replayState';
export { replayStore, useReplay, useReplayStore } from './replay/replayStore';
export { TableMark } from './TableMark';
