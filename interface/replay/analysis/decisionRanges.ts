/*
 * Turns a decision snapshot into two grids of starting hands, one for the player to act and one
 * for his opponent, or into a status that tells why there are none. The checks run from the
 * snapshot to the street, the solve and its ranges, and the first that fails decides. Grids that
 * come with the solve are preferred to ones worked out from its categories.
 */
import type { DecisionRange, DecisionSnapshot, DecisionSolver } from '../../../study/decisionSnapshot';
import { unknownReason } from '../../../study/noGrade';
import type { ClassGrid } from '../../../study/rangeGrid';
import { plainActionLabel, rangeCategoriesToClasses } from './categoryRange';

export type DecisionRanges =
  | { status: 'missing' | 'preflop' | 'loading'; street: string | null }
  | {
      status: 'ready';
      street: string | null;
      board: string[];
      /** In big blinds. */
      pot: number | null;
      /** The grids are worked out from groups of hands, so they are only near the truth. */
      byHandType: boolean;
      actor: SideGrid;
      other: SideGrid;
    };
type Side = 'ip' | 'oop';
type SideGrid = ClassGrid & { side: Side; seat: string };

const STREET_LABELS: ReadonlyMap<string | undefined, string> = new Map([
  ['PREFLOP', 'Preflop'],
  ['FLOP', 'Flop'],
  ['TURN', 'Turn'],
  ['RIVER', 'River'],
]);

/** The strategy of the player to act and what his opponent may hold, as grids of starting hands. */
export function readDecisionRanges(snapshot: DecisionSnapshot | null): DecisionRanges {
  if (!snapshot) return { status: 'missing', street: null };
  // An unknown street becomes null and does not stop the reading; the grids can still be ready.
  const street = STREET_LABELS.get(snapshot.street?.toUpperCase()) ?? null;
  if (street === 'Preflop') return { status: 'preflop', street }; // its ranges come from charts

  const { solver, solverRef, hasSolverData, noGrade } = snapshot;
  // This stands before the look at the solve, so such a reason gives "missing" even where a solve
  // is there.
  if (unknownReason(noGrade)) return { status: 'missing', street };
  // A reference or the data flag without the solve itself means that it is still to arrive.
  if (!solver) return { status: solverRef || hasSolverData ? 'loading' : 'missing', street };
  const { heroRange, villainRange, rangeGrid, board = [] } = solver;
  if (!hasCategories(heroRange) || !hasCategories(villainRange)) return { status: 'missing', street };

  // Whatever is not "ip" counts as out of position. `heroRange` goes to the player to act,
  // whichever side that is.
  const side = solver.nextToAct === 'ip' ? 'ip' : 'oop';
  const actor = rangeGrid ? withPlainMenu(rangeGrid.actor) : rangeCategoriesToClasses(heroRange, board, true);
  const other = rangeGrid ? withPlainMenu(rangeGrid.other) : rangeCategoriesToClasses(villainRange, board, false);
  return {
    status: 'ready',
    street,
    board,
    pot: solver.pot || null,
    byHandType: !rangeGrid,
    actor: atSide(actor, side, solver),
    other: atSide(other, side === 'ip' ? 'oop' : 'ip', solver),
  };
}

const hasCategories = (range: DecisionRange | null | undefined): range is DecisionRange =>
  Boolean(range?.categories?.length);

const withPlainMenu = (grid: ClassGrid): ClassGrid => ({ ...grid, menu: (grid.menu ?? []).map(plainActionLabel) });

/**
 * Without a position the side names the seat: "btn" becomes "BTN", and a missing one "OOP".
 */
const atSide = (grid: ClassGrid, side: Side, { positions }: DecisionSolver): SideGrid => ({
  ...grid,
  side,
  seat: (positions?.[side] || side).toUpperCase(),
});
