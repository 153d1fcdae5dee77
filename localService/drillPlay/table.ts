/*
 * Builds what the page shows of a session from its stored hands. The latest hand that has left the
 * waiting ones fills the live part, while the stored results are split by status into pending,
 * graded and failed lists. Nothing is stored here, so each call derives the table anew.
 */
import type { DrillPlayTable } from '../../bridge/service';
import { playDrilled } from '../../drills/drilledHand';
import { betConstraintsOf, liveHandOf } from '../../drills/liveHand';
import type { StoredDrillHand, StoredDrillSession } from './drillPlayStorage';
import { pendingIdOf, TABLE_ID } from './handStudies';

/** The one table of a session, with everything that was played there. */
export function tableOf(session: StoredDrillSession, hands: readonly StoredDrillHand[]): DrillPlayTable {
  // Hands dealt ahead are passed over, so their cards don't show up as the live hand. This relies
  // on the hands coming in the order of play.
  const current = hands.findLast(({ status }) => status !== 'waiting') ?? null;
  const resultsOf = (...statuses: StoredDrillHand['status'][]) =>
    hands.flatMap(({ status, result }) => (result && statuses.includes(status) ? result : []));
  const [pending, graded] = [resultsOf('over'), resultsOf('graded', 'studied')];
  // Grading may finish in another order than play. The sort works on a new array, so the caller's
  // hands keep their order.
  graded.sort((a, b) => a.completedAt! - b.completedAt!);
  return {
    tableId: TABLE_ID,
    liveHand: current && liveHandOf(current.id, current.hand),
    betConstraints: current ? betConstraintsOf(playDrilled(current.hand)) : { minBet: 1, minRaise: 2, maxBet: 100 },
    terminal: current && terminalOf(current),
    handsPendingIds: pending.map(({ handId }) => pendingIdOf(handId)),
    pendingAnalysisQueue: pending.map(({ handId, heroCards, board, conceptId, evDeltaBB, terminatedAt }) => ({
      pendingAnalysisId: pendingIdOf(handId),
      heroCards,
      board,
      conceptId,
      terminatedAt,
      heroEvRealizedBB: evDeltaBB,
    })),
    recentAnalyses: graded.map(({ terminatedAt: _, ...analysis }) => analysis),
    handsCompletedIds: graded.map(({ handId }) => handId),
    handsCompletedCount: graded.length,
    handsFailedIds: resultsOf('failed').map(({ handId }) => handId),
    startedAt: session.startedAtMs,
    endedAt: session.endedAtMs,
  };
}

/** Null while the hand is played. */
export function terminalOf({ id, status, hand, result }: StoredDrillHand): DrillPlayTable['terminal'] {
  // An end alone isn't enough: the result is stored when the hand is finished, and its figure is
  // needed below. A failed hand keeps its terminal, but no longer counts as pending.
  const { end } = playDrilled(hand);
  if (!end || !result) return null;
  return {
    analysisPending: status === 'over',
    pendingAnalysisId: pendingIdOf(id),
    terminalReason: end,
    result: { heroEvRealizedBB: result.evDeltaBB! },
  };
}
