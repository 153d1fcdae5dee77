/*
 * Drives the player pages of the running app against generated hand files that are imported before
 * the first test. The tests share one application and its database, and they build on each other
 * in order: the first breaks the analysis off and then completes it, and the later ones need the
 * opponents that this leaves in the list. Keys, pointer and window size go through `app.window`,
 * while selectors and scripts go through `app.page`. What a test opens or switches it mostly puts
 * back, because the next one starts from the same page.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, expect, test, vi } from 'vitest';
import { killProcess } from '../backgroundWork';
import { generateLibrary } from '../hands/library';
import { shareApplication } from '../sharedApplication';
import { findSmallTexts } from './smallTexts';

const { app, folder } = shareApplication();
const hands = join(folder, 'hands');
const WEEK_MS = 7 * 24 * 3600_000;
/**
 * `%`, `/` and `?` have a meaning in addresses, and `%` and `_` are wildcards in SQL patterns, so
 * this name shows whether search and routing take a name literally.
 */
const ODD_NAME = '50%_Fish/?';

beforeAll(async () => {
  mkdirSync(hands);
  for (const { name, text } of generateLibrary({ seed: 4, hands: 6000, rooms: ['pokerstars'] })) {
    // Takes the first seat whose name doesn't begin with Hero. The greedy `.+` runs to the last "
    // (" of that line, so a name with brackets of its own stays whole.
    const [, first] = /^Seat \d: (?!Hero)(.+) \(/m.exec(text) ?? [];
    // The name is replaced wherever it occurs in the text, so seats and actions still agree. As
    // each file gets the same name, one player turns up throughout the library.
    writeFileSync(join(hands, name), text.replaceAll(first!, ODD_NAME));
  }
  await app.page.evaluate(path => window.ostelvan.watcher.importBulk([path], 'unknown'), hands);
  await app.reload();
  await app.page.evaluate(() => {
    location.hash = '#/players';
  });
});

const handsIn = (file: Element) => /[\d,]+ hands/.exec(file.textContent!)![0];
const press = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`).click();

test('a first run that breaks off says so, and goes on when it is asked to', async () => {
  await press('Enable Analysis');
  await app.page.waitForSelector('::-p-text(hands processed)');
  // The wait above makes sure that the import is under way, so the process ends in the middle of
  // its work and not before it.
  await killProcess(app, 'Ostelvan Import');
  await app.page.waitForSelector('::-p-text(Analysis Failed)');

  await press('Try Again');
  await app.page.waitForSelector('::-p-text(SUBJECTS)');
  const known = await app.page.evaluate(() => window.ostelvan.vov.getAllPlayerStats({ minHands: 20, limit: 10_000 }));
  // Without this lower bound an empty list would satisfy the next check too, with 0 on both sides.
  expect(known.length).toBeGreaterThan(50);
  await app.page.waitForSelector(`::-p-text(${known.length} SUBJECTS)`);
});

test('who presses on an opponent is asked before a browser opens for the sign-in', async () => {
  await app.page.locator('[role=listitem] button').click();
  await app.page.waitForSelector('::-p-text(Sign in to open case files)');
  expect(app.log()).not.toContain('Callback server listening');
  await app.window.keyboard.press('Escape');
  await app.page.waitForFunction(() => !document.querySelector('[role=dialog]'));
});

test('opponents that are imported meanwhile come in, and change no places under the pointer', async () => {
  const subjects = () => app.page.$eval('::-p-text(SUBJECTS)', ({ textContent }) => Number.parseInt(textContent!, 10));
  await app.window.setViewport({ width: 1280, height: 1000 });
  const file = await app.page.waitForSelector('[aria-label="Your file"]');
  const [known, ownHands] = [await subjects(), await file!.evaluate(handsIn)];
  // The pointer has to rest on the list before the import begins, for that is what holds the
  // newcomers back.
  await app.page.locator('[role=listitem]').hover();
  const reached = () => app.page.evaluate(() => document.activeElement!.querySelector('[title]')?.textContent);
  for (let step = 0; step < 3; step++) await app.window.keyboard.press('ArrowRight');
  const reachedBefore = await reached();
  const later = join(folder, 'later');
  mkdirSync(later);
  for (const { name, text } of generateLibrary({
    seed: 40,
    hands: 900,
    rooms: ['pokerstars'],
    fromMs: Date.now() - WEEK_MS,
  })) {
    writeFileSync(join(later, name), text);
  }
  await app.page.evaluate(path => window.ostelvan.watcher.importBulk([path], 'unknown'), later);
  // The changed number of hands proves that the import has reached the page. Only then does an
  // unchanged count of subjects below mean that they are being held back.
  await vi.waitFor(async () => expect(await file!.evaluate(handsIn)).not.toBe(ownHands));
  expect(await subjects()).toBe(known);
  // Leaving the list lets the new opponents in, and the focus must still be on the same player
  // afterwards.
  await app.window.mouse.move(5, 5);
  await vi.waitFor(async () => expect(await subjects()).toBeGreaterThan(known));
  expect(await reached()).toBe(reachedBefore);
});

test.each([
  [800, 600],
  [1280, 800],
  [1920, 1080],
])(
  'in a window of %i x %i opponents stand there with their names, and every text can be read',
  async (width, height) => {
    await app.window.setViewport({ width, height });
    // Both checks are repeated together until the layout has settled after the change of size.
    await vi.waitFor(async () => {
      const names = await app.page.$$eval('[role=listitem] [title]', elements =>
        elements
          .filter(element => element.getBoundingClientRect().bottom < innerHeight)
          .map(({ textContent }) => textContent),
      );
      expect(names.length).toBeGreaterThan(3);
      expect(await app.page.evaluate(findSmallTexts, 11, { selector: '[data-fine-print]', leastPx: 9 })).toEqual([]);
    });
  },
);

test('the lists above the table stand there at once, wherever the pointer is', async () => {
  await press('TABLE');
  await app.page.waitForSelector('::-p-text(Most encountered)');
  // `$` doesn't wait: the second list must be there as soon as the first one is.
  expect(await app.page.$('::-p-text(New threats)')).not.toBeNull();
  await press('DOSSIER');
});

test('a player of any name has a file, and closing it leaves the list as it was', async () => {
  await app.page.type('input[placeholder="Search subjects..."]', '50%');
  await vi.waitFor(async () => expect(await app.page.$$('[role=listitem]')).toHaveLength(1));
  // Encoded, the name becomes `50%25_Fish%2F%3F`, so its slash can't split the route and its
  // question mark can't begin a query.
  await app.page.evaluate(name => {
    location.hash = `#/players/${encodeURIComponent(name)}`;
  }, ODD_NAME);
  await app.page.waitForSelector(`[role=dialog] h2[title="${ODD_NAME}"]`);
  await app.page.waitForSelector('::-p-text(Known Positions)');
  expect(await app.page.$eval('[role=dialog]', file => file.textContent)).toContain('PokerStars');
  await vi.waitFor(async () =>
    expect(await app.page.evaluate(findSmallTexts, 11, { selector: '[data-fine-print]', leastPx: 9 })).toEqual([]),
  );
  await app.window.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await app.page.$('[role=dialog]')).toBeNull());
  expect(await app.page.evaluate(() => [location.hash, document.querySelector('input')!.value])).toEqual([
    '#/players',
    '50%',
  ]);
  // Going back doesn't open the file again.
  await app.page.waitForSelector('input:focus');
  // The address is `#/players` before and after going back, so waiting for it would prove nothing.
  // The listener leaves a mark once the step back has happened, with the address reached. The blur
  // takes the focus out of the search field, so that Escape isn't pressed there.
  await app.page.evaluate(() => {
    (document.activeElement as HTMLElement).blur();
    addEventListener('popstate', () => document.body.setAttribute('data-went-to', location.hash), { once: true });
  });
  await app.window.keyboard.press('Escape');
  await app.page.waitForSelector('[data-went-to="#/players"]');
});
