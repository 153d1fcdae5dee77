import type { HandRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { IS_CURRENT, REMOTE_ID } from './remoteIds';
import { prepareInsert, prepareUpdate } from './rowWrites';

const NEW_HAND_COLUMNS = [
  'local_id',
  'remote_id',
  'session_id',
  'index_in_session',
  'raw_data',
  'hand_id',
  'room',
  'timestamp',
  'hero_position',
  'hero_cards',
  'hero_winning_bb',
  'total_pot_bb',
  'is_vpip',
  'is_pfr',
  'pot_type',
  'effective_stack',
  'is_showdown',
  'analysis_status',
  'analyzed_at',
  'is_rainbow',
  'is_two_tone',
  'is_monotone',
  'is_broadway',
  'is_paired',
  'is_three_of_a_kind',
  'highest_card',
] as const satisfies (keyof HandRow)[];

/** Null where a caller leaves them out. */
const OPTIONAL_COLUMNS = [
  'sitting_id',
  'tournament_id',
  'cashout_hero',
  'hero_tourney_won',
  'hero_finished',
] as const satisfies (keyof HandRow)[];

export type NewHand = Pick<HandRow, (typeof NEW_HAND_COLUMNS)[number]> &
  Partial<Pick<HandRow, (typeof OPTIONAL_COLUMNS)[number]>>;

/** One hand of a session or sitting, in the short form of the lists beside the table. */
export type LightHandRow = Pick<
  HandRow,
  'id' | 'room' | 'tournament_id' | 'hand_id' | 'index_in_session' | 'remote_id' | 'analysis_status'
>;
export const LIGHT_COLUMNS = `id, room, tournament_id, hand_id, index_in_session, ${REMOTE_ID}, analysis_status`;

/** The session or sitting that a hand is looked for in. */
export type HandsOf = { kind: 'session' | 'sitting'; id: number };

/** A hand that waits for its classification, named by the room's number. */
export type ClassificationQueueItem = { handId: string; sessionId: number };
export type HandForClassification = Pick<HandRow, 'id' | 'session_id' | 'hand_id' | 'raw_data' | 'timestamp'>;

/** The stored hands one by one and by the room's numbers. Lists of them for the library: `handLibrary.ts`. */
export function prepareHands(db: Connection) {
  const byId = db.prepare<[id: number], HandRow>(`SELECT *, ${REMOTE_ID} FROM hands WHERE id = ?`);
  const byLocalId = db.prepare<[localId: string], HandRow>(`SELECT *, ${REMOTE_ID} FROM hands WHERE local_id = ?`);
  const countAll = db.prepare<[], { hands: number }>('SELECT COUNT(*) AS hands FROM hands');
  const readAfter = db.prepare<[id: number, limit: number], HandRow>(
    `SELECT *, ${REMOTE_ID} FROM hands WHERE id > ? ORDER BY id LIMIT ?`,
  );
  const readLight = db.prepare<[sessionId: number], LightHandRow>(`
    SELECT ${LIGHT_COLUMNS} FROM hands
    WHERE session_id = ?
    ORDER BY index_in_session
  `);

  // The scopes are written so that no index fits them: the one on hand_id finds the hands much sooner.
  type Scope = { room: string | null; sessionId: number | null; tournamentId: string | null };
  const findKnown = db.prepare<[Scope & { handIds: string }], Pick<HandRow, 'id' | 'hand_id'>>(`
    SELECT id, hand_id FROM hands
    WHERE hand_id IN (SELECT value FROM json_each(@handIds))
      AND (@room IS NULL OR room = @room)
      AND (@sessionId IS NULL OR session_id = @sessionId)
      AND (@tournamentId IS NULL OR tournament_id = @tournamentId)
  `);
  const readForClassification = db.prepare<[{ items: string }], HandForClassification>(`
    SELECT id, session_id, hand_id, raw_data, timestamp FROM hands
    WHERE hand_id IN (SELECT value ->> 'handId' FROM json_each(@items))
      AND (+session_id, +hand_id) IN (SELECT value ->> 'sessionId', value ->> 'handId' FROM json_each(@items))
    ORDER BY id
  `);
  const findNextIndex = db.prepare<[sessionId: number], { next: number }>(
    'SELECT COALESCE(MAX(index_in_session) + 1, 0) AS next FROM hands WHERE session_id = ?',
  );
  const readTexts = db.prepare<[sessionId: number, afterId: number, limit: number], { id: number; text: string }>(`
    SELECT id, IIF(json_valid(raw_data), raw_data, NULL) ->> '$.raw.original' AS text FROM hands
    WHERE session_id = ? AND id > ? AND text IS NOT NULL
    ORDER BY id
    LIMIT ?
  `);
  const readRaw = db.prepare<[ids: string], Pick<HandRow, 'raw_data'>>(`
    SELECT raw_data FROM json_each(?) AS wanted CROSS JOIN hands ON hands.id = wanted.value ORDER BY wanted.key
  `);
  // One hand number is found sooner than a long session.
  const findIn = (container: 'session_id' | 'sitting_id', column: 'remote_id' | 'hand_id') =>
    db.prepare<[value: string, containerId: number], LightHandRow>(`
      SELECT ${LIGHT_COLUMNS} FROM hands
      WHERE ${column} = ? AND +${container} = ? ${column === 'remote_id' ? `AND ${IS_CURRENT}` : ''}
    `);
  const findOne = {
    session: { remote_id: findIn('session_id', 'remote_id'), hand_id: findIn('session_id', 'hand_id') },
    sitting: { remote_id: findIn('sitting_id', 'remote_id'), hand_id: findIn('sitting_id', 'hand_id') },
  };
  const findRemote = db.prepare<[remoteId: string], LightHandRow>(
    `SELECT ${LIGHT_COLUMNS} FROM hands WHERE remote_id = ? AND ${IS_CURRENT}`,
  );
  const findTournament = db.prepare<[sessionId: number], { tournament_id: string }>(
    'SELECT tournament_id FROM hands WHERE session_id = ? AND tournament_id IS NOT NULL LIMIT 1',
  );
  const findByText = db.prepare<[patterns: string], { id: number }>(`
    SELECT id FROM hands WHERE EXISTS (SELECT 1 FROM json_each(?) WHERE raw_data LIKE value)
  `);
  const insert = prepareInsert<NewHand>(db, 'hands', [...NEW_HAND_COLUMNS, ...OPTIONAL_COLUMNS]);
  // Not by spreading two records into one: reading its columns would take a third of the whole insert.
  const insertHand = (hand: NewHand) =>
    insert({
      ...hand,
      sitting_id: hand.sitting_id ?? null,
      tournament_id: hand.tournament_id ?? null,
      cashout_hero: hand.cashout_hero ?? null,
      hero_tourney_won: hand.hero_tourney_won ?? null,
      hero_finished: hand.hero_finished ?? null,
    });

  function knownHands(handIds: string[], scope: Partial<Scope> = {}) {
    const numbers = handIds.filter(handId => handId);
    if (numbers.length === 0) return [];
    return findKnown.all({
      room: null,
      sessionId: null,
      tournamentId: null,
      ...scope,
      handIds: JSON.stringify(numbers.map(String)),
    });
  }
  const numbersOf = (hands: { hand_id: string | null }[]) => new Set(hands.map(hand => hand.hand_id!));

  return {
    getHand: (id: number) => byId.get(id) ?? null,
    getHandByLocalId: (localId: string) => byLocalId.get(localId) ?? null,
    countHands: () => countAll.get()!.hands,
    /** For a walk through all hands. */
    getHandsAfter: (id: number, limit: number) => readAfter.all(id, limit),
    /** What the service means by the id of a hand, in each session that has it. */
    findRemoteHands: (remoteId: string) => findRemote.all(remoteId),
    getHandsLightweight: (sessionId: number) => readLight.all(sessionId),

    /** Which of the room's hand numbers are stored: in the room when it is known, else in the session, else anywhere. */
    getExistingHandIds: (handIds: string[], sessionId?: number, room?: string) =>
      numbersOf(knownHands(handIds, room ? { room } : { sessionId: sessionId || null })),
    getExistingTournamentHandIds: (handIds: string[], room: string, tournamentId: string) =>
      numbersOf(knownHands(handIds, { room, tournamentId })),
    getHandsByHandIds: (handIds: string[]) => new Map(knownHands(handIds).map(hand => [hand.hand_id!, hand.id])),
    getHandsForClassification: (items: ClassificationQueueItem[]) =>
      readForClassification.all({ items: JSON.stringify(items.filter(item => item.handId)) }),
    /** Ids of the hands whose record is like one of the patterns, in which "%" stands for any text. Reads every record. */
    findHandsByText: (patterns: string[]) => findByText.all(JSON.stringify(patterns)).map(hand => hand.id),

    /** As they are stored, in the order of the ids. */
    getRawRecords: (ids: number[]) => readRaw.all(JSON.stringify(ids)).map(row => row.raw_data),
    /** By the service's id of a hand, or by the room's. */
    findHandIn: ({ kind, id }: HandsOf, column: 'remote_id' | 'hand_id', value: string) =>
      findOne[kind][column].get(value, id) ?? null,
    /** What the room wrote, in the order in which the hands were stored. */
    getHandTexts: (sessionId: number, afterId: number, limit: number) => readTexts.all(sessionId, afterId, limit),
    /** The number of the tournament that the session's hands belong to. */
    getTournamentId: (sessionId: number) => findTournament.get(sessionId)?.tournament_id ?? null,
    /** Where the next hand of a session goes. Counting the hands would not do: some may have been deleted. */
    getNextHandIndex: (sessionId: number) => findNextIndex.get(sessionId)!.next,
    insertHand,
    /** Stores all of the hands or none. */
    insertHandsBatch: (hands: NewHand[]) => db.transact(() => hands.forEach(insertHand)),
    updateHand: prepareUpdate<HandRow>(db, { operation: 'updateHand', table: 'hands', key: 'id' }),
  };
}
