import type { SolvedSnapshot } from '../../bridge/service';
import type { DecisionRef, SolveArtifact } from '../../study/solves';
import { createLruCache } from './lruCache';
import type { SolverClient, SolveStatus } from './solverClient';
import { studyClient } from './studyClient';

/** What became of a reference into a solve. */
export type SolveResolution = {
  source: 'memory' | 'solverRef' | 'job' | 'fresh';
  solveKey: string | null;
  nodeIndex: number | null;
  artifact: SolveArtifact | null;
  /** Where only the state of the solve is known. */
  job: SolveStatus | null;
  /** Why there is no artifact. */
  failReason: string | null;
};
type Context = {
  client: Pick<SolverClient, 'artifact' | 'status'>;
  memory: { get: (key: string) => SolveArtifact | null; set: (key: string, artifact: SolveArtifact) => void };
};

/** A solve can have many megabytes, and a hand has three of them at most. */
export const solveArtifactCache = createLruCache<SolveArtifact>(6);
export const pageSolves: Context = { client: studyClient, memory: solveArtifactCache };

const NOTHING: SolveResolution = {
  source: 'fresh',
  solveKey: null,
  nodeIndex: null,
  artifact: null,
  job: null,
  failReason: null,
};

/** Finds the solve that a reference leads to, or else how far it is. Never fails. */
export async function resolveSolve({ client, memory }: Context, ref?: DecisionRef | null): Promise<SolveResolution> {
  if (!ref?.solveKey) return NOTHING;
  const { solveKey, nodeIndex } = ref;
  const known = memory.get(solveKey);
  if (known) return { ...NOTHING, source: 'memory', solveKey, nodeIndex, artifact: known };
  try {
    const artifact = await client.artifact(solveKey);
    memory.set(solveKey, artifact);
    return { ...NOTHING, source: 'solverRef', solveKey, nodeIndex, artifact };
  } catch (error) {
    const failReason = (error instanceof Error && error.message) || 'the solve could not be read';
    const job = await client.status(solveKey).catch(() => null); // the reason is known already
    return { ...NOTHING, source: job ? 'job' : 'solverRef', solveKey, nodeIndex, job, failReason };
  }
}

/** The artifact of a solve that is ready, else null. A failed download rejects. */
export async function artifactForStatus({ client, memory }: Context, { status, solveKey }: SolveStatus) {
  if (status !== 'ready' || !solveKey) return null;
  const known = memory.get(solveKey);
  if (known) return known;
  const artifact = await client.artifact(solveKey);
  memory.set(solveKey, artifact);
  return artifact;
}

const prefetches = new Map<string, Promise<SolveResolution>>();

/** Starts to download every solve of a hand that is ready. */
export function prefetchReadySolves(snapshots: readonly SolvedSnapshot[]) {
  for (const { status, solver_ref } of snapshots) {
    const key = solver_ref?.solveKey;
    if (status !== 'ready' || !key || prefetches.has(key) || solveArtifactCache.get(key)) continue;
    prefetches.set(
      key,
      resolveSolve(pageSolves, solver_ref).finally(() => prefetches.delete(key)),
    );
  }
}

/** As `resolveSolve`, after a download of the same solve that is under way: each is downloaded once. */
export async function resolvePageSolve(ref: DecisionRef): Promise<SolveResolution> {
  const prefetched = await prefetches.get(ref.solveKey);
  return prefetched?.artifact ? { ...prefetched, nodeIndex: ref.nodeIndex } : resolveSolve(pageSolves, ref);
}
