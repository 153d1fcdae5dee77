/*
 * Tests the library store against a page bridge whose database is an array of 120 hands. Before
 * each test visitLibrary resets the store and the first page of 50 is awaited, so the list begins
 * with the ids 120 to 71. The array and the mocks are shared by all tests, so a test that changes
 * the array must put it back.
 */
import { existsSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import type { HandLibraryFilter } from '../../bridge/requests';
import type { LibraryHandRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import {
  changeFilters,
  clickHand,
  library,
  readMoreHands,
  saveNotes,
  select,
  tagSelected,
  visitLibrary,
} from './library';
import { HAND_STAT_BADGES } from './table/libraryRow.view';

/** Newest first, as the database answers them. */
const stored = Array.from({ length: 120 }, (_, i) => ({ id: 120 - i, tags: '[]', notes: null }) as LibraryHandRow);
/**
 * Goes on at the first hand with a smaller id, so the hand named by "after" need not exist any
 * more. After id 71 the page starts at index 50 with id 70; after id 1 nothing is found and the
 * page is empty.
 */
const getLibraryHands = vi.fn(async ({ limit, after }: HandLibraryFilter = {}) => {
  const start = after ? stored.findIndex(hand => hand.id < after.id) : 0;
  return start < 0 ? [] : stored.slice(start, start + limit!);
});
const updateHand = vi.fn(async (_id: number, _changes: object) => ({ success: true }) as const);
const ids = () => library.getState().hands.map(hand => hand.id);
const plain = { shiftKey: false, ctrlKey: false, metaKey: false };

let send: ReturnType<typeof givePageBridge>['send'];

beforeEach(async () => {
  ({ send } = givePageBridge({
    db: {
      getLibraryHands,
      updateHand,
      // Stands for a hand outside the list, and has a tag already.
      getHand: async id => ({ id, tags: '["tilt"]' }) as never,
      getPreference: async () => null,
      setPreference: async () => ({ success: true }),
    },
  }));
  // Forgets the calls but keeps the answer, because tests compare the whole list of calls.
  updateHand.mockClear();
  visitLibrary();
  await vi.waitFor(() => expect(library.getState().state).toBe('open'));
});

test('pages follow each other to the end, and a failed one waits to be asked for again', async () => {
  await readMoreHands();
  expect(ids()).toEqual(stored.slice(0, 100).map(hand => hand.id));
  vi.spyOn(console, 'error').mockReturnValueOnce();
  // Fails one read only; the next one gets the usual answer again.
  getLibraryHands.mockRejectedValueOnce(new Error('busy'));
  await readMoreHands();
  expect(library.getState()).toMatchObject({ more: 'failed', hasMore: true });
  // Asks for the same page once more. It brings the last 20 hands, fewer than the 50 asked for,
  // and so hasMore becomes false.
  await readMoreHands();
  expect(ids()).toEqual(stored.map(hand => hand.id));
  expect(library.getState().hasMore).toBe(false);
});

test('hands that are played meanwhile come to their place, and no other goes', async () => {
  await readMoreHands();
  stored.unshift({ ...stored[0]!, id: 121 });
  send('watcher:file-imported', {});
  // The store waits a second for the imports to settle, so the usual patience of waitFor would be
  // too short. It then asks for 100 + 50 = 150 rows and gets all 121, which leaves nothing for the
  // next call to read.
  await vi.waitFor(() => expect(ids()[0]).toBe(121), { timeout: 3000 });
  await readMoreHands();
  expect(ids()).toEqual(stored.map(hand => hand.id));
  stored.shift();
});

test('an answer for filters that have changed is dropped, and a list that cannot be read says so', async () => {
  let answer = (_hands: LibraryHandRow[]) => {};
  // Holds back the answer for "K" until the test gives it, after that for "KK" has been asked for.
  getLibraryHands.mockImplementationOnce(() => new Promise(resolve => (answer = resolve)));
  changeFilters({ search: 'K' });
  changeFilters({ search: 'KK' });
  await vi.waitFor(() =>
    expect(getLibraryHands).toHaveBeenLastCalledWith(
      expect.objectContaining({
        hero_combo: {
          rank1: 'K',
          rank2: 'K',
        },
      }),
    ),
  );
  // If this late and empty answer were taken, the list would lose its 50 hands.
  answer([]);
  await vi.waitFor(() => expect(ids().length).toBe(50));

  vi.spyOn(console, 'error').mockReturnValueOnce();
  getLibraryHands.mockRejectedValueOnce(new Error('gone'));
  changeFilters({ search: '' });
  await vi.waitFor(() => expect(library.getState().state).toBe('failed'));
});

test('clicks select rows one by one and from one to another', () => {
  clickHand(118, plain);
  expect(library.getState().openId).toBe(118);
  clickHand(115, { ...plain, shiftKey: true });
  // Control takes 116 out of the selected rows 118 to 115, and also makes it the place from which
  // the next Shift click counts.
  clickHand(116, { ...plain, ctrlKey: true });
  expect([...library.getState().selectedIds]).toEqual([118, 117, 115]);
  // Adds 116 to 114. The set keeps 115 where it was, so 116 and 114 come last.
  clickHand(114, { ...plain, shiftKey: true });
  expect([...library.getState().selectedIds]).toEqual([118, 117, 115, 116, 114]);
});

test('selected hands get a tag wherever they are', async () => {
  // Hand 120 is in the list and has no tags. Hand 3 lies behind the first page, so its tags must
  // be fetched first, and "tilt" has to survive.
  select([120, 3]);
  await tagSelected('review');
  expect(updateHand.mock.calls).toEqual([
    [120, { tags: '["review"]' }],
    [3, { tags: '["tilt","review"]' }],
  ]);
  expect(library.getState().selectedIds.size).toBe(0);
});

test('the last words about a hand are stored although another hand comes at once', async () => {
  const written = (text: string) => ({ type: 'doc' as const, content: [{ type: 'text', text }] });
  // Not awaited, so that the saves overlap. Each text must still be stored under its own hand, and
  // an empty document as null.
  void saveNotes(120, written('Too loose'));
  void saveNotes(119, written('Fine'));
  await saveNotes(119, { type: 'doc', content: [] });
  expect(updateHand.mock.calls).toEqual([
    [120, { notes: JSON.stringify(written('Too loose')) }],
    [119, { notes: JSON.stringify(written('Fine')) }],
    [119, { notes: null }],
  ]);
});

test('each badge has its picture', () => {
  // The path is relative to the folder in which the tests are started.
  const missing = HAND_STAT_BADGES.filter(({ image }) => !existsSync(`interface/public/assets/badges/${image}`));
  expect(missing).toEqual([]);
});
