/*
 * Tries single parts of the interface in a gallery, mostly for how they share the keyboard with
 * the screen around them. The tests use one page, and each opens the parts it needs by their
 * paths, separated by commas. Where `kit/keys` is among them, an output lists the keys that the
 * screen has heard, and so shows what a part has kept for itself.
 */
import type { KeyInput } from 'puppeteer-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { openGallery } from '../gallery/openGallery';
import { recordTexts } from './recordTexts';

let gallery: Awaited<ReturnType<typeof openGallery>>;
let page: typeof gallery.page;

beforeAll(async () => {
  gallery = await openGallery();
  page = gallery.page;
});
afterAll(() => gallery.close());

const click = (text: string) => page.locator(`::-p-text(${text})`).click();
const focused = () => page.evaluate(() => document.activeElement?.textContent);
const openDialogs = () => page.$$eval('[role=dialog]', dialogs => dialogs.length);
/**
 * Holds all keys heard since the gallery was opened, with a space between them.
 */
const heardKeys = () => page.$eval('[aria-label="Heard keys"]', output => output.textContent);

test('Escape closes only what lies uppermost, and the focus returns to where it was', async () => {
  await gallery.open('pieces/Drawer,kit/keys');
  await click('Drawer');
  await page.locator('[role=dialog] select').click();
  await page.keyboard.press('Escape'); // its list
  await click('Confirm above');
  // The focus moves a moment after the dialog opens, hence the wait.
  await vi.waitFor(async () => expect(await focused()).toBe('Delete'));
  // Three letters for three presses. The third comes back to "Delete", so the focus goes round
  // within the dialog and does not reach the drawer below.
  for (const _ of 'abc') await page.keyboard.press('Tab');
  expect(await focused()).toBe('Delete'); // after the cross and "Cancel"

  await page.keyboard.press('Escape');
  // Dialogs and focus are compared together: one layer is gone, and the focus is on the button
  // that had opened it.
  await vi.waitFor(async () => expect([await openDialogs(), await focused()]).toEqual([1, 'Confirm above']));
  await page.keyboard.press('Escape');
  await vi.waitFor(async () => expect([await openDialogs(), await focused()]).toEqual([0, 'Drawer']));
  // Escape was pressed three times, and the screen below heard none of them.
  expect(await heardKeys()).toBe('');
});

test('a menu gives the focus back and lets the screen hear keys again', async () => {
  await gallery.open('pieces/Menu,kit/keys');
  await page.locator('[aria-label=More]').click();
  await page.waitForSelector('[role=menu]');
  // Pressed while the menu is open, so it must not be heard. The output at the end is "t" and not
  // "t t", which proves that the second press alone got through.
  await page.keyboard.press('t');
  await page.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await page.$('[role=menu]')).toBeNull());
  expect(await page.evaluate(() => document.activeElement?.ariaLabel)).toBe('More');
  await page.keyboard.press('t');
  expect(await heardKeys()).toBe('t');
});

test('a focused control keeps its own keys, and whoever types is left alone', async () => {
  await gallery.open('pieces/Field,pieces/Switch,pieces/Slider,kit/keys');
  // Returns everything heard so far and not just the keys of this call, so the expected text grows
  // from line to line.
  const press = async (control: string, ...keys: ('t' | 'Space' | 'ArrowLeft' | 'Escape')[]) => {
    await page.focus(control);
    for (const key of keys) await page.keyboard.press(key);
    return heardKeys();
  };
  expect(await press('textarea', 't', 'Space', 'Escape')).toBe(''); // Escape leaves the field
  await page.keyboard.press('Escape');
  expect(await heardKeys()).toBe('Escape');
  // The switch uses Space itself and lets the arrow go on to the screen.
  expect(await press('[role=switch]', 'Space', 'ArrowLeft')).toBe('Escape ArrowLeft');
  // The slider keeps the arrow. The "ArrowLeft" in the expected text is still the one from the
  // switch.
  expect(await press('[type=range]', 'ArrowLeft', 't')).toBe('Escape ArrowLeft t');
  await page.keyboard.down('Control');
  await page.keyboard.press('1');
  await page.keyboard.up('Control');
  // Control is told as "Mod", joined with its key into one entry.
  expect(await heardKeys()).toBe('Escape ArrowLeft t Mod+1');
});

