import type { HandSolverState, LibraryMatch, SolvedSnapshot, StudySpot } from '../../bridge/service';
import { apiClient } from '../service';
import { REQUEST_LASTS_MS } from './solverClient';

export type HandId = string | number;
/** The charts that a hand is solved from. While it is studied, the match in the library comes a little later. */
export type ChartSpot = StudySpot & { library?: LibraryMatch };

const HANDS_REMEMBERED = 20;
const SPOTS_REMEMBERED = 30;

const settledHands = new Map<string, HandSolverState>();
const handsUnderWay = new Map<string, Promise<HandSolverState>>();

/** How far the solves of a hand are. What can't change any more is remembered, unless `force` asks for it anew. */
export async function fetchHandSolver(handId: HandId, force = false): Promise<HandSolverState> {
  const key = String(handId);
  const settled = settledHands.get(key);
  if (settled && !force) return settled;

  const underWay = handsUnderWay.get(key) ?? readHandSolver(key).finally(() => handsUnderWay.delete(key));
  handsUnderWay.set(key, underWay);
  const state = await underWay;
  if (state.snapshots.length > 0 && state.snapshots.every(isSettled)) {
    settledHands.delete(key);
    keep(settledHands, HANDS_REMEMBERED, key, state);
  }
  return state;
}

async function readHandSolver(key: string): Promise<HandSolverState> {
  const path = `/v1/hands/${encodeURIComponent(key)}/solver` as const;
  const { data } = await apiClient.get(path, { timeout: REQUEST_LASTS_MS });
  // Analyses from before these studies have no solves, only figures.
  return data.version === 'v3' ? data : { version: 'v3', snapshots: [], player_ranges: {} };
}

const isSettled = ({ status }: SolvedSnapshot) => status === 'ready' || status === 'failed' || isOutsideLibrary(status);
export const isOutsideLibrary = (status: string) => status === 'unsupported' || status === 'ineligible';

const spots = new Map<string, Promise<ChartSpot | null>>();

/** The charts that a hand was solved from. Null when there are none, or when they can't be read just now. */
export function fetchHandSpot(handId: HandId): Promise<ChartSpot | null> {
  const key = String(handId);
  const known = spots.get(key);
  if (known) return known;
  const spot = apiClient.get(`/v1/hands/${encodeURIComponent(key)}/spot`, { timeout: REQUEST_LASTS_MS }).then(
    ({ data }) => data.spot ?? null,
    error => {
      console.warn(`[handSolver] The charts of hand ${key} could not be read (non-fatal):`, error);
      spots.delete(key);
      return null;
    },
  );
  keep(spots, SPOTS_REMEMBERED, key, spot);
  return spot;
}

/** Beyond the limit the one that was stored first goes. */
function keep<Value>(values: Map<string, Value>, limit: number, key: string, value: Value) {
  values.set(key, value);
  if (values.size > limit) values.delete(values.keys().next().value!);
}
