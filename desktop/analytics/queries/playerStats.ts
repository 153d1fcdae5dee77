/*
 * Keeps two tables of running counts: statistics per player and room, and the hero's results per
 * opponent and room. New hands arrive as deltas, which are merged and added to the stored rows;
 * for players the percentages are then worked out again from the sums. A rebuild instead counts
 * the same columns from the fact tables and replaces the rows. The lists of columns and conditions
 * at the top feed both ways, so a count added there also needs a column in player_stats_v1 and a
 * matching _delta value.
 */
import { VOV_ACTION, VOV_STREET } from '../../../classification/dimensions';
import {
  ANONYMOUS_ROOM_IDS,
  DECISION_STATS,
  HAND_STATS,
  type HeroVillainStatsDelta,
  mergeDeltas,
  PLAYER_STATS,
  type PlayerStatsDelta,
} from '../../../classification/playerStats';
import { aggregatePlayerStatsRows, type PlayerStatsRow } from '../../../classification/playerStatsRow';
import type { Connection } from '../../database/connection';
import { handsAtTables } from './handsAtTables';

/**
 * Each entry pairs a column with the SQL condition that one decision must meet. The _actions
 * condition includes that of _opps, so when counted from the facts, actions cannot exceed
 * opportunities.
 */
const DECISION_COUNTS = [
  { column: 'bets_and_raises', holds: `taken_action_id >= ${VOV_ACTION.BET}` },
  { column: 'calls', holds: `taken_action_id = ${VOV_ACTION.CALL}` },
  ...DECISION_STATS.flatMap(({ stat, spots, positions, actions }) => {
    const isThere = positions ? `actor_pos_id IN (${positions})` : 'TRUE';
    const isOpportunity = `spot_type_id IN (${spots}) AND ${isThere}`;
    return [
      { column: `${stat}_opps`, holds: isOpportunity },
      { column: `${stat}_actions`, holds: `${isOpportunity} AND taken_action_id IN (${actions})` },
    ];
  }),
];

/**
 * These conditions are tested on whole hands, in the outer SELECT of PLAYER_ROWS, where a row is
 * one hand of one player.
 */
const HAND_COUNTS = HAND_STATS.flatMap(({ stat, opportunity, action }) => [
  { column: `${stat}_opps`, holds: opportunity },
  { column: `${stat}_actions`, holds: `${opportunity} AND ${action}` },
]);

const TABLE_COUNTS = handsAtTables('players_dealt');

/**
 * The order must match the sums in PLAYER_ROWS, tables first, then decisions, then hands, because
 * the rebuild inserts by position.
 */
const COUNTS = [...TABLE_COUNTS, ...DECISION_COUNTS, ...HAND_COUNTS].map(({ column }) => column);

/** What follows from a row's counts. Without an opportunity there is no percentage. */
const DERIVED = [
  'bb_per_100 = 1.0 * total_result_bb_x100 / NULLIF(total_hands, 0)',
  'aggression_factor = 1.0 * bets_and_raises / NULLIF(calls, 0)',
  ...PLAYER_STATS.map(stat => `${stat}_pct = 100.0 * ${stat}_actions / NULLIF(${stat}_opps, 0)`),
].join(', ');

