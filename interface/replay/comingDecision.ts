import type { HandAnalysisRecord } from './hand/handAnalysis';
import { findDecisionAt, getHandDecisions, type HandDecision } from './hand/handDecisions';
import type { ReplayState } from './replayState';

type DecisionPoint = NonNullable<HandAnalysisRecord['decisionPointIndices']>[number];
type Position = Pick<ReplayState, 'hand' | 'analysisData' | 'currentActionIndex'>;

/** What table, price, coach and ranges speak of together. */
export type ComingDecision = {
  /** Null where the hand ends with the hero's question, and without a hand. */
  decision: HandDecision | null;
  /** The hero's analysed decision whose solve it belongs to. */
  snapshotIndex: number;
  /** That decision itself comes next, and not somebody else's on the same street. */
  isAnalyzed: boolean;
};

export function comingDecision({ hand, analysisData, currentActionIndex }: Position): ComingDecision {
  const points = analysisData?.decisionPointIndices ?? [];
  const decisions = hand ? getHandDecisions(hand) : [];
  const decision = decisions[findDecisionAt(decisions, currentActionIndex)] ?? null;
  const question = questionOf({ hand, analysisData });
  const isOver = currentActionIndex >= (decisions.at(-1)?.index ?? -1);
  if (question && isOver) return { decision: null, snapshotIndex: question.snapshotIndex, isAnalyzed: true };

  const own = points.find(({ actionIndex }) => actionIndex === decision?.index);
  const { snapshotIndex = 0 } = own ?? nearestPoint(points, decision) ?? {};
  return { decision, snapshotIndex, isAnalyzed: own !== undefined };
}

/** The open decision with which a hand ends that was told for an answer. It has no action in the script. */
export const questionOf = ({ hand, analysisData }: Omit<Position, 'currentActionIndex'>) =>
  analysisData?.decisionPointIndices?.find(({ actionIndex }) => actionIndex >= (hand?.actionScript?.length ?? 0));

/** The hero's decision on the street of another player's, the next one first. */
function nearestPoint(points: DecisionPoint[], decision: HandDecision | null): DecisionPoint | undefined {
  if (!decision) return points[0];
  const onStreet = points.filter(({ street }) => street?.toLowerCase() === decision.street);
  const isLater = ({ actionIndex }: DecisionPoint) => actionIndex > decision.index;
  return onStreet.find(isLater) ?? onStreet.at(-1) ?? points.find(isLater) ?? points.at(-1);
}
