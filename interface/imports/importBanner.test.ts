/*
 * Checks which states `followImports` tells, and when, by playing the main process. Fake listeners
 * take the place of the bridge, the helpers send events through them, and `shown` holds the last
 * state told. Time is faked, so each test moves it on with `pass`. After every test the teardown
 * also proves that no listener or timer is left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { followImports, type ImportBannerState } from './importBanner';

/** The classification as the main process would answer it when asked. */
let classification = { active: false, processed: 0, total: 0 };
let stop: () => void;
let shown: ImportBannerState;
/**
 * Holds one listener per channel; a second subscription to the same channel would replace the
 * first.
 */
const listeners = new Map<string, (payload: unknown) => void>();

beforeEach(async () => {
  // Has to come before `followImports`, so that its timers are fake ones.
  vi.useFakeTimers();
  classification = { active: false, processed: 0, total: 0 };
  shown = { kind: 'idle' };
  vi.stubGlobal('window', {
    ostelvan: {
      on: (channel: string, listener: (payload: unknown) => void) => {
        listeners.set(channel, listener);
        return () => listeners.delete(channel);
      },
      watcher: { getClassificationProgress: async () => classification },
    },
  });
  stop = followImports(state => {
    shown = state;
  });
  // Lets the question that `followImports` asks at its start be answered before the test sends
  // anything.
  await pass(0);
});
afterEach(() => {
  stop();
  expect(listeners.size).toBe(0);
  // Counted while the timers are still fake, since real ones can't be counted.
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The async form also lets promises settle, so `pass(0)` is enough for an answer to arrive.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const importing = (current: number, handsImported: number) =>
  listeners.get('watcher:import-progress')!({ current, total: 10, handsImported });
const imported = (...handCounts: number[]) =>
  listeners.get('watcher:bulk-import-complete')!({ results: handCounts.map(handCount => ({ handCount })) });
/**
 * Sets the answer before sending the event, so that asking and listening agree. At `processed`
 * equal to `total` it is no longer active.
 */
const classified = (processed: number, total: number) => {
  classification = { active: processed < total, processed, total };
  listeners.get('watcher:classification-progress')!(classification);
};

test('an import is followed by its classification, and ends with the hands that were imported', async () => {
  importing(3, 700);
  // Not shown during the import, but it stays the answer that is read once the import completes.
  classified(100, 1500);
  await pass(1000);
  expect(shown).toEqual({ kind: 'importing', files: 3, totalFiles: 10, hands: 700 });
  imported(1000, 234);
  await pass(0);
  expect(shown).toEqual({ kind: 'analyzing', processed: 100, total: 1500 });
  classified(1500, 1500);
  // 1000 + 234 imported hands, not the 1500 that were classified.
  expect(shown).toEqual({ kind: 'done', hands: 1234 });
  await pass(4000);
  expect(shown).toEqual({ kind: 'idle' });
});

test('rooms that are imported one after the other are counted together', async () => {
  for (const hands of [14_923, 9008]) {
    importing(10, hands);
    classified(100, 23_931);
    imported(hands);
    await pass(100);
  }
  // The second import finds the banner analyzing, not idle, so the sum goes on: 14,923 + 9008 =
  // 23,931.
  classified(23_931, 23_931);
  expect(shown).toEqual({ kind: 'done', hands: 23_931 });
});

test('hands that are classified long after an import are not counted as its own', async () => {
  importing(10, 1234);
  imported(1234);
  await pass(5000);
  // The banner has been idle since 4000 ms, so this start clears the 1234 and the end falls back
  // on the total of 40.
  classified(0, 40);
  await pass(800);
  classified(40, 40);
  expect(shown).toEqual({ kind: 'done', hands: 40 });
});

test('an import without new hands ends quietly', async () => {
  importing(10, 0);
  imported(0, 0);
  await pass(0);
  expect(shown).toEqual({ kind: 'idle' });
});

test('the classification of watched hands shows only when it lasts', async () => {
  classified(0, 40);
  // 100 ms short of the 800 after which an analysis is shown; its end then cancels the wait.
  await pass(700);
  classified(40, 40);
  await pass(5000);
  expect(shown).toEqual({ kind: 'idle' });
  classified(0, 400);
  await pass(800);
  expect(shown).toEqual({ kind: 'analyzing', processed: 0, total: 400 });
  classified(400, 400);
  expect(shown).toEqual({ kind: 'done', hands: 400 });
});

test('a second import takes over from the first, whatever of it comes late', async () => {
  importing(10, 50);
  imported(50);
  importing(1, 5); // before the first has learnt whether its hands are being classified
  await pass(0);
  expect(shown).toMatchObject({ kind: 'importing', files: 1 });
  imported(5);
  await pass(1000);
  importing(2, 7);
  // The first 'done' would have turned idle within this time, had the new import not cancelled its
  // timer.
  await pass(4000);
  expect(shown).toMatchObject({ kind: 'importing', files: 2 });
});

test('an import process that is given up leaves nothing running', () => {
  importing(3, 700);
  // An error of one room leaves the import going; only 'all' ends it.
  listeners.get('watcher:error')!({ room: 'pokerstars', error: 'Folder is gone' });
  expect(shown).toMatchObject({ kind: 'importing' });
  listeners.get('watcher:error')!({ room: 'all', error: 'Import process keeps crashing' });
  expect(shown).toEqual({ kind: 'idle' });
});
