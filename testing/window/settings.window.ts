/*
 * Drives one running application through its settings, its tray panel and its notices, with a
 * desktop bus started for this purpose. The tests share `app` and run in order, each building on
 * the state the earlier ones left. The folder chosen in the second test is where the third writes
 * its hands, the offer that this raises is what the fourth looks for, and the last quits, starts
 * again on the same data and looks for the earlier choices.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { hasEnded, type RunningApplication, startApplication } from '../application';
import { startDesktopBus } from '../desktopBus';
import { generateSession } from '../hands/sessions';
import { placeProgram } from '../programs';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const hands = join(folder, 'hands');
const userData = join(folder, 'data');

let desktop: Awaited<ReturnType<typeof startDesktopBus>>;
let panel: Awaited<ReturnType<typeof desktop.startPanel>>;
let notices: Awaited<ReturnType<typeof desktop.startNotices>>;
let app: RunningApplication;
/**
 * Called a second time by the last test. Because `userData` stays the same, the new process finds
 * what the old one stored. `folder` stands first in PATH so that the `zenity` placed there is
 * found before an installed one, and `desktop.env` is spread last so that it wins over the entries
 * before it.
 */
const start = async () => {
  const path = `${folder}:${process.env.PATH}`;
  const env = { DISPLAY: '', PATH: path, OSTELVAN_SESSION_IDLE_MS: '4000', ...desktop.env };
  app = await startApplication({ userData, env });
};
beforeAll(async () => {
  mkdirSync(hands);
  // Whoever runs `zenity` gets the path of `hands` as the answer, so choosing a folder needs no
  // real dialog.
  placeProgram(folder, 'zenity', `echo '${hands}'`);
  desktop = await startDesktopBus();
  panel = await desktop.startPanel();
  notices = await desktop.startNotices();
  await start();
});
// The application stops before the bus it is connected to, and the folder with its data goes last,
// when nothing uses it any more.
afterAll(async () => {
  await app.stop();
  await desktop.stop();
  rmSync(folder, { recursive: true });
});

/**
 * These helpers read `app` at the moment of the call, so they act on the new page once `start` has
 * replaced it.
 */
const shows = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const press = (name: string, role = 'button') => app.page.locator(`::-p-aria(${name}[role="${role}"])`).click();
const titles = () => notices.shown.map(({ title }) => title);

test('a newcomer sees the guide once, and the list of things to try counts what he does', async () => {
  // The preference is stored first and the page then reloaded, so that it starts up as one whose
  // onboarding is complete.
  await app.page.evaluate(() => window.ostelvan.db.setPreference('onboarding_complete', 'true'));
  await app.reload();
  await shows('Step through the action');
  await press('Skip');
  await shows('things left to try');
  const left = async () =>
    Number(await app.page.$eval('section button[aria-expanded] .type-figure', e => e.textContent));
  // The count is compared with its own earlier value, so the test holds however many things the
  // list names.
  const before = await left();
  await press('Customize your table');
  await press('Appearance', 'tab');
  await press('Graphite Noir');
  // Changing only the hash keeps the page loaded. The count therefore has to fall without a
  // reload.
  await app.page.evaluate(() => location.assign('#/'));
  await vi.waitFor(async () => expect(await left()).toBe(before - 1));
  await app.reload();
  await shows('things left to try');
  await new Promise(resolve => setTimeout(resolve, 1000)); // it would be there by now
  expect(await app.page.$('::-p-text(Quick Start)')).toBeNull();
});

test('a folder chosen in the settings is watched, and the tray names its room', async () => {
  await press('Set up auto-import');
  await press('PokerStars', 'switch');
  await shows('Click to select folder...');
  // The click runs the placed `zenity`, which answers at once with `hands`. Watching can be
  // started after that.
  await app.page.locator('::-p-text(Click to select folder...)').click();
  await press('Start Watching');
  await shows('Stop Watching');
  await vi.waitFor(async () => expect(await panel.readTooltip()).toBe('Ostelvan - Watching PokerStars'));
  await vi.waitFor(() => expect(titles()).toContain('Watching PokerStars'));
  // Whole labels are compared, so the two leading spaces and the bullet belong to what is
  // expected.
  expect((await panel.readMenu()).map(({ label }) => label)).toContain('  • PokerStars');
});

