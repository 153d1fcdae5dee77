import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { launch } from 'puppeteer-core';
import { createServer } from 'vite';
import { PAGE_ORIGIN } from '../../bridge/outside';
import { findBrowser } from '../../desktop/platform/browser';

/** Serves the gallery to a browser of its own, until `close`. `url` is its first page. */
export async function openGallery() {
  const server = await createServer({
    configFile: join(import.meta.dirname, 'vite.config.ts'),
    server: { port: 0, hmr: false }, // a file saved meanwhile must not load the page anew
    logLevel: 'error',
  });
  await server.listen();
  const { port } = server.httpServer!.address() as AddressInfo;
  // Under the address of the real page, because a service answers that one alone.
  const rules = `--host-resolver-rules=MAP ${new URL(PAGE_ORIGIN).host}:80 127.0.0.1:${port}`;
  const browser = await launch({ executablePath: findBrowser()!, args: ['--no-sandbox', rules] });
  const page = await browser.newPage();
  page.setDefaultTimeout(110_000); // the first page solves a hand, while other tests solve theirs
  return {
    url: server.resolvedUrls!.local[0]!,
    page,
    close: async () => {
      await browser.close();
      await server.close();
    },
  };
}
