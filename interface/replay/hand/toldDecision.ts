import type { ReplayHand } from './replayHand';

/** The place of the decision that the headline is about: what cost the most. Null for a hand without a mistake. */
export function toldDecisionOf({ analysis }: Pick<ReplayHand, 'analysis'>): number | null {
  const { mistakes = [], inaccuracies = [], decisionPointIndices = [] } = analysis ?? {};
  const [worst] = [...mistakes, ...inaccuracies].sort((a, b) => Number(b.evLoss ?? 0) - Number(a.evLoss ?? 0));
  return decisionPointIndices.find(point => point.snapshotIndex === worst?.snapshotIndex)?.actionIndex ?? null;
}
