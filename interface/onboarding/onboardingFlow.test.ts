/*
 * Checks the first run from its flow down to the helpers for rooms, folders and stored choices.
 * The page bridge is replaced by one with just the calls that a test needs, and its send function
 * plays the events that would come in from outside. The flow moves on by timers, so the tests
 * advance a fake clock and then look at the store or at the recorded calls. Flows that were
 * started are stopped at the end of their test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SourceFolderMatch } from '../../bridge/requests/watcher';
import type { RoomConfigRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import { importRooms } from './importRooms';
import { createOnboardingFlow, FADE_MS, STEPS } from './onboardingFlow';
import { filesByRoom, NO_FOLDER } from './roomFolders';
import { isDownloadsFolder } from './roomSetupGuides';
import { storeChoices } from './storeChoices';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * The count is taken from the files, so a made-up folder can't contradict itself.
 */
const folder = (path: string, files: string[] = []) => ({ path, exists: true, fileCount: files.length, files });

test('a folder that the user chooses while we look for one stays', async () => {
  // The resolver is taken out of the promise, so the test decides when the search is answered.
  let answer!: (found: SourceFolderMatch) => void;
  const found = new Promise<SourceFolderMatch>(resolve => {
    answer = resolve;
  });
  givePageBridge({
    watcher: { findSourceFolder: () => found, scan: async path => folder(path) },
    dialog: { selectFolder: async () => ({ canceled: false, filePaths: ['/chosen'] }) },
  });
  const { store, goTo, toggleRoom, browseRoomFolder } = createOnboardingFlow();
  toggleRoom('winamax');
  goTo(STEPS.folders);
  await vi.advanceTimersByTimeAsync(FADE_MS);
  await browseRoomFolder('winamax');
  // The answer comes only after the user has chosen. Advancing by 0 then lets the waiting promises
  // run, which is where a late result could overwrite the choice.
  answer(folder('/found', ['/found/a.txt']));
  await vi.advanceTimersByTimeAsync(0);
  expect(store.getState().roomConfigs.winamax).toMatchObject({ folderPath: '/chosen', scanning: false });
});

test('hands that the user imports by himself count with the others, and the first run goes on where it was', async () => {
  const results = [{ success: true, handCount: 9, filename: 'c.txt' }];
  const imported = { success: true, totalFiles: 1, successfulImports: 1, failedImports: 0, results };
  const { send } = givePageBridge({
    watcher: { importBulk: async () => imported, detectSources: async () => [] },
    dialog: { selectFile: async () => ({ canceled: false, filePaths: ['/c.txt'] }) },
    db: { getPreference: async () => null, getRoomConfigs: async () => [] },
  });
  Object.assign(window, { confirm: () => false }); // files, not a folder
  const flow = createOnboardingFlow();
  const stop = flow.start();
  // Long enough to get past the title to the rooms, the step that the import has to come back to.
  await vi.advanceTimersByTimeAsync(5000);
  // The same import of 9 hands runs twice. The second round expects 18, so results are added to
  // the earlier ones and not replaced.
  for (const hands of [9, 18]) {
    send('action', 'import', 'hotkey');
    await vi.advanceTimersByTimeAsync(0);
    expect(flow.store.getState().step).toBe(STEPS.import);
    await vi.advanceTimersByTimeAsync(1000);
    expect(flow.store.getState()).toMatchObject({ step: STEPS.rooms, importResults: { hands } });
  }
  stop();
});

test('a file that two rooms reach is imported with the first of them', () => {
  // The first file of each folder is the same one when case is ignored. The picked order puts the
  // second config first, so that room keeps the file and the other is left with b.txt.
  const configs = {
    ignition: { ...NO_FOLDER, scanResult: folder('/hands', ['/hands/A.txt', '/hands/b.txt']) },
    bovada: { ...NO_FOLDER, scanResult: folder('/Hands', ['/Hands/a.txt', '/Hands/c.txt']) },
  };
  expect(filesByRoom(['bovada', 'ignition'], configs)).toEqual([
    { room: 'bovada', files: ['/Hands/a.txt', '/Hands/c.txt'] },
    { room: 'ignition', files: ['/hands/b.txt'] },
  ]);
});

test('the import of several rooms has one progress', async () => {
  const shown: string[] = [];
  // Together 6 files, the total that every shown step must have.
  const files = { winamax: 2, ggpoker: 3, acr: 1 };
  const { send } = givePageBridge({
    watcher: {
      detectSources: async () =>
        Object.entries(files).map(([id, fileCount]) => {
          const paths = Array.from({ length: fileCount }, (_, file) => `/${id}/${file}.txt`);
          return { id, name: id, kind: 'room' as const, icon: null, path: `/${id}`, fileCount, files: paths };
        }),
      importBulk: async ({ length: total }, room) => {
        // Each room reports from 0 up to its own total, as if it were alone. The flow has to add
        // the files of the rooms before it: 1 of 3 in the second room is file 3 of 6.
        for (let current = 0; current <= total; current++) send('watcher:import-progress', { current, total, room });
        return { success: true, totalFiles: total, successfulImports: total, failedImports: 0, results: [] };
      },
    },
    db: { getPreference: async () => null, getRoomConfigs: async () => [] },
  });
  const flow = createOnboardingFlow();
  const stop = flow.start();
  await vi.advanceTimersByTimeAsync(5000);
  // Subscribed after the start, so only the progress of this import is recorded.
  flow.store.subscribe(({ importProgress }, before) => {
    if (importProgress !== before.importProgress) shown.push(`${importProgress!.current}/${importProgress!.total}`);
  });
  flow.importDetectedSources();
  await vi.advanceTimersByTimeAsync(2000);
  // The end of one room and the start of the next give the same step, 2/6 for instance. The set
  // drops such repeats and keeps the order.
  expect([...new Set(shown)]).toEqual(['0/6', '1/6', '2/6', '3/6', '4/6', '5/6', '6/6']);
  stop();
});

