import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { HandPlace } from '../../bridge/requests';
import type { HandRow, LibraryHandRow } from '../../bridge/rows';
import { analytics } from '../analytics/analytics';
import { readTagIds } from '../handTags/handTags';
import { keepEqual } from '../kit/keepEqual';
import { createLatest } from '../kit/latest';
import { whenSettled } from '../kit/live';
import { storeNotes } from '../notes';
import type { HandAnalysisRecord, NotesDocument } from '../replay';
import { filterOf, type LibraryFilters, NO_FILTERS } from './filters/libraryFilters';
import { type LibraryColumn, type LibrarySort, NEWEST_FIRST, nextSort, orderOf, sortHands } from './librarySort';

const HANDS_PER_PAGE = 50;

type Library = {
  filters: LibraryFilters;
  sort: LibrarySort;
  state: 'loading' | 'failed' | 'open';
  /** Grows with each new choice of hands, which is shown from its beginning. */
  choice: number;
  /** What is read so far, in the order of the database. */
  hands: LibraryHandRow[];
  /** Behind this row the next page begins. Its hand may be gone meanwhile. */
  lastRead: HandPlace | null;
  hasMore: boolean;
  more: 'reading' | 'failed' | null;
  /** The hand in the drawer. */
  openId: number | null;
  /** Some may be hidden by now. */
  selectedIds: ReadonlySet<number>;
  /** Where a selection with Shift begins. */
  anchorId: number | null;
  /** The hands whose newest notes could not be stored. */
  unsavedNotes: ReadonlySet<number>;
};

const NOTHING_READ: Library = {
  filters: NO_FILTERS,
  sort: NEWEST_FIRST,
  state: 'loading',
  choice: 0,
  hands: [],
  lastRead: null,
  hasMore: false,
  more: null,
  openId: null,
  selectedIds: new Set(),
  anchorId: null,
  unsavedNotes: new Set(),
};

/** The hand library while its page is shown. */
export const library = createStore<Library>(() => NOTHING_READ);

export const useLibrary = <T>(select: (state: Library) => T) => useStore(library, select);

const latest = createLatest();

/** Reads the newest hands, until the function that it gives is called. */
export function visitLibrary() {
  library.setState(NOTHING_READ);
  void readHands();
  const stopListening = whenSettled(['watcher:file-imported', 'watcher:bulk-import-complete'], 1000, () =>
    takeInNewHands().catch(error => console.warn('New hands cannot be read (non-fatal):', error)),
  );
  return () => {
    latest.drop();
    stopListening();
  };
}

/** Puts what was imported meanwhile among the rows that are there, in its place. */
async function takeInNewHands() {
  const { state, choice, hands } = library.getState();
  if (state !== 'open') return readHands();
  const limit = hands.length + HANDS_PER_PAGE;
  const first = await readPage(null, limit);
  library.setState(known => {
    if (known.choice !== choice) return known;
    // More may have been read behind them by now. After a large import those that were there are too far down.
    const ids = new Set(first.map(({ id }) => id));
    const rest = known.hands.some(({ id }) => ids.has(id)) ? known.hands.filter(({ id }) => !ids.has(id)) : [];
    const end = rest.length > 0 ? known : endOf(first, limit);
    return { hands: keepEqual(known.hands, [...first, ...rest]), hasMore: end.hasMore, lastRead: end.lastRead };
  });
}

/** The rows before stay until the new ones are there. */
export async function readHands() {
  const isWanted = latest.begin();
  library.setState({ more: null });
  try {
    const hands = await readPage(null);
    if (isWanted()) library.setState(({ choice }) => ({ state: 'open', choice: choice + 1, hands, ...endOf(hands) }));
  } catch (error) {
    console.error('Error loading hands:', error);
    if (isWanted()) library.setState({ state: 'failed', hands: [], hasMore: false });
  }
}

export async function readMoreHands() {
  const { lastRead, hasMore, more } = library.getState();
  if (!hasMore || more === 'reading') return;
  const isWanted = latest.begin();
  library.setState({ more: 'reading' });
  try {
    const page = await readPage(lastRead);
    if (!isWanted()) return;
    // A hand that has changed its place while it was read comes twice, and stays where it was.
    const byId = new Map([...library.getState().hands, ...page].map(hand => [hand.id, hand]));
    library.setState({ hands: [...byId.values()], more: null, ...endOf(page) });
  } catch (error) {
    console.error('Error loading hands:', error);
    if (isWanted()) library.setState({ more: 'failed' });
  }
}

