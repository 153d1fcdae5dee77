export { createSessionStudy } from './createSessionStudy';
export { NO_SESSION_STUDY, type SessionStudy, skippedHandsText } from './sessionStudy';
export {
  applyStudyStep,
  newStudyProgress,
  type StudyProgress,
  type StudyStage,
  type StudyStepEvent,
  studyStage,
  summarizeStudyGrades,
  useStudyInFlight,
} from './studyProgress';
export { markStudyTiming, startStudyTiming, useStudyTimingMarks } from './studyTimings';
export { useHandAnalysis } from './useHandAnalysis';
