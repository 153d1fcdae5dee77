import type { Frame, Page } from 'puppeteer-core';

/** Answers a function that gives every text that the chosen elements have had since, also those shown for a moment only. */
export async function recordTexts(page: Page | Frame, selector: string): Promise<() => Promise<string[]>> {
  const texts = await page.evaluateHandle(wanted => {
    const found = new Set<string>();
    new MutationObserver(() => {
      for (const element of document.querySelectorAll(wanted)) found.add(element.textContent ?? '');
    }).observe(document.body, { subtree: true, childList: true, characterData: true });
    return found;
  }, selector);
  return () => texts.evaluate(all => [...all]);
}
