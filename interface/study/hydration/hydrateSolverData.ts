import { hasStrategy } from '../../../study/decisionFacts';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { type HandAnalysisRecord, isStudyAnalysis, type Replay } from '../../replay';
import { apiClient } from '../../service';
import { studyHandKey } from '../../solves';
import { createSolverDataCache, type SolverData } from './solverDataCache';

/** Whoever steps through hands asks only for the one on which he stays. */
const SETTLED_AFTER_MS = 120;

const cache = createSolverDataCache();
const underWay = new Map<string, Promise<SolverData | null>>();

/**
 * Brings to the hand of a replay what its analysis keeps apart from itself: the solver data of older ones. Goes on with every
 * other hand, until the function that it gives is called.
 */
export function hydrateSolverData(replay: Replay) {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  let asked: { handId: string; giveUp: AbortController } | null = null;
  /** What came of the last data. It may lack some for good. */
  let hydrated: HandAnalysisRecord | null = null;

  const wantedId = () => {
    const { hand, analysisData } = replay.getState();
    const isWanted = analysisData !== null && analysisData !== hydrated && lacksSolverData(analysisData);
    const handId = isWanted ? studyHandKey(hand) : null;
    return handId === null ? null : String(handId);
  };
  function merge({ snapshots = [], playerRanges }: SolverData) {
    replay.getState().mergeSolverData(snapshots, playerRanges);
    hydrated = replay.getState().analysisData;
    asked = null;
  }
  async function ask(handId: string, signal: AbortSignal) {
    try {
      const data = await readSolverData(handId, signal);
      if (data && !signal.aborted) merge(data);
    } catch (error) {
      if (!signal.aborted) console.error('[useSolverHydration] Error:', error);
    }
  }

  function follow() {
    const handId = wantedId();
    if (handId === (asked?.handId ?? null)) return;
    clearTimeout(waiting);
    asked?.giveUp.abort();
    asked = handId === null ? null : { handId, giveUp: new AbortController() };
    if (!asked) return;
    const known = cache.get(asked.handId);
    if (known) merge(known);
    else waiting = setTimeout(ask, SETTLED_AFTER_MS, asked.handId, asked.giveUp.signal);
  }
  follow();
  const unfollow = replay.subscribe(({ analysisData }) => analysisData, follow);
  return () => {
    unfollow();
    clearTimeout(waiting);
    asked?.giveUp.abort();
  };
}

/** A hand is asked for once, whoever shows it. Null for one that has no older data. */
async function readSolverData(handId: string, signal: AbortSignal): Promise<SolverData | null> {
  const others = underWay.get(handId);
  if (others) {
    const data = await others.catch(error => (isGivenUp(error) ? 'given up' : null));
    // Whoever has asked has left the hand.
    return data === 'given up' && !signal.aborted ? readSolverData(handId, signal) : (data as SolverData | null);
  }
  const request = fetchSolverData(handId, signal).finally(() => underWay.delete(handId));
  underWay.set(handId, request);
  return request;
}

const isGivenUp = (error: unknown) => (error as Error)?.name === 'AbortError';

async function fetchSolverData(handId: string, signal: AbortSignal): Promise<SolverData | null> {
  const { data: answer } = await apiClient.get(`/v1/hands/${encodeURIComponent(handId)}/solver`, { signal });
  if (answer.version === 'v3') return null;
  if (answer.status !== 'success') throw new Error(answer.message || 'Failed to fetch solver data');
  const data = answer.data ?? {};
  cache.set(handId, data);
  return data;
}

/** A study has none apart: its solves are read decision by decision. */
export function lacksSolverData(analysis: HandAnalysisRecord): boolean {
  const { snapshots = [], playerRangeRefs, playerRanges } = analysis;
  if (isStudyAnalysis(analysis)) return false;
  return snapshots.some(lacksSolver) || (hasKeys(playerRangeRefs) && !hasKeys(playerRanges));
}

const lacksSolver = ({ solverRef, solver }: DecisionSnapshot) => Boolean(solverRef) && !hasStrategy(solver);

const hasKeys = (record: unknown) => record instanceof Object && Object.keys(record).length > 0;
