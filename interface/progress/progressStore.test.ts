/*
 * Tests how the progress store reads, merges and writes its marks, against a page bridge whose
 * preferences live in a map. Each test fills the map first and only then opens the store, which is
 * imported afresh so that nothing carries over.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';

const stored = new Map<string, string>();
/**
 * Writes to the map and counts its calls, so a test can check both what was stored and how often.
 */
const setPreference = vi.fn(async (key: string, value: unknown) => {
  stored.set(key, String(value));
  return { success: true as const };
});

beforeEach(() => {
  // The store lives in its module, so without this reset the next import would return the one
  // already filled by the previous test.
  vi.resetModules();
  setPreference.mockClear();
  stored.clear();
  givePageBridge({ db: { getPreference: async key => stored.get(key) ?? null, setPreference } });
});

const openStore = async () => (await import('./progressStore')).progressStore;
const doneTasks = (tasks: Record<string, boolean>) => Object.keys(tasks).filter(task => tasks[task]);

// The second row holds marks that can't be parsed and a fold other than 'true': hydrating must not
// throw, and leaves no task done and the list unfolded.
test.each([
  ['{"askCoach":true}', 'true', ['askCoach'], true],
  ['no JSON', '1', [], false],
])('stored marks %s and fold %s are read', async (tasks, collapsed, done, isCollapsed) => {
  stored.set('progress_tasks', tasks).set('progress_checklist_collapsed', collapsed);
  const store = await openStore();
  await store.getState().hydrate();
  expect(doneTasks(store.getState().tasks)).toEqual(done);
  expect(store.getState().checklistCollapsed).toBe(isCollapsed);
});

test('a task completed before the marks are read keeps them, and is written once', async () => {
  stored.set('progress_tasks', '{"askCoach":true}');
  const { completeTask } = (await openStore()).getState();
  // Neither call waits for the other, and hydrate was never called, so completing a task has to
  // read the stored marks itself. The third call comes after the write and must not cause another.
  await Promise.all([completeTask('takeNote'), completeTask('takeNote')]);
  await completeTask('takeNote');
  expect(doneTasks(JSON.parse(stored.get('progress_tasks')!))).toEqual(['askCoach', 'takeNote']);
  expect(setPreference).toHaveBeenCalledTimes(1);
});

test('marks that could not be read are not wiped out, and read again', async () => {
  stored.set('progress_tasks', '{"askCoach":true}');
  // Kept so that the working read can be put back after the failure.
  const { getPreference } = window.ostelvan.db;
  window.ostelvan.db.getPreference = async () => Promise.reject(new Error('The database is busy'));
  const { completeTask } = (await openStore()).getState();
  // Has to resolve although the read fails, and must write nothing, since a write now would
  // replace the stored askCoach with takeNote alone.
  await completeTask('takeNote');
  expect(stored.get('progress_tasks')).toBe('{"askCoach":true}');
  window.ostelvan.db.getPreference = getPreference;
  await completeTask('takeNote');
  expect(doneTasks(JSON.parse(stored.get('progress_tasks')!))).toEqual(['askCoach', 'takeNote']);
});

// The number of sessions is enough: none leaves the task open, and three complete it without any
// call to completeTask.
test('sessions complete the import, however they came', async () => {
  const store = await openStore();
  await store.getState().refreshTaskCompletion(0);
  expect(store.getState().tasks.importSession).toBe(false);
  await store.getState().refreshTaskCompletion(3);
  expect(store.getState().tasks.importSession).toBe(true);
});
