import type { SolveSide } from '../../poker/solverNode';

/** The hands that a claim is about, for whoever can show them. */
export type HandRefs = {
  /** Whose hands. */
  actor: SolveSide;
  combos: string[];
  color: string;
  /** "his draws" */
  label: string;
  /** The action that these hands answer. */
  responseAction?: string;
  /** The other side's part in it. */
  also?: { actor: SolveSide; combos: string[] };
  /** Hands that the line has filtered away. */
  ghostCombos?: string[];
};

/** Null for no hands. */
export const refsOf = (refs: HandRefs): HandRefs | null => (refs.combos.length > 0 ? refs : null);
