/*
 * Chooses what is said at the present step of the replay. Without an analysis a placeholder tells
 * why. At the hero's decision, or when there is none, the solver panel is drawn, with a narration
 * if the spot is covered. At anyone else's decision, their ranges or the reason for having no
 * solve take its place.
 */
import { unknownReason } from '../../../study/noGrade';
import { SolverDataPanel, StreetHeader, useSolvedDecision } from '../../decisionPanel';
import { EmptyState } from '../../pieces/EmptyState';
import { StateIllustration } from '../../pieces/StateIllustration';
import { DecisionNarration, GradingPlaceholder } from '../../reads';
import { type HandAnalysisRecord, isStudyAnalysis, isWatched, useReplay } from '../../replay';
import { decisionTitle, useHandDecisions } from '../../study';
import { TurnOfOthers } from './TurnOfOthers';

type InsightTabProps = {
  analysis: HandAnalysisRecord | null;
  stage: string | null;
  onSwitchTab: (tab: 'numbers') => void;
};

/** What the coach says about the decision that comes next, whoever makes it. */
export function InsightTab({ analysis, stage, onSwitchTab }: InsightTabProps) {
  const hand = useReplay(replay => replay.hand);
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  const { decision } = useHandDecisions();
  const solved = useSolvedDecision();
  if (!analysis) {
    if (hand?.analysis_status === 'analyzing') return <GradingPlaceholder text="Studying this hand" />;
    if (isWatched(hand)) return <Nothing title="Only watched" text="You have no decision in this hand" />;
    return (
      <Nothing
        title="No analysis yet"
        text="Analyze this hand to unlock coach insights, solver data, and strategic breakdowns"
      />
    );
  }
  // Null is caught here as well, so below this block a decision exists and belongs to somebody
  // else.
  if (decision === null || decision.hero) {
    const isSaid = Boolean(snapshot?.streetCommentLinked || snapshot?.streetComment);
    const isPreflop = snapshot?.street?.toUpperCase() === 'PREFLOP';
    // A missing solver reference tells nothing while solving still runs, nor before the flop, so
    // both are excluded before an ungraded spot counts as outside the solve.
    const hasLeftSolve = !isPreflop && stage !== 'solving' && Boolean(snapshot?.ungraded) && !snapshot?.solverRef;
    // Of what the solve doesn't know, the panel says why.
    const isUnknown = hasLeftSolve || unknownReason(snapshot?.noGrade) !== null;
    // All three must hold. An ungraded turn without a solver reference, once solving is over, gets
    // null for `renderRead` instead of a narration.
    const isRead = isStudyAnalysis(analysis) && !analysis.studyUnsupported && !isUnknown;
    return (
      <SolverDataPanel
        currentHand={hand}
        analysisData={analysis}
        isSolverHydrating={solved.isHydrating}
        onSwitchTab={onSwitchTab}
        renderRead={
          isRead
            ? prose => (
                <DecisionNarration
                  solved={solved}
                  stage={stage}
                  comment={isSaid ? prose : null}
                  isPreflop={isPreflop}
                />
              )
            : null
        }
      />
    );
  }
  // The key mounts a new article for each decision, so the fade-in plays again.
  return (
    <article key={decision.index} className="space-y-4 transition-opacity duration-200 starting:opacity-0">
      <StreetHeader street={decisionTitle(decision)} />
      {analysis.studyUnsupported ? (
        <Nothing title="No solver data available" text={analysis.studyUnsupported.reason} />
      ) : (
        <TurnOfOthers decision={decision} analysis={analysis} />
      )}
    </article>
  );
}

const Nothing = ({ title, text }: { title: string; text?: string }) => (
  <EmptyState picture={<StateIllustration variant="unavailable" className="size-28" />} title={title} text={text} />
);
