import type { SessionSittingLink } from '../../../bridge/requests';
import type { Flag, HandRow, SittingRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { IS_CASH } from './gameTypes';
import { LIGHT_COLUMNS, type LightHandRow } from './hands';
import { listedColumns } from './listedColumns';
import { REMOTE_ID } from './remoteIds';
import { prepareUpdate } from './rowWrites';

/** Cash games of one room and stake. */
export type Stakes = { room: string; stakes: string };
/** With the time of the first hand of the sessions that were asked for. */
export type PlayedStakes = Stakes & { playedFrom: string };
/** What sittings are made of. */
export type Partition = Stakes & { currency: string | null };

/** A cash hand, with the playing style of its session. */
export type SittingHand = Pick<HandRow, 'id' | 'session_id' | 'sitting_id' | 'is_vpip' | 'is_pfr'> & {
  is_watched: Flag;
  timestamp: string;
  hero_winning_bb: number;
  three_bet_pct: number;
  aggression: number;
};

const FIGURES = [
  'day_key',
  'session_start',
  'session_end',
  'hand_count',
  'watched_count',
  'hero_win_loss_bb',
  'table_count',
  'active_ms',
  'vpip_hands',
  'vpip_pct',
  'pfr_pct',
  'three_bet_pct',
  'aggression',
] as const satisfies (keyof SittingRow)[];
export type SittingFigures = Pick<SittingRow, (typeof FIGURES)[number]> & { session_start: string };

/** ISO times of a first and a last hand. */
type PlayedTime = { start: string; end: string };

export type SittingLink = [handId: number, sittingId: number];

const AT_STAKES = 'room = @room COLLATE NOCASE AND stakes = @stakes';
const IN_PARTITION = `${AT_STAKES} AND currency IS @currency`;

/** Sittings, and the hands that they are made of. These are read through an index that holds all that is needed. */
export function prepareSittings(db: Connection) {
  const SITTING_HANDS = `
    (SELECT id, three_bet_pct, aggression FROM sessions WHERE ${IN_PARTITION} AND ${IS_CASH} AND is_collection = 0)
      AS session
    CROSS JOIN hands INDEXED BY idx_hands_sitting_recompute ON session_id = session.id
  `;
  // A sitting without hands is one that an import has reserved.
  const readAll = (columns: string) =>
    db
      .prepare<[], SittingRow>(`
        SELECT ${columns} FROM sittings WHERE hand_count > 0 ORDER BY session_start DESC, id DESC
      `)
      .all();
  const byId = db.prepare<[id: number], SittingRow>(`SELECT *, ${REMOTE_ID} FROM sittings WHERE id = ?`);
  const readLight = db.prepare<[sittingId: number], LightHandRow>(`
    SELECT ${LIGHT_COLUMNS} FROM hands
    WHERE sitting_id = ?
    ORDER BY timestamp, id
  `);
  const readSessionIds = db.prepare<[sittingId: number], { session_id: number }>(`
    SELECT DISTINCT session_id FROM hands WHERE sitting_id = ? ORDER BY session_id
  `);
  // Sittings follow each other. When a session's first and last hand are in the same one, so are those between them, and
  // nobody has to count a million hands.
  const endOf = (what: string, order: 'ASC' | 'DESC') => `(
    SELECT ${what} FROM hands INDEXED BY idx_hands_sitting_recompute
    WHERE session_id = sessions.id AND timestamp IS NOT NULL
    ORDER BY timestamp ${order}, id ${order}
    LIMIT 1
  )`;
  const readLinks = db.prepare<[], SessionSittingLink>(`
    WITH
      played AS MATERIALIZED (
        SELECT
          id, hand_count, watched_count, hero_win_loss_bb,
          ${endOf('sitting_id', 'ASC')} AS first_sitting, ${endOf('sitting_id', 'DESC')} AS last_sitting,
          ${endOf('timestamp', 'ASC')} AS session_start, ${endOf('timestamp', 'DESC')} AS session_end
        FROM sessions
      ),
      links AS (
        SELECT
          id AS session_id, first_sitting AS sitting_id, hand_count, watched_count, hero_win_loss_bb, session_start, session_end
        FROM played
        WHERE first_sitting = last_sitting
        UNION ALL
        SELECT
          session_id, sitting_id, COUNT(*),
          IIF(watched_count = 0, 0, (
            SELECT COUNT(*) FROM hands AS watched INDEXED BY idx_hands_dashboard
            WHERE watched.session_id = played.id AND hero_position IS NULL AND watched.sitting_id = hands.sitting_id
          )),
          TOTAL(hero_winning_bb), MIN(timestamp), MAX(timestamp)
        FROM played CROSS JOIN hands INDEXED BY idx_hands_sitting_recompute ON session_id = played.id
        WHERE first_sitting IS NOT last_sitting AND sitting_id IS NOT NULL
        GROUP BY session_id, sitting_id
      )
    SELECT * FROM links WHERE sitting_id IN (SELECT id FROM sittings WHERE hand_count > 0)
  `);

  // The session's own figures don't count the hands of an import that was cut off.
  const FIRST_HAND = `
    SELECT MIN(timestamp) FROM hands INDEXED BY idx_hands_sitting_recompute WHERE session_id = sessions.id
  `;
  const readPartitions = db.prepare<[{ sessionIds: string | null }], PlayedStakes>(`
    SELECT MAX(room) AS room, stakes, MIN(COALESCE((${FIRST_HAND}), '')) AS playedFrom FROM sessions
    WHERE (@sessionIds IS NULL OR id IN (SELECT value FROM json_each(@sessionIds)))
      AND ${IS_CASH} AND room <> '' AND stakes <> ''
    GROUP BY room COLLATE NOCASE, stakes
  `);
  const readCurrencies = db.prepare<[Stakes], Pick<Partition, 'currency'>>(`
    SELECT currency FROM sessions WHERE ${AT_STAKES} AND ${IS_CASH}
    UNION
    SELECT currency FROM sittings WHERE ${AT_STAKES}
  `);
  const findUnfinished = db.prepare<[], { id: number }>(`
    SELECT id FROM sessions
    WHERE ${IS_CASH} AND is_collection = 0 AND (
      EXISTS (
        SELECT 1 FROM hands INDEXED BY idx_hands_sitting_recompute
        WHERE session_id = sessions.id AND timestamp IS NOT NULL AND (
          sitting_id IS NULL OR sitting_id IN (
            SELECT id FROM sittings WHERE hand_count <> (SELECT COUNT(*) FROM hands WHERE sitting_id = sittings.id)
          )
        )
      )
      OR EXISTS (SELECT 1 FROM sittings WHERE sittings.id = sessions.sitting_id AND currency IS NOT sessions.currency)
    )
  `);
  const readStored = db.prepare<[Partition], { id: number; session_start: string }>(`
    SELECT id, session_start FROM sittings WHERE ${IN_PARTITION} ORDER BY session_start DESC, id
  `);
  const findFirstLoose = db.prepare<[Partition], { timestamp: string | null }>(`
    SELECT MIN(timestamp) AS timestamp FROM ${SITTING_HANDS} WHERE timestamp IS NOT NULL AND sitting_id IS NULL
  `);
  const readHands = db.prepare<[Partition & { from: string }], SittingHand>(`
    SELECT
      hands.id, session_id, sitting_id, timestamp, COALESCE(hero_winning_bb, 0) AS hero_winning_bb,
      COALESCE(is_vpip, 0) AS is_vpip, COALESCE(is_pfr, 0) AS is_pfr,
      hands.id IN (SELECT id FROM hands WHERE hero_position IS NULL) AS is_watched,
      COALESCE(three_bet_pct, 0) AS three_bet_pct, COALESCE(aggression, 0) AS aggression
    FROM ${SITTING_HANDS}
    WHERE timestamp >= @from
    ORDER BY timestamp, hands.id
  `);

  const readPartition = db.prepare<[sessionId: number], Partition>(`
    SELECT room, stakes, currency FROM sessions
    WHERE id = ? AND ${IS_CASH} AND is_collection = 0 AND room <> '' AND stakes <> ''
  `);
  // Where an analysis may hang on a sitting, its first hand stays the first.
  const extend = db.prepare<[Partition & PlayedTime & { earliestEnd: string; latestStart: string }], { id: number }>(`
    UPDATE sittings SET session_start = MIN(session_start, @start), session_end = MAX(session_end, @end)
    WHERE id = (
      SELECT id FROM sittings
      WHERE ${IN_PARTITION} AND session_end >= @earliestEnd AND session_start <= @latestStart
        AND (hand_count = 0 OR session_start <= @start)
      ORDER BY session_start
      LIMIT 1
    )
    RETURNING id
  `);
  const reserve = db.prepare<[Partition & PlayedTime], { id: number }>(`
    INSERT INTO sittings (room, stakes, currency, session_start, session_end)
    VALUES (@room, @stakes, @currency, @start, @end)
    RETURNING id
  `);
  const write = db.prepare<[Partition & SittingFigures & { id: number | null }], { id: number }>(`
    INSERT INTO sittings (id, room, stakes, currency, ${FIGURES.join(', ')})
    VALUES (@id, @room, @stakes, @currency, ${FIGURES.map(column => `@${column}`).join(', ')})
    ON CONFLICT (id) DO UPDATE SET
      analysis_complete = IIF(hand_count = excluded.hand_count, analysis_complete, 0),
      ${FIGURES.map(column => `${column} = excluded.${column}`).join(', ')}
    RETURNING id
  `);
  const linkHands = db.prepare<[links: string]>(`
    UPDATE hands SET sitting_id = sittings.id
    FROM json_each(?) AS link
    JOIN sittings ON sittings.id = link.value ->> 1
    WHERE hands.id = link.value ->> 0
      AND (SELECT is_collection FROM sessions WHERE id = session_id) = 0
  `);
  const chooseMain = db.prepare<[sessionIds: string]>(`
    UPDATE sessions SET sitting_id = (
      SELECT hands.sitting_id FROM hands INDEXED BY idx_hands_sitting_recompute
      WHERE session_id = sessions.id AND hands.sitting_id IS NOT NULL
      GROUP BY hands.sitting_id
      ORDER BY COUNT(*) DESC, MIN(timestamp)
      LIMIT 1
    )
    WHERE id IN (SELECT value FROM json_each(?))
  `);
  const removal = [
    'UPDATE hands SET sitting_id = NULL WHERE sitting_id IN (SELECT value FROM json_each(?))',
    'UPDATE sessions SET sitting_id = NULL WHERE sitting_id IN (SELECT value FROM json_each(?))',
    'DELETE FROM sittings WHERE id IN (SELECT value FROM json_each(?))',
  ].map(sql => db.prepare<[ids: string]>(sql));

  return {
    /** The latest first. */
    getSittings: ({ withoutMilestones = false } = {}) =>
      readAll(withoutMilestones ? listedColumns(db, 'sittings') : `*, ${REMOTE_ID}`),
    getSitting: (id: number) => byId.get(id) ?? null,
    updateSitting: prepareUpdate<SittingRow>(db, { operation: 'updateSitting', table: 'sittings', key: 'id' }),
    getSittingHandsLightweight: (sittingId: number) => readLight.all(sittingId),
    getSittingSessionIds: (sittingId: number) => readSessionIds.all(sittingId).map(row => row.session_id),
    getSessionSittingLinks: () => readLinks.all(),

    /** Of the given sessions, or of all. */
    readPartitions: (sessionIds?: number[]) =>
      readPartitions.all({ sessionIds: sessionIds ? JSON.stringify(sessionIds) : null }),
    readCurrencies: (stakes: Stakes) => readCurrencies.all(stakes).map(row => row.currency),
    /** Undefined for a session whose hands belong to no sitting. */
    getPartition: (sessionId: number) => readPartition.get(sessionId),
    /** Sessions with hands that have no sitting yet, or one that does not count them as its own: an import was cut off. */
    getSessionsWithLooseHands: () => findUnfinished.all().map(session => session.id),
    /** Ids and starts, the latest first. */
    readStoredSittings: (partition: Partition) => readStored.all(partition),
    /** When the first hand was played that belongs to no sitting yet. */
    findFirstLooseHand: (partition: Partition) => findFirstLoose.get(partition)!.timestamp,
    /** In order of play. */
    readSittingHands: (partition: Partition, from: string) => readHands.all({ ...partition, from }),

    /** The sitting that hands of this time belong to, as far as is known before they are stored. */
    reserveSitting(partition: Partition, time: PlayedTime, gapMs: number) {
      const earliestEnd = new Date(Date.parse(time.start) - gapMs).toISOString();
      const latestStart = new Date(Date.parse(time.end) + gapMs).toISOString();
      const known = extend.get({ ...partition, ...time, earliestEnd, latestStart });
      return (known ?? reserve.get({ ...partition, ...time })!).id;
    },
    /** A known sitting keeps its row, and its analysis as long as the number of its hands is the same. */
    writeSitting: (partition: Partition, id: number | null, figures: SittingFigures) =>
      write.get({ ...partition, ...figures, id })!.id,
    removeSittings: (ids: number[]) => {
      for (const statement of removal) statement.run(JSON.stringify(ids));
    },
    /** A link may be written late. By then its sitting can be another, or the hand's session a collection. */
    linkHands: (links: SittingLink[]) => void linkHands.run(JSON.stringify(links)),
    /** The main sitting of a session holds most of its hands; of two equal ones, the first. */
    chooseMainSittings: (sessionIds: number[]) => void chooseMain.run(JSON.stringify(sessionIds)),
  };
}
