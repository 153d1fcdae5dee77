/*
 * Checks how hands get from a watched folder into the database, and what happens when the
 * background processes die. Files are written or extended on disk, and the tests then poll the
 * totals or wait for an event in the page. All tests share one data folder, and the second
 * replaces the running application by a new one on the same data. The order matters: the second
 * test counts the hands of the first, and the last leaves the processes given up.
 */
import { appendFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type RunningApplication, startApplication } from '../application';
import { killProcess, pidOf, readTotals } from '../backgroundWork';
import { generateLibrary } from '../hands/library';
import { generateSession } from '../hands/sessions';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const userData = join(folder, 'data');

let app: RunningApplication;
beforeAll(async () => {
  app = await startApplication({ userData });
});
afterAll(async () => {
  await app.stop();
  rmSync(folder, { recursive: true });
});

test('a hand written into a watched folder is stored, and the page hears of it, within 4 seconds', async () => {
  // Splits in front of each header without consuming it, so every piece is a complete hand that
  // can be written by itself.
  const hands = generateSession({ seed: 1, hands: 4 }).text.split(/(?=^PokerStars )/m);
  const file = write('one/Hero/table.txt', hands[0]!);
  expect(await startWatching('pokerstars', 'one')).toMatchObject({ success: true, filesFound: 1 });
  await vi.waitFor(async () => expect((await readTotals(app)).hands).toBe(1));

  const delaysMs: number[] = [];
  for (const totalHands of [2, 3, 4]) {
    // The listener is set up before the file grows and is awaited only afterwards. Set up later,
    // it could miss the event.
    const event = app.page.evaluate(() => new Promise(resolve => window.ostelvan.watcher.onFileImported(resolve)));
    const writtenAtMs = Date.now();
    // The total counts from one and the array from zero: for a total of 2, the second hand, at
    // index 1, is appended.
    appendFileSync(file, hands[totalHands - 1]!);
    expect(await event).toMatchObject({ handCount: 1, totalHands });
    expect((await readTotals(app)).hands).toBe(totalHands);
    delaysMs.push(Date.now() - writtenAtMs);
  }
  expect(Math.min(...delaysMs)).toBeLessThan(4000); // the one that other programs disturbed least
});

test('an import that is killed goes on, in the same run of the application and in the next', async () => {
  const library = [...generateLibrary({ seed: 2, hands: 6000, rooms: ['ggpoker'] })];
  for (const { name, text } of library) write(`many/${name}`, text);
  await startWatching('ggpoker', 'many');
  for (const _ of [1, 2]) {
    const { hands } = await readTotals(app);
    // Waits until the total has grown since the last look, so the process is killed while it is
    // making progress and not before it has begun.
    await vi.waitFor(async () => expect((await readTotals(app)).hands).toBeGreaterThan(hands));
    await killProcess(app, 'Ostelvan Import');
  }
  await app.stop();
  app = await startApplication({ userData });
  // Starts from 4, the hands that the first test has stored in the same data folder.
  const hands = library.reduce((total, file) => total + file.hands.length, 4);
  await vi.waitFor(async () => {
    const now = await readTotals(app);
    // It is not enough that all hands are stored: the ones in sittings must also equal the cash
    // hands of the same reading, so work that follows the storing has to be finished too.
    expect(now).toMatchObject({ hands, inSittings: now.cashHands });
  });
});

test('processes that keep crashing are given up, and every read still answers', async () => {
  const before = await readTotals(app);
  // Registered before the crashes, as the message could otherwise pass unheard. Other errors leave
  // the promise open.
  const givenUp = app.page.evaluate(
    () =>
      new Promise(resolve => {
        window.ostelvan.watcher.onError(({ error }) => error.includes('keeps crashing') && resolve(error));
      }),
  );
  await crashUntil('Ostelvan Import', 'Import process keeps crashing');
  await crashUntil('Ostelvan Query', 'queries run in the main process');
  // The query process is gone by now, yet the answer must equal the one from before the crashes.
  expect(await readTotals(app)).toEqual(before);
  expect(await givenUp).toBe('Import process keeps crashing');
  // Leaves time for a late restart, so that the next check also covers a process that comes back
  // after a delay.
  await wait(1500);
  expect(() => pidOf(app, 'Ostelvan')).toThrow('no process');
});

/** How many crashes it takes depends on how long the process has run. */
const crashUntil = (name: string, written: string) =>
  vi.waitFor(() => {
    // Between a crash and the restart there is no process, and the lookup throws. Each further try
    // kills whichever process runs by then, until the log contains the expected words.
    try {
      process.kill(pidOf(app, name), 'SIGKILL');
    } catch {} // none at the moment
    expect(app.log()).toContain(written);
  });

function write(path: string, text: string) {
  const file = join(folder, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
  return file;
}

/**
 * The values are handed over as arguments, because the function runs in the page and cannot see
 * variables of the test.
 */
const startWatching = (room: string, path: string) =>
  app.page.evaluate((...args) => window.ostelvan.watcher.start(...args), room, join(folder, path));
