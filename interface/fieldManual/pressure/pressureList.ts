/*
 * Picks and orders the pressure reads for the list. The lines are built once, on the first call,
 * and kept for the module's lifetime; each call then filters the rows, takes their reads and sorts
 * them. Since the read objects are the same from call to call, components can compare them by
 * identity.
 */
import type { PoolRead } from '../../../insights/pool/poolRead';
import { exampleTextureOf, type PressureLine, pressureLines } from '../../../insights/pool/pressureReads';
import type { PressureRow } from '../../../insights/pool/pressureRows';
import { byLimpedLast, weightedEdge } from '../../../insights/pool/readAdvice';
import type { BoardSlice, FieldManualFilters } from '../manualFilters';

export const PRESSURE_SORTS = [
  { value: 'edge', label: 'Biggest edge' },
  { value: 'volume', label: 'Most common' },
] as const;
export type PressureSort = (typeof PRESSURE_SORTS)[number]['value'];

/**
 * In both sorts the greater figure comes first.
 */
const SORT_FIGURES: Record<PressureSort, (read: PoolRead) => number> = { edge: weightedEdge, volume: ({ n }) => n };

let lines: PressureLine[] | undefined;

/** The lines that pass the filters, in the chosen order. Limped pots are small and come last. */
export function pressureReads(filters: FieldManualFilters, sort: PressureSort): PoolRead[] {
  // Filter and map make new arrays, so this kept list stays untouched. The figure decides only
  // where byLimpedLast returns 0.
  lines ??= pressureLines();
  const figureOf = SORT_FIGURES[sort];
  return lines
    .filter(({ row }) => passes(row, filters))
    .map(({ read }) => read)
    .toSorted((a, b) => byLimpedLast(a, b) || figureOf(b) - figureOf(a));
}

/**
 * The keys must cover the role options of the manual filters, because passes calls the entry
 * without checking that it exists.
 */
const ROLES: Record<string, (row: PressureRow) => boolean> = {
  all: () => true,
  pfr: ({ role }) => role === 'the raiser',
  // Takes in each role other than the raiser's, not just one named caller.
  caller: ({ role }) => role !== 'the raiser',
  limped: ({ pot_type }) => pot_type === 'limped',
};

const passes = (row: PressureRow, { role, street, pot, slice }: FieldManualFilters) =>
  (street === 'all' || row.street === street) &&
  (pot === 'all' || row.pot_type === pot) &&
  ROLES[role]!(row) &&
  (!slice || isOnBoards(row, slice));

/**
 * The suit is matched against the row's example texture. The other dimensions need the row's one
 * salient texture to agree in both dimension and value, so a row without one fails them.
 */
const isOnBoards = (row: PressureRow, { dim, val }: BoardSlice) =>
  dim === 'suit'
    ? exampleTextureOf(row) === val
    : row.salient_texture?.dim === dim && row.salient_texture.value === val;
