/*
 * Copies the results of studies from the service into the local rows. A whole session is read page
 * by page and its hands are matched in memory, while a single hand is fetched by its id and looked
 * up in the database first. Both ways end in storeServerHand, which also notes the service's id on
 * the local hand. Reconciling takes the review, then the hands, then the milestones, because
 * milestones find their place through the ids that the hands have just received.
 */
import { setImmediate as giveWay } from 'node:timers/promises';
import type {
  AnalysisContainer,
  ContainerOrId,
  HandsSyncResult,
  ReceivedAnalysis,
  ReconcileResult,
  ServerSessionNow,
  StoredMilestone,
  StudyHandSyncResult,
} from '../../../bridge/requests/analysis';
import type { ServerHandInShort, SessionMilestone } from '../../../bridge/service';
import { playedHandOf } from '../../../handHistory/playedHand';
import { isDiskFull } from '../../database/fileFailures';
import type { LightHandRow } from '../../database/queries/hands';
import { hasAnalysisContent } from './analysisRow';
import { type Containers, nameOf, toContainer } from './containers';
import { createKeyedLimiter } from './keyedLimiter';
import type { ServiceRequests } from './serviceRequests';
import type { StoredAnalyses } from './storedAnalyses';
import type { Uploads } from './uploads';

export type StudySync = ReturnType<typeof createStudySync>;

/** A hand as the service sends it, in short or whole. */
type ServerHand = {
  _id: string;
  header?: ServerHandInShort['header'];
  /**
   * Compared with index_in_session of the local hands when the number of a hand doesn't settle
   * which one it is.
   */
  indexInCollection?: number;
  analysis?: ReceivedAnalysis | null;
};

/**
 * With 1000 to a page, a session of 2500 hands takes three requests, as long as the service keeps
 * to this size.
 */
const HANDS_PER_PAGE = 1000;
const STUDY_READ_CONCURRENCY = 8;

type Parts = { requests: ServiceRequests; containers: Containers; stored: StoredAnalyses; uploads: Uploads };

