import type { SessionPerformanceRow } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';

/** What was won up to and with a session, and in it alone: as a whole, without showdown and at showdown. */
export type PerformancePoint = {
  sessionIndex: number;
  sessionId: number;
  cumulativeGreenLine: number;
  cumulativeRedLine: number;
  cumulativeBlueLine: number;
  sessionGreenLine: number;
  sessionRedLine: number;
  sessionBlueLine: number;
  handCount: number;
  showdownCount: number;
};

/** Adds the sessions up in the order given, so the oldest stands first. */
export function buildPerformanceSeries(sessions: SessionPerformanceRow[]): PerformancePoint[] {
  let [green, red, blue] = [0, 0, 0];
  return sessions.map((session, sessionIndex) => {
    const sessionGreenLine = session.hero_win_loss_bb || 0;
    const sessionRedLine = session.red_line_bb || 0;
    const sessionBlueLine = sessionGreenLine - sessionRedLine;
    green += sessionGreenLine;
    red += sessionRedLine;
    blue += sessionBlueLine;
    return {
      sessionIndex,
      sessionId: session.id,
      cumulativeGreenLine: green,
      cumulativeRedLine: red,
      cumulativeBlueLine: blue,
      sessionGreenLine,
      sessionRedLine,
      sessionBlueLine,
      handCount: session.hand_count || 0,
      showdownCount: session.showdown_count || 0,
    };
  });
}

export function summarizePerformance(points: PerformancePoint[]) {
  const last = points.at(-1);
  return {
    totalWinnings: last?.cumulativeGreenLine ?? 0,
    totalNonShowdownWinnings: last?.cumulativeRedLine ?? 0,
    showdownHandCount: sumOf(points, point => point.showdownCount),
    totalHandCount: sumOf(points, point => point.handCount),
    sessionCount: points.length,
  };
}
