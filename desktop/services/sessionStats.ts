import type { HandRecord } from '../../handHistory/handRecord';
import type { Connection } from './connection';
import { activePlayTime } from './playTime';
import { type PlayingStyle, prepareSessionTotals } from './queries/sessionTotals';

/** Keeps the figures of a session in step with its hands. */
export function createSessionStats(db: Connection) {
  const totals = prepareSessionTotals(db);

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
      return playingStyle(totals.readRecords(sessionId));
    } catch (error) {
      console.warn(`[updateSessionStats] Parsed-data aggregation failed for session ${sessionId}:`, error);
      return { threeBetPct: 0, aggression: 0 };
    }
  }

  return {
    /** After hands came or changed. A session without hands keeps its figures: they are on their way. */
    updateSessionStats(sessionId: number, { skipVov = false } = {}) {
      if (!totals.hasHands(sessionId)) return;
      const { threeBetPct, aggression } = recordedStyle(sessionId);
      const classified = skipVov ? null : classifiedAggression(sessionId);
      writeTotals(sessionId, { threeBetPct, aggression: classified ?? aggression });
    },

    /** After hands went: at once what the columns tell, without reading the records. No hands left means zeros. */
    recountSession: (sessionId: number) => writeTotals(sessionId, { threeBetPct: null, aggression: null }),
  };
}

/** The hero's 3-bets of his chances, and how many of his actions after the flop were bets or raises, in percent. */
export function playingStyle(records: Iterable<{ raw_data: string }>) {
  let [chances, threeBets, actions, aggressive] = [0, 0, 0, 0];
  for (const { raw_data } of records) {
    const { info, actionScript = [] } = readRecord(raw_data);
    chances += Number(info?.isHero3BOpp === true);
    threeBets += Number(info?.isHero3B === true);
    for (const entry of actionScript) {
      if (entry.isNewStreet || entry.playerIndex !== info?.heroSeatIndex) continue;
      if (!['flop', 'turn', 'river'].includes(entry.street)) continue;
      actions++;
      aggressive += Number(['bet', 'raise'].includes(entry.action.type));
    }
  }
  return { threeBetPct: percentage(threeBets, chances), aggression: percentage(aggressive, actions) };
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
