import { AnimatePresence, motion } from 'motion/react';
import { EmptyState } from '../../pieces/EmptyState';
import { StateIllustration } from '../../pieces/StateIllustration';
import { type HandAnalysisRecord, useReplay } from '../../replay';
import { SnapshotProse } from '../../widgets';
import { GradingPlaceholder } from '../cards/SolvingStateCard';

/** What the coach says about the decision in view. */
export function InsightTab({ analysis, stage }: { analysis: HandAnalysisRecord | null; stage: string | null }) {
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  const place = useReplay(replay => replay.getCurrentSnapshotIndex());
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
    <AnimatePresence mode="wait" initial={false}>
      <motion.article
        key={place}
        initial={{ opacity: 0 }}
        animate={{ opacity: 1 }}
        exit={{ opacity: 0, y: -6 }}
        transition={{ duration: 0.2 }}
      >
        <h3 className="type-caption mb-3 flex items-center gap-3 text-text-2 after:h-px after:flex-1 after:bg-line">
          {snapshot.street}
        </h3>
        <SnapshotProse snapshot={snapshot} glossaryHits={analysis.glossaryHits} />
      </motion.article>
    </AnimatePresence>
  );
}

const Nothing = ({ title, text }: { title: string; text?: string }) => (
  <EmptyState picture={<StateIllustration variant="unavailable" className="size-28" />} title={title} text={text} />
);