/** Everybody's statistics in each room, and the hero's record against each opponent. Both follow from the facts. */
export function preparePlayerStats(db: Connection) {
  // In the conflict branch a bare column is the stored value and excluded the new one: 100 hands
  // and a delta of 3 give 103.
  const addDelta = db.prepare<[PlayerStatsDelta]>(`
    INSERT INTO player_stats_v1 (
      player_name, room_id, total_hands, total_result_bb_x100, first_seen, last_seen, ${COUNTS.join(', ')}
    ) VALUES (
      @player_name, @room_id, @hands_delta, @result_bb_x100_delta,
      DATETIME(@first_seen_ts, 'unixepoch'), DATETIME(@last_seen_ts, 'unixepoch'),
      ${COUNTS.map(column => `@${column}_delta`).join(', ')}
    )
    ON CONFLICT (player_name, room_id) DO UPDATE SET
      total_hands = total_hands + excluded.total_hands,
      total_result_bb_x100 = total_result_bb_x100 + excluded.total_result_bb_x100,
      first_seen = MIN(first_seen, excluded.first_seen),
      last_seen = MAX(last_seen, excluded.last_seen),
      updated_at = CURRENT_TIMESTAMP,
      ${COUNTS.map(column => `${column} = ${column} + excluded.${column}`).join(', ')}
  `);
  // A separate statement, because the right-hand sides of an UPDATE see the values from before it.
  // 12 actions in 48 opportunities give 25.0. The hundredfold result divided by hands is already a
  // rate per 100 hands: 5 bb, stored as 500, over 100 hands gives 5.
  const deriveOne = db.prepare<[PlayerStatsDelta]>(
    `UPDATE player_stats_v1 SET ${DERIVED} WHERE player_name = @player_name AND room_id = @room_id`,
  );
  // IFNULL covers a stored row without times: MIN and MAX with two arguments yield NULL in SQLite
  // as soon as one of them is NULL.
  const addVillainDelta = db.prepare<[HeroVillainStatsDelta]>(`
    INSERT INTO hero_vs_villain_stats_v1 (
      villain_name, room_id, shared_hands, hero_net_bb_x100, interactive_hands, interactive_hero_net_bb_x100,
      first_seen_ts, last_seen_ts
    ) VALUES (
      @villain_name, @room_id, @shared_hands_delta, @hero_net_bb_x100_delta,
      @interactive_hands_delta, @interactive_hero_net_bb_x100_delta, @first_seen_ts, @last_seen_ts
    )
    ON CONFLICT (villain_name, room_id) DO UPDATE SET
      shared_hands = shared_hands + excluded.shared_hands,
      hero_net_bb_x100 = hero_net_bb_x100 + excluded.hero_net_bb_x100,
      interactive_hands = interactive_hands + excluded.interactive_hands,
      interactive_hero_net_bb_x100 = interactive_hero_net_bb_x100 + excluded.interactive_hero_net_bb_x100,
      first_seen_ts = MIN(IFNULL(first_seen_ts, excluded.first_seen_ts), excluded.first_seen_ts),
      last_seen_ts = MAX(IFNULL(last_seen_ts, excluded.last_seen_ts), excluded.last_seen_ts),
      updated_at = CURRENT_TIMESTAMP
  `);

  // Names travel as one JSON array, so the same statement serves any number of them. A name
  // without a row is simply missing from the answer.
  const readRows = db.prepare<[{ names: string; roomId: number | null }], PlayerStatsRow>(`
    SELECT * FROM player_stats_v1
    WHERE player_name IN (SELECT value FROM json_each(@names)) AND (@roomId IS NULL OR room_id = @roomId)
  `);
  /** One row for each name and room, of one room when it is given. */
  const getPlayerStatsBatch = (names: string[], roomId?: number) =>
    readRows.all({ names: JSON.stringify(names), roomId: roomId ?? null });

  return {
    getPlayerStatsBatch,
    /** One row for all rooms of a player. Null for a player without statistics. */
    getVillainProfileSummary: (name: string) => aggregatePlayerStatsRows(getPlayerStatsBatch([name]), name),

    updatePlayerStats: (deltas: PlayerStatsDelta[]) =>
      db.transact(() => {
        for (const delta of mergeDeltas(deltas)) {
          addDelta.run(delta);
          // Has to follow the upsert, since it reads the stored totals; run earlier, the
          // percentages would lag one delta behind.
          deriveOne.run(delta);
        }
      }),
    updateHeroVillainStats: (deltas: HeroVillainStatsDelta[]) =>
      db.transact(() => mergeDeltas(deltas).forEach(delta => void addVillainDelta.run(delta))),

    /** Both make the rows of these players anew from the facts, or all rows, and answer how many the table has then. */
    rebuildPlayerStats: prepareRebuild(db, PLAYER_ROWS),
    rebuildHeroVillainStats: prepareRebuild(db, VILLAIN_ROWS),
  };
}

