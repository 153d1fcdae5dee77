import {
  type HandNews,
  type HandOrigin,
  type ReceivedAnalysis,
  STAGE_CHANNELS,
} from '../../../bridge/requests/analysis';
import type { AnalysisStatus } from '../../../bridge/rows';
import type { AnalysisChannelEvents } from '../../../bridge/service';
import type { Services } from '../../services';
import { type AnalysisSource, isNarrationPending } from './analysisRow';
import type { Containers } from './containers';
import type { HandRequest, HandRequests } from './handRequests';
import type { Realtime } from './realtime';
import { isUnknown, ServiceError } from './serviceError';
import type { ServiceRequests } from './serviceRequests';
import type { StoredAnalyses } from './storedAnalyses';
import { isOtherHand, type StudySync } from './studySync';

type Parts = {
  services: Services;
  requests: ServiceRequests;
  containers: Containers;
  realtime: Realtime;
  stored: StoredAnalyses;
  sync: StudySync;
  handRequests: HandRequests;
};

/** Has single hands analysed, from the request to the last comment. */
export function createHandAnalyses({
  services,
  requests,
  containers: { db },
  realtime,
  stored,
  sync,
  handRequests,
}: Parts) {
  /** The hands that are being analysed, by the channels on which the service tells of them, and what the page was told of each. */
  const running = new Map<string, { origin: HandOrigin; news: HandNews[] }>();

  /** Those that belong to a service which is no longer in use. */
  const left = new WeakSet<HandOrigin>();

  function leave(channel: string) {
    const { origin } = running.get(channel) ?? {};
    if (origin) db().removeDueAnalysis(origin.requestId);
    running.delete(channel);
    realtime.unsubscribe(channel);
  }

  /** Whoever comes to the hand only later can ask for it. */
  function tell<Channel extends HandNews['channel']>(
    channel: Channel,
    event: Extract<HandNews, { channel: Channel }>['event'],
  ) {
    const news = { channel, event, atMs: Date.now() } as unknown as HandNews;
    for (const { origin, news: told } of running.values()) {
      if (origin.requestId === event.requestId) told.push(news);
    }
    services.window?.send(channel, event as never);
  }

  function endWithoutAnalysis(handId: number, status: Extract<AnalysisStatus, 'pending' | 'error'>) {
    try {
      stored.endWithoutAnalysis(handId, status);
    } catch (error) {
      console.error(`[IPC] Hand ${handId} still counts as being analysed:`, error);
    }
  }

  /** Stores what the service knows of the hand by now, and tells the page in any case. */
  async function complete(
    origin: HandOrigin,
    source: AnalysisSource,
    event: AnalysisChannelEvents['analysis_complete'],
  ): Promise<ReceivedAnalysis | undefined> {
    const { localHandId } = origin;
    const { handId } = event;
    const analysis = withoutModelFigures(await wholeAnalysis(localHandId, event));
    if (left.has(origin)) return;
    try {
      if (!analysis) throw new Error('There is no analysis');
      stored.storeHandAnalysis(localHandId, analysis, { source, remoteId: handId });
    } catch (error) {
      console.error('[IPC] Error storing analysis to DB (renderer will still be notified):', error);
      endWithoutAnalysis(localHandId, 'error');
    }
    tell('analysis:complete', { ...origin, handId, analysis });
    return analysis;
  }

  /** The event has only a part of it. What else the service has wins, but empty words don't. */
  async function wholeAnalysis(
    localHandId: number,
    { handId, analysis: told }: AnalysisChannelEvents['analysis_complete'],
  ) {
    const start: ReceivedAnalysis | undefined = told ?? undefined;
    if (!handId) return start;
    try {
      const hand = await sync.fetchFullHand(handId);
      const local = db().getHand(localHandId);
      if (!local || isOtherHand(local, hand)) return;
      const { analysis } = hand;
      if (!analysis) return start;
      return {
        ...start,
        ...analysis,
        headline: analysis.headline || start?.headline,
        tlDr: analysis.tlDr || start?.tlDr || start?.tldr,
        handScore: analysis.handScore ?? start?.handScore,
      };
    } catch (error) {
      console.error('[IPC] Failed to fetch full hand for solverRef, storing without:', error);
      return start;
    }
  }

  /** Hears of an analysis until all of it is stored. Answers its channel. */
  function follow(origin: HandOrigin, request: Pick<HandRequest, 'analysisSource'>): string {
    const { requestId } = origin;
    let isAnalyzed = false;
    let isNarrated = false;

    // One after the other: a slow first answer would take the comments of the second away again.
    let lastCompletion: Promise<unknown> = Promise.resolve();
    const completeNext = (event: AnalysisChannelEvents['analysis_complete']) => {
      const completion = lastCompletion.then(() => complete(origin, request.analysisSource, event));
      lastCompletion = completion;
      return completion;
    };

    const channel = realtime.subscribeToAnalysis(
      requestId,
      {
        ...stagesOf((stage, data) => tell(stage, { ...origin, ...data } as never)),
        llm_start: () => tell('analysis:llmStart', origin),
        async analysis_complete(event) {
          isAnalyzed = true;
          const analysis = await completeNext(event);
          if (isNarrated || !isNarrationPending(analysis)) leave(channel);
        },
        async study_hand({ handId, phase }) {
          if (phase === 'narrating') tell('analysis:llmStart', origin);
          if (phase !== 'narrated' && phase !== 'narration_failed') return;
          isNarrated = true;
          await completeNext({ handId });
          if (isAnalyzed) leave(channel);
        },
        analysis_error({ error, message }) {
          console.error(`[IPC] Analysis ${requestId} failed:`, error || message);
          fail(origin, error || message || 'Analysis failed', 'error');
        },
      },
      {
        readLog: from => requests.fetchAnalysisEvents(requestId, from),
        onStalled(reason) {
          console.error(`[IPC] Analysis ${requestId} stalled (${reason})`);
          if (isAnalyzed) leave(channel);
          else fail(origin, 'Analysis timed out. Please try again.', 'error');
        },
      },
    );
    running.set(channel, { origin, news: [] });
    return channel;
  }

  function fail(origin: HandOrigin, error: string, status: 'pending' | 'error') {
    endWithoutAnalysis(origin.localHandId, status);
    tell('analysis:error', { ...origin, error });
    leave(channelOf(origin));
  }

  return {
    /** Answers as soon as the hand is known to exist. */
    async analyzeHand(localHandId: number): Promise<{ requestId: string }> {
      await realtime.initialize();
      const request = handRequests.prepareHandAnalysis(localHandId);
      const { requestId } = request;
      const origin: HandOrigin = { localHandId, requestId };
      const channel = follow(origin, request);
      void realtime
        .listensTo(channel)
        .then(() => handRequests.fireHandAnalysis(localHandId, request))
        .catch(error => {
          console.error(`[IPC] Request ${requestId} failed:`, error);
          // It may have arrived all the same. Then the channel tells how it ends, or that it does not.
          if (!mayHaveArrived(error)) fail(origin, (error as Error).message, 'pending');
        });
      return { requestId };
    },

    /** For the start of the application: the service may have gone on with what its last run asked for. */
    async followDueAnalyses() {
      for (const requestId of db().getDueAnalysesInDoubt()) {
        const log = await requests.fetchAnalysisEvents(requestId, 0).catch(error => {
          if (!isUnknown(error)) throw error;
        });
        if (log?.found) db().confirmDueAnalysis(requestId);
      }
      const due = db().getDueAnalyses();
      if (due.length > 0) await realtime.initialize();
      for (const { requestId, handId: localHandId } of due) {
        if (running.has(channelOf({ requestId }))) continue;
        const hand = db().getHand(localHandId)!;
        if (hand.analysis_status !== 'complete') db().updateHand(localHandId, { analysis_status: 'analyzing' });
        follow({ localHandId, requestId }, { analysisSource: hand.remote_id ? 'synced' : 'one_off' });
      }
    },

    /** What the page was told of the analysis of a hand, as long as it is under way. */
    getHandNews: (handId: number): HandNews[] =>
      [...running.values()].findLast(({ origin }) => origin.localHandId === handId)?.news ?? [],

    /** Leaves a channel of whatever kind. A hand that was still analysed stands as before. */
    cancel(channel: string) {
      const handId = running.get(channel)?.origin.localHandId;
      leave(channel);
      if (handId !== undefined) endWithoutAnalysis(handId, 'pending');
    },

    /** For the end of the application. What is under way is followed again by the next one. */
    stopFollowingHands: () => running.clear(),

    /** For who has no longer to do with the service that analyses them. */
    leaveHands() {
      for (const { origin } of running.values()) {
        left.add(origin);
        endWithoutAnalysis(origin.localHandId, 'pending');
      }
      running.clear();
    },
  };
}

