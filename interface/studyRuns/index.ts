export { createSessionStudy } from './createSessionStudy';
export { NO_SESSION_STUDY, type SessionStudy, type SessionStudyStatus, skippedHandsText } from './sessionStudy';
export {
  applyStudyStep,
  type DecisionGradeRow,
  newStudyProgress,
  type StreetState,
  type StudyProgress,
  type StudyStage,
  type StudyStepEvent,
  studyStage,
  summarizeStudyGrades,
  useStudyInFlight,
} from './studyProgress';
export { markStudyTiming, startStudyTiming, useStudyTimingMarks } from './studyTimings';
export { useHandAnalysis } from './useHandAnalysis';
