/*
 * Turns the manual's filters, a sort choice and a set of kinds into the ordered groups to list.
 * Single tells are filtered first and grouped afterwards, so a group is built only from tells that
 * passed.
 */
import {
  groupShowdownTells,
  type ShowdownTellGroup,
  type TellType,
  tellsOn,
} from '../../../insights/pool/showdownTells';
import type { FieldManualFilters } from '../manualFilters';

export const SHOWDOWN_SORTS = [
  { value: 'volume', label: 'Most common' },
  { value: 'weak', label: 'Most bluff-heavy' },
  { value: 'strong', label: 'Most nutted' },
] as const;
export type ShowdownSort = (typeof SHOWDOWN_SORTS)[number]['value'];

/**
 * Sorting always runs from high to low, so a figure that should rise is negated: 0.2 and 0.6
 * become -0.2 and -0.6, and 0.2 comes first.
 */
const SORT_FIGURES: Record<ShowdownSort, (group: ShowdownTellGroup) => number> = {
  volume: ({ n_sd }) => n_sd,
  weak: ({ gets_there }) => -gets_there,
  strong: ({ strong_when_shown }) => strong_when_shown,
};

/** The lines of these kinds that pass the filters, in the chosen order, limped pots last. */
export function showdownGroups(
  filters: FieldManualFilters,
  sort: ShowdownSort,
  types: TellType[],
): ShowdownTellGroup[] {
  const { street, pot, role, slice } = filters;
  const isWanted = (wanted: string, value: string) => wanted === 'all' || wanted === value;
  const tells = tellsOn(slice).filter(
    tell => isWanted(street, tell.street) && isWanted(pot, tell.pot_type) && isWanted(role, tell.hero_role),
  );
  const figureOf = SORT_FIGURES[sort];
  // As a number this sorts before the figure does: limped against not limped is 1 - 0 = 1, which
  // puts the limped group later however large its figure.
  const isLimped = ({ pot_type }: ShowdownTellGroup) => Number(pot_type === 'limped');
  return groupShowdownTells(tells)
    .filter(({ tell_type }) => types.includes(tell_type))
    .toSorted((a, b) => isLimped(a) - isLimped(b) || figureOf(b) - figureOf(a));
}
