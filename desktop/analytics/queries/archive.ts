import type { RegularRecord } from '../../../insights/sessions/archive/regsLedger';
import type { TableCountResult } from '../../../insights/sessions/archive/tableCountRoi';
import type { Connection } from '../../database/connection';
import { COUNTS_IN_RESULTS } from '../../database/queries/gameTypes';
import { preparePlayerStats } from './playerStats';

const LEAST_SHARED_HANDS = 50;
const MOST_REGULARS = 8;

/** Sums over all hands. They come from indexes alone: a record is a hundred times as large as what is read here. */
export function prepareArchive(db: Connection) {
  const countHands = db.prepare<[], { hands: number }>('SELECT COUNT(*) AS hands FROM hands');
  const sumByTableCount = db.prepare<[], TableCountResult>(`
    SELECT table_count AS tableCount, SUM(hand_count - watched_count) AS hands, TOTAL(hero_win_loss_bb) AS netBb FROM sittings
    WHERE hand_count > watched_count AND table_count > 0 AND ${COUNTS_IN_RESULTS}
    GROUP BY table_count ORDER BY table_count
  `);
  // In all rooms together, as his file has it. The room is the one in which they met most.
  const readRegulars = db.prepare<[], Omit<RegularRecord, 'stats'> & { most: number }>(`
    SELECT
      villain_name AS villainName, room_id AS roomId, MAX(interactive_hands) AS most,
      SUM(interactive_hands) AS hands, SUM(interactive_hero_net_bb_x100) / 100.0 AS netBb
    FROM hero_vs_villain_stats_v1 GROUP BY villain_name
    HAVING hands >= ${LEAST_SHARED_HANDS}
    ORDER BY ABS(netBb) DESC LIMIT ${MOST_REGULARS}
  `);
  const { getVillainProfileSummary } = preparePlayerStats(db);

  return {
    countHands: () => countHands.get()!.hands,
    sumByTableCount: () => sumByTableCount.all(),
    /** Those against whom the hero won or lost most. */
    getRegulars: (): RegularRecord[] =>
      readRegulars
        .all()
        .map(({ most, ...record }) => ({ ...record, stats: getVillainProfileSummary(record.villainName) })),
  };
}