const channelOf = ({ requestId }: Pick<HandOrigin, 'requestId'>) => `analysis-${requestId}`;

const mayHaveArrived = (error: unknown) =>
  error instanceof ServiceError && (error.status === null || error.status >= 500);

type Stage = keyof typeof STAGE_CHANNELS;

function stagesOf(tell: (channel: (typeof STAGE_CHANNELS)[Stage], data: object) => void) {
  const stages = Object.entries(STAGE_CHANNELS) as [Stage, (typeof STAGE_CHANNELS)[Stage]][];
  return Object.fromEntries(stages.map(([event, channel]) => [event, (data: object) => tell(channel, data)]));
}

/** What the analysis took says nothing about the hand. */
const MODEL_FIGURES = [
  'tokensUsed',
  'promptTokens',
  'completionTokens',
  'llmModelUsed',
  'provider',
  'generatedAt',
  'apiVersion',
  'solverVersion',
];

function withoutModelFigures(analysis: ReceivedAnalysis | undefined): ReceivedAnalysis | undefined {
  if (!analysis?.meta) return analysis;
  const kept = Object.entries(analysis.meta).filter(([name]) => !MODEL_FIGURES.includes(name));
  return { ...analysis, meta: Object.fromEntries(kept) as typeof analysis.meta };
}
