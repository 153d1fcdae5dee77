/*
 * Draws a decision's comment from its snapshot. The hook has the text linked and cut up, then
 * returns either one simple piece or a lede with the rest. The component sets these in order
 * inside a context, from which the cards behind solver terms read the same snapshot; the hook
 * itself provides no such context.
 */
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
  const { simpleProse, structuredLede, structuredRest } = useSnapshotProse(snapshot, glossaryHits);
  return (
    <AnalysisSnapshotContext value={snapshot}>
      {simpleProse}
      {structuredLede}
      {structuredRest}
    </AnalysisSnapshotContext>
  );
}

/** The same in pieces, for who puts something between them. Those without a text are null. */
export function useSnapshotProse(
  snapshot: DecisionSnapshot | null,
  glossaryHits: readonly GlossaryHit[] | null | undefined,
) {
  // Linking searches the whole text many times, so it is done again only for another snapshot or
  // hits array. A fresh array on each render would undo that.
  const prose = useMemo(() => linkedProseOf(snapshot, glossaryHits), [snapshot, glossaryHits]);
  if ('simple' in prose) {
    // Without a snapshot the text is empty, and null keeps an empty block off the page.
    const simpleProse = prose.simple ? <CoachMarkdown>{prose.simple}</CoachMarkdown> : null;
    return { simpleProse, structuredLede: null, structuredRest: null };
  }
  // A reference to a solver result counts as much as the result itself.
  const hasSolver = Boolean(snapshot?.solver || snapshot?.solverRef);
  return {
    simpleProse: null,
    structuredLede: prose.opening ? <CoachMarkdown>{prose.opening}</CoachMarkdown> : null,
    structuredRest: (
      <>
        <BreakdownSectionList sections={prose.sections} expandFirst={hasSolver} />
        {prose.closing && (
          <section className="mt-3 border-line border-t pt-3">
            <h4 className="type-caption mb-1 text-text-2">Takeaway</h4>
            <CoachMarkdown>{prose.closing}</CoachMarkdown>
          </section>
        )}
      </>
    ),
  };
}
