/*
 * Runs the importer against real files in a temporary folder and an in-memory database, and
 * compares much of what it stored with what processHands makes of the same text. Each test gets a
 * fresh folder, database and importer, so its first session has id 1. Results of importFile and
 * importFiles are awaited, while the effect of onNewFile has to be waited for in the database or
 * in the events; catchUp stands for a whole watched folder. The spies emit and
 * enqueueVovClassification are shared, and cleared before each test.
 */
import {
  chmodSync,
  closeSync,
  mkdirSync,
  mkdtempSync,
  openSync,
  readSync,
  rmSync,
  truncateSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { open } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import type { HandRow } from '../../bridge/rows';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createVovService } from '../analytics/vovService';
import { createDatabaseService, type DatabaseService } from '../database/databaseService';
import { catchUp } from './catchUp';
import { createHandCompletion } from './completeHand';
import { withHandFile } from './handFile';
import { createImporter } from './importer';
import { recomputeStoredHands } from './storedHandRecompute';

// Keeps the real functions but makes them spies, so that one test can let open fail a few times.
vi.mock('node:fs/promises', { spy: true });
vi.spyOn(console, 'info').mockReturnValue();
vi.spyOn(console, 'warn').mockReturnValue();
const root = mkdtempSync(join(tmpdir(), 'ostelvan-importer-'));
afterAll(() => rmSync(root, { recursive: true }));

let folder: string;
let database: DatabaseService;
let importer: ReturnType<typeof createImporter>;
const emit = vi.fn();
const enqueueVovClassification = vi.fn();

beforeEach(() => {
  // Forgets the calls only; the silenced console stays silent.
  vi.clearAllMocks();
  folder = mkdtempSync(join(root, 'hands-'));
  database = createDatabaseService(':memory:');
  database.initialize();
  const main = { emit, isInteractive: () => true };
  const completeHand = createHandCompletion(database, createVovService(database.connection), main);
  importer = createImporter(database, { ...main, enqueueVovClassification, completeHand });
});

/** Usually the file has rested since, so that its last hand counts as whole. */
function write(name: string, text: string, secondsAgo = 60) {
  const path = join(folder, name);
  writeFileSync(path, text);
  // Writing sets the file's time to now, so it is turned back afterwards. Tests of a file that is
  // still being written pass 0.
  const writtenAt = Date.now() / 1000 - secondsAgo;
  utimesSync(path, writtenAt, writtenAt);
  return path;
}
const storedHands = () => database.getDb().prepare('SELECT * FROM hands ORDER BY id').all() as HandRow[];
const numbersIn = (text: string) => processHands(text).map(({ header }) => header.handid);

test('a file that grows adds its new hands to its session, also after some were deleted', async () => {
  const { text } = generateSession({ seed: 1, hands: 90 });
  // Ends just before a flop in the second half, so the last hand of this part is cut off.
  const part = text.slice(0, text.indexOf('*** FLOP', text.length / 2));
  const path = write('a.txt', part);
  const first = await importer.importFile(path, 'stars');
  expect(first).toEqual({ success: true, filename: 'a.txt', sessionId: 1, handCount: numbersIn(part).length });
  const known = storedHands();
  expect(known.map(hand => hand.hand_id)).toEqual(numbersIn(part));

  // Gaps stay where they are.
  database.deleteHands([known[0]!.id, known[1]!.id]);
  database.setPreference('vov_enabled', '1');
  writeFileSync(path, text);
  const { handCount } = await importer.importFile(path, 'stars');
  expect(enqueueVovClassification.mock.lastCall![0].length).toBe(handCount);
  expect(emit).toHaveBeenLastCalledWith('file-imported', expect.objectContaining({ isAppend: true, totalHands: 90 }));
  expect(emit.mock.calls.filter(([name]) => name === 'title-detection-requested').length).toBe(1);
  const hands = storedHands();
  // The two deleted hands are still in the file and come back with the new ones.
  expect(hands.map(hand => hand.hand_id).sort()).toEqual(numbersIn(text).sort());
  // Every index must differ. If the next one were the count of hands left, it could be taken: of
  // 10 hands at 0 to 9 with the first two deleted, 8 are left, and 8 is in use.
  expect(new Set(hands.map(hand => hand.index_in_session)).size).toBe(90);

  // Counted along the way, the figures are those of a count of all records.
  const session = database.getSession(1);
  const session_end = hands
    .map(hand => hand.timestamp)
    .sort()
    .at(-1);
  expect(session).toMatchObject({ hand_count: 90, three_bet_pct: expect.any(Number), session_end });
  database.updateSessionStats(1, { isRewritten: true });
  expect(database.getSession(1)).toEqual(session);
});

