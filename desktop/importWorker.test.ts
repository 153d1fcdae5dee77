/*
 * Starts the real import process on temporary folders and database files, drives it by calls such
 * as startWatching, and checks what it stores and which events it sends. Some tests open the same
 * database file themselves to count what has arrived. Hands come in after a call has already
 * answered, so the tests wait for counts or events instead of relying on the answer. All of them
 * share one root folder that is removed at the end, so each test needs folder and database names
 * of its own.
 */
import { appendFileSync, mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { processHands } from '../handHistory/processHands';
import { generateSession } from '../testing/hands/sessions';
import { startImportProcess } from '../testing/importProcess';
import { killImports } from '../testing/killedImport';
import { createDatabaseService } from './database/databaseService';

vi.spyOn(console, 'info').mockReturnValue();
const root = mkdtempSync(join(tmpdir(), 'ostelvan-import-'));
afterAll(() => rmSync(root, { recursive: true }));

test('hands arrive while their folder is watched, and those of the meantime when it is watched again', async () => {
  // The brackets would mean a pattern if the path were ever read as a glob. The watch is set on
  // the folder above "Hero", so the file is only found when subfolders are included.
  const folder = join(root, 'hands [1]', 'Hero');
  mkdirSync(folder, { recursive: true });
  const { text } = generateSession({ seed: 1, hands: 40 });
  // Offsets at which hands 0, 10, 20 and 30 begin, then the end of the text, since there is no
  // hand 40 to look up. So part(1) holds hands 10 to 19.
  const cuts = [0, 10, 20, 30, 40].map(hand => (hand === 40 ? text.length : startOf(text, hand)));
  const part = (index: number) => text.slice(cuts[index], cuts[index + 1]);
  const path = join(folder, 'a.txt');
  const database = createDatabaseService(join(root, 'ostelvan.db'));
  const countHands = () => database.getDb().prepare('SELECT COUNT(DISTINCT hand_id) FROM hands').pluck().get();

  let worker = await startImportProcess(join(root, 'ostelvan.db'));
  database.initialize();
  const named = { display_name: 'PokerStars', icon_name: 'stars.svg' };
  // The room has a name and an icon before it is watched. Starting a watch writes the whole row
  // again and must carry these over instead of falling back to "stars" and "stars.webp".
  database.upsertRoomConfig({ room_name: 'stars', ...named });
  writeFileSync(path, part(0));
  const watched = join(root, 'hands [1]');
  expect(await worker.call('startWatching', 'stars', watched)).toMatchObject({ success: true, filesFound: 1 });
  await vi.waitFor(() => expect(countHands()).toBe(10));

  appendFileSync(path, part(1));
  await vi.waitFor(() => expect(worker.eventsOf('file-imported').length).toBe(2));
  expect(countHands()).toBe(20);
  // The event counts only what was appended: 10 hands from this read, 20 in the file altogether.
  expect(worker.eventsOf('file-imported')[1]!.data).toMatchObject({ handCount: 10, totalHands: 20, isAppend: true });

  // A wrong folder leaves the watch as it is.
  expect(await worker.call('startWatching', 'stars', path)).toMatchObject({
    error: expect.stringContaining('folder path'),
  });
  expect(await worker.call('getActiveWatchers')).toEqual(['stars']);
  // Ending all watches for a shutdown leaves auto_watch at 1, unlike a stop with `persist`, so the
  // room is still marked to be watched again.
  await worker.call('stopAll');
  expect(database.getRoomConfigByName('stars')).toMatchObject({ ...named, auto_watch: 1, folder_path: watched });

  // Nothing watches the folder now. The next watch reports no files that are already there, so
  // these ten hands can only come from its catch-up.
  appendFileSync(path, part(2));
  await worker.stop();
  worker = await startImportProcess(join(root, 'ostelvan.db'));
  await worker.call('startWatching', 'stars', watched);
  await vi.waitFor(() => expect(countHands()).toBe(30));
  await worker.stop();
  database.close();
});

test('hands arrive while their client keeps the file open and no event tells of them', async () => {
  // Polling once in 100,000,000 ms, more than 27 hours, keeps chokidar from reporting a change
  // during the test. The variables must stay set until the process has started.
  vi.stubEnv('CHOKIDAR_USEPOLLING', '1');
  vi.stubEnv('CHOKIDAR_INTERVAL', '100000000');
  const folder = join(root, 'open');
  mkdirSync(folder);
  // Splitting at a lookahead keeps the header line with its hand, so each piece can be appended as
  // it is.
  const hands = generateSession({ seed: 7, hands: 3 }).text.split(/(?=^PokerStars )/m);
  const path = join(folder, 'a.txt');
  writeFileSync(path, hands[0]!);
  const worker = await startImportProcess(join(root, 'open.db'));
  vi.unstubAllEnvs();
  await worker.call('startWatching', 'stars', folder);
  await vi.waitFor(() => expect(worker.eventsOf('file-imported').length).toBe(1));
  for (const [index, hand] of hands.slice(1).entries()) {
    appendFileSync(path, hand);
    // The first hand has already given one event, so index 0 waits for two and index 1 for three.
    // Without the wait both hands could come in with one read, and the counts would not be 1, 1,
    // 1.
    await vi.waitFor(() => expect(worker.eventsOf('file-imported').length).toBe(index + 2));
  }
  expect(worker.eventsOf('file-imported').map(({ data }) => data.handCount)).toEqual([1, 1, 1]);
  await worker.stop();
});

test('deleted hands stay away when a watch is restored, and come back when the player starts it', async () => {
  const folder = join(root, 'deleted');
  const path = join(root, 'deleted.db');
  mkdirSync(folder);
  for (const seed of [2, 3, 4]) writeFileSync(join(folder, `${seed}.txt`), generateSession({ seed, hands: 10 }).text);
  const worker = await startImportProcess(path);
  const database = createDatabaseService(path);
  database.initialize();
  const countFiles = () => database.getSessions().length;

  await worker.call('importFiles', [folder], 'stars');
  const [first] = database.getSessions();
  await worker.call('deleteSessions', [first!.id]);
  expect(countFiles()).toBe(2);
  database.clearAllData();
  await new Promise(resolve => setTimeout(resolve, 20)); // files are dated by a coarser clock
  // One new file and one that has grown: only these two may come in. The files with seeds 2 and 3
  // are unchanged since their hands were deleted.
  writeFileSync(join(folder, '5.txt'), generateSession({ seed: 5, hands: 10 }).text);
  appendFileSync(join(folder, '4.txt'), generateSession({ seed: 6, hands: 10 }).text);
  await worker.call('startWatching', 'stars', folder, true);
  // The count means something only after the scan. Taken sooner, it could miss a deleted file that
  // was still about to come back.
  await vi.waitFor(() => expect(database.getRoomConfigByName('stars')?.last_scanned_at).toBeTruthy());
  expect(countFiles()).toBe(2);

  const now = new Date();
  utimesSync(join(folder, '3.txt'), now, now); // a change, but no new hands
  writeFileSync(join(folder, '7.txt'), generateSession({ seed: 7, hands: 10 }).text);
  // 4.txt, 5.txt and now 7.txt. The touched 3.txt has a new date but its old size, and must not
  // count.
  await vi.waitFor(() => expect(countFiles()).toBe(3));
  expect(database.getSessions().map(({ filename }) => filename)).not.toContain('3.txt');

  // Without the last argument this is the player's own start, which brings the deleted files back
  // as well: 2, 3, 4, 5 and 7.
  await worker.call('startWatching', 'stars', folder);
  await vi.waitFor(() => expect(countFiles()).toBe(5));
  await worker.stop();
  database.close();
});

test('a folder that is missing at the start is watched as soon as it is there, unless the player ends that', async () => {
  const worker = await startImportProcess(join(root, 'missing.db'));
  const folders = ['disk', 'network'].map(name => join(root, name));
  for (const folder of folders) {
    // The folder's path serves as the room's name, too. The call reports failure, yet the process
    // goes on looking for the folder.
    expect(await worker.call('startWatching', folder, folder, true)).toMatchObject({ success: false });
  }
  // True although nothing was watched yet: ending the wait for a folder counts as well.
  expect(await worker.call('stopWatching', folders[1]!, false)).toBe(true);
  for (const folder of folders) mkdirSync(folder);
  // The process looks for a missing folder every 5 seconds, so the limit leaves time for more than
  // one look.
  await vi.waitFor(async () => expect(await worker.call('getActiveWatchers')).toEqual([folders[0]]), 15_000);
  await worker.stop();
});

/**
 * Finds a hand by the first 40 characters of its original text. These must not occur earlier in
 * the text, or the cut would land in the wrong hand.
 */
const startOf = (text: string, hand: number) => text.indexOf(processHands(text)[hand]!.raw.original.slice(0, 40));

test('a process that is killed while it imports loses no hand and doubles none', async () => {
  await killImports({ kills: 2, hands: 3000, seed: 1 });
  // The checks are made inside killImports, so this fails the test if none of them ran.
  expect.hasAssertions();
});
