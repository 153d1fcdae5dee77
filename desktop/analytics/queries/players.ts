import type {
  HeadToHeadResults,
  MetPlayer,
  NotableHand,
  PlayerIntelligence,
  PopulationStats,
} from '../../../bridge/requests';
import { VOV_ACTION } from '../../../classification/dimensions';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import type { StatColumn } from '../../../insights/opponents/population';
import type { Connection } from '../../database/connection';
import type { Read } from '../reads';
import { preparePlayerStats } from './playerStats';

const POPULATION_STATS: StatColumn[] = [
  ...(['vpip_pct', 'pfr_pct', 'three_bet_pct', 'fold_to_3bet_pct', 'cbet_flop_pct', 'fold_to_cbet_pct'] as const),
  ...(['wtsd_pct', 'wsd_pct', 'wwsf_pct', 'steal_pct', 'fold_to_steal_pct', 'aggression_factor'] as const),
];

/** A result against somebody who was met seldom says little: it counts in full only after many hands. */
const SHRUNK_RESULT = '1.0 * hero_net_bb_x100 * hands / (hands + 30)';
const LEAST_HANDS = 10;

/** Who the players are, the hero among them, and how he fares against each. */
export function preparePlayers(db: Connection) {
  const { getPlayerStatsBatch } = preparePlayerStats(db);

  // From one name to the next through the index: reading each of a million decisions for a name or two would take longer.
  const findHeroNames = db.prepare<[], { name: string }>(`
    WITH RECURSIVE names (name) AS (
      SELECT MIN(actor_name) FROM spot_fact_v1 WHERE actor_is_hero = 1 AND actor_name > ''
      UNION ALL
      SELECT (SELECT MIN(actor_name) FROM spot_fact_v1 WHERE actor_is_hero = 1 AND actor_name > name)
      FROM names WHERE name IS NOT NULL
    )
    SELECT name FROM names WHERE name IS NOT NULL
  `);
  const getHeroPlayerNames = () => findHeroNames.all().map(({ name }) => name);

  const findWinners = db.prepare<[], { player_name: string }>(
    'SELECT DISTINCT player_name FROM player_cohort_v1 WHERE cohort_id = 3',
  );
  const readPlayers = db.prepare<[minHands: number, limit: number], PlayerStatsRow>(
    'SELECT * FROM player_stats_v1 WHERE total_hands >= ? ORDER BY total_hands DESC LIMIT ?',
  );
  const readRooms = db.prepare<[], { room: string }>(
    'SELECT DISTINCT room FROM sessions WHERE room IS NOT NULL ORDER BY room',
  );

  const meanOf = (figure: string) => `AVG(${figure}) FILTER (WHERE vpip_pct IS NOT NULL)`;
  type Means = Record<StatColumn | `${StatColumn}_squared`, number | null> & { players: number };
  const readMeans = db.prepare<[minHands: number], Means>(`
    SELECT
      COUNT(*) AS players,
      ${POPULATION_STATS.map(stat => `${meanOf(stat)} AS ${stat}, ${meanOf(`${stat} * ${stat}`)} AS ${stat}_squared`).join(', ')}
    FROM player_stats_v1 WHERE total_hands >= ?
  `);

  // Of all rooms, and only where both put money in: what the hero loses while the other has folded says nothing of him.
  const headToHead = `
    SELECT
      villain_name AS actor_name, SUM(interactive_hands) AS hands, SUM(interactive_hero_net_bb_x100) AS hero_net_bb_x100
    FROM hero_vs_villain_stats_v1
  `;
  const readMet = (condition: string, order: string) =>
    db.prepare<[limit: number], MetPlayer>(`
      SELECT * FROM (${headToHead} GROUP BY villain_name)
      WHERE hands >= ${LEAST_HANDS} AND ${condition} ORDER BY ${order} LIMIT ?
    `);
  const readAdversaries = readMet('hero_net_bb_x100 < 0', SHRUNK_RESULT);
  const readDonators = readMet('hero_net_bb_x100 > 0', `${SHRUNK_RESULT} DESC`);
  // With as many hands as his file and every list give him: those in which he had nothing to decide are not among the shared.
  const readMostMet = db.prepare<[limit: number], MetPlayer>(`
    SELECT
      villain_name AS actor_name,
      COALESCE((SELECT SUM(total_hands) FROM player_stats_v1 WHERE player_name = villain_name), shared) AS hands,
      hero_net_bb_x100
    FROM (
      SELECT villain_name, SUM(shared_hands) AS shared, SUM(interactive_hero_net_bb_x100) AS hero_net_bb_x100
      FROM hero_vs_villain_stats_v1 GROUP BY villain_name HAVING shared >= ${LEAST_HANDS} ORDER BY shared DESC LIMIT ?
    )
    ORDER BY hands DESC
  `);
  const readAgainst = db.prepare<[name: string], MetPlayer>(
    `${headToHead} WHERE villain_name = ? GROUP BY villain_name`,
  );

  // It begins with the opponent's few thousand decisions. Left alone, SQLite begins with the hero's million.
  const findNotable = db.prepare<[name: string, limit: number], NotableHand>(`
    WITH
      played AS MATERIALIZED (
        SELECT hand_id, MAX(street_id) AS last_street FROM spot_fact_v1
        WHERE actor_name = ? AND +taken_action_id >= ${VOV_ACTION.CALL} GROUP BY hand_id
      ),
      notable AS MATERIALIZED (
        SELECT hand_id, hero_result_bb_x100, last_street FROM played CROSS JOIN hand_fact_v1 USING (hand_id)
        WHERE EXISTS (
          SELECT 1 FROM spot_fact_v1 AS own
          WHERE own.hand_id = played.hand_id AND own.actor_is_hero = 1 AND own.taken_action_id >= ${VOV_ACTION.CALL}
        )
        ORDER BY ABS(hero_result_bb_x100) DESC LIMIT ?
      )
    SELECT notable.*, hero_cards, total_pot_bb, hero_position FROM notable CROSS JOIN hands ON hands.id = notable.hand_id
    ORDER BY ABS(hero_result_bb_x100) DESC
  `);

  return {
    /** Every name under which the hero has played, in the order of the alphabet. */
    getHeroPlayerNames,
    /** Members of the cohort "winning_players". */
    getWinningPlayerNames: () => findWinners.all().map(({ player_name }) => player_name),

    getPlayerStats: ((name, roomId) => getPlayerStatsBatch([name], roomId)[0] ?? null) as Read<'getPlayerStats'>,

    /** The players with most hands, without the hero. */
    getAllPlayerStats: (options => {
      const startedMs = performance.now();
      const heroNames = new Set(getHeroPlayerNames());
      const rows = readPlayers
        .all(options?.minHands ?? 0, options?.limit ?? 50_000)
        .filter(({ player_name }) => !heroNames.has(player_name));
      console.info(`[VOV] getAllPlayerStats: ${rows.length} rows in ${Math.round(performance.now() - startedMs)}ms`);
      return rows;
    }) as Read<'getAllPlayerStats'>,

    getPlayerRooms: (() => readRooms.all().map(({ room }) => room)) as Read<'getPlayerRooms'>,

    getPopulationStats(minHands?: number | null): PopulationStats | null {
      const means = readMeans.get(minHands ?? 100)!;
      if (means.players === 0) return null;
      const stats: PopulationStats = { avg: {}, stddev: {}, sampleSize: means.players };
      for (const stat of POPULATION_STATS) {
        const [mean, meanOfSquares] = [means[stat], means[`${stat}_squared`]];
        if (mean === null || meanOfSquares === null) continue;
        stats.avg[stat] = mean;
        stats.stddev[stat] = Math.sqrt(Math.max(0, meanOfSquares - mean * mean));
      }
      return stats;
    },

    getPlayerIntelligence: (playersPerList?: number | null): PlayerIntelligence => {
      const limit = playersPerList ?? 5;
      return {
        topAdversaries: readAdversaries.all(limit),
        topDonators: readDonators.all(limit),
        mostEncountered: readMostMet.all(limit),
      };
    },

    /** Null for somebody with whom the hero never shared a pot. */
    getHeadToHeadResults(name: string): HeadToHeadResults | null {
      const { hands = 0, hero_net_bb_x100 = 0 } = readAgainst.get(name) ?? {};
      return hands > 0 ? { hands_played: hands, hero_result_bb_x100: hero_net_bb_x100 } : null;
    },

    /** The hands with the largest results for the hero, either way, among those in which both put money in. */
    getNotableHands: (name: string, limit?: number | null): NotableHand[] => findNotable.all(name, limit ?? 10),
  };
}
