import { VOV_ACTION, VOV_STREET } from '../../../classification/dimensions';
import { ANONYMOUS_ROOM_IDS } from '../../../classification/playerStats';
import type { AllInDecision } from '../../../insights/sessions/night/allInActivity';
import type { PreflopDecision } from '../../../insights/sessions/night/confrontations';
import type { Connection } from '../../database/connection';

/** The hands of a session in its own order, or those of a sitting in that of time. */
export type IntelScope = { sessionId: number } | { sittingId: number };

/** A hand that he played himself: those that he only watched tell nothing of his night. */
export type NightHandRow = {
  handId: number;
  indexInSession: number | null;
  timestamp: string;
  resultBb: number | null;
  heroCards: string | null;
  position: string | null;
  potType: string | null;
  effectiveStackBb: number | null;
  isVpip: 0 | 1;
  isShowdown: 0 | 1;
};

export type AnalysisRow = {
  handId: number;
  headline: string | null;
  score: number | null;
  mistakes: string | null;
  snapshots: string | null;
  /** How many of its decisions are graded. Old analyses don't say. */
  decisions: number | null;
};

/** Of the hands that the hero was dealt into. */
type TablesRow = Record<'total_hands' | 'players' | 'threeBetChances', number>;
/** What he did after the flop in the same hands. */
type PostflopRow = Record<'decisions' | 'betsAndRaises' | 'calls', number>;

/** Everything that is stored about a night but the records of its hands. */
export type StoredNight = ReturnType<ReturnType<typeof prepareNights>['readNight']>;

const { CALL, BET, RAISE, JAM } = VOV_ACTION;
const LEAST_SHARED_HANDS = 10;
const MOST_OPPONENTS = 6;
const MEASURED_HANDS = 300;

/** What is stored about the hands of one session or sitting. */
export function prepareNights(db: Connection) {
  const inSession = prepareScope(db, 'session_id', 'index_in_session, timestamp, id');
  const inSitting = prepareScope(db, 'sitting_id', 'timestamp, id');
  const readRecords = db.prepare<[handIds: string], { id: number; raw_data: string }>(
    'SELECT id, raw_data FROM hands WHERE id IN (SELECT value FROM json_each(?))',
  );

  return {
    readNight: (scope: IntelScope) =>
      db.readTogether(() => ('sessionId' in scope ? inSession(scope.sessionId) : inSitting(scope.sittingId))),
    /** By the ids of the hands. */
    readRecords: (handIds: number[]) =>
      new Map(readRecords.all(JSON.stringify(handIds)).map(({ id, raw_data }) => [id, raw_data])),
  };
}