/** Brings the work of the service back: the review of a session, its milestones, and the analysis of every hand. */
export function createStudySync({ requests, containers, stored, uploads }: Parts) {
  const { db, getContainerRow, getContainerHandsLightweight } = containers;
  const studyReads = createKeyedLimiter<StudyHandSyncResult | null>(STUDY_READ_CONCURRENCY);

  /** Answers whether there was an analysis to store. */
  function storeServerHand(local: LightHandRow, { _id, analysis }: ServerHand): boolean {
    // With content, the id is written in the same transaction as the analysis, which is merged
    // into an earlier one because isWhole is not set.
    if (hasAnalysisContent(analysis)) {
      stored.storeHandAnalysis(local.id, analysis, { remoteId: _id });
      return true;
    }
    // The id is worth keeping even without an analysis: findLocalHand and placeMilestones look
    // hands up by it. An id that is already right causes no write.
    if (_id !== local.remote_id) db().updateHand(local.id, { remote_id: _id });
    return false;
  }

  /** One that can't be stored holds up no other, but on a full disk they all have to wait. */
  async function takeHands(container: AnalysisContainer, remoteSessionId: string): Promise<HandsSyncResult> {
    const { hands, totalPages } = await readHandPages(remoteSessionId);
    // Of three hands sent, one unknown here, one without analysis and one stored, the counts are 3
    // fetched, 1 analysed and 1 synced. Hands without a local match don't count as analysed.
    const result = { fetchedHands: hands.length, analyzedHandsOnServer: 0, syncedHands: 0, totalPages };
    if (hands.length === 0) return result;
    const find = handFinder(await getContainerHandsLightweight(container));
    for (const { hand, readAt } of hands) {
      const local = find(hand);
      if (!local) continue;
      const hasContent = hasAnalysisContent(hand.analysis);
      if (hasContent) result.analyzedHandsOnServer += 1;
      try {
        // What was read of this hand since then is newer.
        if (hasContent && (db().getAnalysis(local.id)?.generated_at ?? '') > readAt) continue;
        if (storeServerHand(local, hand)) result.syncedHands += 1;
      } catch (error) {
        if (isDiskFull(error)) throw error;
        console.error(`[AnalysisService] Failed to sync hand ${local.id} (index ${hand.indexInCollection}):`, error);
      }
      // Storing runs without a pause of its own, so a long session would hold up everything else
      // in this process. Hands without content are quick and go on at once.
      if (hasContent) await giveWay();
    }
    const { syncedHands, analyzedHandsOnServer } = result;
    console.log(`[AnalysisService] Synced ${syncedHands}/${analyzedHandsOnServer} analyzed hands from server`);
    return result;
  }

  // For reconciling, where a failure must not keep the milestones from being stored. The zeros
  // then also hide hands that were stored before the failure. takeHands itself throws, and takeAll
  // in the study events relies on that: the results stay due.
  async function syncHandsFromServer(container: AnalysisContainer, remoteSessionId: string): Promise<HandsSyncResult> {
    try {
      return await takeHands(container, remoteSessionId);
    } catch (error) {
      console.error('[AnalysisService] Failed to sync hands from server:', error);
      return { fetchedHands: 0, analyzedHandsOnServer: 0, syncedHands: 0, totalPages: 0 };
    }
  }

  /** All of them, before any is stored: the hands of a page that can't be read would be missing unnoticed. */
  async function readHandPages(remoteSessionId: string) {
    const hands: { hand: ServerHand; readAt: string }[] = [];
    let totalPages = 1;
    for (let pageNumber = 1; pageNumber <= totalPages; pageNumber += 1) {
      // Taken before the request, so that an analysis stored while the page was on its way counts
      // as newer. If the page is asked for at 10:00:00 and the hand is stored singly at 10:00:02,
      // takeHands leaves that analysis alone.
      const readAt = new Date().toISOString();
      const { data } = await requests.ask('GET /v1/sessions/:id/hands', {
        path: { id: remoteSessionId },
        query: { pageSize: HANDS_PER_PAGE, pageNumber },
      });
      // Read anew from each page, so the loop follows a total that changes meanwhile. A missing or
      // zero total becomes 1 and ends the loop after this page.
      totalPages = data?.totalPages || 1;
      if (!data?.pageData?.length) {
        if (pageNumber === 1) console.warn('[AnalysisService] No hands returned from server');
        break;
      }
      for (const hand of data.pageData) hands.push({ hand, readAt });
    }
    return { hands, totalPages };
  }

  async function readStudyHand(
    container: AnalysisContainer,
    remoteHandId: string,
  ): Promise<StudyHandSyncResult | null> {
    const hand: ServerHand = await fetchFullHand(remoteHandId);
    // Null, here and below, means that nothing was stored; the study events then send no message
    // about the hand.
    if (!hand?._id) return null;
    const local = await findLocalHand(container, hand);
    if (!local) {
      const pokerHandId = hand.header?.handid;
      console.warn(`[AnalysisService] No local hand for server hand ${remoteHandId} (pokerHandId=${pokerHandId})`);
      return null;
    }
    const hasAnalysis = storeServerHand(local, hand);
    // Read back from the database, so the caller gets the merged analysis and not just what was
    // sent this time. It is null if the service sent no content, even where an earlier analysis is
    // stored.
    const analysis = hasAnalysis ? stored.getAnalysis(local.id) : null;
    return { localHandId: local.id, remoteHandId: hand._id, analysis };
  }

  async function findLocalHand(container: AnalysisContainer, hand: ServerHand): Promise<LightHandRow | undefined> {
    const known = db().findHandIn(container, 'remote_id', hand._id);
    // A service whose file was made anew may give the same id to another hand, so a match by id is
    // dropped when the numbers contradict it.
    if (known && !isOtherHand(known, hand)) return known;
    const number = hand.header?.handid;
    const named = number ? db().findHandIn(container, 'hand_id', String(number)) : null;
    // The lookup goes by number alone, and two rooms may use the same one; isOtherHand compares
    // the room as well.
    if (named && !isOtherHand(named, hand)) return named;
    // The last resort loads the hands of the whole container, and can also match by place.
    return handFinder(await getContainerHandsLightweight(container))(hand);
  }

  async function fetchFullHand(remoteHandId: string) {
    return (await requests.ask('GET /v1/hands/:id', { path: { id: remoteHandId } })).data;
  }

  /** The service calls the hand by its own id, the screens by its place here. */
  async function placeMilestones(
    container: AnalysisContainer,
    milestones: SessionMilestone[],
  ): Promise<StoredMilestone[]> {
    try {
      const hands = await getContainerHandsLightweight(container);
      const places = new Map(hands.map(({ remote_id, index_in_session }) => [remote_id, index_in_session]));
      return milestones.map(milestone => {
        const handIndex = places.get(milestone.handId);
        // The loose comparison covers both an unknown hand and one without a place, while place 0
        // still counts. Such milestones stay as the service sent them.
        return handIndex == null ? milestone : { ...milestone, handIndex };
      });
    } catch (error) {
      console.warn('[AnalysisService] reconcile: milestone remap failed, storing as-is:', error);
      return milestones;
    }
  }

  async function storeMilestones(container: AnalysisContainer, milestones: SessionMilestone[]) {
    // An empty list leaves the stored milestones as they are, since replacing would wipe them.
    if (milestones.length > 0) stored.replaceMilestones(container, await placeMilestones(container, milestones));
  }

  return {
    fetchFullHand,
    storeMilestones,
    takeHands,

    /** One read for all who ask while it waits. */
    syncStudyHand(containerOrId: ContainerOrId, remoteHandId: string) {
      const container = toContainer(containerOrId);
      // The kind belongs in the key because a session and a sitting may both have the id 5.
      const key = `${container.kind}:${container.id}:${remoteHandId}`;
      return studyReads.run(key, () => readStudyHand(container, remoteHandId));
    },

    /** What the service has of a session now. Its review is kept. */
    async getServerSession(container: ContainerOrId): Promise<ServerSessionNow> {
      const { session = null, grown = false } = (await uploads.findServerSession(container)) ?? {};
      const isReviewed = session?.study?.status === 'done' && session.analysis?.sessionScore !== undefined;
      // A grown session is uploaded again when its study is started, so the review of the earlier
      // upload is not stored for it.
      if (isReviewed && !grown) stored.storeSessionAnalysis(container, session.analysis!);
      return { session, grown, isReachable: true };
    },

    async reconcileSessionFromServer(containerOrId: ContainerOrId): Promise<ReconcileResult> {
      const container = toContainer(containerOrId);
      const nothing = { reconciled: false, hadSessionAnalysis: false, syncedHands: 0, milestones: 0 };
      // A container that has no id of the service is answered without a request.
      const remoteSessionId = getContainerRow(container)?.remote_id;
      const session = remoteSessionId ? await uploads.fetchSessionFromServer({ container, remoteSessionId }) : null;
      if (!remoteSessionId || !session) return nothing;

      if (session.analysis) {
        stored.storeSessionAnalysis(container, session.analysis);
        stored.markSessionAnalysisComplete(container);
      }
      const { syncedHands } = await syncHandsFromServer(container, remoteSessionId);
      const milestones = session.milestones ?? [];
      await storeMilestones(container, milestones); // only now every hand has its id of the service
      const hadSessionAnalysis = Boolean(session.analysis);
      // One of the three is enough: no review, 0 hands and 2 milestones still count as reconciled.
      return {
        reconciled: hadSessionAnalysis || syncedHands > 0 || milestones.length > 0,
        hadSessionAnalysis,
        syncedHands,
        milestones: milestones.length,
      };
    },

    // Errors of both requests reach the callers, who use mayWorkLater to tell what to try again
    // from what to give up.
    startStudy: (id: string) => requests.ask('POST /v1/sessions/:id/study', { path: { id }, body: {} }),
    withdrawStudy: (id: string) => requests.ask('DELETE /v1/sessions/:id/study', { path: { id } }),
  };
}

