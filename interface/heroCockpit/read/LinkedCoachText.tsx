import { useMemo } from 'react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { GlossaryHit } from '../../../study/glossary/glossaryHits';
import { useReplay } from '../../replay';
import { CoachMarkdown, linkGlossaryTerms, linkSolverPhrases } from '../../widgets';

/** One piece of the coach's words, with what the solver found out and the terms of poker to point at. */
export function LinkedCoachText({ text, decision }: { text: string; decision: DecisionSnapshot }) {
  const hits = useReplay(({ analysisData }) => analysisData?.glossaryHits) as GlossaryHit[] | undefined;
  const linked = useMemo(() => {
    const solver = linkSolverPhrases(text, decision);
    return linkGlossaryTerms(solver.text, decision.glossaryHits ?? hits, solver.linkedTerms);
  }, [text, decision, hits]);
  return <CoachMarkdown>{linked}</CoachMarkdown>;
}
