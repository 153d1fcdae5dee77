import { roundTo } from '../figures/rounding';
import type { DecisionSnapshot, DecisionSolver } from './decisionSnapshot';

type Placed = { street?: string; snapshotInput?: { street?: string } | null };

/** "FLOP", or nothing where the analysis doesn't say. */
export const decisionStreetKey = (decision: Placed | null | undefined) =>
  (decision?.street || decision?.snapshotInput?.street || '').toUpperCase();

/** Whether the hero answers a bet, and has none of his own to make. */
export const isFacingBet = (decision: { snapshotInput?: DecisionSnapshot['snapshotInput'] } | null | undefined) =>
  Boolean(decision?.snapshotInput?.potOdds?.isFacingBet) ||
  decision?.snapshotInput?.decisionContext?.decision_type === 'call_fold_decision';

/**
 * What the hero's hand wins, in percent. Null where nobody has worked it out. A study rounds to tenths, so 0.4 is a hand that
 * hardly ever wins. Some older analyses tell a fraction: 0.62.
 */
export function snapshotEquityPercent(snapshot: DecisionSnapshot | null | undefined): number | null {
  const equity = snapshot?.solver?.handFeatures?.equityVsRange;
  if (equity === null || equity === undefined) return null; // 0 is known: a hand that never wins
  return equity > 1 || equity === roundTo(equity, 1) ? equity : equity * 100;
}

/** Whether the solver says what to play, for the hand or for the range. */
export function hasStrategy(solver: DecisionSolver | null | undefined): boolean {
  const { optimalStrategy, comboStrategy } = solver ?? {};
  return Boolean(
    optimalStrategy?.recommendedAction ||
      optimalStrategy?.actionFrequencies?.length ||
      comboStrategy?.recommendedAction ||
      comboStrategy?.topActions?.length,
  );
}
