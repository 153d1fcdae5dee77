import type { HandAnalysisRecord } from '../../replay';

/** The snapshots of the hero's decisions after the flop came, in order. */
export const heroDecisionSnapshots = (analysis: HandAnalysisRecord | null): number[] =>
  (analysis?.decisionPointIndices ?? [])
    .filter(({ street }) => street?.toUpperCase() !== 'PREFLOP')
    .map(({ snapshotIndex }) => snapshotIndex);

/** The snapshot of a decision of the hand's story. Where the analysis lacks one, its place stands in. */
export const snapshotOfDecision = (ordinal: number, snapshots: readonly number[]) => snapshots[ordinal] ?? ordinal;
