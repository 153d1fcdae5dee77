/*
 * Defines what a player can choose in the library and translates it for the database and for the
 * screen. filterOf joins the parsed search, the date range and the remaining choices into one
 * request, and dateLabel words the same date for the button. Nothing here reads the clock or the
 * store: the time and the filters come in as arguments.
 */
import type { HandLibraryFilter } from '../../../bridge/requests';
import { parseHandSearch } from '../../../poker/handSearch';

/** Calendar days of this computer, "2026-01-05". */
export type DateFilter =
  | { mode: 'all' | 'today' | 'yesterday' }
  | { mode: 'exact' | 'since'; from: string }
  | { mode: 'between'; from: string; to: string };

type YesNo = 'all' | 'yes' | 'no';

/** What the player has chosen. Empty lists and "all" choose every hand. */
export type LibraryFilters = {
  /**
   * Kept as typed, with its spaces. Only searchFilter makes sense of it.
   */
  search: string;
  result: 'all' | 'winners' | 'losers';
  date: DateFilter;
  positions: string[];
  potTypes: string[];
  potSizes: string[];
  stackDepths: string[];
  textures: string[];
  highCards: string[];
  tags: string[];
  analyzed: YesNo;
  vpip: YesNo;
  notes: YesNo;
};

/**
 * The store starts with this very object, so it must not be changed in place.
 */
export const NO_FILTERS: LibraryFilters = {
  search: '',
  result: 'all',
  date: { mode: 'all' },
  positions: [],
  potTypes: [],
  potSizes: [],
  stackDepths: [],
  textures: [],
  highCards: [],
  tags: [],
  analyzed: 'all',
  vpip: 'all',
  notes: 'all',
};

/**
 * Search and date need tests of their own. All others are a word or a list, and both have a
 * length: an empty list counts as unset, while "no" counts as set. A new field of another kind
 * would need its own test too.
 */
export const hasFilters = ({ search, date, ...choices }: LibraryFilters) =>
  search.trim() !== '' ||
  date.mode !== 'all' ||
  Object.values(choices).some(choice => choice !== 'all' && choice.length > 0);

/** The same in the words of the database. */
export const filterOf = (filters: LibraryFilters, nowMs: number): HandLibraryFilter => ({
  ...searchFilter(filters.search),
  ...dateRange(filters.date, nowMs),
  result: filters.result,
  hero_positions: filters.positions,
  pot_types: filters.potTypes,
  pot_sizes: filters.potSizes,
  stack_depths: filters.stackDepths,
  textures: filters.textures,
  highest_cards: filters.highCards,
  tags: filters.tags,
  is_analyzed: flagOf(filters.analyzed),
  is_vpip: flagOf(filters.vpip),
  has_notes: flagOf(filters.notes),
});

/**
 * "no" must give false and not undefined, since undefined leaves the question open.
 */
const flagOf = (choice: YesNo) => (choice === 'all' ? undefined : choice === 'yes');

function searchFilter(text: string): HandLibraryFilter {
  const { combo, textSearch, pocketPair, suited, boardCards } = parseHandSearch(text);
  // Only null and undefined become undefined here, and false stays an answer. For pocketPair below
  // it is the other way round: false asks for nothing.
  const suitedness = suited ?? undefined;
  // A full combination stands alone, and the other parts of the search are left out. "AKs" asks
  // for A and K with suited true.
  if (combo) return { hero_combo: { ...combo, suited: suitedness } };
  return {
    hero_ranks: textSearch,
    is_pocket_pair: pocketPair || undefined,
    is_suited: suitedness,
    board_cards: boardCards,
  };
}

/** Whole days, whatever the time zone. Both ends belong to the range. */
export function dateRange(date: DateFilter, nowMs: number): Pick<HandLibraryFilter, 'startDate' | 'endDate'> {
  const now = new Date(nowMs);
  // Counts in calendar days, not in steps of 24 hours, so a change of the clocks doesn't shift
  // midnight. A day of 0 rolls back: one day before 1 March is the last day of February.
  const midnight = (daysAgo: number) =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo).toISOString();
  // A date with a time but no zone is read as local time, whereas the bare day would be read as
  // UTC and could begin hours off.
  const startOf = (day: string) => new Date(`${day}T00:00:00.000`).toISOString();
  const endOf = (day: string) => new Date(`${day}T23:59:59.999`).toISOString();
  switch (date.mode) {
    case 'all':
      return {};
    case 'today':
      // Without an end, so hands played later today belong to it as well.
      return { startDate: midnight(0) };
    case 'yesterday':
      return { startDate: midnight(1), endDate: midnight(0) };
    case 'since':
      return { startDate: startOf(date.from) };
    case 'exact':
      return { startDate: startOf(date.from), endDate: endOf(date.from) };
    case 'between':
      // Expects the days in order, which DateChoice sees to by sorting them.
      return { startDate: startOf(date.from), endDate: endOf(date.to) };
  }
}

/** What the filter's button says: "Mar 3, 2025 – Mar 9, 2025". */
export function dateLabel(date: DateFilter): string {
  switch (date.mode) {
    case 'all':
      return 'Date';
    case 'today':
      return 'Today';
    case 'yesterday':
      return 'Yesterday';
    case 'exact':
      return writtenDay(date.from);
    case 'since':
      return `Since ${writtenDay(date.from)}`;
    case 'between':
      return `${writtenDay(date.from)} – ${writtenDay(date.to)}`;
  }
}

/**
 * Noon keeps well away from both ends of the day, so the written day is the given one: 2026-03-01
 * becomes "Mar 1, 2026".
 */
const writtenDay = (day: string) =>
  new Date(`${day}T12:00`).toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric' });
