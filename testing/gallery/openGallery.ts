import { mkdtempSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { launch } from 'puppeteer-core';
import { build, createServer, preview } from 'vite';
import { PAGE_ORIGIN } from '../../bridge/outside';
import { findBrowser } from '../../desktop/platform/browser';

const configFile = join(import.meta.dirname, 'vite.config.ts');

/** Serves the gallery to a browser of its own, until `close`. For a benchmark it is built, as the page of the application is. */
export async function openGallery({ isBuilt = false } = {}) {
  const served = await (isBuilt ? serveBuilt() : serveSource());
  const { port } = served.httpServer!.address() as AddressInfo;
  // Under the address of the real page, because a service answers that one alone.
  const rules = `--host-resolver-rules=MAP ${new URL(PAGE_ORIGIN).host}:80 127.0.0.1:${port}`;
  const browser = await launch({ executablePath: findBrowser()!, args: ['--no-sandbox', rules] });
  const page = await browser.newPage();
  page.setDefaultTimeout(110_000); // a scene may wait for a hand to be solved, while other tests solve theirs
  return {
    page,
    /** Shows scenes by their names, or all of a folder: `open('pieces/Drawer,kit')`. Some of them read `parameters`. */
    async open(scenes: string, parameters: Record<string, string> = {}) {
      await page.goto(`${PAGE_ORIGIN}/${scenes}?${new URLSearchParams(parameters)}`);
      await page.waitForFunction(() => document.querySelector('main') && !document.querySelector('[data-waiting]'));
      const broken = await page.$$eval('[data-broken]', scenes => scenes.map(scene => scene.textContent));
      if (broken.length > 0) throw new Error(broken.join('\n'));
    },
    close: async () => {
      await browser.close();
      await served.close();
    },
  };
}

async function serveSource() {
  const server = await createServer({
    configFile,
    server: { port: 0, hmr: false }, // a file saved meanwhile must not load the page anew
    logLevel: 'error',
  });
  return server.listen();
}

async function serveBuilt() {
  const outDir = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  await build({ configFile, logLevel: 'error', build: { outDir } });
  const { httpServer, close } = await preview({ configFile, build: { outDir }, preview: { port: 0 } });
  return { httpServer, close: () => close().finally(() => rmSync(outDir, { recursive: true })) };
}
