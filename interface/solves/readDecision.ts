/*
 * Loads the solve behind one decision of a hand and writes it into the study state step by step.
 * readDecision wraps readOnce with retries and turns errors into a status with a reason. readOnce
 * fetches the hand's snapshots, resolves the solve of the wanted one, puts it in the suits of the
 * hand and publishes it, after which loadPlayedStreets adds the other streets in the background.
 * As the user may move on during any wait, isWanted is asked after each one before anything more
 * is set.
 */
import type { SolvedSnapshot } from '../../bridge/service';
import type { DecisionRef, GraphArtifact } from '../../study/solves';
import type { Replay } from '../replay';
import { remapArtifactSuits } from './artifactSuits';
import { fetchHandSolver, fetchHandSpot, type HandId, isOutsideLibrary } from './handSolver';
import { heroComboOf, heroSideOf } from './heroCombo';
import { prefetchReadySolves, resolvePageSolve } from './resolveSolve';
import { graphArtifactOf, graphFromArtifact, linkPlayedStreets } from './solveGraph';
import type { StudyState } from './studyStore';

type Reading = {
  /** Which shows the hand. */
  replay: Replay;
  handId: HandId;
  snapshotIndex: number;
  /**
   * Skips the remembered state of the hand and asks the service anew.
   */
  force: boolean;
  /** False once another decision is wanted. */
  isWanted: () => boolean;
  set: (change: Partial<StudyState>) => void;
};

export const NO_SOLUTION = 'No solution for this hand.';
export const PREFLOP_REASON = 'Preflop is read from the chart, not from this solve.';
export const OUTSIDE_LIBRARY = 'This spot is outside the solver library.';

/** How long to wait before a silent service is asked again. */
const RETRIES_AFTER_MS = [1500, 3000];

/** Finds the solve of a decision, or says in a sentence why there is none. Never fails. */
export async function readDecision(reading: Reading) {
  const { isWanted, set } = reading;
  // Three reads at most: a timeout is followed by a wait of 1500 ms, a second one by 3000 ms, and
  // the third finds no delay left and is reported. Other errors are reported at once.
  for (let attempt = 0; ; attempt++) {
    try {
      // The await is needed: without it a rejection would slip past this catch.
      return await readOnce(reading);
    } catch (error) {
      // A late failure must not overwrite the state of the decision that replaced this one.
      if (!isWanted()) return;
      const retryAfterMs = hasTimedOut(error) ? RETRIES_AFTER_MS[attempt] : undefined;
      if (retryAfterMs === undefined) return set(failureOf(error));
      await new Promise(resolve => setTimeout(resolve, retryAfterMs));
      if (!isWanted()) return;
    }
  }
}

async function readOnce({ replay, handId, snapshotIndex, force, isWanted, set }: Reading) {
  const { snapshots, player_ranges } = await fetchHandSolver(handId, force);
  if (!isWanted()) return;
  // The first solve without a parent is where the hand's chain of streets starts. It is set even
  // if the wanted decision turns out to have no solve.
  const rootRef = snapshots.find(({ solver_ref }) => solver_ref?.solveKey && !solver_ref.parent)?.solver_ref;
  set({ playerRanges: player_ranges, rootRef: rootRef ?? null });
  prefetchReadySolves(snapshots);

  const snapshot = snapshots.find(({ snapshot_index }) => snapshot_index === snapshotIndex);
  const ref = snapshot?.solver_ref;
  if (!snapshot || isOutsideLibrary(snapshot.status) || !ref) {
    const outcome = withoutSolve(snapshot, snapshots.length > 0);
    set(outcome);
    // Only a preflop decision goes on to the charts. Its status is already set by then, so the
    // reason shows while they load.
    if (outcome.status !== 'preflop') return;
    const spot = await fetchHandSpot(handId);
    if (isWanted()) set({ spot });
    return;
  }

  const resolution = await resolvePageSolve(ref);
  if (!isWanted()) return;
  if (!resolution.artifact) {
    // No artifact is a failure only once the work has ended. While the snapshot is queued, running
    // or pending, the study stays on loading.
    const isUnderWay = ['queued', 'running', 'pending'].includes(snapshot.status);
    const reason =
      resolution.failReason || snapshot.error || 'This solve is finished but its result could not be read.';
    return set({
      solverRef: ref,
      ...(isUnderWay ? { status: 'loading', reason: null } : { status: 'failed', reason }),
    });
  }

  // Must come before the hero's combo is looked up: his cards are in the suits of the hand, and
  // the stored solve may be in others.
  const artifact = remapArtifactSuits(resolution.artifact, ref.suitMap);
  const { nodeIndex } = ref;
  const heroSide = heroSideOf(artifact, ref, nodeIndex);
  const graph = graphFromArtifact(artifact, ref.solveKey);
  // One change carries all of it, so the node, side and combo belong to the artifact they are set
  // with. Emptying playedArtifacts drops the streets of the decision before.
  set({
    solverRef: ref,
    artifact,
    graph,
    playedIds: [ref.solveKey],
    playedArtifacts: {},
    status: 'ready',
    reason: null,
    nodeIndex,
    heroSide,
    combo: heroComboOf(artifact, nodeIndex, replay.getState().hand, heroSide),
  });
  // Not awaited, so the decision is ready before the other streets are read.
  void loadPlayedStreets(snapshots, graph.artifacts[ref.solveKey]!, isWanted, set);
}

