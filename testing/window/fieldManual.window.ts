/*
 * Checks the field manual, the players' case files and the archetypes page by driving a running
 * application, then checks the manual again in a gallery page. The first four tests share one
 * application and move between its pages through the address hash, so each starts from what the
 * one before left on screen and in the database. Hands reach the case file through written texts
 * that are imported. The gallery group has its own page, where outgoing events are collected in an
 * array on the window and read back by the test.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { openGallery } from '../gallery/openGallery';
import { shareApplication } from '../sharedApplication';
import { writeShortHand } from '../shortHand';

const { app, importText } = shareApplication();
beforeAll(async () => {
  // With reduced motion reported to the page, transitions that honour the setting are left out,
  // and the waits below depend less on animation time.
  await app.window.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]);
  await app.page.evaluate(() => window.ostelvan.vov.enableVov());
});

/**
 * Only the hash changes, so the page is not loaded anew and keeps its state. The call returns
 * before the new route has been drawn, so whoever reads the page afterwards has to wait for
 * something on it.
 */
const open = (path: string) =>
  app.page.evaluate(path => {
    location.hash = path;
  }, path);
/**
 * The keys go out strictly one after the other, since each press is awaited. Their type is taken
 * from the keyboard's own method, so a misspelt key name fails the type check.
 */
const press = async (...keys: Parameters<typeof app.window.keyboard.press>[0][]) => {
  for (const key of keys) await app.window.keyboard.press(key);
};
/**
 * An aria-label wins over the text. An element without a label gives null there, and its text is
 * used instead.
 */
const focused = () => app.page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent);
const dialogs = () => app.page.$$eval('[role=dialog]', all => all.length);
/**
 * The first dialog in document order counts. With no dialog open this gives undefined.
 */
const heading = () => app.page.$$eval('[role=dialog] h3', all => all[0]?.textContent);

/** The hero raises and both check twice. Then he bets, and the player on the button answers. */
async function importRivers(firstId: number, answers: string[]) {
  // Hands need numbers of their own to count as different hands. The first import below, with id 0
  // and 40 answers, gets 24000000001 to 24000000040; the second, with id 100 and 60 answers, gets
  // 24000000101 to 24000000160, so the two never overlap.
  const hands = answers.map((answer, place) =>
    writeShortHand({
      hero: 'CO',
      cards: 'AsKd',
      board: 'Qs7d2c5h9s',
      preflop: 'CO r2.5, BTN c',
      flop: 'CO x, BTN x',
      turn: 'CO x, BTN x',
      river: `CO b3, BTN ${answer}`,
    }).replace('24000000001', String(24000000001 + firstId + place)),
  );
  await importText(`${firstId}.txt`, hands.join('\n\n\n'));
}

test('a case file says whether a line works against him, and changes its mind', async () => {
  // Closes the case file and opens it again on each try. Setting the hash to the value it already
  // has would change nothing, so the way leads over the list, and the wait for zero dialogs makes
  // sure that the old file is gone before its rows could be read again.
  const verdict = async () => {
    await open('/players');
    await vi.waitFor(async () => expect(await dialogs()).toBe(0));
    await open('/players/BTN');
    await app.page.waitForSelector('::-p-text(Pressure Points)');
    const rows = await app.page.$$eval('[role=dialog] button[aria-expanded]', all => all.map(row => row.textContent));
    return rows.find(row => row?.includes('this exact line'));
  };
  // The row's text runs its cells together, so 4073% reads as 40 hands and 73%. The percentage is
  // not the plain share of folds, which would be 30 of 40, or 75%.
  await importRivers(0, [...Array(30).fill('f'), ...Array(10).fill('c')]);
  await vi.waitFor(async () => expect(await verdict()).toMatch(/this exact line · 4073%.*Attack/));
  // These calls come on top of the first import: 40 + 60 gives the 100 hands in the expected text.
  // The folds drop to 30 of 100, and the verdict has to turn around.
  await importRivers(100, Array(60).fill('c'));
  await vi.waitFor(async () => expect(await verdict()).toMatch(/this exact line · 10035%.*Get Paid/));
  // Leaves no dialog open for the next test.
  await open('/players');
});

test('the manual is read with the keyboard alone, and Escape closes one thing at a time', async () => {
  await open('/field-manual');
  await app.page.waitForSelector('::-p-text(149 spots)');
  // The arrows move from the focused row, so the first row must have the focus before a key is
  // sent.
  await vi.waitFor(async () => expect(await focused()).toMatch(/^01/));
  // Two steps down from row 01 lead to row 03, which Enter opens. The last check of this test
  // expects the focus back on that row.
  await press('ArrowDown', 'ArrowDown', 'Enter');
  await app.page.waitForSelector(':focus [role=dialog]'); // before, the list behind has the arrows
  const third = await heading();
  await press('ArrowDown');
  await vi.waitFor(async () => expect(await heading()).not.toBe(third));
  await press('ArrowUp');
  await vi.waitFor(async () => expect(await heading()).toBe(third));

  // Tabs on until the wanted button has the focus, so the number of controls before it does not
  // matter.
  while (!(await focused())?.startsWith('Open evidence file')) await press('Tab');
  await press('Enter');
  await vi.waitFor(async () => expect(await dialogs()).toBe(2));
  await press('Escape');
  // Both values are compared together, so they must hold at the same moment: one dialog is left,
  // and the focus is back on the button that opened the second.
  await vi.waitFor(async () => expect([await dialogs(), await focused()]).toEqual([1, 'Open evidence file ▸']));
  await press('Escape');
  await vi.waitFor(async () => expect(await focused()).toMatch(/^03/));
});

