import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { EmptyState } from '../../pieces/EmptyState';
import { StateIllustration } from '../../pieces/StateIllustration';
import { type HandAnalysisRecord, useReplay } from '../../replay';
import { decisionTitle, OthersDecision, useHandDecisions } from '../../study';
import { SnapshotProse } from '../../widgets';
import { GradingPlaceholder } from '../cards/SolvingStateCard';

type InsightTabProps = { analysis: HandAnalysisRecord | null; stage: string | null };

/** What the coach says about the decision that comes next, whoever makes it. */
export function InsightTab({ analysis, stage }: InsightTabProps) {
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  const { decision } = useHandDecisions();
  const isUnderWay = useReplay(({ hand }) => hand?.analysis_status === 'analyzing');
  if (!analysis) {
    if (isUnderWay) return <GradingPlaceholder text="Studying this hand" />;
    return (
      <Nothing
        title="No analysis yet"
        text="Analyze this hand to unlock coach insights, solver data, and strategic breakdowns"
      />
    );
  }
  // A hand that ends with the player's question has no action of his there.
  const title = decision ? decisionTitle(decision) : snapshot && `Your decision · ${snapshot.street}`;
  return (
    <article key={decision?.index} className="transition-opacity duration-200 starting:opacity-0">
      {title && (
        <h3 className="type-caption mb-3 flex items-center gap-3 text-text-2 after:h-px after:flex-1 after:bg-line">
          {title}
        </h3>
      )}
      {decision && !decision.hero && !analysis.studyUnsupported ? (
        <OthersDecision decision={decision} />
      ) : (
        <OwnDecision snapshot={snapshot} analysis={analysis} stage={stage} />
      )}
    </article>
  );
}

type OwnDecisionProps = { snapshot: DecisionSnapshot | null; analysis: HandAnalysisRecord; stage: string | null };

function OwnDecision({ snapshot, analysis, stage }: OwnDecisionProps) {
  if (snapshot?.streetCommentLinked || snapshot?.streetComment) {
    return <SnapshotProse snapshot={snapshot} glossaryHits={analysis.glossaryHits} />;
  }
  if (stage === 'solving') return <GradingPlaceholder />;
  if (stage === 'narrating') return <GradingPlaceholder text="Putting this decision into words" />;
  if (analysis.studyUnsupported) {
    return <Nothing title="No solver data available" text={analysis.studyUnsupported.reason} />;
  }
  return (
    <Nothing title="No insight available" text="Navigate to a Hero decision point to see the editorial analysis" />
  );
}

const Nothing = ({ title, text }: { title: string; text?: string }) => (
  <EmptyState picture={<StateIllustration variant="unavailable" className="size-28" />} title={title} text={text} />
);
