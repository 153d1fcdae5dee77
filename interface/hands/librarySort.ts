/*
 * Divides the sorting of the library between the database and the interface. Date, result, stack
 * and score go out as a database order from orderOf, and sortHands then leaves the hands as they
 * came. Position and stakes are sorted here, over hands that orderOf has asked for newest first.
 */
import type { HandOrder } from '../../bridge/requests';
import type { LibraryHandRow } from '../../bridge/rows';
import { seatName } from '../../handHistory/positions';

export type LibraryColumn = 'date' | 'position' | 'stakes' | 'stack' | 'score' | 'bb';
export type LibrarySort = { column: LibraryColumn; isAscending: boolean };

export const NEWEST_FIRST: LibrarySort = { column: 'date', isAscending: false };

/** Columns that the database sorts by, over all hands. */
const ORDERS: Partial<Record<LibraryColumn, { ascending: HandOrder; descending: HandOrder }>> = {
  date: { ascending: 'oldest', descending: 'recent' },
  bb: { ascending: 'loss', descending: 'profit' },
  stack: { ascending: 'stack_low', descending: 'stack_high' },
  score: { ascending: 'score_low', descending: 'score_high' },
};

/** The others sort the hands that are read. Equal ones stay in the order of their dates. */
const VALUES: Partial<Record<LibraryColumn, (hand: LibraryHandRow) => string | number>> = {
  position: hand => seatName(hand.hero_position ?? '').toLowerCase(),
  stakes: hand => hand.big_blind ?? 0,
};

export function orderOf({ column, isAscending }: LibrarySort): HandOrder {
  const order = ORDERS[column];
  // Sorting by stakes asks for 'recent' whichever way the arrow points, while bb descending asks
  // for 'profit'.
  return order ? order[isAscending ? 'ascending' : 'descending'] : 'recent';
}

export function sortHands(hands: LibraryHandRow[], { column, isAscending }: LibrarySort): LibraryHandRow[] {
  const read = VALUES[column];
  if (!read) return hands;
  const direction = isAscending ? 1 : -1;
  // The sort is stable and works on a copy. Ties give 0 in both directions, so turning the order
  // round doesn't reverse the dates among equal hands.
  return hands.toSorted((a, b) => {
    const [first, second] = [read(a), read(b)];
    return first === second ? 0 : first < second ? -direction : direction;
  });
}

/** A second click turns the order round. */
export const nextSort = (now: LibrarySort, column: LibraryColumn): LibrarySort => ({
  column,
  isAscending: now.column === column && !now.isAscending,
});
