/*
 * Walks through the coach panel beside a replayed hand and leaves pictures of it in /tmp. Two
 * short hands are written to a file, imported and analysed; then the solver tab, the insight tab
 * and the preflop ranges are opened, scrolled and hovered in turn. Apart from the wait for the
 * analyses nothing is asserted: pictures, timing and page errors are there to be looked at. The
 * steps share one window, so each starts from the scroll position, tab and action the last one
 * left.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { skipFirstRun, startApplication } from '../application';
import { placeBrowser } from '../playersBrowser';
import { CHECKED_ACES } from '../quickHands';
import { type ShortHand, writeShortHand } from '../shortHand';

const THREE_BET: ShortHand = {
  hero: 'BTN', cards: 'AhKd', board: 'Ks7d2c5h9s', preflop: 'CO r2.5, BTN r8, CO c',
  flop: 'CO x, BTN b6, CO c', turn: 'CO x, BTN b18, CO c', river: 'CO x, BTN x', stacks: { CO: 60, BTN: 60 },
};
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const browser = placeBrowser(folder);
const wait = (ms: number) => new Promise(r => setTimeout(r, ms));

test('look', async () => {
  const app = await startApplication({ env: browser.env });
  await skipFirstRun(app);
  await browser.signIn(app);
  const file = join(folder, 'hands.txt');
  // Gives the hands their own number and time, so that they aren't taken for the same one: the
  // first gets 24000000100 at 20:10:00, the second 24000000101 at 20:11:00.
  const texts = [CHECKED_ACES, THREE_BET].map((hand, i) => writeShortHand(hand).replace('24000000001', `2400000010${i}`).replace('20:15:00', `20:1${i}:00`));
  writeFileSync(file, texts.join('\n\n\n'));
  const started = Date.now();
  await app.page.evaluate(async path => {
    await window.ostelvan.watcher.importBulk([path], 'unknown');
    // The database is new, so the two imported hands have the ids 1 and 2.
    for (const id of [1, 2]) await window.ostelvan.analysis.analyzeHand(id);
  }, file);
  // Both hands must be complete; one that can't be found counts as not yet done. The 280 seconds
  // stay below the 600 the whole test may take, so a stuck analysis fails here and not at the
  // outer limit.
  await vi.waitFor(async () => expect(await app.page.evaluate(async () => (await Promise.all([1, 2].map(id => window.ostelvan.db.getHand(id)))).every(h => h?.analysis_status === 'complete'))).toBe(true), { interval: 300, timeout: 280_000 });
  console.log('studied in', Date.now() - started);
  // The pause lets transitions come to rest before the picture is taken.
  const shot = async (name: string) => { await wait(700); await app.window.screenshot({ path: `/tmp/shot-${name}.png` }); };
  const press = async (key: string) => app.window.keyboard.press(key as 'Enter');
  await app.window.setViewport({ width: 1920, height: 1080 });
  await app.page.evaluate(() => location.assign('#/session/1'));
  await app.page.locator('::-p-aria(Hands[role="tab"])').click();
  await app.page.locator('[aria-label=Hands] li:nth-of-type(2) button').click();
  await app.page.waitForSelector('.player-slot');
  await app.page.locator('[aria-label=Coach] ::-p-aria(Solver[role="tab"])').click();
  // The click left the focus on the tab, where an arrow key could move between tabs and not
  // through the replay.
  await app.page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await press('2'); await press('ArrowRight'); await wait(2500);
  const scroll = (top: number) => app.page.$$eval('[aria-label=Coach] [role=tabpanel]', (all, t) => all.forEach(e => e.scrollTo(0, t)), top);
  await shot('a1'); await scroll(700); await shot('a2'); await scroll(1400); await shot('a3');
  // The button is found by its text and gets its click inside the page, so it needn't be scrolled
  // into view. If no button says neutral, the step throws.
  await app.page.evaluate(() => [...document.querySelectorAll('[aria-label=Coach] button')].find(b => /neutral/.test(b.textContent!))!.dispatchEvent(new MouseEvent('click', { bubbles: true }))); await wait(400); await scroll(1100); await shot('a4');
  await app.page.evaluate(() => (document.activeElement as HTMLElement).blur());
  for (const [width, height] of [[800, 600], [1280, 800]] as const) {
    await app.window.setViewport({ width, height }); await wait(500);
    await scroll(0); await shot(`w${width}`);
  }
  await app.window.setViewport({ width: 1280, height: 800 });
  await app.page.locator('[aria-label=Coach] ::-p-aria(Insight[role="tab"])').click();
  await app.page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await shot('insight'); await scroll(500); await shot('insight2');
  // Counts from the start of the hand, so the action reached doesn't depend on the steps taken
  // above.
  await press('Home'); for (let i = 0; i < 6; i++) await press('ArrowRight');
  await wait(600); await scroll(2000);
  await app.page.hover('[aria-label="Preflop Ranges"] li:nth-child(2) button'); await wait(500); await shot('hover');
  // The pointer stays where it is while the replay moves on, which shows what becomes of an open
  // hover card when the hand under it changes.
  await press('ArrowRight'); await wait(300); await shot('hoverstep');
  await press('ArrowLeft'); await wait(300); await scroll(2000);
  await app.page.click('[aria-label="Preflop Ranges"] li:nth-child(1) button'); await wait(800); await shot('modal');
  await press('Escape'); await wait(500); await shot('closed');
  console.log(app.pageErrors);
  await app.stop();
  rmSync(folder, { recursive: true });
}, 600_000);
