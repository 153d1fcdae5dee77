import type { SolvedSnapshot } from '../../bridge/service';
import type { HeroDecision } from '../../solver/heroDecisions';
import type { SolvedStreet } from '../../solver/street';
import type { StudiedDecision } from '../../solver/studyStreet';

export type StreetStatuses = Partial<Record<SolvedStreet, 'solving' | 'ready' | 'failed'>>;

const LEFT = 'The hand left the lines that the solve knows.';

/** How far each decision is while the streets of its hand are solved one after the other. */
export const solvedSnapshots = (
  decisions: readonly HeroDecision[],
  studied: readonly StudiedDecision[],
  statuses: StreetStatuses,
) =>
  decisions.map((decision): SolvedSnapshot => {
    const { snapshotIndex: snapshot_index, street } = decision;
    const snapshot = { snapshot_index, street };
    if (street === 'preflop') return { ...snapshot, status: 'unsupported' };
    if (statuses[street] === 'failed') return { ...snapshot, status: 'failed', error: 'The solve failed.' };
    const done = studied.find(one => one.snapshotIndex === snapshot_index);
    if (!done) return { ...snapshot, status: statuses[street] ? 'running' : 'queued' };
    if (!done.ref) return { ...snapshot, status: 'unsupported', reason: LEFT };
    return { ...snapshot, status: 'ready', solver_ref: done.ref };
  });

export const refusedSnapshots = (decisions: readonly HeroDecision[], reason: string) =>
  decisions.map(
    ({ snapshotIndex, street }): SolvedSnapshot => ({
      snapshot_index: snapshotIndex,
      street,
      status: 'unsupported',
      reason,
    }),
  );