type Outcome = Pick<StudyState, 'status' | 'reason'> & Partial<StudyState>;

/**
 * Puts into words why there is nothing to show. The order counts: a missing snapshot comes first,
 * as the later checks read its status.
 */
function withoutSolve(snapshot: SolvedSnapshot | undefined, hasOthers: boolean): Outcome {
  if (!snapshot) {
    const reason = hasOthers
      ? 'This decision has no solve. The rest of the hand may still be solved.'
      : 'This hand has no solved decision.';
    return { status: 'unsupported', reason };
  }
  if (isOutsideLibrary(snapshot.status)) {
    // An undefined spot means the charts are still to be read. Null, set later, means there are
    // none to be had.
    if (snapshot.street.toLowerCase() === 'preflop')
      return { status: 'preflop', reason: PREFLOP_REASON, spot: undefined };
    return { status: 'unsupported', reason: snapshot.reason || OUTSIDE_LIBRARY };
  }
  if (snapshot.status === 'failed') return { status: 'failed', reason: snapshot.error || 'This solve did not finish.' };
  return { status: 'loading', reason: null, solverRef: null };
}

/** The other streets of the hand. One that can't be read is left out. */
async function loadPlayedStreets(
  snapshots: SolvedSnapshot[],
  current: GraphArtifact,
  isWanted: Reading['isWanted'],
  set: Reading['set'],
) {
  const refs = new Map<string, DecisionRef>();
  for (const { status, solver_ref: ref } of snapshots) {
    // Several decisions can share one solve. The first ref stands for it and supplies its suits
    // and its parent.
    if (status === 'ready' && ref?.solveKey && !refs.has(ref.solveKey)) refs.set(ref.solveKey, ref);
  }
  // With fewer than two solves, or without the current one among them, there is nothing to link.
  // The flag is set all the same: it says that the search is over, not that streets were found.
  if (refs.size < 2 || !refs.has(current.id)) return set({ hasPlayedStreets: true });
  const streets = await Promise.all(
    [...refs.values()].map(async ref => {
      // The current street goes in as the very entry that the graph holds, without being resolved
      // again.
      if (ref.solveKey === current.id) return [{ entry: current, ref }];
      const { artifact } = await resolvePageSolve(ref);
      return artifact ? [{ entry: graphArtifactOf(remapArtifactSuits(artifact, ref.suitMap), ref.solveKey), ref }] : [];
    }),
  );
  if (!isWanted()) return;
  const { linked, order } = linkPlayedStreets(streets.flat());
  set({ playedIds: order, playedArtifacts: linked, hasPlayedStreets: true });
}

/**
 * Told by name, and only these two names earn another attempt.
 */
const hasTimedOut = (error: unknown) => error instanceof Error && ['TimeoutError', 'AbortError'].includes(error.name);

function failureOf(error: unknown): Outcome {
  // A 404 is an answer, not a breakdown: the hand has no solution, so the status is unsupported
  // and not failed.
  if ((error as { status?: number }).status === 404) return { status: 'unsupported', reason: NO_SOLUTION };
  return { status: 'failed', reason: (error instanceof Error && error.message) || 'Could not read this solve.' };
}
