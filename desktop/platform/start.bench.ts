/*
 * Measures how long the application takes to paint, with the bare browser as the floor. It builds
 * the application, starts it once to get the first run out of the way, then times both in turn and
 * reports the fastest of each. All starts share one temporary folder, which is removed after the
 * last.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Frame, launch } from 'puppeteer-core';
import { skipFirstRun, startApplication } from '../../testing/application';
import { reportBench } from '../../testing/benchmark';
import { build } from '../../tools/build';
import { findBrowser } from './browser';

/** From an everyday start of the application to its first painted page, beside the same browser painting one word. */
const RUNS = 5;

await build();
const userData = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const first = await startApplication({ userData });
await skipFirstRun(first);
await first.stop();

const applicationMs: number[] = [];
const browserMs: number[] = [];
// Taking turns spreads a passing load on the computer over both series.
for (let run = 0; run < RUNS; run++) {
  applicationMs.push(await startOfApplication());
  browserMs.push(await startOfBrowser());
}
rmSync(userData, { recursive: true });
// The least value is the one that other work on the computer disturbed least.
reportBench('Start to the first painted page', {
  value: Math.min(...applicationMs),
  floor: Math.min(...browserMs),
  unit: 'ms',
  floorName: 'the browser alone',
});

async function startOfApplication() {
  // The clock starts before the process does, so launching it counts too.
  const startedAtMs = Date.now();
  const application = await startApplication({ userData, undisturbedUntil: 'Window finished loading' });
  const paintedAtMs = await firstPaintAtMs(application.page);
  await application.stop();
  return paintedAtMs - startedAtMs;
}

async function startOfBrowser() {
  const startedAtMs = Date.now();
  const browser = await launch({
    executablePath: findBrowser()!,
    pipe: true,
    ignoreDefaultArgs: true,
    args: [
      '--app=data:text/html,Ostelvan',
      `--user-data-dir=${join(userData, 'browser')}`,
      '--headless=new',
      '--no-sandbox',
      '--no-first-run',
      '--remote-debugging-pipe',
    ],
  });
  const [page] = await browser.pages();
  const paintedAtMs = await firstPaintAtMs(page!.mainFrame());
  await browser.close();
  return paintedAtMs - startedAtMs;
}

async function firstPaintAtMs(page: Frame): Promise<number> {
  // The entry is missing until something is painted; `undefined` keeps the wait going.
  const paint = await page.waitForFunction(() => performance.getEntriesByName('first-contentful-paint')[0]?.startTime);
  // A paint is timed from the page's own origin, so adding that gives a time comparable to
  // `Date.now()`. With a start at 1000, an origin at 1400 and a paint at 250, it returns 1650, and
  // the caller gets 650 ms.
  return (await page.evaluate(() => performance.timeOrigin)) + (await paint.jsonValue())!;
}
