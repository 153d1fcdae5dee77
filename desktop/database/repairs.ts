import type { createCollections } from './collections';
import type { Connection } from './connection';
import { repairNetWonHands } from './netWonRepair';
import { prepareHands } from './queries/hands';
import type { preparePreferences } from './queries/preferences';
import type { prepareSchema } from './queries/schema';
import type { createSessionStats } from './sessionStats';
import type { createSittings } from './sittings';
import type { createTournaments } from './tournaments';

/** A repair of stored data that runs once for each database file. */
export type Repair = {
  /** The preference that remembers it, and the value that means done. */
  key: string;
  version: string;
  needsSittings?: boolean;
  /** Does the work and answers the line for the log. */
  run: () => string;
  /** What the log says before the error. */
  failure: string;
};

type Needs = ReturnType<typeof createSessionStats> &
  ReturnType<typeof createSittings> &
  ReturnType<typeof createCollections> &
  ReturnType<typeof createTournaments>;

/** In the order in which they run. */
export function createRepairs(db: Connection, needs: Needs): Repair[] {
  const hands = prepareHands(db);
  return [
    {
      key: 'sittings_hand_level_built',
      version: 'v2',
      needsSittings: true,
      run() {
        const { partitions, sittings } = needs.recomputeAllSittings();
        return `[DatabaseService] Built hand-level sittings: ${sittings} in ${partitions} partition(s)`;
      },
      failure: '[DatabaseService] Sitting backfill failed (non-fatal):',
    },
    {
      key: 'sittings_coinpoker_gap',
      version: 'v1',
      needsSittings: true,
      run() {
        const partitions = needs.recomputeCoinPokerSittings();
        return `[DatabaseService] Re-clustered ${partitions} CoinPoker partition(s) at the 15-min gap`;
      },
      failure: '[DatabaseService] CoinPoker sitting re-cluster failed (non-fatal):',
    },
    {
      key: 'net_won_recomputed',
      version: 'v1',
      // One transaction: sessions whose totals did not follow their hands would never be found again.
      run: () =>
        db.transact(() => {
          const { scanned, updated, sessionIds } = repairNetWonHands(hands);
          for (const sessionId of sessionIds) needs.updateSessionStats(sessionId);
          needs.recomputeSittingsForSessions(sessionIds);
          const sessions = sessionIds.length;
          return `[DatabaseService] Net won recompute: ${updated}/${scanned} hands in ${sessions} session(s)`;
        }),
      failure: '[DatabaseService] Net won recompute failed (non-fatal):',
    },
    {
      key: 'tourney_results_backfilled',
      version: 'v1',
      run() {
        const { scanned, updated } = needs.backfillTournamentResults();
        return `[DatabaseService] Tournament results backfill: ${updated}/${scanned} hands`;
      },
      failure: '[DatabaseService] Tournament results backfill failed (non-fatal):',
    },
    {
      key: 'collections_detected',
      version: 'v1',
      needsSittings: true,
      run: () => `[DatabaseService] Detected ${needs.detectExistingCollections()} existing collection(s)`,
      failure: '[DatabaseService] Collection backfill failed (non-fatal):',
    },
  ];
}

type Markers = Pick<ReturnType<typeof preparePreferences>, 'getPreference' | 'setPreference'>;

/** Runs what this file still needs, in order. A repair that fails is tried again at the next start. */
export function runRepairs(
  repairs: Repair[],
  { getPreference, setPreference }: Markers,
  { tableExists }: Pick<ReturnType<typeof prepareSchema>, 'tableExists'>,
) {
  for (const { key, version, needsSittings, run, failure } of repairs) {
    if (needsSittings && !tableExists('sittings')) continue;
    try {
      if (getPreference(key) === version) continue;
      const line = run();
      setPreference(key, version);
      console.info(line);
    } catch (error) {
      console.warn(failure, error);
    }
  }
}
