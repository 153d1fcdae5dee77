import type { ReactNode } from 'react';
import { capitalized } from '../../../words/forms';
import { EmptyState } from '../../pieces/EmptyState';
import { StateIllustration } from '../../pieces/StateIllustration';
import { type HandAnalysisRecord, useReplay } from '../../replay';
import { decisionTitle, OthersDecision, useHandDecisions } from '../../study';
import { SnapshotProse } from '../../widgets';
import { GradingPlaceholder } from '../cards/SolvingStateCard';

/** What the coach says about the decision in view. */
export function InsightTab({ analysis, stage }: { analysis: HandAnalysisRecord | null; stage: string | null }) {
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  const { decision } = useHandDecisions();
  if (!analysis) {
    return (
      <Nothing
        title="No analysis yet"
        text="Analyze this hand to unlock coach insights, solver data, and strategic breakdowns"
      />
    );
  }
  if (decision && !decision.hero && !snapshot) {
    return (
      <Insight key={decision.index} title={decisionTitle(decision)}>
        <OthersDecision decision={decision} />
      </Insight>
    );
  }
  const comment = snapshot?.streetCommentLinked || snapshot?.streetComment;
  if (!comment) {
    if (stage === 'solving') return <GradingPlaceholder />;
    if (stage === 'narrating') return <GradingPlaceholder text="Putting this decision into words" />;
    if (analysis.studyUnsupported) {
      return <Nothing title="No solver data available" text={analysis.studyUnsupported.reason} />;
    }
    return (
      <Nothing title="No insight available" text="Navigate to a Hero decision point to see the editorial analysis" />
    );
  }
  return (
    <Insight
      key={decision?.index}
      title={decision?.hero ? decisionTitle(decision) : `Your decision · ${capitalized(snapshot.street ?? '')}`}
    >
      <SnapshotProse snapshot={snapshot} glossaryHits={analysis.glossaryHits} />
    </Insight>
  );
}

/** What is said belongs to the decision that it names, and goes with it. */
const Insight = ({ title, children }: { title: string; children: ReactNode }) => (
  <article className="transition-opacity duration-200 starting:opacity-0">
    <h3 className="type-caption mb-3 flex items-center gap-3 text-text-2 after:h-px after:flex-1 after:bg-line">
      {title}
    </h3>
    {children}
  </article>
);

const Nothing = ({ title, text }: { title: string; text?: string }) => (
  <EmptyState picture={<StateIllustration variant="unavailable" className="size-28" />} title={title} text={text} />
);
