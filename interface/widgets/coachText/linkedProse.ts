import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { GlossaryHit } from '../../../study/glossary/glossaryHits';
import { linkGlossaryTerms } from './linkGlossaryTerms';
import { linkSolverPhrases } from './solverPhrases';
import { type CoachBreakdown, splitCoachBreakdown } from './splitCoachBreakdown';

/** The coach's comment on a decision with its terms linked: cut into its parts, or whole when it has none. */
type LinkedProse = { simple: string } | CoachBreakdown;

export function linkedProseOf(
  snapshot: DecisionSnapshot | null | undefined,
  hits?: readonly GlossaryHit[] | null,
): LinkedProse {
  const { streetCommentLinked, streetComment } = snapshot ?? {};
  const text = (typeof streetCommentLinked === 'string' && streetCommentLinked) || streetComment || '';
  const link = createLinker(snapshot, hits);
  const parts = splitCoachBreakdown(text);
  if (!parts) return { simple: link(text) };
  return {
    opening: link(parts.opening),
    sections: parts.sections.map(section => ({ ...section, content: link(section.content) })),
    closing: link(parts.closing),
  };
}

/** Links one piece after the other. What the solver can show is linked once in all of them. */
function createLinker(snapshot: DecisionSnapshot | null | undefined, hits?: readonly GlossaryHit[] | null) {
  let usedTypes: ReadonlySet<string> = new Set();
  return (piece: string) => {
    if (!snapshot) return piece;
    const { text, linkedTerms, newUsedTypes } = linkSolverPhrases(piece, snapshot, usedTypes);
    usedTypes = newUsedTypes;
    return linkGlossaryTerms(text, snapshot.glossaryHits ?? hits, linkedTerms);
  };
}

const LONGEST_PREVIEW = 90;

/** The first sentence of a closed section, without its marks. */
export function sectionPreview(content: string): string {
  const plain = content
    .replace(/\*\*(.+?)\*\*/g, '$1')
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/<[^>]+>/g, '')
    .replace(/[*_~`#]/g, '')
    .trim();
  const end = plain.search(/[.!?]\s/);
  const first = end === -1 ? plain : plain.slice(0, end);
  return first.length > LONGEST_PREVIEW ? `${first.slice(0, LONGEST_PREVIEW - 3)}…` : first;
}