test('a room whose import breaks off keeps no other from its own', async () => {
  const imported = { success: true, totalFiles: 2, successfulImports: 1, failedImports: 1 };
  const results = [
    { success: true, handCount: 9, filename: 'c.txt' },
    { success: false, handCount: 0, filename: 'omaha.txt', reason: 'no_hands' as const, error: 'No hands in it' },
  ];
  givePageBridge({
    watcher: {
      importBulk: async (_, room) => {
        if (room === 'acr') throw new Error('The import process has ended');
        return { ...imported, results };
      },
    },
  });
  const rooms = [
    { room: 'acr', files: ['a.txt', 'b.txt'] },
    { room: 'winamax', files: ['c.txt', 'omaha.txt'] },
  ];
  // Both files of the room that throws count as failed, which makes the 2. The file without hands
  // in the other room isn't counted as a failure, and its good file brings the 9 hands.
  expect(await importRooms(rooms)).toEqual({ successful: 1, failed: 2, hands: 9 });
});

test('who has rooms already finds them ticked, and only what he changes is changed', async () => {
  // The third id is stored and enabled like the others but is expected to be missing from the
  // picked rooms.
  const rooms = ['winamax', 'ggpoker', 'pt4'].map(room_name => {
    return { room_name, folder_path: `/${room_name}`, enabled: 1, auto_watch: 1 } as RoomConfigRow;
  });
  const done = async () => ({ success: true as const });
  const db = { getRoomConfigs: async () => rooms, setPreference: done, upsertRoomConfig: vi.fn(done) };
  const watcher = {
    detectSources: async () => [],
    scan: async (path: string) => folder(path, [`${path}/a.txt`]),
    findSourceFolder: async () => null,
    importBulk: vi.fn(),
    start: vi.fn(),
    stop: vi.fn(async (room: string) => ({ success: true, room })),
  };
  givePageBridge({ db: { ...db, getPreference: async () => null }, watcher });
  Object.assign(globalThis, { dispatchEvent: () => true });
  const flow = createOnboardingFlow();
  const stop = flow.start();
  await vi.advanceTimersByTimeAsync(5000);
  expect(flow.store.getState()).toMatchObject({ step: STEPS.rooms, pickedRooms: ['winamax', 'ggpoker'] });

  // The room is ticked already, so this takes it away.
  flow.toggleRoom('ggpoker');
  flow.goTo(STEPS.folders);
  await vi.advanceTimersByTimeAsync(FADE_MS);
  // The search for a folder finds nothing here, so this path can only come from the stored row.
  expect(flow.store.getState().roomConfigs.winamax).toMatchObject({ folderPath: '/winamax', scanning: false });
  flow.goTo(STEPS.scan);
  await vi.advanceTimersByTimeAsync(2000);
  expect(flow.store.getState().step).toBe(STEPS.signIn);
  await flow.finishOnboarding();
  // One write, for the room that was taken away, and it carries no folder path. The room that
  // stayed gets no write at all.
  expect(db.upsertRoomConfig.mock.calls).toEqual([[{ room_name: 'ggpoker', enabled: 0 }]]);
  expect(watcher.stop.mock.calls).toEqual([['ggpoker']]);
  // The calls of both mocks are put into one list, so an empty list proves that neither an import
  // nor a watch was started.
  expect([watcher.importBulk, watcher.start].flatMap(({ mock }) => mock.calls)).toEqual([]);
  stop();
});

// Only the last part of the path counts, with either kind of slash and in any case. A folder
// inside the downloads or one whose name merely ends in the word is not meant.
test.each([
  ['~/Downloads', true],
  ['C:\\Users\\me\\DOWNLOADS', true],
  ['~/Downloads/hands', false],
  ['~/old downloads', false],
])('%s is a downloads folder: %s', (path, isOne) => {
  expect(isDownloadsFolder(path)).toBe(isOne);
});

test('who goes through it again and picks no room keeps those that he had', async () => {
  // Stands in for the stored preferences, so what one call writes is there for the next.
  const stored = new Map<string, unknown>();
  givePageBridge({
    db: {
      getPreference: async key => (stored.get(key) as string) ?? null,
      setPreference: async (key, value) => {
        stored.set(key, value);
        return { success: true };
      },
    },
  });
  // With nothing stored before, an empty choice is written as an empty list. After a room has been
  // stored, the same call must leave it there.
  await storeChoices([]);
  expect(stored.get('selected_rooms')).toBe('[]');
  await storeChoices([{ id: 'winamax', name: 'Winamax', icon: null, folderPath: null }]);
  await storeChoices([]);
  expect(stored.get('selected_rooms')).toBe('["winamax"]');
});
