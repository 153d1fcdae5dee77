/*
 * Runs a settings visit against a fake page bridge and checks what its store shows, what it writes
 * and what the player is told. The tests shape the stored data through `rooms` and `status`, or
 * give a mock one other answer, then call `open()` and act through the methods of the visit. All
 * of them share the mocks, so `beforeEach` empties the recorded calls and builds the data anew.
 * Time stands still unless a test moves the clock.
 */
import { existsSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WatchResult } from '../../bridge/imports';
import type { RoomConfigRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import { showFailures } from '../toasts/failures';
import { createSettingsVisit } from './settingsVisit';

const told = vi.fn();
// Registered once for all tests. Clearing the mocks empties the calls of `told` and leaves it in
// place.
showFailures({ error: told });
const DONE = { success: true as const };
let rooms: Partial<RoomConfigRow>[];
let status: { enabled: boolean; total: number; classified: number; pending: number };

const db = {
  getAllPreferences: vi.fn(async () => ({ screen_name: 100000, analysisLanguage: 'de' })),
  // Differs from the number in `getAllPreferences`, so the first test sees which of the two the
  // visit takes as the name.
  getPreference: async () => '1e5',
  getRoomConfigs: async () => rooms as RoomConfigRow[],
  setPreference: vi.fn(async () => DONE),
  upsertRoomConfig: vi.fn(async () => DONE),
};
const watcher = {
  // Winamax is being watched before a visit opens, so its card can say "watching" though no test
  // has started it.
  getActive: async () => ({ success: true, watchers: ['winamax'] }),
  detectSourceFolders: async () => [{ id: 'pokerstars', path: '/found' }],
  start: vi.fn(async (): Promise<WatchResult> => ({ success: false, filesFound: 0, error: 'gone' })),
  stop: vi.fn(async (room: string) => ({ success: true, room })),
  // The listeners are dropped and no event ever comes, so a state that changes after a start or
  // stop did not come from one.
  onStarted: () => () => true,
  onStopped: () => () => true,
  onError: () => () => true,
  onFileImported: () => () => true,
};
/**
 * `enableVov` reports its failure in a result that resolves. The cast takes `error` out of the
 * type, so that a later answer may leave it out.
 */
const vov = {
  // Read at the time of the call, so a test can replace `status` while a visit is open.
  getGateStatus: async () => status,
  enableVov: vi.fn(
    async () => ({ processed: 0, total: 0, error: 'No database' }) as { processed: number; total: number },
  ),
  disableVov: async () => {},
  // The 3 and 2 deleted facts are the 5 in the message that the last test expects.
  rebuildMaterializedStats: async () => ({
    ...DONE,
    spotFactsDeleted: 3,
    handFactsDeleted: 2,
    playerStatsRows: 40,
    heroVillainRows: 12,
  }),
};
const dialog = { selectFolder: vi.fn(async () => ({ canceled: false, filePaths: ['/chosen'] })) };

beforeEach(() => {
  // Must come before a visit is made, or the delay of the name would run on the real clock.
  vi.useFakeTimers();
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  vi.clearAllMocks();
  // A new array for each test, since one of them pushes a row into it.
  rooms = [{ room_name: 'winamax', folder_path: '/w', auto_watch: 1, enabled: 1 }];
  status = { enabled: false, total: 0, classified: 0, pending: 0 };
  givePageBridge({ db, watcher, vov, dialog });
  Object.assign(window, { confirm: () => true });
});
afterEach(() => void vi.useRealTimers());

async function open() {
  const settings = createSettingsVisit();
  settings.start();
  // `start` does not wait for the reading. Moving the clock by nothing lets the pending promises
  // settle, so the first reading has ended when a test goes on.
  await vi.advanceTimersByTimeAsync(0);
  return { settings, state: settings.store.getState };
}

test('settings that cannot be read are not shown as if nothing had been chosen', async () => {
  // Only the first reading fails. The second call gets the usual preferences again, which is why
  // `loadSettings` then succeeds.
  db.getAllPreferences.mockRejectedValueOnce(new Error('Database not initialized'));
  const { settings, state } = await open();
  expect(state().reading).toBe('failed');
  await settings.loadSettings();
  expect(state()).toMatchObject({ reading: 'done', screenName: '1e5', analysisLanguage: 'de' });
  expect(state().roomConfigs.winamax).toEqual({ folderPath: '/w', autoWatch: true, enabled: true });
});

test('a name is stored once, when he has typed it', async () => {
  const { settings } = await open();
  // Each call puts off the one before. The clock stands still between them, so the single write is
  // due 500 ms after "ann": nothing at 499, one call at 500.
  for (const name of ['a', 'an', 'ann']) settings.setScreenName(name);
  await vi.advanceTimersByTimeAsync(499);
  expect(db.setPreference).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(db.setPreference.mock.calls).toEqual([['screen_name', 'ann']]);
});

test('a room that is switched on takes the folder that was found, and what fails is told', async () => {
  const { settings, state } = await open();
  expect(state().watcherStatus.winamax).toBe('watching');
  // PokerStars has no stored row, so it begins without a folder, and "/found" can only come from
  // the detected ones.
  await settings.onToggleRoom('pokerstars', true);
  expect(state().expandedRooms.pokerstars).toBe(true);
  expect(db.upsertRoomConfig).toHaveBeenCalledWith(
    expect.objectContaining({ room_name: 'pokerstars', folder_path: '/found', auto_watch: 1, enabled: 1 }),
  );
  // The failed start shows in the state of the room alone: its "gone" is not among the messages
  // expected at the end.
  await settings.onStartWatching('pokerstars');
  expect(state().watcherStatus.pokerstars).toBe('error');

  // The chosen folder stays on show although it could not be stored, and the message names the
  // room.
  db.upsertRoomConfig.mockRejectedValueOnce(new Error('The disk is full'));
  await settings.onBrowseFolder('pokerstars');
  expect(state().roomConfigs.pokerstars?.folderPath).toBe('/chosen');
  dialog.selectFolder.mockRejectedValueOnce(new Error('Install zenity'));
  await settings.onBrowseFolder('pokerstars');
  expect(told.mock.calls.map(([message]) => message)).toEqual([
    'PokerStars could not be stored. The disk is full',
    'Install zenity',
  ]);
});

test('whatever is watched has a card, and its watch ends and begins with its switch', async () => {
  const bovada = { room_name: 'bovada', display_name: 'Bovada', icon_name: 'ignition.webp', folder_path: '/b' };
  // Must be pushed before `open()`, because the cards are made from the rows while the settings
  // are read.
  rooms.push({ ...bovada, auto_watch: 1, enabled: 1 });
  const { settings, state } = await open();
  expect(
    state()
      .sources.map(({ name }) => name)
      .slice(-2),
  ).toEqual(['Custom Folder', 'Bovada']);
  // Sources without a picture drop out here. The path is relative, so the test has to run from the
  // root of the project. What is left over names the missing files.
  const pictures = state().sources.flatMap(({ icon }) => icon ?? []);
  expect(pictures.filter(icon => !existsSync(`interface/public/assets/icons/${icon}`))).toEqual([]);

  await settings.onToggleRoom('winamax', false);
  expect(watcher.stop.mock.calls).toEqual([['winamax']]);
  expect(state().watcherStatus.winamax).toBe('idle');
  watcher.start.mockResolvedValueOnce({ success: true, filesFound: 0, room: 'winamax', folderPath: '/w' });
  await settings.onToggleRoom('winamax', true);
  // The list is exact, so it also shows that opening the visit started neither of the two stored
  // rooms.
  expect(watcher.start.mock.calls).toEqual([['winamax', '/w', true]]);
  expect(state().watcherStatus.winamax).toBe('watching');
});

test('the analysis shows what is true after it was switched, not what was asked for', async () => {
  const { settings, state } = await open();
  // The call resolves with an error while `status` still says off, so the switch must end up off
  // and no longer busy.
  await settings.onToggleVov(true);
  expect(state()).toMatchObject({ vovEnabled: false, vovToggling: false });
  expect(told).toHaveBeenCalledWith('No database', expect.anything());

  // The 1234 comes from `classified` in the status that is read afterwards, as the call itself
  // reports 0 processed.
  status = { enabled: true, total: 1234, classified: 1234, pending: 0 };
  vov.enableVov.mockResolvedValueOnce({ processed: 0, total: 0 });
  await settings.onToggleVov(true);
  expect(state()).toMatchObject({ vovEnabled: true, vovHandsAnalyzed: 1234 });
});

test('the outcome of a rebuild stays when the settings are read anew', async () => {
  const { settings, state } = await open();
  await settings.onRepairVovStats();
  // A reading gives no `vovRepairMessage`, and the store merges what it is given, so the message
  // outlives it.
  expect(state()).toMatchObject({
    reading: 'done',
    vovRepairing: false,
    vovRepairMessage: 'Rebuilt 40 player rows and 12 matchup rows. Removed 5 orphan facts.',
  });
});