function readPage(after: HandPlace | null, limit = HANDS_PER_PAGE) {
  const { filters, sort } = library.getState();
  return window.ostelvan.db.getLibraryHands({
    ...filterOf(filters, Date.now()),
    sortBy: orderOf(sort),
    limit,
    after: after ?? undefined,
  });
}

function endOf(page: LibraryHandRow[], limit = HANDS_PER_PAGE): Pick<Library, 'hasMore' | 'lastRead'> {
  const last = page.at(-1);
  if (!last) return { hasMore: false, lastRead: null };
  const { id, timestamp, hero_winning_bb, effective_stack, hand_score } = last;
  return { hasMore: page.length === limit, lastRead: { id, timestamp, hero_winning_bb, effective_stack, hand_score } };
}

export function changeFilters(changes: Partial<LibraryFilters>) {
  library.setState(({ filters }) => ({ filters: { ...filters, ...changes } }));
  void readHands();
}

export function sortBy(column: LibraryColumn) {
  const { sort } = library.getState();
  const next = nextSort(sort, column);
  library.setState({ sort: next });
  if (orderOf(next) !== orderOf(sort)) void readHands();
}

export const openHand = (openId: number | null) => library.setState({ openId });

function changeHand(id: number, changes: Partial<LibraryHandRow>) {
  library.setState(({ hands }) => ({ hands: hands.map(hand => (hand.id === id ? { ...hand, ...changes } : hand)) }));
}

export function showAnalysis(id: number, { handScore, headline }: HandAnalysisRecord) {
  analytics.analyzeHand();
  changeHand(id, { hand_score: handScore ?? null, headline: headline ?? null });
}

/** The tags are shown once they are stored. */
export async function saveTags(id: number, ids: string[]) {
  const tags = JSON.stringify(ids);
  await window.ostelvan.db.updateHand(id, { tags });
  changeHand(id, { tags });
}

export async function saveNotes(id: number, document: NotesDocument) {
  const { notes, isStored } = storeNotes(id, document);
  changeHand(id, { notes });
  const isSaved = await isStored;
  // An older text that was stored says nothing about the newest one.
  if (library.getState().hands.find(hand => hand.id === id)?.notes !== notes) return;
  library.setState(({ unsavedNotes }) => {
    const unsaved = new Set(unsavedNotes);
    if (isSaved) unsaved.delete(id);
    else unsaved.add(id);
    return { unsavedNotes: unsaved };
  });
}

export const select = (ids: Iterable<number>) => library.setState({ selectedIds: new Set(ids) });

export function toggleSelected(id: number) {
  const { selectedIds } = library.getState();
  select(selectedIds.has(id) ? [...selectedIds].filter(other => other !== id) : [...selectedIds, id]);
}

type Modifiers = Pick<MouseEvent, 'shiftKey' | 'ctrlKey' | 'metaKey'>;

/** A plain click opens the hand. With Control it selects one more, with Shift all from the last click on. */
export function clickHand(id: number, { shiftKey, ctrlKey, metaKey }: Modifiers) {
  const { anchorId, selectedIds, hands, sort } = library.getState();
  const shown = sortHands(hands, sort);
  const [from, to] = [anchorId, id].map(each => shown.findIndex(hand => hand.id === each)) as [number, number];
  if (shiftKey && from >= 0) {
    const between = shown.slice(Math.min(from, to), Math.max(from, to) + 1);
    return select([...selectedIds, ...between.map(hand => hand.id)]);
  }
  library.setState({ anchorId: id });
  if (ctrlKey || metaKey) return toggleSelected(id);
  select([]);
  openHand(id);
}

/** Selected hands get the tag wherever they are: in the list, hidden or not yet read again. */
export async function tagSelected(tag: string) {
  for (const id of library.getState().selectedIds) {
    const hand: Pick<HandRow, 'tags'> | null =
      library.getState().hands.find(listed => listed.id === id) ?? (await window.ostelvan.db.getHand(id));
    const tags = hand && readTagIds(hand.tags);
    if (tags && !tags.includes(tag)) await saveTags(id, [...tags, tag]);
  }
  select([]);
}

export async function deleteSelected() {
  const { selectedIds } = library.getState();
  await window.ostelvan.db.deleteHands([...selectedIds]);
  library.setState(({ hands, openId }) => ({
    hands: hands.filter(hand => !selectedIds.has(hand.id)),
    openId: openId !== null && selectedIds.has(openId) ? null : openId,
    selectedIds: new Set(),
    anchorId: null,
  }));
}