/** Hands are known by room and number, and by their place only where one of the two has no number. */
function handFinder(locals: LightHandRow[]) {
  // Hands without a number are left out, or they could be found under a name that says nothing. If
  // two share a name, the later one in the list wins.
  const byName = new Map(locals.filter(({ hand_id }) => hand_id).map(local => [nameOf(local), local]));
  const byPlace = new Map(locals.map(local => [local.index_in_session, local]));
  return (hand: ServerHand): LightHandRow | undefined => {
    const { header, indexInCollection: index } = hand;
    const named = header?.handid ? byName.get(playedHandOf(header)) : undefined;
    if (named) return named;
    const inPlace = index === undefined ? undefined : byPlace.get(index);
    // If the service has hand 77 at place 3 and the local hand there is 78 of the same room, they
    // are not matched, and the warning names 78. A local hand without a number at place 3 is
    // taken.
    if (inPlace && !isOtherHand(inPlace, hand)) return inPlace;
    const conflict = inPlace ? `, where hand ${inPlace.hand_id} is` : '';
    console.warn(`[AnalysisService] No local hand for server index ${index} (hand_id=${header?.handid})${conflict}`);
  };
}

/** Where one of the two has no number, nobody can say so. */
export function isOtherHand(local: Parameters<typeof nameOf>[0], { header }: Pick<ServerHand, 'header'>): boolean {
  // A missing number gives false, which means "not known to differ" and not "the same". The names
  // are compared only once both numbers are there, so header is present by then.
  return Boolean(local.hand_id && header?.handid) && nameOf(local) !== playedHandOf(header!);
}
