/*
 * Checks what a manual import reports to analytics and how long it counts as active. Each test
 * gives the bridge its own `importBulk`, and so chooses the answer or the failure. The count of
 * active imports lives in the module and outlasts a test, which is why the cleanup matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BulkImportResult } from '../../bridge/imports';
import { givePageBridge } from '../../testing/pageBridge';
import { analytics } from '../analytics/analytics';
import { isBulkImportActive, runBulkImport } from './runBulkImport';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // Runs the waiting 2-second timers while the clock is still faked, so that the count of active
  // imports is back at 0 for the next test.
  vi.runOnlyPendingTimers();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const file = { success: true, handCount: 4, filename: 'a.txt' };
const known = { ...file, handCount: 0, reason: 'duplicate_hash' as const, error: 'Nothing new' };
const broken = { success: false, handCount: 0, filename: 'b.txt', error: 'Not a hand history' };
const counts = { success: true, successfulImports: 1, failedImports: 0 };

test.each<[string, BulkImportResult, object]>([
  ['new hands', { ...counts, totalFiles: 1, results: [file] }, { successful_imports: 1, hand_count: 4 }],
  ['files known before', { ...counts, totalFiles: 1, results: [known] }, { hand_count: 0 }],
  ['no files', { ...counts, successfulImports: 0, totalFiles: 0, results: [] }, { error_type: 'no_files' }],
  [
    'only failures',
    { ...counts, successfulImports: 0, totalFiles: 1, results: [broken] },
    { error_type: 'all_files_failed' },
  ],
])('an import of %s is reported as what it was', async (_name, result, reported) => {
  const completed = vi.spyOn(analytics, 'importCompleted');
  const failed = vi.spyOn(analytics, 'importFailed');
  givePageBridge({ watcher: { importBulk: async () => result } });
  expect(await runBulkImport(['/hands'], 'unknown', 'sidebar')).toBe(result);
  // Only the rows that expect a failure name an `error_type`, so it tells which spy to look at.
  const expected = 'error_type' in reported ? failed : completed;
  expect(expected).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ source: 'sidebar', ...reported }));
});

test('manual imports count as active until 2 seconds after the last of them, failed or not', async () => {
  const ends: (() => void)[] = [];
  const importBulk = () => new Promise<never>((_resolve, reject) => ends.push(() => reject(new Error('lost'))));
  givePageBridge({ watcher: { importBulk } });
  // Both calls reach `importBulk` before their first wait, so `ends` already holds two functions
  // on the next line.
  const imports = [1, 2].map(() => runBulkImport(['/hands'], 'unknown', 'sidebar').catch(error => error.message));
  ends[0]!();
  // More than 2 seconds after the first failure the count has gone from 2 to 1, which is still
  // active.
  await vi.advanceTimersByTimeAsync(2500);
  expect(isBulkImportActive()).toBe(true);
  ends[1]!();
  await vi.advanceTimersByTimeAsync(1900);
  expect(isBulkImportActive()).toBe(true);
  await vi.advanceTimersByTimeAsync(100);
  expect(isBulkImportActive()).toBe(false);
  expect(await Promise.all(imports)).toEqual(['lost', 'lost']);
});
