import type { HandAnalysis, HandSolverState, ServerHandInShort, StudySpotAnswer } from '../bridge/service';
import type { HandRecord } from '../handHistory/handRecord';
import type { State } from './state';

export type HandStorage = ReturnType<typeof openHandStorage>;

export type StoredHand = {
  /** Counted from 1 over all users. */
  id: string;
  createdAt: string;
  indexInCollection: number;
  record: HandRecord;
  analysis: HandAnalysis | null;
};
type HandInShortRow = { id: number; index_in_collection: number; handid: string; analysis: string | null };
type HandRow = { id: number; created_at: string; index_in_collection: number; record: string; analysis: string | null };

/** What is known of the solves of a hand, apart from its analysis. */
type StudyState = { solver: HandSolverState; spot: StudySpotAnswer };

/** The hands that were sent to the service. A hand belongs to a session, or came alone. */
export function openHandStorage(state: State) {
  state.exec(`
    CREATE TABLE IF NOT EXISTS hands (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      user_id TEXT NOT NULL REFERENCES users,
      session_id INTEGER,
      index_in_collection INTEGER NOT NULL,
      created_at TEXT NOT NULL,
      record TEXT NOT NULL,
      analysis TEXT,
      study TEXT
    );
    CREATE INDEX IF NOT EXISTS hands_session ON hands (session_id, index_in_collection);
  `);
  const insert = state.prepare(`
    INSERT INTO hands (user_id, session_id, index_in_collection, created_at, record) VALUES (?, ?, ?, ?, ?)
  `);
  const read = state.prepare<[id: string], HandRow>('SELECT * FROM hands WHERE id = ?');
  const readOwn = state.prepare<[id: string, userId: string], HandRow>(
    'SELECT * FROM hands WHERE id = ? AND user_id = ?',
  );
  const readStudy = state.prepare<[id: string, userId: string], { study: string | null }>(
    'SELECT study FROM hands WHERE id = ? AND user_id = ?',
  );
  const readInSession = state.prepare<[sessionId: string, count: number, from: number], HandInShortRow>(`
    SELECT id, index_in_collection, record ->> '$.header.handid' AS handid, analysis
    FROM hands WHERE session_id = ? ORDER BY index_in_collection LIMIT ? OFFSET ?
  `);
  const readIdAt = state.prepare<[sessionId: string, index: number], { id: number }>(
    'SELECT id FROM hands WHERE session_id = ? AND index_in_collection = ?',
  );
  const removeSession = state.prepare('DELETE FROM hands WHERE session_id = ?');
  // A study that goes on writes its analysis anew, and the chat about the hand stays with it.
  const writeAnalysis = state.prepare(`
    UPDATE hands SET analysis = json_patch(?, json_object('chatId', analysis ->> '$.chatId')) WHERE id = ?
  `);
  const writeChat = state.prepare("UPDATE hands SET analysis = json_set(analysis, '$.chatId', ?) WHERE id = ?");
  const writeStudy = state.prepare('UPDATE hands SET study = ? WHERE id = ?');

  const toHand = (row: HandRow): StoredHand => ({
    id: String(row.id),
    createdAt: row.created_at,
    indexInCollection: row.index_in_collection,
    record: JSON.parse(row.record),
    analysis: row.analysis ? JSON.parse(row.analysis) : null,
  });

  return {
    addHand(userId: string, record: HandRecord, sessionId: string | null = null): string {
      const now = new Date().toISOString();
      const { lastInsertRowid } = insert.run(userId, sessionId, record.indexInCollection, now, JSON.stringify(record));
      return String(lastInsertRowid);
    },
    removeSession: (sessionId: string) => void removeSession.run(sessionId),
    inSession: (sessionId: string, first: number, count: number): ServerHandInShort[] =>
      readInSession.all(sessionId, count, first).map(row => ({
        _id: String(row.id),
        header: { handid: row.handid },
        indexInCollection: row.index_in_collection,
        analysis: row.analysis ? JSON.parse(row.analysis) : null,
      })),
    idAt(sessionId: string, index: number): string | null {
      const row = readIdAt.get(sessionId, index);
      return row ? String(row.id) : null;
    },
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
    storeAnalysis: (id: string, analysis: HandAnalysis) => void writeAnalysis.run(JSON.stringify(analysis), id),
    linkChat: (id: string, chatId: string) => void writeChat.run(chatId, id),
    storeStudy: (id: string, study: StudyState) => void writeStudy.run(JSON.stringify(study), id),
  };
}
