/*
 * Recounts the stored figures of a session from its rows in hands, with a single UPDATE. Two style
 * figures and the active time are handed in, and the hand times and raw records can be read here
 * before that. Each write replaces the counts instead of adding to them, so it can be repeated
 * whenever the hands change.
 */
import type { Connection } from '../connection';

/** What the columns of the hands don't tell. Null leaves the stored figure. */
export type PlayingStyle = { threeBetPct: number | null; aggression: number | null };

/** A session's figures, and what they are counted from. */
export function prepareSessionTotals(db: Connection) {
  type Session = [sessionId: number];
  const countHands = db.prepare<Session, { hands: number }>('SELECT COUNT(*) AS hands FROM hands WHERE session_id = ?');
  // Hands without a time are left out, and ids settle the order of those with equal times.
  const readTimes = db.prepare<Session, { timestamp: string }>(`
    SELECT timestamp FROM hands WHERE session_id = ? AND timestamp IS NOT NULL ORDER BY timestamp, id
  `);
  // Unlike the times, the records come in no promised order.
  const readRecords = db.prepare<Session, { raw_data: string }>('SELECT raw_data FROM hands WHERE session_id = ?');
  // The inner query yields one row even without hands, so an emptied session is written too:
  // counts and percentages become 0 and the sitting is cleared, while session_start and
  // session_end stay. Hands without a hero_position count as watched and stay out of the divisor:
  // with 200 hands, 150 played and 30 vpips, watched_count is 50 and vpip_pct is 100.0 * 30 / 150
  // = 20. NULLIF and COALESCE turn a division by 0 into 0.
  const write = db.prepare<[PlayingStyle & { sessionId: number; activeMs: number }]>(`
    UPDATE sessions SET
      hand_count = hands,
      watched_count = hands - played,
      vpip_hands = vpips,
      vpip_pct = COALESCE(100.0 * vpips / NULLIF(played, 0), 0),
      pfr_pct = COALESCE(100.0 * pfrs / NULLIF(played, 0), 0),
      three_bet_pct = IIF(hands > 0, COALESCE(@threeBetPct, three_bet_pct), 0),
      aggression = IIF(hands > 0, COALESCE(@aggression, aggression), 0),
      hero_win_loss_bb = won,
      red_line_bb = won_without_showdown,
      showdown_count = showdowns,
      session_start = COALESCE(first, session_start),
      session_end = COALESCE(last, session_end),
      play_start = first,
      play_end = last,
      active_ms = @activeMs,
      sitting_id = IIF(hands > 0, sitting_id, NULL)
    FROM (
      SELECT
        COUNT(*) AS hands,
        COUNT(hero_position) AS played,
        COALESCE(SUM(is_vpip), 0) AS vpips,
        COALESCE(SUM(is_pfr), 0) AS pfrs,
        COUNT(*) FILTER (WHERE is_showdown = 1 AND hero_position IS NOT NULL) AS showdowns,
        TOTAL(hero_winning_bb) AS won,
        TOTAL(hero_winning_bb) FILTER (WHERE is_showdown = 0) AS won_without_showdown,
        MIN(timestamp) AS first,
        MAX(timestamp) AS last
      FROM hands
      WHERE session_id = @sessionId
    )
    WHERE id = @sessionId
  `);

  return {
    // COUNT gives a row even for an unknown session, so the answer is then 0.
    countHands: (sessionId: number) => countHands.get(sessionId)!.hands,
    /** In order of play. */
    readHandTimes: (sessionId: number) => readTimes.all(sessionId).map(hand => hand.timestamp),
    /** One at a time: those of a long session don't fit the memory. */
    readRecords: (sessionId: number) => readRecords.iterate(sessionId),
    writeSessionTotals: (sessionId: number, style: PlayingStyle, activeMs: number) =>
      void write.run({ ...style, sessionId, activeMs }),
  };
}
