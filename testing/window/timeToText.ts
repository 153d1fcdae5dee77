import type { Frame } from 'puppeteer-core';

/** When the screen first shows a text, in milliseconds since its page began to load. */
export async function timeToText(page: Frame, text: string) {
  const shown = await page.waitForFunction(
    wanted => document.querySelector('main')?.textContent?.includes(wanted) && performance.now(),
    {},
    text,
  );
  return (await shown.jsonValue()) as number;
}
