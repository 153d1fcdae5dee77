import type { Handlers } from '../../bridge/requests';
import type { AnalysisFailure, ContainerOrId, ReconcileResult } from '../../bridge/requests/analysis';
import type { SessionReview } from '../../bridge/service';
import type { AnalysisService } from '../outside/analysis';
import { ServiceError } from '../outside/analysis/serviceError';
import type { Services } from '../services';

/** With the service's own words, and its code where it has one. */
const toAnalysisFailure = (error: Error): AnalysisFailure => ({
  success: false,
  error: error.message || 'Analysis failed',
  code: error instanceof ServiceError ? error.code : null,
});
const failedWith = (words: string) => (error: Error) => ({ success: false as const, error: error.message || words });
const notReconciled = (): ReconcileResult => ({
  reconciled: false,
  hadSessionAnalysis: false,
  syncedHands: 0,
  milestones: 0,
});
const notAnalyzed = () => ({ success: true as const, isAnalyzed: false });

const DONE = { success: true as const };

export function analysisHandlers(services: Services) {
  /** Makes a handler that always answers: `instead` makes the answer when its work fails. */
  const using =
    <Args extends unknown[], Value, Instead>(
      method: string,
      work: (analysis: AnalysisService, ...args: Args) => Value | Promise<Value>,
      instead: (error: Error) => Instead,
    ) =>
    async (...args: Args): Promise<Value | Instead> => {
      try {
        if (!services.analysis) throw new Error('Analysis service not initialized');
        return await work(services.analysis, ...args);
      } catch (error) {
        console.error(`[IPC] analysis:${method} error:`, error);
        return instead(error as Error);
      }
    };

  return {
    'analysis:analyzeSession': using(
      'analyzeSession',
      (analysis, id: number) => analysis.startSessionStudy({ kind: 'session', id }),
      toAnalysisFailure,
    ),
    'analysis:analyzeSitting': using(
      'analyzeSitting',
      (analysis, id: number) => analysis.startSessionStudy({ kind: 'sitting', id }),
      toAnalysisFailure,
    ),
    'analysis:followStudy': using(
      'followStudy',
      (analysis, container: ContainerOrId) => analysis.followStudy(container),
      toAnalysisFailure,
    ),
    'analysis:hasGrown': using(
      'hasGrown',
      async (analysis, container: ContainerOrId) => ({
        grown: (await analysis.existingServerSession(container))?.grown ?? false,
      }),
      () => ({ grown: false }),
    ),
    'analysis:getServerSession': using(
      'getServerSession',
      (analysis, container: ContainerOrId) => analysis.getServerSession(container),
      error => ({
        session: null,
        grown: false,
        isReachable: !(error instanceof ServiceError && error.status === null),
      }),
    ),
    'analysis:syncStudyHand': using(
      'syncStudyHand',
      async (analysis, container: ContainerOrId, remoteHandId: string) => ({
        ...DONE,
        ...(await analysis.syncStudyHand(container, remoteHandId)),
      }),
      toAnalysisFailure,
    ),
    'analysis:reconcileSession': using(
      'reconcileSession',
      (analysis, container: ContainerOrId) => analysis.reconcileSessionFromServer(container),
      notReconciled,
    ),
    'analysis:reconcileSitting': using(
      'reconcileSitting',
      (analysis, id: number) => analysis.reconcileSessionFromServer({ kind: 'sitting', id }),
      notReconciled,
    ),

    'analysis:analyzeHand': using(
      'analyzeHand',
      async (analysis, handId: number) => ({ ...DONE, ...(await analysis.analyzeHand(handId)) }),
      failedWith('Analysis failed'),
    ),
    'analysis:getHandNews': using(
      'getHandNews',
      (analysis, handId: number) => ({ ...DONE, news: analysis.getHandNews(handId) }),
      () => ({ success: false, news: [] }),
    ),
    'analysis:cancel': using(
      'cancel',
      (analysis, realtimeChannel: string) => {
        analysis.cancel(realtimeChannel);
        return DONE;
      },
      failedWith('Failed to cancel'),
    ),

    'analysis:getAnalysis': using(
      'getAnalysis',
      (analysis, handId: number) => ({ ...DONE, analysis: analysis.getAnalysis(handId) }),
      error => ({ ...failedWith('Failed to get analysis')(error), analysis: null }),
    ),
    'analysis:isHandAnalyzed': using(
      'isHandAnalyzed',
      (analysis, handId: number) => ({ ...DONE, isAnalyzed: analysis.isHandAnalyzed(handId) }),
      notAnalyzed,
    ),
    'analysis:isSessionAnalyzed': using(
      'isSessionAnalyzed',
      (analysis, container: ContainerOrId) => ({ ...DONE, isAnalyzed: analysis.isSessionAnalyzed(container) }),
      notAnalyzed,
    ),
    'analysis:getMilestones': using(
      'getMilestones',
      (analysis, container: ContainerOrId) => ({ ...DONE, milestones: analysis.getMilestones(container) }),
      () => ({ ...DONE, milestones: [] }),
    ),
    'analysis:getSessionAnalysis': using(
      'getSessionAnalysis',
      (analysis, container: ContainerOrId) => ({ ...DONE, analysis: analysis.getSessionAnalysis(container) }),
      () => ({ ...DONE, analysis: null }),
    ),
    'analysis:storeSessionAnalysis': using(
      'storeSessionAnalysis',
      (analysis, container: ContainerOrId, review: SessionReview) => {
        analysis.storeSessionAnalysis(container, review);
        return DONE;
      },
      failedWith('Failed to store analysis'),
    ),
  } satisfies Partial<Handlers>;
}
