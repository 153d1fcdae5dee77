/*
 * Links a decision on the timeline to the snapshot the analysis keeps for it, and puts the lack of
 * ranges into words. The set of unsolved decisions and the view both go through the same lookup,
 * so they agree on what is missing.
 */
import type { HandAnalysisRecord, HandDecision } from '../../replay';
import { type DecisionRanges, readDecisionRanges } from '../../replay/analysis/decisionRanges';
import { getSnapshotAt } from '../../replay/hand/handAnalysis';

/** What the analysis has of a decision of the hero. */
export function snapshotOf(analysis: HandAnalysisRecord | null, decision: HandDecision | null) {
  // An entry belongs to a decision when its `actionIndex` equals the decision's `index`. For an
  // opponent's decision the search isn't made at all, and the result is null.
  const point =
    decision?.hero && analysis?.decisionPointIndices?.find(({ actionIndex }) => actionIndex === decision.index);
  return point ? getSnapshotAt(analysis?.snapshots, point.snapshotIndex) : null;
}

/** The places in the script of the hero's decisions without ranges. */
export const unsolvedDecisions = (analysis: HandAnalysisRecord | null, decisions: readonly HandDecision[]) =>
  new Set(
    decisions
      .filter(decision => decision.hero && decision.street !== 'preflop')
      .filter(decision => readDecisionRanges(snapshotOf(analysis, decision)).status === 'missing')
      .map(({ index }) => index),
  );

type Message = { eyebrow?: string; title: string; text?: string };

/** Why there are no ranges to show at a decision. Null where there are. */
export function missingRangesText(decision: HandDecision, { status }: DecisionRanges): Message | null {
  // Street and player come before the status, because preflop and the opponent's decisions have
  // reasons of their own, which "No solver data" would hide.
  const { street, hero, seat } = decision;
  if (street === 'preflop') {
    return {
      eyebrow: 'Preflop',
      title: 'Preflop is read from the chart, not from a solve.',
      text: 'The Preflop ranges panel in the Coach column has the charts. Step forward to the flop to read the ranges this hand was solved with.',
    };
  }
  if (!hero) {
    return {
      eyebrow: `${seat || 'Villain'} decision`,
      title: 'This hand keeps its ranges at your decisions.',
      text: 'Step to one of yours, the filled dots on the timeline, to read both ranges there.',
    };
  }
  if (status === 'ready') return null;
  if (status === 'loading') return { title: 'Reading the ranges' };
  return {
    eyebrow: street,
    title: `No solver data for this ${street} decision.`,
    text: 'The hand left the solved line here, so there are no ranges to show. Step to another decision to check.',
  };
}
