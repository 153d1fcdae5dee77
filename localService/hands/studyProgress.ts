/*
 * Follows the solves of one hand, street by street. `solving`, `graded` and `unsolved` change the
 * shared `statuses` and `studied`, then call `tellStreets`, which builds a snapshot for each
 * decision of the hero, stores the study and tells how the streets stand. A hand that is not
 * solved gets its snapshots from `refusedSnapshots` instead.
 */
import type { LibraryMatch, SolvedSnapshot, StudyStep } from '../../bridge/service';
import type { SolvedStreet } from '../../solver/street';
import type { FlopSpot } from '../../study/flopSpot';
import { type HeroDecision, heroDecisions } from '../../study/heroDecisions';
import { playerRangesOf, studySpotOf } from '../../study/spotRecord';
import { type StudiedDecision, unsolvedDecision } from '../../study/studyStreet';
import type { HandStorage, StoredHand } from './handStorage';

const LEFT = 'The hand left the lines that the solve knows.';
const FAILED = 'The solve failed.';

/** How far the solves of a hand are: told as steps, and stored for whoever asks for the hand meanwhile. */
export function beginStudyProgress(
  { id: handId, record }: StoredHand,
  spot: FlopSpot,
  library: LibraryMatch,
  { hands, tell }: { hands: Pick<HandStorage, 'storeStudy'>; tell: (step: StudyStep) => void },
) {
  const decisions = heroDecisions(record);
  const studied: StudiedDecision[] = [];
  const statuses: Partial<Record<SolvedStreet, 'solving' | 'ready' | 'failed'>> = {};
  const studySpot = studySpotOf(record, spot);
  const { card4: turn, card5: river } = record.board;

  tell({ handId, step: 'spot', ...studySpot });
  tell({ handId, step: 'library', ...library });

  function tellStreets() {
    const snapshots = decisions.map(snapshotOf);
    const solver = { version: 'v3' as const, snapshots, player_ranges: playerRangesOf(record, spot) };
    hands.storeStudy(handId, { solver, spot: { spot: { ...studySpot, library } } });
    // The statuses are copied, since the object itself changes with the next street.
    tell({ handId, step: 'streets', streets: { ...statuses }, cards: { turn, river } });
  }

  function snapshotOf({ snapshotIndex: snapshot_index, street }: HeroDecision): SolvedSnapshot {
    const snapshot = { snapshot_index, street };
    if (street === 'preflop') return { ...snapshot, status: 'unsupported' };
    const status = statuses[street];
    // Looked at before `studied`, because `unsolved` puts the decisions of a failed street there
    // as well, and they would then be judged by their `ref`.
    if (status === 'failed') return { ...snapshot, status, error: FAILED };
    const done = studied.find(one => one.snapshotIndex === snapshot_index);
    // While the flop is being solved, its decisions are "running" and those on the turn, which has
    // no status yet, are "queued".
    if (!done) return { ...snapshot, status: status === 'solving' ? 'running' : 'queued' };
    return done.ref
      ? { ...snapshot, status: 'ready', solver_ref: done.ref }
      : { ...snapshot, status: 'unsupported', reason: LEFT };
  }

  // The live array, not a copy: it grows as further streets are graded.
  return {
    studied: studied as readonly StudiedDecision[],
    solving(street: SolvedStreet) {
      statuses[street] = 'solving';
      tellStreets();
    },
    graded(street: SolvedStreet, graded: StudiedDecision[]) {
      // Comes before `tellStreets`, or the decisions of a street that is ready would still be
      // stored as queued.
      studied.push(...graded);
      statuses[street] = 'ready';
      tellStreets();
      // Decisions without a play are left out of what is told, but stay in `studied`.
      tell({ handId, step: 'graded', street, decisions: graded.map(({ row }) => row).filter(({ played }) => played) });
    },
    /** Its solve has failed, or the hand had left what is solved before it came there. */
    unsolved(street: SolvedStreet, hasFailed: boolean) {
      studied.push(...decisions.filter(decision => decision.street === street).map(unsolvedDecision));
      // Without a failure the status stays as it was, so a street that was never begun is missing
      // from the step.
      if (hasFailed) statuses[street] = 'failed';
      tellStreets();
    },
  };
}

/** The same for a hand that is not solved at all. */
export const refusedSnapshots = (decisions: readonly HeroDecision[], reason: string) =>
  decisions.map(
    ({ snapshotIndex, street }): SolvedSnapshot => ({
      snapshot_index: snapshotIndex,
      street,
      status: 'unsupported',
      reason,
    }),
  );
