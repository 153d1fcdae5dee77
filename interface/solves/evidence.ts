import type { Card } from '../../poker/cards';
import type { SolveSide } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';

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

export function highlightClassesFor(highlight: EvidenceHighlight | null, side: SolveSide): ReadonlySet<string> {
  if (highlight?.actor === side) return new Set(highlight.handClasses);
  return new Set(highlight?.also?.actor === side ? highlight.also.handClasses : []);
}

export const ghostClassesFor = (highlight: EvidenceHighlight | null, side: SolveSide): ReadonlySet<string> =>
  new Set(highlight?.actor === side ? highlight.ghostCombos?.map(handClassOfCombo) : []);

export const isSameBoard = (a: readonly Card[], b: readonly Card[]) =>
  a.length === b.length && a.every((card, i) => card === b[i]);