test('while he looks elsewhere a notice tells that a session is over, and leads back to the window', async () => {
  // The window has to be out of sight before the hands arrive, because the notice is meant for
  // someone who looks elsewhere.
  await app.page.evaluate(() => window.ostelvan.window.minimize());
  // The file lands in the folder watched since the test before. Its 40 hands must come back as the
  // count in the text of the notice.
  writeFileSync(join(hands, 'table.txt'), generateSession({ seed: 5, hands: 40, startedAtMs: Date.now() }).text);
  await vi.waitFor(() => expect(titles()).toContain('Session finished'));
  const notice = notices.shown.find(({ title }) => title === 'Session finished')!;
  expect(notice.body).toMatch(/: 40 hands\. Analyze it now\?$/);
  const isInFront = () => app.page.evaluate(() => document.hasFocus());
  // Without this check the focus found after the click would prove nothing, since the window might
  // have had it all along.
  expect(await isInFront()).toBe(false);
  notices.click(notice);
  await vi.waitFor(async () => expect(await isInFront()).toBe(true));
  await app.window.browser().setWindowBounds(await app.window.windowId(), { windowState: 'normal' }); // headless needs it
});

test('the offer to analyze it waits while he types, and comes back when he has left the field', async () => {
  const isOffered = async () => (await app.page.$('::-p-aria(Session finished[role="dialog"])')) !== null;
  await vi.waitFor(async () => expect(await isOffered()).toBe(true));
  await press('Profile', 'tab');
  await app.page.locator('::-p-aria(Screen Name)').click();
  // Focus in the field alone does not hide the offer. It goes with the first typed letter and
  // returns when Tab moves the focus on.
  expect(await isOffered()).toBe(true);
  await app.window.keyboard.press('a');
  await vi.waitFor(async () => expect(await isOffered()).toBe(false));
  await app.window.keyboard.press('Tab');
  await vi.waitFor(async () => expect(await isOffered()).toBe(true));
});

test('the tray opens the settings on every screen and quits without a trace, and every choice is there again', async () => {
  await press('Profile', 'tab');
  // A text that also reads as a number. Turned into one anywhere on its way, it would come back as
  // 100000 and fail both here and after the restart.
  await app.page.locator('::-p-aria(Screen Name)').fill('1e5');
  await app.page.evaluate(() => location.assign('#/sitting/1'));
  // Quitting has to wait until the name is stored, or the check after the restart would depend on
  // timing.
  await vi.waitFor(async () =>
    expect(await app.page.evaluate(() => window.ostelvan.db.getPreference('screen_name'))).toBe('1e5'),
  );
  await panel.choose('Settings');
  await shows('Enable rooms and tracker archives');

  const pid = app.process.pid!;
  await panel.choose('Quit Ostelvan');
  await hasEnded(app.process);
  // A line counts as a trace if it names the data folder or holds the pid between spaces, as a
  // child does in its parent column. The spaces keep pid 123 from matching 1234. It is polled
  // because child processes may outlast the main one for a moment.
  const processes = () => execFileSync('ps', ['-eo', 'pid=,ppid=,args='], { encoding: 'utf8' }).split('\n');
  await vi.waitFor(() =>
    expect(processes().filter(line => line.includes(userData) || line.includes(` ${pid} `))).toEqual([]),
  );

  // `app` now stands for the new process, which is also the one `afterAll` stops.
  await start();
  await app.page.evaluate(() => location.assign('#/settings'));
  await shows('1 of 13 rooms enabled');
  await shows('Watching');
  await press('Profile', 'tab');
  expect(await app.page.$eval('::-p-aria(Screen Name)', field => (field as HTMLInputElement).value)).toBe('1e5');
  await press('Appearance', 'tab');
  await app.page.waitForSelector('::-p-aria(Graphite Noir[role="button"])[aria-pressed=true]');
  await press('About', 'tab');
  await press('Check for Updates');
  await shows('Up to date');
  expect(app.pageErrors).toEqual([]);
});
