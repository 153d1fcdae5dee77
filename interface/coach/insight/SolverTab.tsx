/*
 * Shows the figures for the coming decision: the ranges of others when somebody else acts,
 * otherwise the solver panel, which also serves when no decision is left and then has no header.
 */
import { SolverDecisionPanel, StreetHeader, useSolvedDecision } from '../../decisionPanel';
import { NodeReadView } from '../../reads';
import { type HandAnalysisRecord, useReplay } from '../../replay';
import { decisionTitle, useHandDecisions } from '../../study';
import { TurnOfOthers } from './TurnOfOthers';

/** The solver's figures for the decision that comes next, whoever makes it. */
export function SolverTab({ analysis }: { analysis: HandAnalysisRecord | null }) {
  const hand = useReplay(replay => replay.hand);
  const { decision } = useHandDecisions();
  // `node` switches between two views of the range: without it the panel shows its composition,
  // with it the breakdown. A node without positions gives neither.
  const { node, positions, combo, read, isHydrating } = useSolvedDecision();
  return (
    <div className="space-y-4">
      {decision && <StreetHeader street={decisionTitle(decision)} />}
      {decision && !decision.hero ? (
        <TurnOfOthers decision={decision} analysis={analysis} />
      ) : (
        <SolverDecisionPanel
          currentHand={hand}
          analysisData={analysis}
          isSolverHydrating={isHydrating}
          showRangeComposition={node === null}
          rangeBreakdown={
            node &&
            positions && <NodeReadView node={node} positions={positions} read={read} combo={combo} part="detail" />
          }
        />
      )}
    </div>
  );
}
