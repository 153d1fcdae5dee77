/*
 * Gathers everything known of one finished hand into a single result for the reveal. The drill
 * session supplies the news and the decisions told during play, while the service supplies the
 * stored hand once it has an id. News and stored study are joined first, then it is settled
 * whether the hand counts as a study hand, and the decisions are built from the same reading.
 * Figures handed in by the caller go before stored ones.
 */
import { useCallback, useMemo } from 'react';
import { useDrillSession } from '../../drillPlay';
import { coachIdOf, type DrillHand } from '../../drillPlay/drillTable';
import type { DrillDecision } from '../../drillPlay/grading/decisionGrade';
import { isStudySession, STUDY_PIPELINE, studyRevealFromAnalysis } from '../../drillPlay/grading/studyReveal';
import { useLoaded } from '../../kit/latest';
import { apiClient } from '../../service';
import { effectiveReveal } from './handReveal.view';
import { revealDecisionsOf } from './revealDecisions';

export type FinishedHand = {
  liveHand: DrillHand;
  /** Once the hand is analysed: its id at the service. */
  handId: string | null;
  /**
   * Under this id the session keeps the study news of the hand.
   */
  pendingAnalysisId: string | null;
  /** Under which decisions may have been told before the analysis was there. */
  stableHandId: string;
  /**
   * When null, the stored headline is used once it has been read.
   */
  headline: string | null;
  handScore: number | null;
  /** What the hero won or lost. */
  evDeltaBB: number | null;
  /** The analysis is awaited. */
  pendingAnalysis: boolean;
};

/** What the session, the news about the hand and the stored hand know of it together. */
export function useHandReveal({ liveHand, handId, pendingAnalysisId, stableHandId, ...known }: FinishedHand) {
  const isStudied = useDrillSession(({ config }) => isStudySession(config));
  const told = useDrillSession(({ studyReveals }) => studyReveals.get(pendingAnalysisId ?? '') ?? null);
  // A study session does not use these decisions. Otherwise the cache is asked under three ids in
  // turn, and the first entry found is taken.
  const realtime = useDrillSession(({ preAnalysisSnapshots: cache }) =>
    isStudied
      ? undefined
      : [stableHandId, coachIdOf(liveHand), handId].map(key => cache.get(String(key))).find(found => found),
  );
  // The loader stays the same function until the hand id changes, and without an id it gives null
  // and asks the service for nothing.
  const { data: read, loading: isLoading } = useLoaded(
    useCallback(async () => (handId ? readHand(handId) : null), [handId]),
  );

  const study = effectiveReveal(told, read?.reveal ?? null);
  // A study session is not enough: an outcome of "other" rules the study out, and so does a stored
  // hand analysed without one, unless the joined study has an outcome.
  const isStudy = isStudied && study?.outcome !== 'other' && !(read?.isWithoutStudy && !study?.outcome);
  const decisions = useMemo(
    () =>
      revealDecisionsOf(liveHand, {
        analysed: read?.snapshots ?? [],
        studyDecisions: read?.studyDecisions ?? null,
        realtime: realtime ?? [],
      }),
    [liveHand, read, realtime],
  );
  return {
    isStudy,
    study,
    studyDecisions: read?.studyDecisions ?? null,
    decisions,
    isLoading: isLoading && handId !== null,
    headline: known.headline ?? read?.headline ?? null,
    handScore: known.handScore,
    evDeltaBB: known.evDeltaBB ?? read?.evDeltaBB ?? null,
    isAwaited: known.pendingAnalysis || (isLoading && handId !== null),
  };
}

async function readHand(handId: string) {
  const { data } = await apiClient.get(`/v1/hands/${encodeURIComponent(handId)}`);
  const { analysis, info } = data.data;
  const { heroEvRealizedBB } = info as { heroEvRealizedBB?: number };
  const snapshots = (analysis?.snapshots ?? []) as DrillDecision[];
  // A hand counts as being without a study only when it has snapshots from another pipeline; an
  // empty list leaves the question open. A result of 0 is finite and is kept, while a missing one
  // becomes null.
  return {
    snapshots,
    studyDecisions: analysis?.studyDecisions ?? null,
    headline: analysis?.headline || null,
    reveal: analysis && studyRevealFromAnalysis(analysis),
    isWithoutStudy: snapshots.length > 0 && analysis?.pipeline !== STUDY_PIPELINE.graded,
    evDeltaBB: Number.isFinite(heroEvRealizedBB) ? heroEvRealizedBB! : null,
  };
}
