/*
 * Puts together the read of a solved decision and the coach's comment, each of which can arrive
 * before the other. `stage` says how far things are, and from it come the prose, which may be a
 * placeholder, and a note that is used only when there is no prose. With a node and positions the
 * full read surrounds them, and otherwise they stand in a pending card or alone. All but the
 * grading placeholder sits in `HeightTransition`, so a late arrival moves the page smoothly.
 */
import type { ReactNode } from 'react';
import { solverPreferenceLine } from '../../../reads/snapshot/solverPreferenceLine';
import type { SolvedDecision } from '../../decisionPanel';
import { useReplayStore } from '../../replay';
import { useStudy, useStudyStore } from '../../solves';
import { PendingReadCard } from '../hand/ReadWordCard';
import { NodeReadView } from '../node/NodeReadView';
import {
  CoachCommentUnavailable,
  CommentWritingPlaceholder,
  GradingPlaceholder,
  HeightTransition,
} from './CommentStates';
import { useNarrationSync } from './useNarrationSync';

type DecisionNarrationProps = {
  solved: SolvedDecision;
  stage: string | null;
  /** The coach's words. Null where he has none. */
  comment: ReactNode;
  /**
   * Keeps the pending card away before the flop, where prose or note then stands alone even while
   * the study loads.
   */
  isPreflop: boolean;
};

/** The read of the player's decision around the coach's words about it, however far both are. */
export function DecisionNarration({ solved, stage, comment, isPreflop }: DecisionNarrationProps) {
  const replay = useReplayStore();
  const study = useStudyStore();
  const isLoading = useStudy(({ status }) => status === 'loading' || status === 'idle');
  // Called before the early return for 'solving', as React needs its hooks in a steady order.
  const { retry, retrying } = useNarrationSync(stage === 'unavailable');
  const { node, positions, combo, read } = solved;
  if (stage === 'solving') return <GradingPlaceholder />;

  // A comment wins over the stage. `undefined` and not null marks the lack of prose, and the
  // checks below rely on that.
  const prose = comment ?? (stage === 'narrating' ? <CommentWritingPlaceholder /> : undefined);
  const preference = prose === undefined && solverPreferenceLine(read.tagBlock, combo !== null);
  // May come out as false or another empty value, which is why it is passed on as `note ||
  // undefined`.
  const note = (preference || stage === 'unavailable') && prose === undefined && (
    <div className="space-y-2">
      {preference && <p className="type-small text-text-2">{preference}</p>}
      {stage === 'unavailable' && <CoachCommentUnavailable onRetry={retry} retrying={retrying} />}
    </div>
  );
  // Clears the chosen combo before switching the view, so the range opens as a whole and not on
  // one hand.
  const openRange = () => {
    study.getState().setCombo(null);
    replay.getState().setViewMode('range', 'read_link');
  };
  return (
    <HeightTransition>
      {node && positions ? (
        <NodeReadView
          node={node}
          positions={positions}
          read={read}
          combo={combo}
          prose={prose}
          note={note || undefined}
          onOpenRange={openRange}
        />
      ) : isLoading && !isPreflop ? (
        <PendingReadCard prose={prose ?? note} />
      ) : (
        (prose ?? note)
      )}
    </HeightTransition>
  );
}
