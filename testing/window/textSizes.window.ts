/*
 * Starts the application on an empty folder and looks for texts that are too small, on the first
 * run, on the main screens and at the table. The tests share one application and build on each
 * other: the first needs an application without hands, the second imports a session and ends the
 * first run, and the third replays a hand of that session. Errors of the page are collected
 * throughout and checked at the end.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type RunningApplication, startApplication } from '../application';
import { generateSession } from '../hands/sessions';
import { findSmallTexts } from './smallTexts';

const LEAST_PX = 11;
/** Labels that repeat what place, colour and chips already say. */
const FINE_PRINT = { selector: '[data-fine-print]', leastPx: 9 };

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
let app: RunningApplication;
beforeAll(async () => {
  app = await startApplication({ env: { OSTELVAN_HH_DETECT_ROOT: folder } });
  await app.window.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]);
});
afterAll(async () => {
  expect(app.pageErrors).toEqual([]);
  await app.stop();
  rmSync(folder, { recursive: true });
});

const WINDOWS = [
  [800, 600],
  [1280, 800],
  [1920, 1080],
] as const;

/** Whatever appears has its final size soon. */
async function expectLegible(screen: string) {
  for (const [width, height] of WINDOWS) {
    await app.window.setViewport({ width, height });
    // The search is repeated until it finds nothing, so a text caught in the middle of a
    // transition doesn't fail the test. Only one that stays small does.
    await vi.waitFor(async () => {
      const small = await app.page.evaluate(findSmallTexts, LEAST_PX, FINE_PRINT);
      expect({ screen, width, small }).toEqual({ screen, width, small: [] });
    });
  }
}

test('every text of the first run can be read', async () => {
  await app.page.waitForSelector('::-p-text(Where do you play?)');
  await expectLegible('first run');
});

test('every text of the screens can be read', async () => {
  const file = join(folder, 'tournament.txt');
  // The fixed seed keeps the session the same from run to run, and its 30 hands are what the
  // /hands screen is expected to count below.
  writeFileSync(file, generateSession({ seed: 8, hands: 30, isTournament: true, seats: 9 }).text);
  await app.page.evaluate(async path => {
    await window.ostelvan.watcher.importBulk([path], 'unknown');
    await window.ostelvan.db.setPreference('onboarding_complete', 'true');
  }, file);
  // The preference was written straight to the database, so the application has to start over to
  // leave the first run.
  await app.reload();
  for (const [path, text] of [
    ['/', 'Recent'],
    ['/sessions', 'archive'],
    ['/session/1', 'Session Progression'],
    ['/settings', 'Enable rooms'],
    ['/field-manual', 'misreads'],
    ['/archetypes', 'to browse'],
    ['/hands', '30 hands'],
  ] as const) {
    await app.page.evaluate(address => location.assign(address), `#${path}`);
    // Changing the hash doesn't load a new page. Without waiting for a text of the new screen, the
    // old one could be measured under the new name.
    await app.page.waitForSelector(`::-p-text(${text})`);
    await expectLegible(path);
  }
});

test.each(['minimal', 'pill', 'tag', 'review'])(
  'every text at a table of nine can be read in the %s style',
  async playerStackStyle => {
    const { keyboard } = app.window;
    await app.page.evaluate(
      stored => localStorage.setItem('tablePreferences', stored),
      JSON.stringify({ playerStackStyle, soundEnabled: false }),
    );
    await app.window.setViewport({ width: 1280, height: 800 });
    await app.page.evaluate(() => location.assign('#/session/1'));
    // A new hash alone would keep the running page and the style it has read; the reload makes it
    // take the stored one.
    await app.reload();
    await app.page.locator('li button').click();
    await app.page.waitForSelector('.player-slot');
    for (const moment of ['1', '2', 'End', 'c']) {
      await keyboard.press(moment as 'End');
      await expectLegible(`the table after ${moment}`);
    }
    await keyboard.press('c');
  },
);
