/*
 * Tests the archive of sessions while evenings are imported, deleted, opened and filtered. Forty
 * evenings, one file each, are imported before the first test, and the app is then restarted on
 * them. The tests run in order on one database, so the expected number of rows follows from the
 * imports and deletions before: 40, 43, 40 again, 41 and 42. Rows are counted by what the table
 * declares, not by the elements in the page.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, expect, test, vi } from 'vitest';
import { generateSession } from '../hands/sessions';
import { shareApplication } from '../sharedApplication';

const { app, folder, restart } = shareApplication();
const SESSIONS = 40;

beforeAll(async () => {
  for (let day = 1; day <= SESSIONS; day++) writeFile('played', `${day}.txt`, evening(day));
  await importFolder('played');
  await startWithSessions();
});

test('sessions that are imported meanwhile move neither the list nor the selection', async () => {
  await app.page.focus('tbody tr[tabindex="0"]');
  // Nineteen steps down from the first row lead to the twentieth, far enough for rows to come in
  // above it.
  for (let row = 1; row < 20; row++) await app.window.keyboard.press('ArrowDown');
  await app.window.keyboard.press('Space');
  const before = await focusedRow();

  // One file with three evenings, all later than the forty, so their rows belong above the focused
  // one and would push it down. The next test also needs them to share a file.
  writeFile('new', 'three evenings.txt', [50, 51, 52].map(evening).join('\n\n'));
  await importFolder('new');
  await vi.waitFor(async () => expect(await rowCount()).toBe(SESSIONS + 3));
  // Compares the text as well as the distance from the top of the list: the focus must be on the
  // same session, and at the same height.
  expect(await focusedRow()).toEqual(before);
  expect(await shows('1 selected')).toBe(true);
  await app.window.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await shows('1 selected')).toBe(false));
});

test('deleting an evening says what goes with it, and it stays gone', async () => {
  const { keyboard } = app.window;
  const focused = () =>
    app.page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent);
  // The first row is now the latest evening, one of the three from the shared file.
  await keyboard.press('Home');
  while ((await focused()) !== 'Delete') await keyboard.press('Tab');
  await keyboard.press('Enter');
  await app.page.waitForSelector('::-p-text(That file also covers 2 other sessions, which will be deleted too.)');
  await keyboard.press('Escape');
  // After a cancelled deletion the focus must be back on Delete, which the Enter further down
  // relies on.
  await vi.waitFor(async () => expect([await openDialogs(), await focused()]).toEqual([0, 'Delete']));
  expect(await rowCount()).toBe(SESSIONS + 3);

  await keyboard.press('Enter');
  await app.page.locator('[role=dialog] ::-p-aria(Delete[role="button"])').click();
  await vi.waitFor(async () => expect(await rowCount()).toBe(SESSIONS));
  // Evening 40 is counted from the first of January: after 31 days of January it falls on February
  // 9, the latest one left.
  await vi.waitFor(async () => expect((await focusedRow()).text).toContain('Feb 9')); // the one below
  // Starting again shows that the deletion was stored and not merely taken out of the list.
  await startWithSessions();
  expect(await rowCount()).toBe(SESSIONS);
});

test('evenings that arrive are no trap for a click', async () => {
  // At the top of the list a new row would come in within view and move the ones below it.
  await app.page.$eval('table', table => {
    table.offsetParent!.scrollTop = 0;
  });
  await app.page.locator('tbody tr:nth-child(3)').hover();
  const [x, y] = await app.page.$eval('tbody tr:nth-child(3)', row => {
    const { left, top } = row.getBoundingClientRect();
    return [left + 120, top + 20];
  });
  const titleBelow = () =>
    app.page.evaluate((x, y) => document.elementFromPoint(x, y)!.closest('tr')!.textContent, x!, y!);
  // Kept as text for a fixed point of the window: after the import the same session must lie
  // there, although the table has one row more.
  const meant = await titleBelow();

  writeFile('later', 'late evening.txt', evening(60));
  await importFolder('later');
  await vi.waitFor(async () => expect(await rowCount()).toBe(SESSIONS + 1));
  expect(await titleBelow()).toBe(meant);
});

test('a double-click and Enter open a session, and Escape leads back to its row', async () => {
  // The order matters: Enter opens the row that has the focus, and it has it because Escape led
  // back there after the double-click.
  const ways = [
    () => app.page.locator('tbody tr:nth-child(3) td:nth-child(2)').click({ count: 2 }),
    () => app.window.keyboard.press('Enter'),
  ];
  for (const open of ways) {
    await open();
    await vi.waitFor(() => expect(app.page.url()).toMatch(/#\/session\/\d+$/));
    await app.window.keyboard.press('Escape');
    await app.page.waitForSelector('tbody tr:focus');
  }
});

test('the archive keeps its place on the way back, and begins at its top from the sidebar', async () => {
  const scrollTop = () => app.page.$eval('table', table => table.offsetParent!.scrollTop);
  for (const key of ['End', 'Enter', 'Escape'] as const) {
    await app.window.keyboard.press(key);
    // The slash at the end tells a single session from the archive, since `#/sessions` doesn't
    // contain `#/session/`.
    await vi.waitFor(() => expect(app.page.url()).toContain(key === 'Enter' ? '#/session/' : '#/sessions'));
  }
  await vi.waitFor(async () => expect(await scrollTop()).toBeGreaterThan(0));
  await app.page.locator('::-p-aria(Sessions[role="button"])').click();
  await vi.waitFor(async () => expect(await scrollTop()).toBe(0));
});

test('a night that is picked among the recent ones stands alone in the list, and its summary beside it', async () => {
  await app.page.waitForSelector('[aria-label=Preview]');
  await app.page.locator('[aria-label="Recent Form"] [aria-pressed]').click();
  await vi.waitFor(async () => expect(await rowCount()).toBe(1));
  await app.page.waitForSelector('tr[aria-current=true]');
  // The filter has to go again, as the next test counts the whole list.
  await app.page.locator('::-p-aria(Clear filter)').click();
  await vi.waitFor(async () => expect(await rowCount()).toBe(SESSIONS + 1));
});

test('recent evenings keep their places under the pointer', async () => {
  // Asks anew which bar is under the pointer each time, so a bar that moved away would give
  // another label.
  const bar = () => app.page.$eval('[aria-label="Recent Form"] button:hover', ({ ariaLabel }) => ariaLabel);
  await app.page.locator('[aria-label="Recent Form"] [aria-pressed]').hover();
  const meant = await bar();
  writeFile('latest', 'latest evening.txt', evening(61));
  await importFolder('latest');
  await vi.waitFor(async () => expect(await rowCount()).toBe(SESSIONS + 2));
  expect(await bar()).toBe(meant);
});

test('in a narrow window the summary lies over the list, and only when it is asked for', async () => {
  await app.window.setViewport({ width: 800, height: 600 });
  // The preview beside the list must be gone, and must not have turned into a dialog by itself.
  await vi.waitFor(async () =>
    expect([await app.page.$('[aria-label=Preview]'), await openDialogs()]).toEqual([null, 0]),
  );
  const wholeRows = await app.page.$$eval(
    'tbody tr',
    rows => rows.filter(row => row.getBoundingClientRect().bottom < innerHeight).length,
  );
  expect(wholeRows).toBeGreaterThanOrEqual(4);
  await app.page.locator('tbody td:nth-child(2)').click();
  await vi.waitFor(async () => expect(await openDialogs()).toBe(1));
  // The page is no wider than the window, so nothing can be scrolled sideways.
  expect(await app.page.evaluate(() => document.documentElement.scrollWidth)).toBe(800);
});

test('with both cards below them, the destinations of the menu are seen whole', async () => {
  // The preferences are stored before the page changes, so that it finds them for its cards.
  await app.page.evaluate(async () => {
    const [session] = await window.ostelvan.db.getSessions({});
    await window.ostelvan.db.setPreference('last_viewed_session_id', String(session!.id));
    await window.ostelvan.db.setPreference('last_drill_concept', 'facing-cbet');
    location.assign('#/hands');
  });
  for (const [width, height] of [
    [1280, 800],
    [800, 600],
  ] as const) {
    await app.window.setViewport({ width, height });
    await app.page.waitForSelector('aside [aria-label^="Continue: "]');
    // A difference of 0 means that no entry of the menu has to be scrolled to.
    expect(await app.page.$eval('nav[aria-label=Main]', nav => nav.scrollHeight - nav.clientHeight)).toBe(0);
  }
});

/**
 * The day is also the seed, so an evening has the same hands in each run. Days past 31 run on into
 * the next months: 50 is February 19, and 60 is March 1.
 */