type Rebuild = {
  table: string;
  nameColumn: string;
  /**
   * In the order of the SELECT in count, whose rows are inserted by position.
   */
  columns: string[];
  /** Counts the rows from the facts. `isWanted` gives the condition on a column that holds names. */
  count: (isWanted: (column: string) => string, spotFacts: string) => string;
  /** What follows from the counts. */
  derived?: string;
};

/**
 * Counting takes up to half a minute in a large library. Others can write meanwhile, so when one of them stored decisions, it
 * is done again without them.
 */
function prepareRebuild(db: Connection, { table, nameColumn, columns, count, derived }: Rebuild) {
  const prepareSteps = (isWanted: (column: string) => string, spotFacts: string) => ({
    count: db.prepare<[{ names?: string }]>(`CREATE TEMP TABLE rebuilt AS ${count(isWanted, spotFacts)}`),
    replace: [
      `DELETE FROM ${table} WHERE ${isWanted(nameColumn)}`,
      `INSERT INTO ${table} (${columns.join(', ')}) SELECT * FROM rebuilt`,
      ...(derived ? [`UPDATE ${table} SET ${derived} WHERE ${isWanted(nameColumn)}`] : []),
    ].map(sql => db.prepare<[{ names?: string }]>(sql)),
  });
  // Left alone, SQLite follows an index on names and jumps to each of the facts.
  const forAll = prepareSteps(() => 'TRUE', 'spot_fact_v1 NOT INDEXED');
  const forNames = prepareSteps(column => `${column} IN (SELECT value FROM json_each(@names))`, 'spot_fact_v1');
  const countRows = db.prepare<[], { rows: number }>(`SELECT COUNT(*) AS rows FROM ${table}`);
  // SQLite keeps the highest id given out here for an AUTOINCREMENT table, so a changed value
  // shows that decisions were added, without reading the facts.
  const findLastFact = db.prepare<[], { seq: number }>("SELECT seq FROM sqlite_sequence WHERE name = 'spot_fact_v1'");

  // Only a missing argument rebuilds everybody. An empty array takes the path for names, matches
  // nobody and changes no row.
  return (names?: string[]): number => {
    const steps = names ? forNames : forAll;
    const wanted = names ? { names: JSON.stringify(names) } : {};
    const count = () => {
      // The temporary table outlives the call on this connection, and a second count in the same
      // call finds the first one's table; CREATE would fail on either.
      db.execute('DROP TABLE IF EXISTS temp.rebuilt');
      steps.count.run(wanted);
    };
    // Read before counting, so that facts stored during the count show up as a difference later.
    const lastFact = findLastFact.get()?.seq;
    count();
    db.transact(() => {
      // If the number was 500 before the count and is 520 now, the count may lack twenty
      // decisions, and the DELETE would also remove what their deltas had added. Counting again
      // inside the transaction ties the new rows to the state they replace.
      if (findLastFact.get()?.seq !== lastFact) count();
      // Delete, insert, then derive: the old rows must be gone before their replacements come, and
      // the percentages need the inserted counts.
      for (const step of steps.replace) step.run(wanted);
    });
    return countRows.get()?.rows ?? 0;
  };
}

/**
 * A comparison is 1 or 0 in SQLite, so the sum counts the rows for which it holds.
 */
const sumOf = ({ column, holds }: { column: string; holds: string }) => `SUM(${holds}) AS ${column}`;

