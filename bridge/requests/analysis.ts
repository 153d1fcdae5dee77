import { request } from './request';

/** What the service says about sessions and hands. */
export const analysisRequests = {
  'analysis:analyzeSession': request<(sessionId: number) => unknown>(),
  'analysis:analyzeSitting': request<(sittingId: number) => unknown>(),
  'analysis:isSessionAnalyzed': request<(sessionId: number) => unknown>(),
  'analysis:analyzeHand': request<(handId: number) => unknown>(),
  'analysis:isHandAnalyzed': request<(handId: number) => unknown>(),
  'analysis:getAnalysis': request<(handId: number) => unknown>(),
  'analysis:cancel': request<(realtimeChannel: string) => unknown>(),
  'analysis:getMilestones': request<(sessionId: number) => unknown>(),
  'analysis:getSessionAnalysis': request<(sessionId: number) => unknown>(),
  'analysis:storeSessionAnalysis': request<(sessionId: number, analysis: unknown) => unknown>(),
  'analysis:reconcileSession': request<(sessionId: number) => unknown>(),
  'analysis:reconcileSitting': request<(sittingId: number) => unknown>(),
  'analysis:followStudy': request<(container: AnalysisContainer) => unknown>(),
  'analysis:hasGrown': request<(container: AnalysisContainer) => unknown>(),
  'analysis:syncStudyHand': request<(...args: unknown[]) => unknown>(),
};

export type AnalysisEvents = {
  'analysis:studyEvent': [unknown];
  'analysis:studyHandSynced': [unknown];
  'analysis:sessionStatus': [unknown];
  'analysis:handComplete': [unknown];
  'analysis:handError': [unknown];
  'analysis:milestoneProgress': [unknown];
  'analysis:milestoneCreated': [unknown];
  'analysis:milestonesCompleted': [unknown];
  'analysis:milestoneError': [unknown];
  'analysis:parsingComplete': [unknown];
  'analysis:handBuilt': [unknown];
  'analysis:snapshotsGenerated': [unknown];
  'analysis:solverComplete': [unknown];
  'analysis:llmStart': [unknown];
  'analysis:llmChunk': [unknown];
  'analysis:llmReasoning': [unknown];
  'analysis:studyStep': [unknown];
  'analysis:studyStarted': [unknown];
  'analysis:studyComment': [unknown];
  'analysis:complete': [unknown];
  'analysis:error': [unknown];
  'analysis:decisionAdvice': [unknown];
  'analysis:notAHand': [unknown];
  'analysis:clarificationNeeded': [unknown];
};

/** Those with a subscription of their own on `window.ostelvan.analysis`. */
export const analysisSubscriptions = {
  onStudyEvent: 'analysis:studyEvent',
  onStudyHandSynced: 'analysis:studyHandSynced',
  onSessionStatus: 'analysis:sessionStatus',
  onHandComplete: 'analysis:handComplete',
  onHandError: 'analysis:handError',
  onMilestoneProgress: 'analysis:milestoneProgress',
  onMilestoneCreated: 'analysis:milestoneCreated',
  onMilestonesCompleted: 'analysis:milestonesCompleted',
  onMilestoneError: 'analysis:milestoneError',
  onParsingComplete: 'analysis:parsingComplete',
  onHandBuilt: 'analysis:handBuilt',
  onSnapshotsGenerated: 'analysis:snapshotsGenerated',
  onSolverComplete: 'analysis:solverComplete',
  onLLMStart: 'analysis:llmStart',
  onLLMChunk: 'analysis:llmChunk',
  onLLMReasoning: 'analysis:llmReasoning',
  onStudyStep: 'analysis:studyStep',
  onStudyStarted: 'analysis:studyStarted',
  onStudyComment: 'analysis:studyComment',
  onAnalysisComplete: 'analysis:complete',
  onAnalysisError: 'analysis:error',
  onDecisionAdvice: 'analysis:decisionAdvice',
  onNotAHand: 'analysis:notAHand',
  onClarificationNeeded: 'analysis:clarificationNeeded',
} as const satisfies Record<string, keyof AnalysisEvents>;

/** What a remote analysis is about. */
export type AnalysisContainer = number | { kind: 'session' | 'sitting'; id: number };
