import { goOnWith } from '../../kit/goOnWith';
import { createLatest } from '../../kit/latest';
import { type HandAnalysisRecord, type ReplayHand, readAnalysisRow } from '../../replay';
import { apiClient } from '../../service';

type Narration = NonNullable<HandAnalysisRecord['narration']>;

type SyncParts = {
  /** Under which the service knows the hand. */
  handId: string;
  /** The session here that the hand is stored with. */
  sessionId: ReplayHand['session_id'];
  /** Shows an analysis that was read again. */
  take: (analysis: HandAnalysisRecord) => void;
  /** The analysis that is shown. */
  shown: () => HandAnalysisRecord | null | undefined;
  tellRetrying: (isRetrying: boolean) => void;
};

const NOT_READ = '[useNarrationSync] The comments could not be looked for';
const ASKED_EVERY_MS = 4000;
const GIVEN_UP_AFTER_MS = 180_000;
const isUnderWay = (status: Narration['status']) => status === 'queued' || status === 'running';

/** Hands whose comments were missing, and were looked for once more. */
const lookedFor = new Set<string>();

/** Brings the comments on a hand that come later, or not at all. */
export function createNarrationSync({ handId, sessionId, take, shown, tellRetrying }: SyncParts) {
  const polls = createLatest();
  const path = `/v1/hands/${encodeURIComponent(handId)}` as const;

  /** A hand of a session is also stored here, so that it is there without the service. */
  async function refresh(): Promise<Narration['status']> {
    const stored = sessionId
      ? await window.ostelvan.analysis
          .syncStudyHand(sessionId, handId)
          .catch(goOnWith(null, '[useNarrationSync] The hand could not be stored'))
      : null;
    const analysis = (stored?.success && stored.analysis) || (await apiClient.get(path)).data.data.analysis;
    if (!analysis) return undefined;
    const read = readAnalysisRow(analysis);
    take(read);
    return read.narration?.status;
  }

  /** Until the comments are there, or nobody can hope for them any more. */
  async function poll() {
    const isWanted = polls.begin();
    const endMs = Date.now() + GIVEN_UP_AFTER_MS;
    while (Date.now() < endMs) {
      await new Promise(resolve => setTimeout(resolve, ASKED_EVERY_MS));
      if (!isWanted()) return;
      if (!isUnderWay(await refresh().catch(goOnWith('queued' as const, NOT_READ)))) break;
    }
    if (isWanted()) tellRetrying(false);
  }

  return {
    /** They may have come while nobody listened. Once for each hand. */
    async lookOnce() {
      if (lookedFor.has(handId)) return;
      lookedFor.add(handId);
      const status = await refresh().catch(goOnWith(undefined, NOT_READ));
      if (isUnderWay(status)) await poll();
    },
    async retry() {
      tellRetrying(true);
      try {
        const { narration } = (await apiClient.post(`${path}/narration/retry`)).data;
        const analysis = shown();
        if (analysis) take({ ...analysis, narration });
        if (isUnderWay(narration.status)) return await poll();
      } catch (error) {
        console.error('[useNarrationSync] The comments could not be asked for again:', error);
      }
      tellRetrying(false);
    },
    stop: () => polls.drop(),
  };
}
