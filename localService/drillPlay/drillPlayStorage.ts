import type { AnalysisSummary, DrillPlaySessionConfig, DrillPlaySummary } from '../../bridge/service';
import type { DrilledHand } from '../../drills/drilledHand';
import type { State } from '../ground/state';

export type DrillPlayStorage = ReturnType<typeof openDrillPlayStorage>;

export type StoredDrillSession = {
  id: string;
  userId: string;
  config: DrillPlaySessionConfig;
  startedAtMs: number;
  /** When its player last showed that he is there. */
  seenAtMs: number;
  endedAtMs: number | null;
  /** There once nothing in it changes any more. */
  summary: DrillPlaySummary | null;
};

/** A hand waits to be played, is played, and is over. Then it is graded and put into words, or its study fails. */
type DrillHandStatus = 'waiting' | 'playing' | 'over' | 'graded' | 'studied' | 'failed';
export type StoredDrillHand = {
  id: string;
  sessionId: string;
  status: DrillHandStatus;
  hand: DrilledHand;
  result: HandResult | null;
};
/** What became of a hand, as far as its study has come. */
export type HandResult = AnalysisSummary & { terminatedAt: number };

type SessionRow = {
  id: number;
  user_id: string;
  config: string;
  started_at_ms: number;
  seen_at_ms: number;
  ended_at_ms: number | null;
  summary: string | null;
};
type HandRow = { hand_id: number; session_id: number; status: DrillHandStatus; hand: string; result: string | null };

export function openDrillPlayStorage(state: State) {
  const insertSession = state.prepare(
    'INSERT INTO drill_sessions (user_id, config, started_at_ms, seen_at_ms) VALUES (?, ?, ?, ?)',
  );
  const readSession = state.prepare<[id: string], SessionRow>('SELECT * FROM drill_sessions WHERE id = ?');
  const readSessions = state.prepare<[userId: string, limit: number], SessionRow>(
    `SELECT * FROM drill_sessions
    WHERE user_id = ? AND EXISTS (SELECT 1 FROM drill_hands WHERE session_id = id AND result IS NOT NULL)
    ORDER BY id DESC LIMIT ?`,
  );
  const see = state.prepare('UPDATE drill_sessions SET seen_at_ms = ? WHERE id = ?');
  const end = state.prepare('UPDATE drill_sessions SET ended_at_ms = ? WHERE id = ? AND ended_at_ms IS NULL');
  const removeWaiting = state.prepare("DELETE FROM drill_hands WHERE session_id = ? AND status = 'waiting'");
  const writeSummary = state.prepare('UPDATE drill_sessions SET summary = ? WHERE id = ?');

  const insertHand = state.prepare('INSERT INTO drill_hands (hand_id, session_id, status, hand) VALUES (?, ?, ?, ?)');
  const writeHand = state.prepare('UPDATE drill_hands SET status = ?, hand = ?, result = ? WHERE hand_id = ?');
  const readHands = state.prepare<[sessionId: string], HandRow>(
    'SELECT * FROM drill_hands WHERE session_id = ? ORDER BY hand_id',
  );
  const readHand = state.prepare<[id: string], HandRow>('SELECT * FROM drill_hands WHERE hand_id = ?');
  const readCurrent = state.prepare<[sessionId: string], HandRow>(
    "SELECT * FROM drill_hands WHERE session_id = ? AND status <> 'waiting' ORDER BY hand_id DESC LIMIT 1",
  );
  const readWaiting = state.prepare<[sessionId: string], HandRow>(
    "SELECT * FROM drill_hands WHERE session_id = ? AND status = 'waiting' ORDER BY hand_id",
  );
  const readUnstudied = state.prepare<[], HandRow>(
    "SELECT * FROM drill_hands WHERE status IN ('over', 'graded') ORDER BY hand_id",
  );

  const toSession = (row: SessionRow): StoredDrillSession => ({
    id: String(row.id),
    userId: row.user_id,
    config: JSON.parse(row.config),
    startedAtMs: row.started_at_ms,
    seenAtMs: row.seen_at_ms,
    endedAtMs: row.ended_at_ms,
    summary: row.summary ? JSON.parse(row.summary) : null,
  });
  const toHand = (row: HandRow): StoredDrillHand => ({
    id: String(row.hand_id),
    sessionId: String(row.session_id),
    status: row.status,
    hand: JSON.parse(row.hand),
    result: row.result ? JSON.parse(row.result) : null,
  });

  return {
    addSession(userId: string, config: DrillPlaySessionConfig): StoredDrillSession {
      const now = Date.now();
      const { lastInsertRowid } = insertSession.run(userId, JSON.stringify(config), now, now);
      return toSession(readSession.get(String(lastInsertRowid))!);
    },
    session(id: string): StoredDrillSession | null {
      const row = readSession.get(id);
      return row ? toSession(row) : null;
    },
    /** Those in which a hand was played to its end, the newest first. */
    playedSessions: (userId: string, limit: number) => readSessions.all(userId, limit).map(toSession),
    see: (id: string) => void see.run(Date.now(), id),
    /** Hands that were dealt ahead are not played any more. */
    end(id: string, atMs: number) {
      end.run(atMs, id);
      removeWaiting.run(id);
    },
    storeSummary: (id: string, summary: DrillPlaySummary | null) =>
      void writeSummary.run(summary && JSON.stringify(summary), id),

    addHand: (id: string, sessionId: string, hand: DrilledHand) =>
      void insertHand.run(id, sessionId, 'waiting', JSON.stringify(hand)),
    storeHand: ({ id, status, hand, result }: StoredDrillHand) =>
      void writeHand.run(status, JSON.stringify(hand), result && JSON.stringify(result), id),
    /** Null for a hand that wasn't drilled. */
    hand(id: string): StoredDrillHand | null {
      const row = readHand.get(id);
      return row ? toHand(row) : null;
    },
    /** In the order in which they were dealt. */
    handsIn: (sessionId: string) => readHands.all(sessionId).map(toHand),
    /** The hand that lies on the table. Null before the first one. */
    currentHand(sessionId: string): StoredDrillHand | null {
      const row = readCurrent.get(sessionId);
      return row ? toHand(row) : null;
    },
    waitingHands: (sessionId: string) => readWaiting.all(sessionId).map(toHand),
    /** Of all sessions: their study is not whole yet. */
    unstudiedHands: () => readUnstudied.all().map(toHand),
  };
}
