import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { FlagName } from './sessionFlags';
import type { SortKey } from './sessionSort';

export type ViewSettings = {
  sortBy: SortKey;
  /** The list, or what all hands together say. */
  pageTab: 'archive' | 'insights';
  filterRoom: string;
  filterAnalyzed: 'all' | 'yes' | 'no';
  filterGameType: 'all' | 'cash' | 'mtt';
  filterStakes: string;
  filterDateRange: 'all' | '7d' | '30d' | '90d';
  filterFlag: 'all' | FlagName;
  searchQuery: string;
};

/** These decide which sessions count. The flags and the search only look for some among them. */
export const NO_FILTERS = {
  filterRoom: 'all',
  filterAnalyzed: 'all',
  filterGameType: 'all',
  filterStakes: 'all',
  filterDateRange: 'all',
} satisfies Partial<ViewSettings>;

/** How the archive is looked at. It stays so until the application ends. */
export const sessionsViewState = createStore<ViewSettings>(() => ({
  sortBy: 'date_desc',
  pageTab: 'archive',
  ...NO_FILTERS,
  filterFlag: 'all',
  searchQuery: '',
}));

export const useSessionsView = <T>(select: (settings: ViewSettings) => T) => useStore(sessionsViewState, select);

/** How far the archive is scrolled, and the row that the keys have come to. Nothing is drawn from it, so it is no state. */
export const archivePlace: { scrollTop: number; rowKey?: string; visitKey?: string } = { scrollTop: 0 };

/** Only once for each visit: who comes back to it finds his place again. */
export function beginAtTop(visitKey: string) {
  if (visitKey !== archivePlace.visitKey) Object.assign(archivePlace, { scrollTop: 0, rowKey: undefined, visitKey });
}