/** First each hand of a player, then all of them. His decisions in one hand all carry the same result. */
const PLAYER_ROWS: Rebuild = {
  table: 'player_stats_v1',
  nameColumn: 'player_name',
  columns: [...['player_name', 'room_id', 'total_hands', 'total_result_bb_x100', 'first_seen', 'last_seen'], ...COUNTS],
  derived: DERIVED,
  // The result is taken with MAX, not SUM: three decisions in a hand lost for 250 each carry -250,
  // and the hand counts -250, not -750. The second half of the union adds hands without a
  // decision, with zeros for all decision counts; its columns must stay in the order of the first
  // half. Only four columns of hand_fact_v1 are joined, because that table has a saw_flop too and
  // the bare name would become ambiguous. In anonymous rooms only the hero's rows are kept.
  count: (isWanted, spotFacts) => `
    WITH played AS (
      SELECT
        actor_name, hand_id,
        MAX(actor_is_hero) AS is_hero,
        MAX(result_bb_x100) AS result,
        MAX(result_bb_x100) > 0 AS has_won,
        MAX(street_id) > ${VOV_STREET.preflop} AS saw_flop,
        MAX(went_to_showdown) AS went_to_showdown,
        ${DECISION_COUNTS.map(sumOf).join(', ')}
      FROM ${spotFacts}
      WHERE actor_name <> '' AND ${isWanted('actor_name')}
      GROUP BY actor_name, hand_id
      UNION ALL
      SELECT
        actor_name, hand_id, actor_is_hero, result_bb_x100, result_bb_x100 > 0, 0, 0,
        ${DECISION_COUNTS.map(() => 0).join(', ')}
      FROM no_action_fact_v1
      WHERE ${isWanted('actor_name')}
    )
    SELECT
      actor_name, room_id, COUNT(*), SUM(result),
      DATETIME(MIN(ts), 'unixepoch'), DATETIME(MAX(ts), 'unixepoch'),
      ${TABLE_COUNTS.map(sumOf).join(', ')},
      ${DECISION_COUNTS.map(({ column }) => `SUM(${column})`).join(', ')},
      ${HAND_COUNTS.map(sumOf).join(', ')}
    FROM played JOIN (SELECT hand_id, room_id, ts, players_dealt FROM hand_fact_v1) USING (hand_id)
    WHERE is_hero OR room_id NOT IN (${ANONYMOUS_ROOM_IDS})
    GROUP BY actor_name, room_id
  `,
};

/**
 * A hand is interactive when both the hero and the opponent have a decision with an action id of
 * at least CALL. Multiplying by that flag leaves the other hands out of the second sum: +300 in an
 * interactive hand and -100 in another give a net of 200 and an interactive net of 300.
 */
const VILLAIN_ROWS: Rebuild = {
  table: 'hero_vs_villain_stats_v1',
  nameColumn: 'villain_name',
  columns: [
    'villain_name',
    'room_id',
    'shared_hands',
    'hero_net_bb_x100',
    'interactive_hands',
    'interactive_hero_net_bb_x100',
    'first_seen_ts',
    'last_seen_ts',
  ],
  // The plus keeps SQLite from an index that begins with the flag: most facts share its value.
  count: (isWanted, spotFacts) => `
    WITH
      hero_in AS (SELECT hand_id FROM spot_fact_v1 WHERE actor_is_hero = 1 AND taken_action_id >= ${VOV_ACTION.CALL}),
      played AS (
        SELECT actor_name, hand_id, MAX(taken_action_id) >= ${VOV_ACTION.CALL} AS is_in
        FROM ${spotFacts}
        WHERE +actor_is_hero = 0 AND ${isWanted('actor_name')}
        GROUP BY actor_name, hand_id
      ),
      met AS (
        SELECT actor_name, room_id, ts, hero_result_bb_x100 AS result, is_in AND hand_id IN hero_in AS is_interactive
        FROM played JOIN hand_fact_v1 USING (hand_id)
        WHERE room_id NOT IN (${ANONYMOUS_ROOM_IDS})
      )
    SELECT
      actor_name, room_id, COUNT(*), SUM(result), SUM(is_interactive), SUM(result * is_interactive), MIN(ts), MAX(ts)
    FROM met
    GROUP BY actor_name, room_id
  `,
};