const evening = (day: number) =>
  generateSession({ seed: day, hands: 12, bigBlindCents: 10, startedAtMs: Date.UTC(2026, 0, day, 20) }).text;

function writeFile(name: string, file: string, text: string) {
  // `recursive` also accepts a folder that exists already, as it does from the second evening on.
  mkdirSync(join(folder, name), { recursive: true });
  writeFileSync(join(folder, name, file), text);
}

const importFolder = (name: string) =>
  app.page.evaluate(path => window.ostelvan.watcher.importBulk([path], 'unknown'), join(folder, name));

async function startWithSessions() {
  await restart();
  await app.window.setViewport({ width: 1280, height: 800 });
  await app.page.evaluate(() => location.assign('#/sessions'));
  await app.page.waitForSelector('tbody tr[tabindex="0"]');
}

/** Only the rows in view are drawn. */
const rowCount = () => app.page.$eval('table', table => Number(table.ariaRowCount) - 1);
const openDialogs = () => app.page.$$eval('[role=dialog]', dialogs => dialogs.length);
/**
 * Looks once without waiting, so it can also tell that a text is absent; where the text may take a
 * while, the caller repeats it.
 */
const shows = async (text: string) => (await app.page.$(`::-p-text(${text})`)) !== null;
const focusedRow = () =>
  app.page.evaluate(() => {
    // Needs the focus to be inside the table. The height is measured from the scrolling box, so it
    // tells whether the row moved within the list.
    const row = document.activeElement!;
    const scroller = row.closest('table')!.offsetParent!;
    return { text: row.textContent, top: row.getBoundingClientRect().top - scroller.getBoundingClientRect().top };
  });
