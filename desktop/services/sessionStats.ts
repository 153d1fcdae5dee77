import type { HandRecord } from '../../handHistory/handRecord';
import type { Connection } from './connection';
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

  /** From the classified decisions, those before the flop too. Null while there are none. */
  function classifiedAggression(sessionId: number): number | null {
    try {
      const { decisions, aggressive } = totals.countHeroDecisions(sessionId);
      return decisions > 0 ? (aggressive / decisions) * 100 : null;
    } catch (error) {
      const { message } = error as Error;
      if (!/no such table/i.test(message)) {
        console.warn(`[updateSessionStats] VOV enrichment failed for session ${sessionId}: ${message}`);
      }
      return null;
    }
  }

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
    /** For new hands, while their records are at hand. The figures follow with `updateSessionStats`. */
    addToSessionStyle(sessionId: number, records: HandRecord[]) {
      runningCounts.set(sessionId, addCounts(runningCounts.get(sessionId) ?? countStyle([]), countStyle(records)));
    },

    /** After hands came or changed. A session without hands keeps its figures: they are on their way. */
    updateSessionStats(sessionId: number, { skipVov = false, isRewritten = false } = {}) {
      if (totals.countHands(sessionId) === 0) return;
      if (isRewritten) runningCounts.delete(sessionId);
      const { threeBetPct, aggression } = recordedStyle(sessionId);
      const classified = skipVov ? null : classifiedAggression(sessionId);
      writeTotals(sessionId, { threeBetPct, aggression: classified ?? aggression });
    },

    /** After hands went: at once what the columns tell, without reading the records. No hands left means zeros. */
    recountSession: (sessionId: number) => writeTotals(sessionId, { threeBetPct: null, aggression: null }),
  };
}

/** What a playing style is reckoned from. */
type StyleCounts = Record<'hands' | 'chances' | 'threeBets' | 'actions' | 'aggressive', number>;

function countStyle(records: Iterable<Partial<HandRecord>>): StyleCounts {
  const counts = { hands: 0, chances: 0, threeBets: 0, actions: 0, aggressive: 0 };
  for (const { info, actionScript = [] } of records) {
    counts.hands++;
    counts.chances += Number(info?.isHero3BOpp === true);
    counts.threeBets += Number(info?.isHero3B === true);
    for (const entry of actionScript) {
      if (entry.isNewStreet || entry.playerIndex !== info?.heroSeatIndex) continue;
      if (!['flop', 'turn', 'river'].includes(entry.street)) continue;
      counts.actions++;
      counts.aggressive += Number(['bet', 'raise'].includes(entry.action.type));
    }
  }
  return counts;
}

const addCounts = (a: StyleCounts, b: StyleCounts): StyleCounts => ({
  hands: a.hands + b.hands,
  chances: a.chances + b.chances,
  threeBets: a.threeBets + b.threeBets,
  actions: a.actions + b.actions,
  aggressive: a.aggressive + b.aggressive,
});

/** The hero's 3-bets of his chances, and how many of his actions after the flop were bets or raises, in percent. */
const playingStyle = ({ chances, threeBets, actions, aggressive }: StyleCounts) => ({
  threeBetPct: percentage(threeBets, chances),
  aggression: percentage(aggressive, actions),
});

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

const percentage = (part: number, whole: number) => (whole === 0 ? 0 : (part / whole) * 100);
