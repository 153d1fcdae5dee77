export type { ChartSpot } from './handSolver';
export { StudyApiError } from './solverClient';
export type { StudyStreet } from './solves';
export { studyClient } from './studyClient';
export { studyOf, studyStore, useStudy, useStudyStore } from './studyStore';
export { studyHandKey, useStudyDecisionLoader } from './useStudyDecisionLoader';