function prepareScope(db: Connection, column: 'session_id' | 'sitting_id', order: string) {
  const readHands = db.prepare<[id: number], NightHandRow>(`
    SELECT
      id AS handId, index_in_session AS indexInSession, timestamp, hero_winning_bb AS resultBb, hero_cards AS heroCards,
      hero_position AS position, pot_type AS potType, effective_stack AS effectiveStackBb, is_vpip AS isVpip,
      is_showdown AS isShowdown
    FROM hands WHERE ${column} = ? AND hero_position > '' ORDER BY ${order}
  `);
  const readAnalyses = db.prepare<[id: number], AnalysisRow>(`
    SELECT hand_analysis.hand_id AS handId, headline, hand_score AS score, mistakes, snapshots,
      IIF(JSON_VALID(study), study ->> '$.scoredDecisionCount', NULL) AS decisions
    FROM hands CROSS JOIN hand_analysis ON hand_analysis.hand_id = hands.id
    WHERE ${column} = ?
  `);

  // SQLite must begin with the hands: there are thousands of them, and millions of decisions. The plus keeps it from an index
  // on everybody but the hero.
  const DECISIONS = `(SELECT id AS own_id FROM hands WHERE ${column} = ? AND hero_position > '') CROSS JOIN spot_fact_v1 ON hand_id = own_id`;
  const readOpponents = db.prepare<[id: number, again: number], { name: string; hands: number; playedIds: string }>(`
    WITH hero_in AS (SELECT hand_id FROM ${DECISIONS} WHERE actor_is_hero = 1 AND taken_action_id >= ${CALL})
    SELECT
      actor_name AS name, COUNT(DISTINCT hand_id) AS hands,
      JSON_GROUP_ARRAY(DISTINCT hand_id) FILTER (WHERE taken_action_id >= ${CALL} AND hand_id IN hero_in) AS playedIds
    FROM ${DECISIONS}
    WHERE +actor_is_hero = 0 AND TRIM(actor_name) <> ''
      AND (SELECT room_id FROM hand_fact_v1 WHERE hand_id = own_id) NOT IN (${ANONYMOUS_ROOM_IDS})
    GROUP BY actor_name HAVING hands >= ${LEAST_SHARED_HANDS}
    ORDER BY hands DESC LIMIT ${MOST_OPPONENTS}
  `);
  const readAllIns = db.prepare<[id: number], AllInDecision>(`
    SELECT hand_id AS handId, street_id AS street, facing_action_id AS facing, taken_action_id AS action
    FROM ${DECISIONS}
    WHERE actor_is_hero = 1 AND (taken_action_id = ${JAM} OR facing_allin = 1 AND taken_action_id = ${CALL})
  `);
  const findRiverBets = db.prepare<[id: number], { handId: number }>(`
    SELECT DISTINCT hand_id AS handId FROM ${DECISIONS}
    WHERE actor_is_hero = 1 AND street_id = ${VOV_STREET.river} AND taken_action_id IN (${BET}, ${JAM})
  `);
  // Few hands have a raise between the hero and somebody else.
  const readPreflop = db.prepare<[id: number], PreflopDecision>(`
    SELECT
      hand_id AS handId, actor_name AS name, actor_is_hero AS isHero, actor_pos_id AS position, vs_pos_id AS versus,
      spot_type_id AS spotType, facing_allin AS isFacingAllIn, taken_action_id AS action
    FROM (
      SELECT DISTINCT hand_id AS met_id FROM ${DECISIONS}
      WHERE actor_is_hero = 1 AND street_id = ${VOV_STREET.preflop} AND vs_pos_id IS NOT NULL
        AND (spot_type_id = 4 OR facing_allin = 1 OR taken_action_id IN (${RAISE}, ${JAM}))
    ) CROSS JOIN spot_fact_v1 ON hand_id = met_id
    WHERE street_id = ${VOV_STREET.preflop}
  `);

  // The last ones stand for all: their records are long.
  const MEASURED = `(
    SELECT raw_data FROM hands
    WHERE ${column} = ? AND hero_position > '' AND JSON_VALID(raw_data) ORDER BY id DESC LIMIT ${MEASURED_HANDS}
  )`;
  const readTables = db.prepare<[id: number], TablesRow>(`
    SELECT
      COUNT(*) AS total_hands, TOTAL(raw_data ->> '$.info.isHero3BOpp') AS threeBetChances,
      TOTAL(IFNULL(raw_data ->> '$.header.players', JSON_ARRAY_LENGTH(raw_data, '$.playerChips'))) AS players
    FROM ${MEASURED}
  `);
  const readPostflop = db.prepare<[id: number], PostflopRow>(`
    SELECT
      COUNT(*) AS decisions, TOTAL(type IN ('bet', 'raise')) AS betsAndRaises, TOTAL(type = 'call') AS calls
    FROM (
      SELECT entry.value ->> '$.action.type' AS type
      FROM ${MEASURED}, JSON_EACH(raw_data, '$.actionScript') AS entry
      WHERE entry.value ->> '$.playerIndex' = raw_data ->> '$.info.heroSeatIndex'
        AND entry.value ->> '$.street' IN ('flop', 'turn', 'river') AND NOT IFNULL(entry.value ->> '$.isNewStreet', 0)
    )
  `);

  return (id: number) => ({
    hands: readHands.all(id),
    tables: readTables.get(id)!,
    postflop: readPostflop.get(id)!,
    analyses: readAnalyses.all(id),
    /** With the hands in which both put money in. */
    opponents: readOpponents
      .all(id, id)
      .map(({ playedIds, ...opponent }) => ({ ...opponent, playedIds: JSON.parse(playedIds) as number[] })),
    allIns: readAllIns.all(id),
    riverBets: findRiverBets.all(id).map(({ handId }) => handId),
    preflopDecisions: readPreflop.all(id),
  });
}
