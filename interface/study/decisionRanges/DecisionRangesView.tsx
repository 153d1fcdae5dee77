/*
 * Shows both ranges at the current decision of a replayed hand, read from the hand's own analysis
 * and not from a separate solve. The replay store gives the analysis, the timeline gives the
 * decision, and the two together lead to one snapshot, from which the ranges are read. Either a
 * message on why there are none or a pair of charts fills the body. The decisions without ranges
 * are passed to the timeline, so it can mark them before the player steps there.
 */
import { useMemo } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { Button, KeyCaps } from '../../pieces';
import { useReplay } from '../../replay';
import { readDecisionRanges } from '../../replay/analysis/decisionRanges';
import { ChartPair } from '../grids/ChartPair';
import { useSolverHydration } from '../hydration/useSolverHydration';
import { State } from '../SolveStateView';
import { HandTimeline } from '../timeline/HandTimeline';
import { decisionSentence, decisionTitle, useHandDecisions } from '../timeline/handDecision';
import { DecisionRangePanel } from './DecisionRangePanel';
import { missingRangesText, snapshotOf, unsolvedDecisions } from './decisionRanges.view';

/** Both ranges at the hero's decisions, for a drilled hand whose analysis holds them itself. */
export function DecisionRangesView({ onLeave }: { onLeave: () => void }) {
  useSolverHydration();
  const analysis = useReplay(replay => replay.analysisData);
  const { decisions, decision } = useHandDecisions();
  const unsolved = useMemo(() => unsolvedDecisions(analysis, decisions), [analysis, decisions]);
  const snapshot = snapshotOf(analysis, decision);
  const ranges = useMemo(() => readDecisionRanges(snapshot), [snapshot]);
  // The message goes by street and player before it looks at the status, so ranges that are ready
  // don't rule it out. The body therefore tests both `missing` and `isReady`.
  const missing = decision && missingRangesText(decision, ranges);
  const isReady = ranges.status === 'ready';
  // The stack is that of the player who acts. An amount that is missing, zero or not a number
  // fails `Number(bb) > 0` below and is left out. The rest are rounded to one decimal without a
  // trailing zero: 12.04 becomes "12.0" and then 12.
  const amounts = isReady
    ? [
        { label: 'pot', bb: ranges.pot },
        { label: 'stack', bb: snapshot?.solver?.stacks?.[ranges.actor.side] },
      ]
    : [];
  return (
    <div className="flex h-full flex-col px-4">
      <header className="flex shrink-0 flex-wrap items-center gap-x-6 gap-y-1 border-line border-b py-2">
        {decision && (
          <p className="type-small flex min-w-0 flex-1 items-baseline gap-x-4 whitespace-nowrap">
            <span className="text-text-2">{decisionTitle(decision)}</span>
            <b className="truncate">{decisionSentence(decision)}</b>
            {amounts.map(({ label, bb }) =>
              Number(bb) > 0 ? (
                <span key={label} className="text-text-2">
                  {label} <span className="font-study text-text">{Number(Number(bb).toFixed(1))}bb</span>
                </span>
              ) : null,
            )}
          </p>
        )}
        <HandTimeline unsolved={unsolved} />
      </header>
      <div className="min-h-0 flex-1 py-2">
        {missing && (
          <div className="grid h-full place-items-center overflow-y-auto">
            <State eyebrow={missing.eyebrow} title={missing.title}>
              {missing.text}
            </State>
          </div>
        )}
        {!missing && isReady && (
          <ChartPair>
            <DecisionRangePanel
              grid={ranges.actor}
              eyebrow={ranges.byHandType ? 'Strategy by hand type' : 'Strategy'}
            />
            <DecisionRangePanel grid={ranges.other} eyebrow="Arrival reach" />
          </ChartPair>
        )}
      </div>
      <footer className="shrink-0 pb-2">
        <Button look="quiet" title="Back to the table" onClick={onLeave} className="h-8! px-2!">
          <KeyCaps keys={[COMMANDS.ranges.toggle.keys[0]]} />
          Back to the table
        </Button>
      </footer>
    </div>
  );
}
