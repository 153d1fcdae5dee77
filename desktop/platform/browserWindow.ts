import { type Browser, connect } from 'puppeteer-core';
import type { BrowserProcess } from './browserProcess';

/** Takes the browser's one window into hand as soon as the browser listens. */
export async function takeWindow({ executablePath, pipe, ended }: BrowserProcess) {
  const failure = ended.then(cause => {
    throw new Error(`the browser ${executablePath} doesn't start`, { cause });
  });
  const browser = await Promise.race([connect({ transport: pipe, defaultViewport: null }), failure]);
  const target = await browser.waitForTarget(candidate => candidate.type() === 'page');
  return { browser, target, session: await target.createCDPSession() };
}

/** Ends the browser so that it still writes what the page has stored. */
export async function closeBrowser(browser: Browser, { ended, kill }: BrowserProcess) {
  const force = setTimeout(kill, 3000);
  await browser.close().catch(() => {}); // it may have gone by itself
  await ended;
  clearTimeout(force);
}