test('the chosen sort decides, and filters that leave nothing lead back', async () => {
  const click = (text: string) => app.page.locator(`::-p-text(${text})`).click();
  const first = () => app.page.$eval('[data-main-list] button', row => row.textContent);
  // Nothing is opened here: the test goes on in the manual that the test before it left on screen,
  // and reads the first row before any sort has been clicked.
  const sharpest = await first();
  expect(sharpest).toContain('Turn Trap Last Bet'); // others have a greater edge, but weigh less
  await click('Most common');
  await vi.waitFor(async () => expect(await first()).not.toBe(sharpest));
  expect(await first()).toContain('High Card Range Bet');

  await app.window.setViewport({ width: 1280, height: 1000 }); // in a low one they are menus
  await click('Refine');
  // Together with the next chip this is the choice that leaves no line, from which the button for
  // clearing has to lead back.
  await app.page.locator('::-p-aria(Flop[role="button"])').click();
  await app.page.locator('::-p-aria(Overcard[role="button"])').click();
  await click('Clear filters');
  await app.page.waitForSelector('::-p-text(149 spots)');
  // The rows are counted only after the whole list has been asked for. The headline names 149
  // spots before that.
  await click('Show all 149 lines');
  const rowCount = () => app.page.$$eval('[data-main-list] button', rows => rows.length);
  await vi.waitFor(async () => expect(await rowCount()).toBe(149));
});

test('all archetypes by keyboard, and back to the one that was open', async () => {
  await open('/archetypes');
  const inFront = () => app.page.$eval('[aria-current=true]', dot => dot.ariaLabel);
  await app.page.waitForSelector('[aria-current=true]');
  const seen = [];
  // Each name is read before the key is pressed, so the seventh press happens after the last name
  // was taken and leads round from Nit to Shark. That is why one ArrowLeft below brings Nit to the
  // front again.
  for (let turn = 0; turn < 7; turn++) {
    seen.push(await inFront());
    await press('ArrowRight');
  }
  expect(seen).toEqual(['Shark', 'LAG', 'Maniac', 'TAG', 'Fish', 'Calling Station', 'Nit']);
  await press('ArrowLeft', 'Enter');
  await app.page.waitForSelector('::-p-text(How to play against a Nit)');
  await press('Escape');
  await app.page.waitForSelector('[aria-current=true]');
  // Closing the page of an archetype must return to that archetype, not to the first one.
  expect(await inFront()).toBe('Nit');

  await app.page.focus('[aria-label=right]');
  await press('Enter'); // presses that button, and opens nothing
  expect(await inFront()).toBe('Shark');
});

describe('in the gallery, where all modes are live', () => {
  let gallery: Awaited<ReturnType<typeof openGallery>>;
  beforeAll(async () => {
    gallery = await openGallery();
    await gallery.page.setViewport({ width: 1280, height: 1000 });
    // This runs in each new document before the page's own scripts, so it has to be registered
    // before the gallery is opened. Otherwise the page could send its first event through the real
    // fetch.
    await gallery.page.evaluateOnNewDocument(() => {
      const events: object[] = [];
      const fetch = async (_url: string, { body }: { body: string }) => events.push(JSON.parse(body).events[0]);
      Object.assign(window, { events, fetch, ostelvanOutside: { webAnalytics: { url: 'http://analytics.test' } } });
    });
    await gallery.open('fieldManual/FieldManual');
  });
  afterAll(() => gallery.close());
  const click = (name: string) => gallery.page.locator(`::-p-aria(${name}[role="button"])`).click();

  test('each change of a filter is told once, and resets as one', async () => {
    // The second click on Turn tells nothing, because the street stays chosen. The second click on
    // Monotone takes the texture back to 'all', and the count falls from 2 to 1. Clearing then
    // reports the one filter that is left.
    for (const chip of ['Turn', 'Turn', 'Monotone', 'Monotone', 'Clear all']) await click(chip);
    const events = await gallery.page.evaluate(
      () => (window as unknown as { events: { name: string; params: object }[] }).events,
    );
    const told = events.map(({ name, params }) => {
      // These two values differ from run to run. Without them the remaining parameters can be
      // compared exactly.
      const { session_id, engagement_time_msec, ...own } = params as Record<string, unknown>;
      return [name, own];
    });
    const changed = 'field_manual_filter_changed';
    const lens = 'pressure';
    // The whole list is compared, so an event too many, or one in another order, fails as well.
    expect(told).toEqual([
      ['field_manual_viewed', { lens, variant: 'page' }],
      [changed, { filter: 'street', value: 'turn', active_filters_count: 1, lens }],
      [changed, { filter: 'texture', value: 'monotone', active_filters_count: 2, lens }],
      [changed, { filter: 'texture', value: 'all', active_filters_count: 1, lens }],
      ['field_manual_filters_cleared', { cleared_count: 1, lens, source: 'refine_bar' }],
    ]);
  });

  test('what players show down is listed, and opens', async () => {
    await gallery.page.locator('::-p-text(Snap)').click();
    // The count shows that the list has changed to the new choice. Clicking earlier could open a
    // row of the old one.
    await gallery.page.waitForSelector('::-p-text(2 tells)');
    await gallery.page.locator('[data-main-list] button').click();
    await gallery.page.waitForSelector('[role=dialog] ::-p-text(Wins at showdown)');
  });
});