test('hands that are stored already are never stored again, from whatever file they come', async () => {
  const cash = generateSession({ seed: 1, hands: 60 }).text;
  const cup = generateSession({ seed: 2, hands: 60, isTournament: true }).text;
  const otherCup = cup.replaceAll(/Tournament #\d+/g, 'Tournament #77');
  const nameless = generateSession({ seed: 3, hands: 30, room: 'winamax', isTournament: true }).text;
  // Four cases: the same hands twice in one file, a tournament, the same hand numbers under
  // another tournament, and tournament hands without a tournament number.
  const texts = [cash + cash, cup, otherCup, nameless.replaceAll(/\(\d+\)#/g, '#')];
  for (const text of texts) await importer.importFile(write(`${texts.indexOf(text)}.txt`, text), 'room');
  const hands = storedHands();
  // The cup counts twice, since equal hand numbers mean the same hand only within one tournament;
  // the doubled cash file counts once.
  expect(hands.length).toBe([cash, cup, cup, nameless].flatMap(numbersIn).length);
  expect(hands.at(-1)).toMatchObject({ room: 'winamax', tournament_id: null });

  // The copies are started together, without waiting for one another. Three are recognised by
  // their hands, the last by the hash of the file.
  const copies = texts.map(text => importer.importFile(write(`copy ${texts.indexOf(text)}.txt`, text), 'room'));
  const reasons = (await Promise.all(copies)).map(({ success, reason }) => success && reason);
  expect(reasons).toEqual([...Array(3).fill('all_duplicates'), 'duplicate_hash']);
  expect(await importer.importFile(join(folder, '3.txt'), 'room')).toMatchObject({ success: true, handCount: 0 });
  expect(storedHands()).toEqual(hands);
  expect(database.getSessions().length).toBe(4);
});

test('an import that was cut off is completed as if it had run through', async () => {
  // A few hands in each of many weeks: a collection, which shows only when all are there.
  const files = Array.from({ length: 12 }, (_, seed) => generateSession({ seed: seed * 7, hands: 8 }).text);
  const path = write('a.txt', files.join('\n\n\n'));
  await importer.importFile(path, 'stars');
  const [whole] = database.getSessions();
  expect(whole).toMatchObject({ is_collection: 1, hand_count: 96 });

  // Makes the session look cut off: indexes 0 to 39 stay, which are the first 5 of the 12 pieces
  // with 8 hands each, hence the 5 sittings below. The missing hash stands for a file that was not
  // taken in to its end.
  database.getDb().exec(`
    DELETE FROM hands WHERE index_in_session >= 40;
    UPDATE sessions SET file_hash = NULL, hand_count = 0, is_collection = 0, collection_stakes = NULL;
  `);
  await database.recomputeSittingsForSessionsInSlices(database.getSessionsWithLooseHands());
  expect(database.getSittings().length).toBe(5);
  await importer.importFiles([path], 'stars');
  expect(database.getSessions()).toEqual([whole]);
  expect(database.getSittings()).toEqual([]);
});

test('a full disk leaves no session without hands, and the file comes in when there is room', async () => {
  const path = write('a.txt', generateSession({ seed: 1, hands: 90 }).text);
  const db = database.getDb();
  // SQLite reports a full database once it needs more pages than this, and three more do not hold
  // 90 hands.
  db.pragma(`max_page_count = ${Number(db.pragma('page_count', { simple: true })) + 3}`);
  const { errors } = await importer.importFiles([path], 'stars');
  expect(errors).toEqual(['a.txt: Your disk is full. Free some space and try again.']);
  expect(database.getSessions()).toEqual([]);
  db.pragma('max_page_count = 100000');
  await importer.importFiles([path], 'stars');
  expect(database.getSessions()).toMatchObject([{ hand_count: 90 }]);
});

test('a change during the import of a file is not missed', async () => {
  const { text } = generateSession({ seed: 1, hands: 200 });
  const path = write('a.txt', text.slice(0, text.length / 2));
  const running = importer.importFiles([path], 'stars');
  await vi.waitFor(() => expect(storedHands().length).toBeGreaterThan(0));
  writeFileSync(path, text);
  importer.onNewFile(path, 'stars');
  await running;
  // A hand can be stored before it has a sitting, so counting those with one waits for the
  // finished import, not just for the rows.
  await vi.waitFor(() => expect(storedHands().filter(hand => hand.sitting_id !== null).length).toBe(200));
  expect(emit).not.toHaveBeenCalledWith('file-import-failed', expect.anything());
});

test('a hand that is written in pieces is stored once, when it is whole', async () => {
  const text = generateSession({ seed: 5, hands: 2 }).text.trimEnd();
  const summary = text.lastIndexOf('*** SUMMARY');
  // The second hand ends before its summary, after the summary's heading, before its last seat
  // line, and at its last character without the blank lines that follow a hand. Each time only the
  // first hand may count.
  const pieces = [summary, text.indexOf('\n', summary), text.lastIndexOf('Seat '), text.length];
  for (const end of pieces) {
    importer.onNewFile(write('a.txt', text.slice(0, end), 0), 'stars');
    await vi.waitFor(() => expect(database.getSessions()[0]).toMatchObject({ hand_count: 1, file_hash: null }));
  }
  // The blank lines show that the hand is over, though the file is as fresh as before.
  importer.onNewFile(write('a.txt', `${text}\n\n`, 0), 'stars');
  await vi.waitFor(() => expect(database.getSessions()[0]!.file_hash).toBeTruthy());
  const whole = processHands(text).map(record => record.raw.original);
  expect(storedHands().map(hand => JSON.parse(hand.raw_data).raw.original)).toEqual(whole);

  // Who imports by hand waits until nothing more can follow, and a watched file is looked at again.
  expect(await importer.importFile(write('b.txt', text.replaceAll('#', '#9'), 9.5), 'stars')).toMatchObject({
    handCount: 2,
  });
  // A number such as #123 becomes #8123, so these hands are no duplicates: 2 from each of three
  // files make 6.
  importer.onNewFile(write('c.txt', text.replaceAll('#', '#8'), 9), 'stars');
  await vi.waitFor(() => expect(storedHands().length).toBe(6));
});

test('a hand whose file ended in the middle of it for long gets its rest when the file grows', async () => {
  const hands = generateSession({ seed: 5, hands: 3 }).text.split(/(?=^PokerStars )/m);
  database.setPreference('vov_enabled', '1');
  // The file will count as rested, so the second hand is stored although its last seat line is
  // missing.
  const cut = hands[1]!.slice(0, hands[1]!.lastIndexOf('Seat '));
  await importer.importFile(write('a.txt', hands[0] + cut), 'stars');
  database.updateHand(2, { notes: 'his own' });
  const path = write('a.txt', hands[0]! + hands[1]);
  // The rest goes into the hand that is there already: no new one is counted, and its id and the
  // player's notes stay.
  expect(await importer.importFile(path, 'stars')).toMatchObject({ success: true, handCount: 0 });
  const whole = processHands(hands[1]!)[0]!.raw.original;
  expect(JSON.parse(storedHands()[1]!.raw_data).raw.original).toBe(whole);
  expect(storedHands()[1]).toMatchObject({ id: 2, notes: 'his own' });
  expect(emit.mock.calls.filter(([name]) => name === 'hands-recomputed').length).toBe(1);

  await importer.importFile(write('a.txt', hands.join('')), 'stars');
  expect(storedHands().length).toBe(3);
  expect(emit.mock.calls.filter(([name]) => name === 'hands-recomputed').length).toBe(1);
});

test('a file that repeats old hands stands under the day of its new ones', async () => {
  const october = generateSession({ seed: 1, hands: 30, startedAtMs: Date.UTC(2026, 9, 1, 12) }).text;
  const today = generateSession({ seed: 2, hands: 12, startedAtMs: Date.UTC(2026, 11, 24, 12) });
  await importer.importFile(write('a.txt', october), 'stars');
  await importer.importFile(write('b.txt', `${october}\n\n\n${today.text}`), 'stars');
  const times = processHands(today.text).map(({ header }) => new Date(header.timestamp!).toISOString());
  // The 30 old hands belong to session 1, so session 2 holds only the 12 new ones and takes its
  // start and end from them.
  expect(database.getSession(2)).toMatchObject({
    hand_count: 12,
    session_start: times.at(0),
    session_end: times.at(-1),
  });
});

test('hands without a date are as old as their file, also those that were imported under another day', async () => {
  // Cuts each dated line from the year to its end, and the time of day with it.
  const undated = generateSession({ seed: 1, hands: 3 }).text.replace(/\d{4}\/.*/g, '');
  await importer.importFile(write('a.txt', undated, 5_000_000), 'stars');
  const hands = storedHands();
  // 5,000,000 seconds are 5,000,000,000 ms; the bound is 1,000 seconds lower and leaves room for
  // small differences.
  expect(Date.now() - Date.parse(hands[0]!.timestamp!)).toBeGreaterThan(4_999_000_000);
  database.getDb().exec("UPDATE hands SET timestamp = '2099-01-01T00:00:00.000Z'");
  const vov = createVovService(database.connection);
  await recomputeStoredHands(database, vov, { emit, isInteractive: () => false });
  expect(storedHands()).toEqual(hands);
});

test('what the player deletes while it comes in stays away, and is no failure', async () => {
  const files = [1, 2, 3].map(seed => write(`${seed}.txt`, generateSession({ seed, hands: 300 }).text));
  // Looks every millisecond, since 300 hands may all be in before a longer pause is over.
  const begun = () => vi.waitFor(() => expect(storedHands().length).toBeGreaterThan(0), { interval: 1 });
  const one = importer.importFile(files[0]!, 'stars');
  await begun();
  database.deleteSessions([1]);
  expect(await one).toMatchObject({ success: true, handCount: 0 });
  expect(storedHands()).toEqual([]);

  const all = importer.importFiles(files, 'stars');
  const same = importer.importFile(files[0]!, 'stars'); // shares the result
  await begun();
  // The imports have to end before the data is cleared, or a running one could still store into
  // the empty database.
  await importer.endImports();
  database.clearAllData();
  expect(await all).toMatchObject({ failedImports: 0 });
  expect(await same).toMatchObject({ success: true });
  expect([storedHands(), database.getSessions()]).toEqual([[], []]);
  expect(emit).not.toHaveBeenCalledWith('file-import-failed', expect.anything());
  expect(await importer.importFiles(files, 'stars')).toMatchObject({ successfulImports: 3 });
  expect(storedHands().length).toBe(900);
});

test('files of a watched folder that are no use are read once, and are no failure', async () => {
  const { text } = generateSession({ seed: 1, hands: 20 });
  write('a.txt', text);
  write('copy.txt', text);
  const summary = write('summary.txt', "PokerStars Tournament #1, No Limit Hold'em\nYou finished in 2nd place\n");
  write('omaha.txt', text.replaceAll("Hold'em No Limit", 'Omaha Pot Limit'));
  const watch = { room: 'stars', folderPath: folder, isRestored: true };
  database.upsertRoomConfig({ room_name: 'stars', display_name: 'Stars' });
  const readFiles = async () => {
    emit.mockClear();
    await catchUp(database, importer, watch, new AbortController().signal);
    const result = emit.mock.calls.find(([name]) => name === 'bulk-import-complete')?.[1];
    return result && [result.totalFiles, result.failedImports];
  };
  // Only a.txt or its copy brings hands; the summary and the Omaha file bring none, yet none of
  // the four counts as failed.
  expect(await readFiles()).toEqual([4, 0]);
  expect(storedHands().length).toBe(20);
  expect(await readFiles()).toBeUndefined();

  importer.onNewFile(summary, 'stars');
  await vi.waitFor(() => expect(emit).toHaveBeenCalledWith('file-import-skipped', expect.anything()));
  expect(emit).not.toHaveBeenCalledWith('file-import-failed', expect.anything());
  // The same file is a failure when it is imported by hand, where a watch only skips it.
  expect(await importer.importFiles([summary], 'stars')).toMatchObject({
    failedImports: 1,
    results: [{ success: false, reason: 'no_hands' }],
  });

  // What he deletes is not brought back by its copies, nor by a backup that marks the files.
  database.deleteSessions([1]);
  await wait(20); // files are dated by a coarser clock
  // A new mode changes the time of the file's status, but neither its content nor the time of its
  // last writing.
  for (const name of ['a.txt', 'copy.txt']) chmodSync(join(folder, name), 0o600);
  writeFileSync(summary, `${text.replaceAll('#', '#7')}`);
  // Only the summary has new content, so 1 file is read; the 7 gives its hands numbers of their
  // own.
  expect(await readFiles()).toEqual([1, 0]);
  expect(database.getSessions().map(({ filename }) => filename)).toEqual(['summary.txt']);
  // A watch that is not restored takes the deleted hands in again: 20, and the 20 of the summary.
  watch.isRestored = false;
  await readFiles();
  expect(storedHands().length).toBe(40);
});

test('a watch that ends brings in no more, and the next one the rest', async () => {
  for (const seed of [1, 2, 3]) write(`${seed}.txt`, generateSession({ seed, hands: 300 }).text);
  database.upsertRoomConfig({ room_name: 'stars', display_name: 'Stars' });
  const watch = { room: 'stars', folderPath: folder, isRestored: true };
  const ending = new AbortController();
  const running = catchUp(database, importer, watch, ending.signal);
  await vi.waitFor(() => expect(storedHands().length).toBeGreaterThan(0), { interval: 1 });
  ending.abort();
  await running;
  expect(storedHands().length).toBeLessThan(900);
  // The last event tells how many files this run got to, and the progress has to end at that
  // number even though the watch was ended early.
  const { totalFiles } = emit.mock.lastCall![1];
  const progress = emit.mock.calls.findLast(([name]) => name === 'import-progress')![1];
  expect(progress).toMatchObject({ current: totalFiles, total: totalFiles });
  // What the ended watch left open does not count as read, so the next one completes it.
  await catchUp(database, importer, watch, new AbortController().signal);
  expect(storedHands().length).toBe(900);
});

test('a long log is read as far as its hands go, and leaves the files of others open', async () => {
  const log = write('log.txt', '');
  truncateSync(log, 20_000_000);
  // Opens the file a second time while withHandFile is at work. Descriptor numbers are given out
  // again once they are free, so closing its own twice could hit this one.
  const other = await withHandFile(log, async () => {
    await wait(50);
    return openSync(log, 'r');
  });
  expect(readSync(other, Buffer.alloc(1))).toBe(1);
  closeSync(other);

  // PokerNow writes the newest first, and the reader's name is known only at the end.
  const hands = generateSession({ seed: 1, hands: 20, room: 'pokernow' }).text.split(/(?=^"-- ending hand)/m);
  // One line is 49 bytes, so 18,000 of them put about 880 kB between two hands and some 17 MB into
  // the whole file.
  const chat = '"""anna"" says hello",2024-01-08T19:00:00.000Z,1\n'.repeat(18_000);
  const path = write('game.csv', hands.join(chat));
  expect(await importer.importFile(path, 'pokernow')).toMatchObject({ handCount: 20 });
});

test('bad files cost only themselves, each one is named, and the process answers meanwhile', async () => {
  const good = Array.from({ length: 10 }, (_, seed) => generateSession({ seed, hands: 20 }).text);
  for (const [index, text] of good.entries()) write(`good ${index}.txt`, text);
  write('empty.txt', '');
  write('foreign.txt', 'Dear diary\n'.repeat(1000));
  write('broken.txt', good[0]!.slice(0, 300));
  // 7919 is odd, so the bytes run through all 256 values in a scrambled order: 0, 239, 222 and so
  // on.
  writeFileSync(
    join(folder, 'bytes.xml'),
    Uint8Array.from({ length: 100_000 }, (_, index) => (index * 7919) % 256),
  );
  truncateSync(write('huge.log', ''), 3_000_000_000);
  mkdirSync(join(folder, 'deep [1]/er'), { recursive: true });
  write('deep [1]/er/good.TXT', generateSession({ seed: 99, hands: 20 }).text);
  write('notes.md', good[0]!);
  if (process.getuid?.() !== 0) chmodSync(write('locked.txt', good[0]!), 0);

  const steps = measureSteps();
  // The empty file is named twice, by its folder and by itself, but reported once; the one that is
  // gone is not among the errors.
  const result = await importer.importFiles([folder, join(folder, 'empty.txt'), join(folder, 'gone.txt')], 'stars');
  expect(steps.stop()).toBeLessThan(500);
  expect(result.errors!.map(error => error.split(': ')[0]).filter(name => name !== 'locked.txt')).toEqual([
    'broken.txt',
    'bytes.xml',
    'empty.txt',
    'foreign.txt',
    'huge.log',
  ]);
  // Ten good files and the one in the nested folder, with 20 hands each, make 220.
  expect(result).toMatchObject({ success: true, successfulImports: 11 });
  expect(storedHands().length).toBe(220);
  expect(emit).toHaveBeenLastCalledWith('bulk-import-complete', result);
});

// Here attempts is the number of opens that fail. After 4 the fifth one succeeds; 5 are one too
// many.
test.each([
  ['for a moment comes in afterwards', { attempts: 4, isEnded: false }, 'file-imported'],
  ['for long is a failure', { attempts: 5, isEnded: false }, 'file-import-failed'],
  ['stays away when its watch ends', { attempts: 1, isEnded: true }, 'file-import-skipped'],
])('a file that another program locks %s', async (_what, { attempts, isEnded }, outcome) => {
  const path = write('a.txt', generateSession({ seed: 1, hands: 20 }).text);
  const busy = new Error("EBUSY: resource busy or locked, open 'a.txt'");
  for (let attempt = 1; attempt <= attempts; attempt++) vi.mocked(open).mockRejectedValueOnce(busy);
  // Only the timeouts are faked, so the waits between attempts can be skipped while the file
  // itself is still read in real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const watchEnd = new AbortController();
  expect(await importer.importFiles([path], 'stars', watchEnd.signal)).toMatchObject({ failedImports: 0 });
  emit.mockClear();
  if (isEnded) watchEnd.abort();
  await vi.waitFor(() => {
    vi.advanceTimersByTime(5000);
    expect(emit.mock.calls.map(([name]) => name)).toContain(outcome);
  });
  vi.useRealTimers();
});

// The dot stands for the folder itself, which is there but cannot be read as a file.
test.each([
  ['be opened', 'gone.txt', 'ENOENT'],
  ['be read', '.', 'EISDIR'],
])('a file that cannot %s says so', async (_what, name, code) => {
  const { success, error } = await importer.importFile(join(folder, name), 'stars');
  expect([success, error]).toEqual([false, expect.stringContaining(`Failed to read file: ${code}`)]);
});

/**
 * `stop` answers the longest time in which the process heard nobody. It is the processor's own time: a clock would count what
 * other programs do meanwhile.
 */
function measureSteps() {
  let last = process.cpuUsage();
  let longestMs = 0;
  // Called by a 1 ms timer, which cannot fire while other code is running, so the processor time
  // between two calls is taken as one step. It comes in microseconds: 300,000 user and 50,000
  // system make 350 ms.
  const endStep = () => {
    const { user, system } = process.cpuUsage(last);
    longestMs = Math.max(longestMs, (user + system) / 1000);
    last = process.cpuUsage();
  };
  const timer = setInterval(endStep, 1);
  return {
    stop() {
      clearInterval(timer);
      // Counts the step since the last tick, which would be missed otherwise.
      endStep();
      return longestMs;
    },
  };
}
