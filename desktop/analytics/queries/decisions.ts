import { VOV_ACTION, VOV_STREET } from '../../../classification/dimensions';
import { ANONYMOUS_ROOM_IDS } from '../../../classification/playerStats';
import type { Connection } from '../../database/connection';
import { DIGIT_BASE, NUMBER_OFFSET, PACKS, type WrittenDecisions } from '../decisionColumns';
import { FIGURES, type Figure, type Flag, type Kind } from '../decisions';

/** Where each column comes from. */
export const SOURCES: Record<Figure | Flag | Exclude<Kind, 'place'>, string> = {
  handId: 'spot.hand_id',
  sessionId: 'spot.session_id',
  ts: 'spot.ts',
  resultBbX100: 'spot.result_bb_x100',
  potBbX10: 'spot.pot_bb_x10',
  takenSizePctX100: 'spot.taken_size_pct_x100',
  topology: 'spot.topology',
  hasInitiative: 'spot.has_initiative',
  wentToShowdown: 'spot.went_to_showdown',
  sawFlop: 'hand.saw_flop',
  isHeadsUp: 'hand.is_hu',
  street: 'spot.street_id',
  spotType: 'spot.spot_type_id',
  position: 'spot.actor_pos_id',
  vsPosition: 'spot.vs_pos_id',
  facingSize: 'spot.facing_size_bucket_id',
  boardClass: 'spot.board_class_id',
  stack: 'spot.stack_bucket_id',
  action: 'spot.taken_action_id',
  takenSize: 'spot.taken_size_bucket_id',
  handClass: 'spot.hand_class_id',
  potFamily: 'hand.pot_family_id',
  handStack: 'hand.stack_bucket_id',
  players: 'MIN(hand.players_dealt, 15)',
  // One look into an index that has all of it.
  response: `
    CASE WHEN spot.street_id > ${VOV_STREET.preflop} AND spot.taken_action_id >= ${VOV_ACTION.BET} THEN (
      SELECT MAX(taken_action_id IN (${VOV_ACTION.CALL}, ${VOV_ACTION.RAISE}, ${VOV_ACTION.JAM}) AND id > spot.id)
        + MAX(taken_action_id >= ${VOV_ACTION.RAISE}) * 2
      FROM spot_fact_v1 AS other
      WHERE other.hand_id = spot.hand_id AND other.actor_is_hero = 0 AND other.street_id = spot.street_id
    ) END
  `,
};

const packOf = (pack: (typeof PACKS)[number]) =>
  pack.map(({ name, shift }) => `(IFNULL(${SOURCES[name]}, 0) << ${shift})`).join(' | ');
const NUMBERS = [...FIGURES.map(name => `IFNULL(${SOURCES[name]}, 0)`), ...PACKS.map(packOf)];

const digitsOf = (_number: string, place: number) => {
  const value = `(value${place} + ${NUMBER_OFFSET})`;
  return [`${value} / ${DIGIT_BASE} + 1`, `${value} % ${DIGIT_BASE} + 1`];
};

/**
 * Decisions in the order in which they were stored. A hand that was deleted has no hand fact any more, so its decisions are in no
 * answer. The inner statement has a limit, since without one SQLite would work out each value for each of its digits.
 */
const writeDecisions = (spotFacts: string, conditions: string, more = '') => `
  SELECT
    COUNT(*) AS decisions, GROUP_CONCAT(CHAR(${NUMBERS.flatMap(digitsOf).join(', ')}), '') AS "values",
    GROUP_CONCAT(IFNULL(line_prefix, '')) AS linePrefixes, MAX(id) AS lastId${more && ', GROUP_CONCAT(player, CHAR(10)) AS players'}
  FROM (
    SELECT ${NUMBERS.map((number, place) => `${number} AS value${place}`).join(', ')}, spot.line_prefix, spot.id${more}
    FROM ${spotFacts} CROSS JOIN hand_fact_v1 AS hand USING (hand_id)
    WHERE ${conditions} ORDER BY spot.id LIMIT @limit
  )
`;

/** Decisions as they are added to columns. */
export function prepareDecisions(db: Connection) {
  const writeNext = db.prepare<[{ afterId: number; limit: number }], WrittenDecisions>(
    writeDecisions('spot_fact_v1 AS spot NOT INDEXED', 'spot.actor_is_hero = 1 AND spot.id > @afterId'),
  );
  const writeOfActor = db.prepare<[{ actorName: string; limit: number }], WrittenDecisions>(
    writeDecisions('spot_fact_v1 AS spot', 'spot.actor_name = @actorName'),
  );
  // In some rooms a name is only a place at the table.
  const player = `, spot.actor_name || IIF(hand.room_id IN (${ANONYMOUS_ROOM_IDS}), CHAR(9) || spot.session_id, '') AS player`;
  const writeOfOthers = db.prepare<[{ afterId: number; limit: number }], WrittenDecisions & { players: string | null }>(
    writeDecisions('spot_fact_v1 AS spot NOT INDEXED', 'spot.actor_is_hero = 0 AND spot.id > @afterId', player),
  );
  const findLastFact = db.prepare<[], { id: number | null }>('SELECT MAX(id) AS id FROM spot_fact_v1');
  const countHands = db.prepare<[], { hands: number }>('SELECT COUNT(*) AS hands FROM hand_fact_v1');
  const countHandsAfter = db.prepare<[factId: number], { hands: number }>(
    'SELECT COUNT(DISTINCT hand_id) AS hands FROM spot_fact_v1 NOT INDEXED WHERE id > ?',
  );
  const readSchemaVersion = db.prepare<[], { schema_version: number }>(
    'SELECT schema_version FROM pragma_schema_version',
  );

  return {
    /** The hero's next decisions behind a fact, in the order in which they were stored. */
    readHeroDecisions: (afterId: number, limit: number) => writeNext.get({ afterId, limit }) ?? NOTHING,
    /** The same of everybody else, with their names, line by line. One that is only a place has its session behind a tab. */
    readDecisionsOfOthers: (afterId: number, limit: number) =>
      writeOfOthers.get({ afterId, limit }) ?? { ...NOTHING, players: null },
    readDecisionsOf: (actorName: string) => writeOfActor.get({ actorName, limit: -1 }) ?? NOTHING,

    getLastFactId: () => findLastFact.get()?.id ?? 0,
    countClassifiedHands: () => countHands.get()?.hands ?? 0,
    countHandsWithFactsAfter: (factId: number) => countHandsAfter.get(factId)?.hands ?? 0,
    /** Another one when a table was dropped, replaced or made anew. */
    getSchemaVersion: () => readSchemaVersion.get()!.schema_version,
    readClassifiedHandIds: () => db.getDb().prepare('SELECT hand_id FROM hand_fact_v1').pluck().all() as number[],
  };
}

const NOTHING: WrittenDecisions = { decisions: 0, values: null, linePrefixes: null, lastId: null };
