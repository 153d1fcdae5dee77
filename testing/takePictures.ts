/*
 * Builds the application, starts it on a temporary folder and drives its windows through
 * Puppeteer, step by step, to save five WebP screenshots. The steps build on one another: the
 * first picture needs the unanswered first run, the later ones need the imported hands, and the
 * ranges need a finished analysis. Page scripts act on `page`, whereas screenshots, keys and the
 * window size go through `wholeWindow`. The application is stopped before its temporary folder is
 * removed, also when a picture fails.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { ensureBrowser } from '../tools/browser';
import { build } from '../tools/build';
import { skipFirstRun, startApplication } from './application';
import { generateLibrary } from './hands/library';
import { placeBrowser } from './playersBrowser';

/**
 * Takes the pictures of the README anew, from the real application with generated hands, which it really solves:
 * `npx tsx testing/takePictures.ts`
 */
const PICTURES = join(import.meta.dirname, '../docs');
/**
 * Texts and animations get this long to come to rest before a screenshot, and before the drill's
 * panel is measured.
 */
const SETTLED_MS = 1500;
const DAY_MS = 24 * 3600_000;
/** So many days the generated hands take, up to yesterday. */
const PLAYED_DAYS = 35;

await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const hands = join(folder, 'hands');
mkdirSync(hands);
const browser = placeBrowser(folder);
// An empty folder stands in for this computer, so that no hands of its user are found.
const app = await startApplication({
  env: { ...browser.env, OSTELVAN_HH_DETECT_ROOT: hands, OSTELVAN_BROWSER: await ensureBrowser() },
});
const { page, window: wholeWindow } = app;

async function takePicture(name: string) {
  await wait(SETTLED_MS);
  await wholeWindow.screenshot({ path: join(PICTURES, `${name}.webp`), type: 'webp', quality: 65 });
}
const press = (text: string) => page.locator(`::-p-text(${text})`).click();
const pressButton = (name: string) => page.locator(`::-p-aria(${name}[role="button"])`).click();

/** Answers spots until one is answered as the solver does, and the end of the panel cuts no text. */
async function answerSpots() {
  // Nothing bounds the number of tries: it answers "Call" to whatever spot comes, and goes on to
  // the next until that is correct and fits the panel.
  for (;;) {
    await page.waitForSelector('[aria-label="Your answer"]', { timeout: 0 });
    await pressButton('Call');
    const verdict = await page.waitForSelector('[aria-label=Verdict]');
    await wait(SETTLED_MS);
    const isClear = await verdict!.evaluate(element => {
      let panel: Element = element;
      // Climbs to the nearest ancestor that scrolls. There must be one, as the climb would
      // otherwise run past the root element and throw.
      while (getComputedStyle(panel).overflowY !== 'auto') panel = panel.parentElement!;
      const endPx = panel.getBoundingClientRect().bottom;
      // A text is cut when it straddles the lower edge: with the edge at 900, one from 890 to 910
      // is cut, whereas one that begins at 905 is wholly out of sight and does no harm.
      const isCut = [...panel.querySelectorAll('p, :not(:has(*))')].some(text => {
        const { top, bottom } = text.getBoundingClientRect();
        return text.textContent && top < endPx && bottom > endPx;
      });
      return element.textContent!.includes('Correct!') && !isCut;
    });
    if (isClear) return;
    await pressButton('Next Drill');
  }
}

try {
  mkdirSync(PICTURES, { recursive: true });
  // At this scale a picture measures 2160 by 1350 pixels.
  await wholeWindow.setViewport({ width: 1600, height: 1000, deviceScaleFactor: 1.35 });
  await page.waitForSelector('::-p-text(Where do you play?)');
  for (const room of ['PokerStars', 'Winamax']) await page.locator(`button::-p-text(${room})`).click();
  await takePicture('first-run');

  // Rounds down to midnight UTC, so that the generated days begin on whole days.
  const today = Math.floor(Date.now() / DAY_MS) * DAY_MS;
  const library = generateLibrary({
    seed: 5,
    hands: 12_000,
    rooms: ['pokerstars', 'ggpoker', 'winamax'],
    fromMs: today - PLAYED_DAYS * DAY_MS,
  });
  for (const { name, text } of library) writeFileSync(join(hands, name), text);
  // The path goes in as an argument, since a function that runs in the page can't see the
  // variables of this script.
  await page.evaluate(async path => {
    await window.ostelvan.watcher.importBulk([path], 'unknown');
  }, hands);
  await skipFirstRun(app);
  await press('Dashboard');
  await takePicture('dashboard');

  await page.evaluate(async () => {
    const sessions = await window.ostelvan.db.getSessions({});
    location.assign(`#/session/${sessions.find(({ title }) => title?.endsWith('6-max'))!.id}`);
  });
  await page.locator('[aria-label="Sort hands"]').click();
  await press('Profit, best first');
  // A locator clicks the first match, which after the sorting is the hand with the greatest
  // profit.
  await page.locator('[aria-label=Hands] li button').click();
  await page.waitForSelector('.player-slot');
  await wholeWindow.keyboard.press('2');
  await takePicture('replay');

  await browser.signIn(app);
  await page.locator('header ::-p-text(Analyze Session)').click();
  await page.locator('[role=dialog] ::-p-aria(Analyze[role="button"])').click();
  // Solving a whole session may outlast Puppeteer's usual limit, so this waits without one.
  await page.waitForSelector('header ::-p-text(Analyzed)', { timeout: 0 });
  await press('Highlights');
  await page.locator('[aria-label=Highlights] li button').click(); // what cost most
  await press('Show the ranges');
  await page.locator('[aria-label="Hand timeline"] [aria-label="Turn · You fold"]').click();
  await page.waitForSelector('::-p-text(Takeaway)');
  await takePicture('ranges');

  await page.evaluate(() => {
    localStorage.setItem('drill-animate-decisions', 'false');
    location.assign('#/drill?concepts=facing-cbet');
  });
  await answerSpots();
  await takePicture('drill');
} finally {
  await app.stop();
  rmSync(folder, { recursive: true });
}
