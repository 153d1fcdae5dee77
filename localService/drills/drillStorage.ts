/*
 * Keeps dealt spots, their answers and the coach's reads in the database, and is the one place
 * here that knows their SQL. The statements are prepared once on opening, and the returned methods
 * bind values to them and turn rows into objects. Spots and attempts are stored whole as JSON,
 * while the fields that queries filter or group by are written into columns beside it. An attempt
 * points to its spot, so an old answer can be fetched together with what it was given to.
 */
import type { DrillAttempt, DrillResult, DrillSpot } from '../../bridge/service';
import type { State } from '../ground/state';

export type DrillStorage = ReturnType<typeof openDrillStorage>;

/** A spot as it is stored, and the solves that complete it. */
export type StoredSpot = { facts: DrillSpot; solveKeys: string[] };
/** Counted answers of one kind. */
export type ResultCount = { concept: string; result: DrillResult; count: number };
/** What was answered where something else was best: "fold" for "bet 35". */
export type SlipRow = { played: string; best: string };
/** In milliseconds, the end left out. */
export type Period = { fromMs: number; untilMs: number };

export function openDrillStorage(state: State) {
  const insertSpot = state.prepare('INSERT INTO drill_spots (id, user_id, spot, solve_keys) VALUES (?, ?, ?, ?)');
  const readSpot = state.prepare<[id: string, userId: string], { spot: string; solveKeys: string }>(
    'SELECT spot, solve_keys AS solveKeys FROM drill_spots WHERE id = ? AND user_id = ?',
  );
  // The time, concept and result also stand inside the JSON of the attempt. Their columns let the
  // queries below select and count without parsing it, so both copies have to be written together.
  const insertAttempt = state.prepare(`
    INSERT INTO drill_attempts (user_id, spot_id, created_at_ms, concept, result, attempt) VALUES (?, ?, ?, ?, ?, ?)
  `);
  // Looks by spot alone and is read with get, which gives one row. It counts on a spot having one
  // attempt at most.
  const readAttempt = state.prepare<[spotId: string], AttemptRow>(
    'SELECT id, attempt FROM drill_attempts WHERE spot_id = ?',
  );
  // The id decides between answers of the same millisecond. Without it their order would be open,
  // and pages cut by offset could repeat or miss one. The limit of -1 that attemptsIn falls back
  // on means no limit to SQLite.
  const readAttempts = state.prepare<
    [userId: string, fromMs: number, untilMs: number, limit: number, offset: number],
    AttemptRow
  >(`
    SELECT id, attempt FROM drill_attempts WHERE user_id = ? AND created_at_ms >= ? AND created_at_ms < ?
    ORDER BY created_at_ms DESC, id DESC LIMIT ? OFFSET ?
  `);
  const countResults = state.prepare<[userId: string, fromMs: number, untilMs: number], ResultCount>(`
    SELECT concept, result, count(*) AS count FROM drill_attempts
    WHERE user_id = ? AND created_at_ms >= ? AND created_at_ms < ? GROUP BY concept, result
  `);
  // Takes the two actions out of the JSON as text, and only from answers judged incorrect, so
  // those in the mix are no slips.
  const readSlips = state.prepare<[userId: string, fromMs: number, untilMs: number], SlipRow>(`
    SELECT attempt ->> '$.selectedActionType' AS played, attempt ->> '$.optimalAction' AS best FROM drill_attempts
    WHERE user_id = ? AND created_at_ms >= ? AND created_at_ms < ? AND result = 'incorrect'
  `);
  // Both tables have an id, hence the full names. An attempt whose spot is not stored gives no
  // row.
  const readAnswered = state.prepare<[attemptId: string], AttemptRow & { spot: string; solveKeys: string }>(`
    SELECT drill_attempts.id, attempt, spot, solve_keys AS solveKeys
    FROM drill_attempts JOIN drill_spots ON drill_spots.id = spot_id WHERE drill_attempts.id = ?
  `);
  // Time, concept and spot keep their columns, so an answer that is judged anew stays in its day
  // and its concept.
  const updateAttempt = state.prepare('UPDATE drill_attempts SET result = ?, attempt = ? WHERE id = ?');
  const insertRead = state.prepare('INSERT INTO coach_reads (user_id, version, generated_at_ms) VALUES (?, ?, ?)');
  const readReads = state.prepare<[userId: string], { version: number; atMs: number }>(
    'SELECT version, generated_at_ms AS atMs FROM coach_reads WHERE user_id = ? ORDER BY version',
  );

  // The id comes from the row, as text. The JSON is spread after it and would win with an _id of
  // its own, which is why the methods that write take an attempt without one.
  const toAttempt = ({ id, attempt }: AttemptRow): DrillAttempt => ({ _id: String(id), ...JSON.parse(attempt) });

  return {
    addSpot: (userId: string, { facts, solveKeys }: StoredSpot) =>
      void insertSpot.run(facts._id, userId, JSON.stringify(facts), JSON.stringify(solveKeys)),
    /** Null for a spot of somebody else, too. */
    spotOf(userId: string, id: string): StoredSpot | null {
      const row = readSpot.get(id, userId);
      return row ? { facts: JSON.parse(row.spot), solveKeys: JSON.parse(row.solveKeys) } : null;
    },

    // Reads the row back after writing it, so the caller gets the new id and the same form that
    // attemptAt gives for an answer sent again.
    addAttempt(userId: string, attempt: Omit<DrillAttempt, '_id'>): DrillAttempt {
      const { spotId, createdAt, concept, result } = attempt;
      insertAttempt.run(userId, spotId, createdAt, concept, result, JSON.stringify(attempt));
      return toAttempt(readAttempt.get(spotId)!);
    },
    // Null while the spot is unanswered, which lets the submit endpoint go on to addAttempt.
    attemptAt(spotId: string): DrillAttempt | null {
      const row = readAttempt.get(spotId);
      return row ? toAttempt(row) : null;
    },
    /** The newest first. */
    attemptsIn: (userId: string, { fromMs, untilMs }: Period, limit = -1, offset = 0): DrillAttempt[] =>
      readAttempts.all(userId, fromMs, untilMs, limit, offset).map(toAttempt),
    resultsIn: (userId: string, { fromMs, untilMs }: Period): ResultCount[] =>
      countResults.all(userId, fromMs, untilMs),

    slipsIn: (userId: string, { fromMs, untilMs }: Period): SlipRow[] => readSlips.all(userId, fromMs, untilMs),

    /** An answer with its spot. */
    answered(attemptId: string): { attempt: DrillAttempt; spot: StoredSpot } | null {
      // Looks by the attempt's id and checks no owner, unlike spotOf, so the id must not come
      // unchecked from a request.
      const row = readAnswered.get(attemptId);
      return row
        ? { attempt: toAttempt(row), spot: { facts: JSON.parse(row.spot), solveKeys: JSON.parse(row.solveKeys) } }
        : null;
    },
    renewAttempt: (id: string, attempt: Omit<DrillAttempt, '_id'>) =>
      void updateAttempt.run(attempt.result, JSON.stringify(attempt), id),

    addRead: (userId: string, version: number, atMs: number) => void insertRead.run(userId, version, atMs),
    /** The oldest first. What the coach said then follows from the answers. */
    readsOf: (userId: string) => readReads.all(userId),
  };
}

type AttemptRow = { id: number; attempt: string };
