import type { Connection } from '../../database/connection';
import { type Flag, type Group, KINDS, type Kind, type Where } from '../decisions';
import type { Tally } from '../tally';
import { SOURCES } from './decisions';

/** Whose decisions are meant. What is left out, or null, asks nothing. */
export type Players = {
  isHero?: boolean | null;
  name?: string | null;
  /** Only those who win more than 3 big blinds in 100 hands, over at least 500. */
  areWinners?: boolean;
};

export type StoredDimension = Flag | Exclude<Kind, 'place' | 'response'>;
type StoredWhere = Pick<Where, StoredDimension>;
type GroupRow = Omit<Tally, 'taken' | 'resultsBbX100'> & { key: number; action: number; resultBbX100: number };

const WINNERS = 'SELECT player_name, room_id FROM player_stats_v1 WHERE bb_per_100 > 3 AND total_hands >= 500';

/** A decision with a large result, and the hand that it belongs to. */
export type SampleDecision = {
  handId: number;
  sessionId: number;
  heroCards: string | null;
  action: number;
  sizePctX100: number | null;
  resultBbX100: number;
};

/**
 * Counts decisions of everybody as `groupDecisions` counts the hero's. This takes seconds: it is one pass through the whole table,
 * since an index would lead to so many rows of it that looking each up takes longer.
 */
export function prepareGroups(db: Connection) {
  return {
    groupStored<By extends StoredDimension>(by: readonly By[], where: StoredWhere, players: Players = {}): Group<By>[] {
      const { from, values } = meant(where, players);
      const count = db.prepare<unknown[], GroupRow>(`
        SELECT
          ${keyOf(by)} AS key, spot.taken_action_id AS action, COUNT(*) AS opps, SUM(spot.result_bb_x100) AS resultBbX100,
          SUM(MAX(-5000, MIN(spot.result_bb_x100, 5000))) AS winsorizedBbX100, SUM(spot.pot_bb_x10) AS potsBbX10,
          IFNULL(SUM(spot.taken_size_pct_x100), 0) AS takenSizesPctX100, SUM(spot.result_bb_x100 > 0) AS wins
        ${from} GROUP BY 1, 2
      `);
      return groupsOf(count.all(...values), by);
    },

    /** Those with the largest results, won or lost. */
    findLargestResults(where: StoredWhere, players: Players, limit: number): SampleDecision[] {
      const { from, values } = meant(where, players);
      return db
        .prepare<unknown[], SampleDecision>(`
          WITH largest AS MATERIALIZED (
            SELECT
              spot.hand_id AS handId, spot.session_id AS sessionId, spot.taken_action_id AS action,
              spot.taken_size_pct_x100 AS sizePctX100, spot.result_bb_x100 AS resultBbX100
            ${from} ORDER BY ABS(spot.result_bb_x100) DESC LIMIT ?
          )
          SELECT largest.*, hero_cards AS heroCards FROM largest CROSS JOIN hands ON hands.id = handId
          ORDER BY ABS(resultBbX100) DESC
        `)
        .all(...values, limit);
    },
  };
}

/** The decisions that are meant, and the values of the question marks. */
function meant(where: StoredWhere, { isHero, name, areWinners }: Players) {
  const conditions: [sql: string, ...values: unknown[]][] = [];
  if (typeof isHero === 'boolean') conditions.push(['+spot.actor_is_hero = ?', Number(isHero)]);
  if (name) conditions.push(['spot.actor_name = ?', name]);
  if (areWinners) conditions.push([`(spot.actor_name, hand.room_id) IN (${WINNERS})`]);
  for (const [dimension, wanted] of Object.entries(where)) {
    if (wanted === null || wanted === undefined) continue;
    const values = [wanted].flat();
    conditions.push([`${SOURCES[dimension as StoredDimension]} IN (${values.map(() => '?')})`, ...values]);
  }
  return {
    from: `
      FROM spot_fact_v1 AS spot ${name ? '' : 'NOT INDEXED'} CROSS JOIN hand_fact_v1 AS hand USING (hand_id)
      WHERE ${conditions.map(([sql]) => sql).join(' AND ') || 'TRUE'}
    `,
    values: conditions.flatMap(([, ...values]) => values),
  };
}

const sizeOf = (dimension: StoredDimension) => (dimension in KINDS ? KINDS[dimension as Kind] : 2);

/** All values as one number: SQLite sorts by it, and one is sorted faster than many. */
const keyOf = (by: readonly StoredDimension[]) =>
  by.reduce((key, dimension) => `(${key}) * ${sizeOf(dimension)} + IFNULL(${SOURCES[dimension]}, 0)`, '0');

function groupsOf<By extends StoredDimension>(rows: GroupRow[], by: readonly By[]): Group<By>[] {
  const groups = new Map<number, Group<By>>();
  for (const { key, action, resultBbX100, ...sums } of rows) {
    const group = groups.get(key) ?? emptyGroup(key, by);
    groups.set(key, group);
    group.taken[action] = sums.opps;
    group.resultsBbX100[action] = resultBbX100;
    for (const [name, sum] of Object.entries(sums) as [keyof typeof sums, number][]) (group as Tally)[name] += sum;
  }
  return [...groups.values()];
}

function emptyGroup<By extends StoredDimension>(key: number, by: readonly By[]): Group<By> {
  const values: Partial<Record<StoredDimension, number>> = {};
  for (const dimension of by.toReversed()) {
    values[dimension] = key % sizeOf(dimension);
    key = Math.floor(key / sizeOf(dimension));
  }
  const none = () => new Array<number>(KINDS.action).fill(0);
  const sums = { opps: 0, winsorizedBbX100: 0, potsBbX10: 0, takenSizesPctX100: 0, wins: 0 };
  return { ...values, ...sums, taken: none(), resultsBbX100: none() } as Group<By>;
}
