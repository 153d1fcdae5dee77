/*
 * Drives the notices of an import from outside: a page bridge made for the test sends the events
 * of the import process, and what the user would read comes out as toast texts or as the text of
 * the strip. The toast tests build a list of their own each time. The strip tests share one
 * module-wide store, so each ends its subscriptions with `stop`. Time is faked, since a message of
 * the strip gives way to idle after some seconds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BulkImportResult } from '../../bridge/imports';
import { givePageBridge } from '../../testing/pageBridge';
import { createToastList } from '../toasts/toastList';
import { showBanner } from './importBanner';
import { notifyOfImports } from './importNotifications';
import { runBulkImport } from './runBulkImport';
import { followWatchers, watcherStatusStore } from './watcherStatus';
import { watcherStatusView } from './watcherStatusBar.view';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const progress = { current: 3, total: 10, handsImported: 1500, sessionsImported: 0, room: 'unknown' };
/**
 * The counts are taken from the files, so they can't contradict them: one read and three failed
 * give 1 and 3 of 4. A file counts as failed unless it says otherwise.
 */
const bulkResult = (results: Partial<BulkImportResult['results'][number]>[]): BulkImportResult => {
  const successfulImports = results.filter(({ success }) => success).length;
  return {
    success: successfulImports > 0,
    totalFiles: results.length,
    successfulImports,
    failedImports: results.length - successfulImports,
    results: results.map(file => ({ success: false, handCount: 0, filename: 'a.txt', ...file })),
  };
};
const nothingRead = bulkResult([{ filename: 'broken.txt', error: 'Not a hand history' }]);

const toastTexts = ({ list }: ReturnType<typeof createToastList>) =>
  list.getState().map(({ type, message }) => `${type}: ${message}`);

// With the full disk three of four files fail, but the error toast counts 2: the file without
// hands is left out. A file known before has an error text, too, yet its `success` is true, so no
// error is told.
test.each<[string, BulkImportResult, string[]]>([
  ['new hands', bulkResult([{ success: true, handCount: 1500 }]), ['success: Imported 1,500 hands from 1 file']],
  [
    'only files known before',
    bulkResult([{ success: true, reason: 'all_duplicates', error: 'Nothing new' }]),
    ['info: No new hands found'],
  ],
  ['no files', bulkResult([]), ['info: No new hands found']],
  [
    'one file before the disk was full',
    bulkResult([
      { success: true, handCount: 5 },
      { reason: 'no_hands', error: 'No hands in it' },
      { error: 'Full' },
      { error: 'Full' },
    ]),
    ['success: Imported 5 hands from 1 file', 'error: Import failed: 2 files (Full)'],
  ],
  ['only failures', nothingRead, ['error: Import failed: broken.txt']],
])('an import of %s replaces its progress', (_name, result, texts) => {
  const { send } = givePageBridge({ watcher: { importBulk: async () => result } });
  const toasts = createToastList();
  notifyOfImports(toasts, () => true);
  // Not awaited: it runs at once up to the call of `importBulk`, and the answer is handled only
  // after this test has made its checks.
  void runBulkImport(['/hands'], 'unknown', 'sidebar');
  send('watcher:import-progress', progress);
  expect(toastTexts(toasts)).toEqual(['loading: Importing — 3/10 files · 1,500 hands']);
  send('watcher:bulk-import-complete', result);
  expect(toastTexts(toasts)).toEqual(texts);
});

test('where the title bar tells of imports, toasts say only what it leaves out', () => {
  const { send } = givePageBridge();
  const toasts = createToastList();
  notifyOfImports(toasts, () => true);
  // Comes before the banner, so the empty list below also demands that nothing of this progress
  // stays.
  send('watcher:import-progress', progress);
  const hideBanner = showBanner();
  send('watcher:import-progress', progress);
  send('watcher:bulk-import-complete', bulkResult([{ success: true, handCount: 5 }]));
  expect(toastTexts(toasts)).toEqual([]);
  send('watcher:bulk-import-complete', nothingRead);
  expect(toastTexts(toasts)).toEqual(['error: Import failed: broken.txt']);
  hideBanner();
});

test('the progress ends also when notices were switched off meanwhile, or when the import process fails', () => {
  const { send } = givePageBridge();
  const toasts = createToastList();
  let isEnabled = true;
  notifyOfImports(toasts, () => isEnabled);
  send('watcher:import-progress', progress);
  // The switch is read through a function, so it can change between the progress and its end. The
  // success then stays untold, but the loading toast must go all the same.
  isEnabled = false;
  send('watcher:bulk-import-complete', bulkResult([{ success: true, handCount: 5 }]));
  expect(toastTexts(toasts)).toEqual([]);

  isEnabled = true;
  send('watcher:import-progress', progress);
  isEnabled = false;
  send('watcher:error', { room: 'all', error: 'Import process keeps crashing' });
  expect(toastTexts(toasts)).toEqual(['error: Watcher error: Import process keeps crashing']);
});

test('the strip names a room whose watch begins while the others are read', async () => {
  const watchers = ['pokerstars'];
  // Each read gets a copy of the rooms as they are when it begins: the first has one, the second,
  // begun by `watcher:started`, has two.
  const { send } = givePageBridge({ watcher: { getActive: async () => ({ success: true, watchers: [...watchers] }) } });
  const stop = followWatchers();
  watchers.push('winamax');
  send('watcher:started', { room: 'winamax', folderPath: '/winamax', filesFound: 1 });
  await vi.advanceTimersByTimeAsync(0);
  expect(watcherStatusView(watcherStatusStore.getState()).text).toBe('Watching: 2 rooms');
  stop();
});

test('the strip stays with the progress of an import, and goes back to idle when nothing newer has come', async () => {
  const watchers = ['pokerstars', 'ggpoker', 'acr', 'winamax', 'ipoker'];
  const { send } = givePageBridge({ watcher: { getActive: async () => ({ success: true, watchers }) } });
  const text = () => watcherStatusView(watcherStatusStore.getState()).text;
  const stop = followWatchers();
  await vi.advanceTimersByTimeAsync(0);
  expect(watcherStatusView(watcherStatusStore.getState())).toMatchObject({
    text: 'Watching: 5 rooms',
    rooms: ['Pokerstars', 'Ggpoker', 'Acr'],
    moreRooms: 2,
  });

  const file = { room: 'acr', filePath: '/a.txt', sessionId: 1, handCount: 12, totalHands: 40, isAppend: true };
  send('watcher:file-imported', file);
  expect(text()).toBe('+12 new hands imported');
  // 4 of the 5 seconds that the message lasts. With the 2 below its timer would have fired, had
  // the progress not cleared it.
  vi.advanceTimersByTime(4000);
  send('watcher:import-progress', progress);
  // The strip ignores single files while an import of many goes on.
  send('watcher:file-imported', file);
  vi.advanceTimersByTime(2000);
  expect(text()).toBe('Importing 3/10 files · 1,500 hands');

  send('watcher:bulk-import-complete', nothingRead);
  expect(text()).toBe('Import failed: broken.txt');
  vi.advanceTimersByTime(4000);
  expect(text()).toBe('Watching: 5 rooms');

  send('watcher:import-progress', progress);
  // Idle comes back at once, and the five rooms are still there because going idle leaves
  // `activeWatchers` alone; the new read has not answered yet.
  send('watcher:error', { room: 'all', error: 'Import process ended' });
  expect(text()).toBe('Watching: 5 rooms');
  stop();
});
