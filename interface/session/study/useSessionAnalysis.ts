import { useShallow } from 'zustand/react/shallow';
import type { ShownSession } from '../openSession';
import { useOpenStudy } from './openStudy';
import { sessionAnalysisView } from './sessionAnalysis.view';

/** How far the analysis of the open session is. */
export const useSessionAnalysis = (session: ShownSession) =>
  useOpenStudy(useShallow(study => sessionAnalysisView(session, study)));
