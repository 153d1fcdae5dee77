import { execFileSync } from 'node:child_process';
import { appendFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type RunningApplication, startApplication } from '../application';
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
  const hands = generateSession({ seed: 1, hands: 3 }).text.split(/(?=^PokerStars )/m);
  const file = write('one/Hero/table.txt', hands[0]!);
  expect(await startWatching('pokerstars', 'one')).toMatchObject({ success: true, filesFound: 1 });
  await vi.waitFor(async () => expect((await totals()).hands).toBe(1), 10_000);

  for (const totalHands of [2, 3]) {
    const event = app.page.evaluate(() => new Promise(resolve => window.ostelvan.watcher.onFileImported(resolve)));
    const writtenAtMs = Date.now();
    appendFileSync(file, hands[totalHands - 1]!);
    expect(await event).toMatchObject({ handCount: 1, totalHands });
    expect((await totals()).hands).toBe(totalHands);
    expect(Date.now() - writtenAtMs).toBeLessThan(4000);
  }
});

test('an import that is killed goes on, in the same run of the application and in the next', async () => {
  const library = [...generateLibrary({ seed: 2, hands: 6000, rooms: ['ggpoker'] })];
  for (const { name, text } of library) write(`many/${name}`, text);
  await startWatching('ggpoker', 'many');
  for (const _ of [1, 2]) {
    const { hands } = await totals();
    await vi.waitFor(async () => expect((await totals()).hands).toBeGreaterThan(hands), 10_000);
    await kill('Ostelvan Import');
  }
  await app.stop();
  app = await startApplication({ userData });
  const hands = library.reduce((total, file) => total + file.hands.length, 3);
  await vi.waitFor(async () => {
    const now = await totals();
    expect(now).toMatchObject({ hands, inSittings: now.cashHands });
  }, 30_000);
});

test('processes that keep crashing are given up, and every read still answers', async () => {
  const before = await totals();
  const givenUp = app.page.evaluate(
    () =>
      new Promise(resolve => {
        window.ostelvan.watcher.onError(({ error }) => error.includes('keeps crashing') && resolve(error));
      }),
  );
  for (const name of ['Ostelvan Import', 'Ostelvan Query']) {
    for (let exits = 0; exits < 3; exits++) await kill(name);
  }
  await vi.waitFor(() => expect(app.log()).toContain('queries run in the main process'));
  expect(await totals()).toEqual(before);
  expect(await givenUp).toBe('Import process keeps crashing');
  await wait(1500);
  expect(() => pidOf('Ostelvan')).toThrow('no process');
});

function write(path: string, text: string) {
  const file = join(folder, path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
  return file;
}

const startWatching = (room: string, path: string) =>
  app.page.evaluate((...args) => window.ostelvan.watcher.start(...args), room, join(folder, path));

/** What the page can read of the hands. */
const totals = () =>
  app.page.evaluate(async () => {
    const { getSessions, getSittings, getDashboardStats } = window.ostelvan.db;
    const count = (rows: { hand_count: number }[]) => rows.reduce((total, row) => total + row.hand_count, 0);
    const sessions = await getSessions();
    const { totalHands } = await getDashboardStats();
    return {
      hands: count(sessions),
      cashHands: count(sessions.filter(session => session.game_type === 'cashgame')),
      inSittings: count(await getSittings()),
      totalHands,
    };
  });

/** Ends a background process of the application from outside, as soon as there is one. */
async function kill(name: string) {
  const pid = await vi.waitFor(() => pidOf(name), 5000);
  process.kill(pid, 'SIGKILL');
  await vi.waitFor(() => expect(() => process.kill(pid, 0)).toThrow('ESRCH'), 5000);
}

function pidOf(name: string): number {
  const children = execFileSync('ps', ['-o', 'pid=,args=', '--ppid', String(app.process.pid)], { encoding: 'utf8' });
  const child = children.split('\n').find(line => line.includes(name));
  if (!child) throw new Error(`There is no process "${name}"`);
  return Number.parseInt(child, 10);
}
