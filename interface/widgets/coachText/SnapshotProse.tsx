import { useMemo } from 'react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { GlossaryHit } from '../../../study/glossary/glossaryHits';
import { AnalysisSnapshotContext } from '../cards/AnalysisSnapshotContext';
import { BreakdownSectionList } from './BreakdownSectionList';
import { CoachMarkdown } from './CoachMarkdown';
import { linkedProseOf } from './linkedProse';

type SnapshotProseProps = {
  snapshot: DecisionSnapshot | null;
  glossaryHits?: readonly GlossaryHit[] | null;
};

/** The coach's comment on a decision. For another decision it needs a key of its own, so that its sections begin closed. */
export function SnapshotProse({ snapshot, glossaryHits = null }: SnapshotProseProps) {
  const prose = useMemo(() => linkedProseOf(snapshot, glossaryHits), [snapshot, glossaryHits]);
  if ('simple' in prose) {
    return (
      <AnalysisSnapshotContext value={snapshot}>
        <CoachMarkdown>{prose.simple}</CoachMarkdown>
      </AnalysisSnapshotContext>
    );
  }
  const hasSolver = Boolean(snapshot?.solver || snapshot?.solverRef);
  return (
    <AnalysisSnapshotContext value={snapshot}>
      {prose.opening && <CoachMarkdown>{prose.opening}</CoachMarkdown>}
      <BreakdownSectionList sections={prose.sections} expandFirst={hasSolver} />
      {prose.closing && (
        <section className="mt-3 border-line border-t pt-3">
          <h4 className="type-caption mb-1 text-text-2">Takeaway</h4>
          <CoachMarkdown>{prose.closing}</CoachMarkdown>
        </section>
      )}
    </AnalysisSnapshotContext>
  );
}
