/*
 * Marks a solver term in the coach's text and opens the analysis card for its type. The card gets
 * its snapshot from the surrounding context, so a link has to carry no more than the type.
 */
import { type ReactNode, useContext } from 'react';
import { AnalysisSnapshotContext } from '../cards/AnalysisSnapshotContext';
import { ANALYSIS_CARDS } from '../cards/analysisTypes';
import { ExplainedTerm } from './ExplainedTerm';

const MARK = 'decoration-accent/70 hover:decoration-accent';

/** A word that shows what it means for the decision that is explained. */
export function SolverTermHoverCard({ type, children }: { type: string; children: ReactNode }) {
  const snapshot = useContext(AnalysisSnapshotContext);
  const card = ANALYSIS_CARDS.get(type);
  // A type without a card keeps the underline, but gets no button role or pointer cursor.
  if (!card) return <span className={`underline underline-offset-3 ${MARK}`}>{children}</span>;
  const { Card, width, opens } = card;
  return (
    <ExplainedTerm
      placement={opens === 'above' ? 'top' : 'bottom'}
      closeAfterMs={200}
      className={`p-4 ${width}`}
      mark={`cursor-pointer ${MARK}`}
      content={<Card snapshot={snapshot} />}
    >
      {children}
    </ExplainedTerm>
  );
}
