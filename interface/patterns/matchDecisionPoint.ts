import type { HandAnalysisRecord } from '../replay';
import { actionVerbOf } from './actionWords';
import { keyOf, type LeakPatternExample } from './leakPattern';

type DecisionPoint = NonNullable<HandAnalysisRecord['decisionPointIndices']>[number];

export type MatchedDecision = {
  actionIndex: number;
  snapshotIndex: number;
  /** What the example and the decision have in common. The hand may have been analysed again since the pattern was found. */
  matchedBy: 'snapshotIndex' | 'street+action' | 'street';
};

/** The decision of an analysed hand that an example of a pattern means. */
export function matchDecisionPoint(
  analysis: HandAnalysisRecord | null | undefined,
  example: LeakPatternExample | null | undefined,
): MatchedDecision | null {
  const { decisionPointIndices: points, snapshots } = analysis ?? {};
  if (!example || !points?.length) return null;
  const { snapshotIndex, actual } = example;
  const named = typeof snapshotIndex === 'number' && points.find(point => point.snapshotIndex === snapshotIndex);
  if (named && typeof named.actionIndex === 'number') return matchOf(named, 'snapshotIndex');

  const onStreet = points.filter(({ street }) => keyOf(street ?? '') === keyOf(example.street ?? ''));
  const verb = actionVerbOf(actual);
  const alike =
    verb &&
    onStreet.find(point => {
      const snapshot = snapshots?.[point.snapshotIndex];
      return actionVerbOf(snapshot?.heroAction || snapshot?.snapshotInput?.heroAction) === verb;
    });
  return alike ? matchOf(alike, 'street+action') : matchOf(onStreet[0], 'street');
}

const matchOf = (point: DecisionPoint | undefined, matchedBy: MatchedDecision['matchedBy']): MatchedDecision | null =>
  typeof point?.actionIndex === 'number'
    ? { actionIndex: point.actionIndex, snapshotIndex: point.snapshotIndex, matchedBy }
    : null;
