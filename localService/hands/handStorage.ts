import type {
  AnalyzedHandEntry,
  HandAnalysis,
  HandSolverState,
  NamedId,
  ParsedToldHand,
  ServerHandInShort,
  StudyDecision,
  StudySpotAnswer,
  ToldFacts,
  VillainProfile,
} from '../../bridge/service';
import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { ARCHETYPE_DESCRIPTIONS } from '../../insights/opponents/archetype';
import { isHint } from '../../insights/opponents/hints';
import { withTrueWords } from '../../study/earlierWords';
import { withKnownFigures } from '../../study/noGrade';
import type { KnownOpponent } from '../../study/opponent/opponentFacts';
import type { State } from '../ground/state';
import { prepareGradings } from './gradings';

export type HandStorage = ReturnType<typeof openHandStorage>;

export type StoredHand = {
  /** Given once, over all users. */
  id: string;
  createdAt: string;
  indexInCollection: number;
  record: HandRecord;
  analysis: HandAnalysis | null;
  told: ToldState | null;
  /** Somebody has asked for its analysis, which is not whole yet. */
  isUnderWay: boolean;
};

/** What is known of a hand that was told in words. */
export type ToldState = {
  parsedHand: ParsedToldHand;
  /** The street on which it waits for the player's decision. */
  openStreet: BettingStreet | null;
  /** The player wants short comments. */
  isBrief: boolean;
};
type HandInShortRow = { id: number; index_in_collection: number; header: string; analysis: string | null };
type HandRow = {
  id: number;
  created_at: string;
  index_in_collection: number;
  record: string;
  analysis: string | null;
  told: string | null;
  is_under_way: 0 | 1;
};

function readAnalysis(text: string): HandAnalysis {
  const analysis = withTrueWords<HandAnalysis>(JSON.parse(text));
  const { snapshots, studyDecisions } = analysis;
  return {
    ...analysis,
    // Very old ones have none.
    ...(snapshots && { snapshots: withKnownFigures(snapshots) }),
    ...(studyDecisions && { studyDecisions: studyDecisions.map(withoutEmptyActions) }),
  };
}

/** Where the price of a call graded a play, there once was an empty list. */
const withoutEmptyActions = (decision: StudyDecision): StudyDecision =>
  decision.graded && decision.actions && !decision.actions[0] ? { ...decision, actions: undefined } : decision;

/** What is known of the solves of a hand, apart from its analysis. */
export type StudyState = { solver: HandSolverState; spot: StudySpotAnswer };
/** All that is stored of a study. */
export type WholeStudy = { analysis: HandAnalysis; state: StudyState };

const IS_UNDER_WAY = 'EXISTS (SELECT 1 FROM analysis_requests WHERE hand_id = hands.id) AS is_under_way';
const SELECT_HAND = `
  SELECT id, created_at, index_in_collection, record, analysis, told, ${IS_UNDER_WAY}
  FROM hands LEFT JOIN told_hands ON hand_id = id
`;

/** What the page reads of the telling. */
export const toldFacts = (told: ToldState | null): ToldFacts =>
  told
    ? { nlInput: { originalDescription: told.parsedHand.description }, isDecisionPoint: told.openStreet !== null }
    : {};

