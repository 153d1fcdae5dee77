/*
 * Drives the running app through one scripted conversation and saves screenshots along the way.
 * The first line of a text file is entered as the hand, and each later line is asked as a question
 * in the same session. Nothing is asserted: the pictures are the result, and fixed waits give the
 * app time to answer.
 */
import { readFileSync } from 'node:fs';
import { beforeAll, test } from 'vitest';
import { shareApplication } from '../sharedApplication';

const { app, browser } = shareApplication({ OSTELVAN_SERVICE_TEST: '1' });
const wait = (ms: number) => new Promise(r => setTimeout(r, ms));
beforeAll(async () => {
  await browser.signIn(app);
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => location.assign('#/analyze'));
  await wait(1500);
  await app.window.screenshot({ path: '/tmp/look2-start.png' });
}, 300000);
test('look', async () => {
  const [hand, ...steps] = readFileSync('/tmp/ask2.txt', 'utf8').trim().split('\n');
  await app.page.locator('#told-hand').click();
  await app.window.keyboard.sendCharacter(hand!);
  await app.window.keyboard.press('Enter');
  await wait(3000);
  await app.window.screenshot({ path: '/tmp/look2-read.png' });
  // A click that fails within its three seconds is ignored, and the run goes on to the next
  // picture.
  await app.page.locator('::-p-aria(Analyze hand)').setTimeout(3000).click().catch(() => {});
  await wait(25000);
  await app.window.screenshot({ path: '/tmp/look2-done.png' });
  for (const [i, text] of steps.entries()) {
    await app.page.locator('input[placeholder="Ask about this spot..."]').setTimeout(5000).fill(text).catch(e => console.log(e.message));
    await app.window.keyboard.press('Enter');
    await wait(5000);
    await app.window.screenshot({ path: `/tmp/look2-${i}.png` });
  }
}, 300000);
