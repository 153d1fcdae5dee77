import type { HandRecord } from '../../handHistory/handRecord';
import type { Connection } from './connection';
import { countStyle, playingStyle, type StyleCounts, sumStyles } from './playingStyle';
import { activePlayTime } from './playTime';
import { type PlayingStyle, prepareSessionTotals } from './queries/sessionTotals';

/** Keeps the figures of a session in step with its hands. */
export function createSessionStats(db: Connection) {
  const totals = prepareSessionTotals(db);
  // Of sessions that this process adds hands to: reading all their records after each live hand takes longer than the rest
  // of its import. When the number of hands is not the stored one, some were deleted, and they are read after all.
  const runningCounts = new Map<number, StyleCounts>();

  const writeTotals = (sessionId: number, style: PlayingStyle) =>
    totals.writeSessionTotals(sessionId, style, activePlayTime(totals.readHandTimes(sessionId)));

  function recordedStyle(sessionId: number) {
    try {
      let counts = runningCounts.get(sessionId);
      if (counts?.hands !== totals.countHands(sessionId)) {
        counts = countStyle(readAll(totals.readRecords(sessionId)));
        if (runningCounts.has(sessionId)) runningCounts.set(sessionId, counts);
      }
      return playingStyle(counts);
    } catch (error) {
      console.warn(`[updateSessionStats] Parsed-data aggregation failed for session ${sessionId}:`, error);
      return { threeBetPct: 0, aggression: 0 };
    }
  }

  return {
    /** For new hands, each with its own counts. The figures follow with `updateSessionStats`. */
    addToSessionStyle(sessionId: number, styles: StyleCounts[]) {
      const known = runningCounts.get(sessionId);
      runningCounts.set(sessionId, sumStyles(known ? [known, ...styles] : styles));
    },

    /** After hands came or changed. A session without hands keeps its figures: they are on their way. */
    updateSessionStats(sessionId: number, { isRewritten = false } = {}) {
      if (totals.countHands(sessionId) === 0) return;
      if (isRewritten) runningCounts.delete(sessionId);
      writeTotals(sessionId, recordedStyle(sessionId));
    },

    /** After hands went: at once what the columns tell, without reading the records. No hands left means zeros. */
    recountSession: (sessionId: number) => writeTotals(sessionId, { threeBetPct: null, aggression: null }),
  };
}

function* readAll(rows: Iterable<{ raw_data: string }>) {
  for (const { raw_data } of rows) yield readRecord(raw_data);
}

/** A damaged record counts nothing. */
function readRecord(json: string): Partial<HandRecord> {
  try {
    return JSON.parse(json) ?? {};
  } catch {
    return {};
  }
}
