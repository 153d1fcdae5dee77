export { AnalysisErrorIllustration } from './failures/AnalysisErrorIllustration';
export { classifyAnalysisError } from './failures/classifyAnalysisError';
export * from './look';
export { AnalysisOrb } from './progress/AnalysisOrb';
export { StudyProgressSteps } from './progress/StudyProgressSteps';
export { RangeScreen } from './RangeScreen';
export { RangeFiltersPanel } from './ranges/RangeFiltersPanel';
export { SessionStudyPanel } from './session/SessionStudyPanel';
export { buildStudyMoments } from './session/studyMoments';
