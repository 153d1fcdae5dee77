/*
 * Plays through the cockpit widget in one gallery page: its tour, its read and chat, and its
 * handling of Escape. The tests run in order on that page, and the later two go on with the
 * cockpit that the first one has opened. What they wait for is mostly polled from the text of the
 * whole document.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { openGallery } from '../gallery/openGallery';

let gallery: Awaited<ReturnType<typeof openGallery>>;
let page: typeof gallery.page;

beforeAll(async () => {
  gallery = await openGallery();
  page = gallery.page;
  await page.setViewport({ width: 900, height: 800 });
});
afterAll(() => gallery.close());

const click = (name: string) => page.locator(`::-p-aria(${name})`).click();
const text = () => page.evaluate(() => document.body.textContent);
/**
 * A string has to occur somewhere in the text, a pattern has to match it. Since textContent
 * ignores styles, hidden text counts too.
 */
const shows = (part: string | RegExp) =>
  vi.waitFor(async () => expect(await text()).toMatch(part), { timeout: 10_000 });

test('the tour is shown until it was seen or dismissed', async () => {
  await gallery.open('heroCockpit/HeroCockpit');
  for (const title of ['Press play', 'Or scrub', "Coach's read sits"]) {
    await shows(title);
    // Enter goes to whatever has the focus, so the key has to wait until the button of the new
    // step has it.
    await vi.waitFor(async () =>
      expect(await page.evaluate(() => document.activeElement?.textContent)).toMatch(/Next|Got/),
    );
    await page.keyboard.press('Enter');
  }
  await vi.waitFor(async () => expect(await page.$('[role=dialog]')).toBeNull());
  await gallery.open('heroCockpit/HeroCockpit');
  // That something stays away can't be polled for: the check would pass at once, before a tour had
  // time to begin.
  await new Promise(resolve => setTimeout(resolve, 1000)); // it would have begun by then
  expect(await page.$('[role=dialog]')).toBeNull();
});

test('the read follows the table, and the coach remembers what he was asked', async () => {
  await click('FLOP');
  await shows('You hold the nut flush draw');
  await page.keyboard.press('3');
  await shows(/MISSTEP −2.4bb/i);

  const field = page.locator('input');
  await field.fill('Why?');
  await page.keyboard.press('Enter');
  await shows(/Chat\s*2/);
  await page.locator('[role=tab]::-p-text(Chat)').click();
  await field.fill('And then?');
  await page.keyboard.press('Enter');
  await shows('You asked "Why?" before');
});

test('Escape leaves the field of the coach, and nothing around it hears the key', async () => {
  await page.evaluate(() => {
    document.title = 'nobody has heard';
    // Listens on the window, where a key arrives last. The title keeps the last key that came
    // through, so an unchanged title means that the first Escape was stopped on its way.
    addEventListener('keydown', ({ key }) => {
      document.title = key;
    });
  });
  await page.focus('input');
  await page.keyboard.press('Escape');
  expect(await page.evaluate(() => [document.activeElement?.tagName, document.title])).toEqual([
    'BODY',
    'nobody has heard',
  ]);
  await page.keyboard.press('Escape');
  expect(await page.title()).toBe('Escape');
});
