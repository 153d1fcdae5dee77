/*
 * Works through a numbered list of hands and reviews that the service has judged anew. Each entry
 * that concerns something stored here is fetched, stored over what was there and announced to the
 * window, and then the place behind it is saved. A round that breaks off therefore resumes at the
 * entry that failed. What a round returns tells whether the service is still at work.
 */
import type { JudgedAnew } from '../../../bridge/service';
import type { Services } from '../../services';
import type { Containers } from './containers';
import { createRounds } from './rounds';
import { isSignedOut, isUnknown } from './serviceError';
import type { ServiceRequests } from './serviceRequests';
import type { StoredAnalyses } from './storedAnalyses';
import { isOtherHand, type StudySync } from './studySync';
import type { Uploads } from './uploads';

type Parts = {
  services: Services;
  requests: ServiceRequests;
  containers: Containers;
  stored: StoredAnalyses;
  sync: StudySync;
  uploads: Uploads;
};

/** The place up to which the news of this service and account are taken. */
const placeKeyOf = (source: string | null) => `judged_anew_taken ${source ?? ''}`;
/** What the page asks the service for itself is new at once. The rest is to follow soon. */
const LONGEST_PAUSE_MS = 5000;

/** After an update the service judges older hands by its new rules, and we take over what that changes. */
export function createJudgedAnew({ services, requests, containers, stored, sync, uploads }: Parts) {
  const { db } = containers;

  async function takeNews(): Promise<boolean> {
    try {
      // Read before the request, so the places are saved under the source that was asked, even if
      // another takes over meanwhile.
      const placeKey = placeKeyOf(db().getRemoteSource());
      const from = Number(db().getPreference(placeKey) ?? 0);
      const { data } = await requests.ask('GET /v1/judged-anew', { query: { from } });
      for (const news of data.news) {
        await (news.kind === 'hand' ? takeHand(news) : takeReview(news));
        // Saved after the entry is dealt with: ended in between, we take it a second time rather
        // than miss it. After place 8 the next round asks from 9.
        db().setPreference(placeKey, String(news.place + 1));
      }
      return data.isUnderWay;
    } catch (error) {
      if (isUnknown(error)) return false; // it never judges anew
      if (isSignedOut(error)) return requests.isSignedIn();
      throw error;
    }
  }

  async function takeHand({ id }: JudgedAnew) {
    const locals = db().findRemoteHands(id);
    // News of a hand that nobody has here costs no request, and a hand gone from the service is
    // passed over.
    const hand = locals.length > 0 ? await sync.fetchFullHand(id).catch(goneIsNull) : null;
    if (!hand?.analysis) return;
    const { analysis } = hand;
    for (const local of locals) {
      // The id may sit on a row whose hand is another one, which must keep its own analysis.
      if (isOtherHand(local, hand)) continue;
      const source = db().getAnalysis(local.id)?.analysis_source;
      stored.storeHandAnalysis(local.id, analysis, { source, remoteId: id, isWhole: true });
      services.window?.send('analysis:complete', { localHandId: local.id, requestId: '', handId: id, analysis });
    }
  }

  async function takeReview({ id: remoteSessionId }: JudgedAnew) {
    for (const container of db().findRemoteContainers(remoteSessionId)) {
      const session = await uploads.readServerSession({ container, remoteSessionId }).catch(goneIsNull);
      if (!session?.analysis) continue;
      stored.storeSessionAnalysis(container, session.analysis);
      await sync.storeMilestones(container, session.milestones);
      services.window?.send('sessions:analysis-changed', container);
    }
  }

  return createRounds(takeNews, { longestPauseMs: LONGEST_PAUSE_MS });
}

/**
 * Other failures go on to end the round, with the saved place still at the entry that failed.
 */
const goneIsNull = (error: unknown) => {
  if (isUnknown(error)) return null;
  throw error;
};