/** The hands that were sent to the service. A hand belongs to a session, or came alone. */
export function openHandStorage(state: State) {
  const insert = state.prepare(`
    INSERT INTO hands (user_id, session_id, index_in_collection, created_at, record) VALUES (?, ?, ?, ?, ?)
  `);
  const writeProfiles = state.prepare('UPDATE hands SET villain_profiles = ? WHERE id = ?');
  const readProfiles = state.prepare<[id: string], { profiles: string | null }>(`
    SELECT coalesce(hands.villain_profiles, sessions.villain_profiles) AS profiles
    FROM hands LEFT JOIN sessions ON sessions.id = session_id WHERE hands.id = ?
  `);
  const insertAt = state.prepare(`
    INSERT INTO hands (id, user_id, index_in_collection, created_at, record) VALUES (?, ?, ?, ?, ?)
  `);
  const remove = state.prepare('DELETE FROM hands WHERE id = ?');
  const read = state.prepare<[id: string], HandRow>(`${SELECT_HAND} WHERE id = ?`);
  const readOwn = state.prepare<[id: string, userId: string], HandRow>(`${SELECT_HAND} WHERE id = ? AND user_id = ?`);
  const insertTold = state.prepare('INSERT INTO told_hands (hand_id, told) VALUES (?, ?)');
  const readSingle = state.prepare<
    [userId: string, count: number, from: number],
    { entry: string } & Pick<HandRow, 'told' | 'is_under_way'>
  >(`
    SELECT told, ${IS_UNDER_WAY}, json_object(
      '_id', CAST(id AS TEXT), 'createdAt', created_at, 'preflopSummary', record -> '$.preflopSummary',
      'board', record -> '$.board', 'header', json_object('gametype', record ->> '$.header.gametype'),
      'info', json_object('heroPos', record ->> '$.info.heroPos', 'potType', record ->> '$.info.potType',
        'effStack', record -> '$.info.effStack'),
      'analysis', json_remove(analysis, '$.snapshots', '$.studyDecisions', '$.decisionPointIndices')
    ) AS entry
    FROM hands LEFT JOIN told_hands ON hand_id = id
    WHERE user_id = ? AND session_id IS NULL AND id NOT IN (SELECT hand_id FROM drill_hands)
    ORDER BY id DESC LIMIT ? OFFSET ?
  `);
  const readStudy = state.prepare<[id: string, userId: string], { study: string | null }>(
    'SELECT study FROM hands WHERE id = ? AND user_id = ?',
  );
  const readRanges = state
    .prepare<[id: string], string | null>("SELECT study -> '$.solver.player_ranges' FROM hands WHERE id = ?")
    .pluck();
  const readInSession = state.prepare<[sessionId: string, count: number, from: number], HandInShortRow>(`
    SELECT id, index_in_collection, analysis, json_object(
      'room', record ->> '$.header.room', 'gametype', record ->> '$.header.gametype',
      'gameno', record -> '$.header.gameno', 'handid', record ->> '$.header.handid'
    ) AS header
    FROM hands WHERE session_id = ? ORDER BY index_in_collection LIMIT ? OFFSET ?
  `);
  const readIdAt = state.prepare<[sessionId: string, index: number], { id: number }>(
    'SELECT id FROM hands WHERE session_id = ? AND index_in_collection = ?',
  );
  const readPlayedAt = state.prepare<[sessionId: string, places: string], { played_hand: string }>(`
    SELECT played_hand FROM hands WHERE session_id = ? AND index_in_collection IN (SELECT value FROM json_each(?))
      AND played_hand <> CAST(id AS TEXT)
  `);
  // The plus makes SQLite look in the index that has the played hands. By its id a row would have its whole record read.
  const findNamed = state.prepare<[userId: string, playedHand: string, id: string], object>(
    'SELECT 1 FROM hands WHERE user_id = ? AND played_hand = ? AND +id = CAST(? AS INTEGER)',
  );
  const readCopies = state.prepare<[id: string], { id: number }>(`
    SELECT copy.id FROM hands AS own JOIN hands AS copy USING (user_id, played_hand) WHERE own.id = ? ORDER BY copy.id
  `);
  const removeSession = state.prepare('DELETE FROM hands WHERE session_id = ?');
  // A study that goes on writes its analysis anew, and the chat about the hand stays with it.
  const writeAnalysis = state.prepare(`
    UPDATE hands SET analysis = json_patch(?, json_object('chatId', analysis ->> '$.chatId')) WHERE id = ?
  `);
  const writeChat = state.prepare("UPDATE hands SET analysis = json_set(analysis, '$.chatId', ?) WHERE id = ?");
  const writeStudy = state.prepare('UPDATE hands SET study = ? WHERE id = ?');
  const gradings = prepareGradings(state);
  const storeAnalysis = state.transaction((id: string, analysis: HandAnalysis) => {
    writeAnalysis.run(JSON.stringify(analysis), id);
    gradings.renew(id);
  });
  const storeStudy = (id: string, study: StudyState) => void writeStudy.run(JSON.stringify(study), id);

  const toHand = (row: HandRow): StoredHand => ({
    id: String(row.id),
    createdAt: row.created_at,
    indexInCollection: row.index_in_collection,
    record: JSON.parse(row.record),
    analysis: row.analysis ? readAnalysis(row.analysis) : null,
    told: row.told ? JSON.parse(row.told) : null,
    isUnderWay: row.is_under_way === 1,
  });

  return {
    addHand(userId: string, record: HandRecord, sessionId: string | null = null): string {
      const now = new Date().toISOString();
      const { lastInsertRowid } = insert.run(userId, sessionId, record.indexInCollection, now, JSON.stringify(record));
      return String(lastInsertRowid);
    },
    /** An id for a hand that is still to be played. No other hand gets it. */
    reserveId: state.transaction((userId: string): string => {
      const { lastInsertRowid } = insert.run(userId, null, 0, '', '{}');
      remove.run(lastInsertRowid);
      return String(lastInsertRowid);
    }),
    addPlayed: (userId: string, id: string, record: HandRecord) =>
      void insertAt.run(id, userId, record.indexInCollection, new Date().toISOString(), JSON.stringify(record)),
    /** One that was told in words. */
    addTold: state.transaction((userId: string, record: HandRecord, told: ToldState): string => {
      const now = new Date().toISOString();
      const { lastInsertRowid } = insert.run(userId, null, record.indexInCollection, now, JSON.stringify(record));
      insertTold.run(lastInsertRowid, JSON.stringify(told));
      return String(lastInsertRowid);
    }),
    /** What its sender knows of the players of a hand that comes alone. */
    keepProfiles: (id: string, profiles: object) => void writeProfiles.run(JSON.stringify(profiles), id),
    /** What is known of how a player plays, by the hand or by its session. */
    findOpponent(id: string, name: string): KnownOpponent {
      const profiles = JSON.parse(readProfiles.get(id)?.profiles ?? '{}');
      const profile: Partial<VillainProfile> = (Object.hasOwn(profiles, name) && profiles[name]) || {};
      const { archetype, hints } = profile;
      return {
        archetype: archetype && Object.hasOwn(ARCHETYPE_DESCRIPTIONS, archetype) ? archetype : null,
        hints: Array.isArray(hints) ? hints.filter(isHint) : [],
      };
    },
    /** What a user sent outside any session, the newest first, as far as a list shows it. */
    sentSingly: (userId: string, count: number, from: number): AnalyzedHandEntry[] =>
      readSingle.all(userId, count, from).map(({ entry, told, is_under_way }) => ({
        ...JSON.parse(entry),
        ...toldFacts(told ? JSON.parse(told) : null),
        isUnderWay: is_under_way === 1,
      })),
    removeSession: (sessionId: string) => void removeSession.run(sessionId),
    inSession: (sessionId: string, first: number, count: number): ServerHandInShort[] =>
      readInSession.all(sessionId, count, first).map(row => ({
        _id: String(row.id),
        header: JSON.parse(row.header),
        indexInCollection: row.index_in_collection,
        analysis: row.analysis ? readAnalysis(row.analysis) : null,
      })),
    idAt(sessionId: string, index: number): string | null {
      const row = readIdAt.get(sessionId, index);
      return row ? String(row.id) : null;
    },
    /** The names of the hands in these places. One without a number has none. */
    playedAt: (sessionId: string, places: number[]): string[] =>
      readPlayedAt.all(sessionId, JSON.stringify(places)).map(({ played_hand }) => played_hand),
    /** Whether the id stands for the hand that it is said to be for. */
    isOf: (userId: string, { id, playedHand }: NamedId) => findNamed.get(userId, playedHand, id) !== undefined,
    /**
     * Every id of the same played hand, this one too: its player may have sent it alone, with its night, and again when that had
     * grown. Who counts hands counts `played_hand`.
     */
    copiesOf: (id: string): string[] => readCopies.all(id).map(copy => String(copy.id)),
    /** For the work of the service itself, which asks for nobody. */
    hand(id: string): StoredHand | null {
      const row = read.get(id);
      return row ? toHand(row) : null;
    },
    /** Null for a hand of somebody else, too. */
    handOf(userId: string, id: string): StoredHand | null {
      const row = readOwn.get(id, userId);
      return row ? toHand(row) : null;
    },
    /** Null before any analysis. */
    studyOf(userId: string, id: string): StudyState | null {
      const study = readStudy.get(id, userId)?.study;
      return study ? JSON.parse(study) : null;
    },
    /** The ranges from which it was studied, by seat. None before any study, and for a hand without a solve. */
    rangesOf: (id: string): HandSolverState['player_ranges'] => JSON.parse(readRanges.get(id) ?? '{}'),
    storeAnalysis,
    linkChat: (id: string, chatId: string) => void writeChat.run(chatId, id),
    storeStudy,
    storeWholeStudy: state.transaction((id: string, { analysis, state }: WholeStudy) => {
      storeAnalysis(id, analysis);
      storeStudy(id, state);
    }),
  };
}
