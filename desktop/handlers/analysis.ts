import type { Handlers } from '../../bridge/requests';
import { answering } from './missing';

const error = 'Analysis service not initialized';
const failed = answering({ success: false, error, code: null });
const notAnalyzed = answering({ success: true, isAnalyzed: false });
const notReconciled = answering({ reconciled: false, hadSessionAnalysis: false, syncedHands: 0, milestones: 0 });

export const analysisHandlers = {
  'analysis:analyzeSession': failed,
  'analysis:analyzeSitting': failed,
  'analysis:isSessionAnalyzed': notAnalyzed,
  'analysis:analyzeHand': answering({ success: false, error }),
  'analysis:isHandAnalyzed': notAnalyzed,
  'analysis:getAnalysis': answering({ success: false, analysis: null, error }),
  'analysis:cancel': answering({ success: false, error }),
  'analysis:getMilestones': answering({ success: true, milestones: [] }),
  'analysis:getSessionAnalysis': answering({ success: true, analysis: null }),
  'analysis:storeSessionAnalysis': answering({ success: false, error }),
  'analysis:reconcileSession': notReconciled,
  'analysis:reconcileSitting': notReconciled,
  'analysis:followStudy': failed,
  'analysis:hasGrown': answering({ grown: false }),
  'analysis:syncStudyHand': failed,
} satisfies Partial<Handlers>;
