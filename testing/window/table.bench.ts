import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { launch } from 'puppeteer-core';
import { build, preview } from 'vite';
import { findBrowser } from '../../desktop/platform/browser';
import type { replayStore as Store } from '../../interface/replay/replayStore';
import { reportBench } from '../benchmark';

/** What the page does for one step of a replay with nine players, beside laying the same page out anew. */
const STEPS = 1000;

const outDir = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const configFile = join(import.meta.dirname, '../gallery/vite.config.ts');
const input = join(import.meta.dirname, '../gallery/table.html');
await build({ configFile, logLevel: 'error', build: { outDir, rolldownOptions: { input } } });
const server = await preview({ configFile, build: { outDir }, preview: { port: 0 } });
const browser = await launch({ executablePath: findBrowser()!, args: ['--no-sandbox'] });
try {
  const page = await browser.newPage();
  await page.setViewport({ width: 1280, height: 900 });
  await page.goto(`${server.resolvedUrls!.local[0]}table.html?alone`);
  await page.waitForSelector('.player-slot');
  const { stepMs, layoutMs } = await page.evaluate(measureSteps, STEPS);
  reportBench(`${STEPS} steps through a hand of nine players`, {
    value: stepMs,
    floor: layoutMs,
    unit: 'ms a step',
    floorName: 'a new layout of the page',
  });
} finally {
  await browser.close();
  await server.close();
  rmSync(outDir, { recursive: true });
}

/** Runs in the page. */
async function measureSteps(steps: number) {
  const { replayStore } = window as unknown as { replayStore: typeof Store };
  const length = replayStore.getState().hand!.actionScript!.length;
  let stepMs = 0;
  for (let step = 0; step < steps; step++) {
    await new Promise(requestAnimationFrame);
    const startedMs = performance.now();
    replayStore.setState({ currentActionIndex: step % length });
    await null; // React draws before anything that waits
    await null;
    document.body.getBoundingClientRect();
    stepMs += performance.now() - startedMs;
  }

  const LAYOUTS = 100;
  const startedMs = performance.now();
  for (let layout = 0; layout < LAYOUTS; layout++) {
    document.body.style.fontSize = layout % 2 === 0 ? '16px' : '';
    document.body.getBoundingClientRect();
  }
  return { stepMs: stepMs / steps, layoutMs: (performance.now() - startedMs) / LAYOUTS };
}
