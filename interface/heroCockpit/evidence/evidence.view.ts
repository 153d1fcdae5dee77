/*
 * Picks from a decision what each evidence card needs, and tells from the same result whether
 * there is any card to show, so the button for the solver and the cards follow one set of rules.
 */
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { equityOf } from '../../decisionPanel';
import { streetOfDecision } from '../cockpitDecision';

/** What the solver knows of a decision, card by card. Null where there is nothing to show. */
export function evidenceOf(decision: DecisionSnapshot) {
  const { solver, solverTags, exploitations, snapshotInput } = decision;
  const [hero, villain] = [solver?.heroRange?.categories, solver?.villainRange?.categories];
  const hasOutlook = streetOfDecision(decision) !== 'river' && solver?.handFeatures?.nextStreetAnalysis;
  // More than 5, not 5 itself: 5 gives no card, 5.1 does, and a missing figure counts as 0.
  const isBlocking = (solver?.blockerImpact?.combosBlockedPct ?? 0) > 5;
  return {
    mix: filled(solver?.comboStrategy?.topActions),
    equity: equityOf(decision),
    composition: hero && villain ? { hero, villain } : null,
    tags: filled(solverTags),
    exploitations: filled(exploitations),
    runout: hasOutlook ? { solver, board: solver?.board ?? snapshotInput?.board } : null,
    blockers: isBlocking ? solver?.blockerImpact : null,
  };
}

/**
 * Turns an empty or missing list into null and copies a filled one, so that the caller doesn't
 * hold the decision's own array.
 */
const filled = <Item>(list: readonly Item[] | null | undefined) =>
  Array.isArray(list) && list.length > 0 ? [...(list as Item[])] : null;

export const hasSolverContent = (decision: DecisionSnapshot) =>
  Object.values(evidenceOf(decision)).some(card => card !== null);
