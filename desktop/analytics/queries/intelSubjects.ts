/*
 * Reads a session or sitting by its id, and the other play since a given day that it can be
 * measured against. The styles come back as separate rows, newest first, while hand scores come
 * back as one mean with its count. Comparisons between sessions keep tournaments apart from other
 * games; those between sittings do not.
 */
import type { DecisionBaseline, PlayedStyle } from '../../../insights/sessions/night/aGameDrift';
import type { FormatBucket } from '../../../insights/sessions/night/sessionStory';
import type { Connection } from '../../database/connection';

/** The session or sitting that a report is about. */
export type IntelSubject = PlayedStyle & {
  id: number;
  title: string | null;
  room: string | null;
  stakes: string | null;
  game_type: string | null;
  sitting_id: number | null;
  hand_count: number | null;
  watched_count: number;
  session_start: string | null;
  session_end: string | null;
  active_ms: number | null;
  is_collection: 0 | 1;
};
export type SittingSubject = Omit<IntelSubject, 'title' | 'game_type' | 'sitting_id' | 'is_collection'> & {
  table_count: number | null;
};

/** What belongs in no average with it: the session itself, or those that hold the sitting's hands. */
export type Excluded = { sessionId: number | null; sittingId: number | null };

const STYLE = 'vpip_pct, pfr_pct, three_bet_pct, aggression';
/**
 * Both `sessions` and `sittings` are read with this list, so each column in it must exist in both
 * tables.
 */
const SUBJECT = `id, room, stakes, ${STYLE}, hand_count, watched_count, session_start, session_end, active_ms`;
const MOST_ROWS = 60;
/**
 * Counted without the watched hands: 50 hands with 35 watched leave 15, too few to be compared.
 */
const LEAST_HANDS = 20;

/**
 * A missing game type becomes an empty text and so counts as no tournament. Left null, it would
 * make the whole test null, and the session would match neither format.
 */
const IS_MTT = ['MTT', 'Tournament', 'SitNGo', 'Spin']
  .map(word => `IFNULL(game_type, '') LIKE '%${word}%'`)
  .join(' OR ');

/** With two or three players everybody plays more hands, so such nights are compared with each other. */
const atAlikeTables = (isOfNight: string) => `(${playersAt(isOfNight)} >= 4) = (@players >= 4)`;
/** On average. A night without facts fits all. */
const playersAt = (isOfNight: string) => `IFNULL((
  SELECT AVG(players_dealt) FROM hands CROSS JOIN hand_fact_v1 AS fact ON fact.hand_id = hands.id WHERE ${isOfNight}
), @players)`;

/** What a session or sitting is compared with: the hero's other play of the same format since a day. */
export function prepareIntelSubjects(db: Connection) {
  const readSession = db.prepare<[id: number], IntelSubject>(
    `SELECT ${SUBJECT}, title, game_type, sitting_id, is_collection FROM sessions WHERE id = ?`,
  );
  const readSitting = db.prepare<[id: number], SittingSubject>(
    `SELECT ${SUBJECT}, table_count FROM sittings WHERE id = ?`,
  );
  // A null id equals no row, so a session outside any sitting gets null as its table count.
  const countTables = db.prepare<[id: number | null], { table_count: number | null }>(
    'SELECT table_count FROM sittings WHERE id = ?',
  );

  // With 3 players, a sitting that averaged 3.8 is kept, as both are below 4, and one that
  // averaged 4.2 is not.
  const readSittingStyles = db.prepare<[{ sittingId: number; since: string; players: number }], PlayedStyle>(`
    SELECT ${STYLE} FROM sittings
    WHERE id <> @sittingId AND session_start >= @since AND hand_count - watched_count >= ${LEAST_HANDS}
      AND ${atAlikeTables('sitting_id = sittings.id')}
    ORDER BY session_start DESC LIMIT ${MOST_ROWS}
  `);
  // `IS NOT` also works when the session id is null: it then excludes nothing, where `<>` would
  // exclude every session. A null sitting id likewise finds no hands to exclude.
  const IS_OTHER_PLAY = `
    (${IS_MTT}) = @isMtt AND session_start >= @since AND sessions.id IS NOT @sessionId
    AND sessions.id NOT IN (SELECT session_id FROM hands WHERE sitting_id = @sittingId)
  `;
  type Period = Excluded & { isMtt: 0 | 1; since: string };
  const readSessionStyles = db.prepare<[Period & { players: number }], PlayedStyle>(`
    SELECT ${STYLE} FROM sessions
    WHERE ${IS_OTHER_PLAY} AND hand_count - watched_count >= ${LEAST_HANDS}
      AND ${atAlikeTables('hands.session_id = sessions.id')}
    ORDER BY session_start DESC LIMIT ${MOST_ROWS}
  `);
  // Neither the least number of hands nor the number of players applies here: each scored hand
  // weighs the same, whatever the length of its session.
  const readScores = db.prepare<[Period], { meanScore: number | null; hands: number }>(`
    SELECT AVG(hand_score) AS meanScore, COUNT(*) AS hands
    FROM hand_analysis JOIN hands ON hands.id = hand_analysis.hand_id JOIN sessions ON sessions.id = hands.session_id
    WHERE hand_score IS NOT NULL AND ${IS_OTHER_PLAY}
  `);
  const periodOf = (excluded: Excluded, bucket: FormatBucket, since: string): Period => ({
    ...excluded,
    since,
    isMtt: bucket === 'mtt' ? 1 : 0,
  });

  return {
    findSession: (id: number) => readSession.get(id),
    findSitting: (id: number) => readSitting.get(id),
    /** At how many tables at once a sitting was played. */
    resolveTableCount: (sittingId: number | null) => countTables.get(sittingId)?.table_count ?? null,

    getSittingStyles: (sittingId: number, since: string, players: number) =>
      readSittingStyles.all({ sittingId, since, players }),
    getSessionStyles: (excluded: Excluded, bucket: FormatBucket, since: string, players: number) =>
      readSessionStyles.all({ ...periodOf(excluded, bucket, since), players }),
    getMeanScore: (excluded: Excluded, bucket: FormatBucket, since: string): DecisionBaseline | null => {
      const { meanScore, hands } = readScores.get(periodOf(excluded, bucket, since)) ?? { meanScore: null, hands: 0 };
      // The average of no rows is null, so no scored hands means no baseline rather than a mean of
      // 0.
      return meanScore === null ? null : { meanScore, hands };
    },
  };
}
