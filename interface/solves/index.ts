export type { StudyStreet } from '../../study/solves';
export type { ChartSpot } from './handSolver';
export { artifactChain, withParents } from './solveGraph';
export { StudyApiError } from './solverClient';
export { studyClient } from './studyClient';
export { studyOf, studyStore, useStudy, useStudyStore } from './studyStore';
export { studyHandKey, useStudyDecisionLoader } from './useStudyDecisionLoader';
