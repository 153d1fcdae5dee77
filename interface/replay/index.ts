export { getDecisionContext } from './analysis/decisionContext';
export {
  applyLiveNarration,
  getLiveStudyRow,
  type LiveStudyRow,
  mergeStreetComments,
  narrationStatusOf,
  studyHandId,
} from './analysis/liveStudy';
export { describeHandStudyStatus, getHandStudyStage } from './analysis/studyStatus';
export { comingDecision, questionOf } from './comingDecision';
export { createReplay, type Replay } from './createReplay';
export { scriptWithSizes } from './hand/chipsInFront';
export { type HandAnalysisRecord, isStudyAnalysis, type MistakeFlag, readAnalysisRow } from './hand/handAnalysis';
export { formatDecisionLabel, getHandDecisions, type HandDecision } from './hand/handDecisions';
export { rangeViewAvailability } from './hand/rangeViewAvailability';
export { bigBlindOf, boardOf, cardsOf, isWatched, type ReplayHand, readHandRow } from './hand/replayHand';
export { type NotesDocument, readNotes, storedNotes } from './hand/storedNotes';
export { toldDecisionOf } from './hand/toldDecision';
export { ReplayScope } from './ReplayScope';
export type { ReplayState, SessionMilestone } from './replayState';
export { replayStore, useReplay, useReplayStore } from './replayStore';
