import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { ensureBrowser } from '../tools/browser';
import { build } from '../tools/build';
import { skipFirstRun, startApplication } from './application';
import { generateLibrary } from './hands/library';

/** Takes the pictures of the README anew, from the real application with generated hands: `npx tsx testing/takePictures.ts` */
const PICTURES = join(import.meta.dirname, '../docs');
const SETTLED_MS = 1500;

await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
// An empty folder stands in for this computer, so that no hands of its user are found.
const app = await startApplication({
  env: { OSTELVAN_HH_DETECT_ROOT: folder, OSTELVAN_BROWSER: await ensureBrowser() },
});
const { page, window: wholeWindow } = app;

async function takePicture(name: string) {
  await wait(SETTLED_MS);
  await wholeWindow.screenshot({ path: join(PICTURES, `${name}.webp`), type: 'webp', quality: 80 });
}

try {
  mkdirSync(PICTURES, { recursive: true });
  await wholeWindow.setViewport({ width: 1440, height: 900, deviceScaleFactor: 1.5 });
  await page.waitForSelector('::-p-text(Where do you play?)');
  for (const room of ['PokerStars', 'Winamax']) await page.locator(`button::-p-text(${room})`).click();
  await takePicture('first-run');

  const files = [...generateLibrary({ seed: 5, hands: 12_000, rooms: ['pokerstars', 'ggpoker', 'winamax'] })];
  for (const { name, text } of files) writeFileSync(join(folder, name), text);
  await page.evaluate(async path => {
    await window.ostelvan.watcher.importBulk([path], 'unknown');
  }, folder);
  await skipFirstRun(app);
  await takePicture('dashboard');

  await page.evaluate(async () => {
    const sessions = await window.ostelvan.db.getSessions({});
    location.assign(`#/session/${sessions.find(({ title }) => title?.endsWith('6-max'))!.id}`);
  });
  await page.locator('[aria-label="Sort hands"]').click();
  await page.locator('::-p-text(Profit, best first)').click();
  await page.locator('[aria-label=Hands] li button').click();
  await page.waitForSelector('.player-slot');
  await wholeWindow.keyboard.press('2');
  await takePicture('replay');
} finally {
  await app.stop();
  rmSync(folder, { recursive: true });
}
