export { RangeFiltersPanel } from './ranges/RangeFiltersPanel';
export { StudyDecisionPanel } from './StudyDecisionPanel';
export { studyStore, useStudy } from './studyStore';
export { studyHandKey, useStudyDecisionLoader } from './useStudyDecisionLoader';
