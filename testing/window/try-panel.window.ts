/*
 * Takes a picture of three decision panels at their full height and passes on errors and warnings
 * from the page's console.
 */
import { test } from 'vitest';
import { openGallery } from '../gallery/openGallery';

test('pictures', async () => {
  const gallery = await openGallery();
  const { page } = gallery;
  page.on('console', message => ['error', 'warn'].includes(message.type()) && console.log('PAGE', message.text()));
  for (const scene of ['SolverDecisionPanel', 'SolverDataPanel', 'PreflopRangesPanel']) {
    await page.setViewport({ width: 1300, height: 900 });
    await gallery.open(`decisionPanel/${scene}`);
    await new Promise(resolve => setTimeout(resolve, 1500));
    const height = await page.evaluate(() => document.querySelector('main')!.scrollHeight);
    // The window grows to the content plus 20 pixels, so a panel of 2400 gets 2420; beyond 6000
    // the picture is cut off.
    await page.setViewport({ width: 1300, height: Math.min(height + 20, 6000) });
    await new Promise(resolve => setTimeout(resolve, 900));
    await page.screenshot({ path: `/tmp/${scene}.png` });
  }
  await gallery.close();
});