test('a chart is one stop for Tab, and its points are reached and told by arrows', async () => {
  await gallery.open('charts/LineChart,kit/keys');
  // The chart tells its current point through its value text, of which the part before the first
  // dot is the title.
  const title = () => page.evaluate(() => document.activeElement?.ariaValueText?.split(' · ')[0]);
  const tips = () => page.$$eval('p', texts => texts.filter(p => p.textContent!.startsWith('Session ')).length);
  const press = async (...keys: KeyInput[]) => {
    for (const key of keys) await page.keyboard.press(key);
    return title();
  };
  await page.focus('[aria-label="Results over 120 sessions"]');
  expect(await press('ArrowRight')).toBe('Session 1');
  // From 1 two steps right to 3 and one back to 2.
  expect(await press('ArrowRight', 'ArrowRight', 'ArrowLeft')).toBe('Session 2');
  // At the last point a further step to the right stays where it is.
  expect(await press('End', 'ArrowRight')).toBe('Session 120');
  expect(await tips()).toBe(1);
  // A single press leaves the chart, though it has 120 points, and takes the tip away.
  await press('Tab');
  expect(await tips()).toBe(0);
  expect(await press('Tab', 'ArrowLeft')).toBe('Session 2');
  expect(await heardKeys()).toBe('');
});

test('a toast that was loading closes by itself once it is a success', async () => {
  await gallery.open('toasts/ToastPanel');
  // Recording starts before the click, so that "Saving" is caught even if "Saved" replaces it at
  // once.
  const toast = await recordTexts(page, '[aria-live]');
  await click('Saved soon');
  await vi.waitFor(async () => expect(await toast()).toEqual(expect.arrayContaining(['Saving', 'Saved'])));
  // Nothing is clicked here, so the toast has to go by itself.
  await page.waitForFunction(() => document.querySelector('[aria-live]')!.textContent === '');
});

test('a list of 20,000 rows draws only those in view', async () => {
  await gallery.open('pieces/VirtualList');
  // The title is the part of a row's text before the first plus sign.
  const rows = () => page.$$eval('[aria-label=Hands] li', items => items.map(item => item.textContent!.split('+')[0]));
  // Scrolls the parent, which is the element that moves, to about the middle of the list.
  await page.$eval('[aria-label=Hands]', list => list.parentElement!.scrollTo(0, 360_000));
  await vi.waitFor(async () => expect(await rows()).toContain('Hand 10,001'));
  expect((await rows()).length).toBeLessThan(40);
});

test('evidence shows at its word, for the pointer and the keyboard, and goes with it', async () => {
  await gallery.open('reads/ReadPieces');
  // `$eval` fails when nothing matches. That failure becomes null, so that a missing tip can be
  // expected like any other value.
  const tip = () => page.$eval('[role=tooltip]', shown => shown.textContent).catch(() => null);
  await page.hover('[data-claim=unknown]');
  expect(await tip()).toBeNull();
  await page.focus('[data-claim=price]');
  // Here the focus alone shows the tip; further down the pointer does.
  expect(await tip()).toContain('The call needs 28%');

  await click('more hand types');
  await page.hover('::-p-text(The same price)');
  await vi.waitFor(async () => expect(await tip()).toContain('The call needs 28%'));
  // Clicked from within the page, because a click through the locator would move the pointer off
  // the word, and the tip would go for that reason and not because its word has gone.
  await page.$eval('[aria-expanded=true]', toggle => (toggle as HTMLElement).click()); // the pointer stays
  await vi.waitFor(async () => expect(await tip()).toBeNull());
});
