import type { Card } from '../../poker/cards';
import type { SolveSide } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';
import type { HandRefs } from '../../reads/wholeRange/handRefs';

/** The hands that a claim made elsewhere is about. The grids light them up. */
export type EvidenceHighlight = {
  /** Whose hands. */
  actor: SolveSide;
  nodeIndex: number;
  board: Card[];
  handClasses: string[];
  /** The other side's part in it. */
  also?: { actor: SolveSide; handClasses: string[] } | null;
  /** Combos that the actor's line has filtered away. */
  ghostCombos?: string[] | null;
  /** "his bluffs" */
  label?: string;
  color?: string;
  /** The action whose answer the claim is about. */
  responseAction?: string | null;
};

/** A node of a solve, and the cards that tell it from the one with the same number on another street. */
export type HighlightPlace = Pick<EvidenceHighlight, 'nodeIndex' | 'board'>;

const classesOf = (combos: readonly string[]) => [...new Set(combos.map(handClassOfCombo))];

export const highlightOf = ({ combos, also, ...refs }: HandRefs, place: HighlightPlace): EvidenceHighlight => ({
  ...refs,
  ...place,
  handClasses: classesOf(combos),
  also: also && { actor: also.actor, handClasses: classesOf(also.combos) },
});

/** Whether both light the same. */
export const isSameHighlight = (a: EvidenceHighlight | null | undefined, b: EvidenceHighlight) =>
  Boolean(a) && JSON.stringify(a) === JSON.stringify(b);

export function highlightClassesFor(highlight: EvidenceHighlight | null, side: SolveSide): ReadonlySet<string> {
  if (highlight?.actor === side) return new Set(highlight.handClasses);
  return new Set(highlight?.also?.actor === side ? highlight.also.handClasses : []);
}

export const ghostClassesFor = (highlight: EvidenceHighlight | null, side: SolveSide): ReadonlySet<string> =>
  new Set(highlight?.actor === side ? highlight.ghostCombos?.map(handClassOfCombo) : []);

export const isSameBoard = (a: readonly Card[], b: readonly Card[]) =>
  a.length === b.length && a.every((card, i) => card === b[i]);
