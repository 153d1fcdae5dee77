export type { StudyStreet } from '../../study/solves';
export type { ChartSpot } from './handSolver';
export { artifactChain, type StudiedSolves, withParents } from './solveGraph';
export { StudyApiError } from './solverClient';
export { studyClient } from './studyClient';
export { shownNode, shownSolve, studyOf, studyStore, useStudy, useStudyStore } from './studyStore';
export { studyHandKey, useStudyDecisionLoader } from './useStudyDecisionLoader';
