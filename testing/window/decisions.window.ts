/*
 * Imports three short hands, has them analyzed, and checks that the replay, the coach and the
 * range screen speak of the same decision and fit the window. The setup signs in, imports the
 * hands as one file and waits until they are all marked complete; the tests rely on that. The
 * first test works out the expected decisions from the hand records and compares them with what
 * the page shows step by step. The second keeps the range screen open while the window changes its
 * size.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { getHandDecisions, type ReplayHand } from '../../interface/replay';
import { capitalized } from '../../words/forms';
import { CHECKED_ACES, FOLDED_NUTS, RAISED_NUTS } from '../quickHands';
import { shareApplication } from '../sharedApplication';
import { readShortHand, writeShortHand } from '../shortHand';

const HANDS = [CHECKED_ACES, FOLDED_NUTS, RAISED_NUTS];

const { app, browser, importText } = shareApplication();

beforeAll(async () => {
  await browser.signIn(app);
  await app.window.setViewport({ width: 1280, height: 800 });
  // The short hands are written with the same number and time, so each gets its own: the first
  // becomes 24000000100 at 20:10:00, the second 24000000101 at 20:11:00.
  const texts = HANDS.map((hand, i) =>
    writeShortHand(hand).replace('24000000001', `2400000010${i}`).replace('20:15:00', `20:1${i}:00`),
  );
  await importText('hands.txt', texts.join('\n\n\n'));
  await app.page.evaluate(async () => {
    // The ids are those of a fresh database, which counts the imported hands from 1.
    for (const id of [1, 2, 3]) await window.ostelvan.analysis.analyzeHand(id);
  });
  const areStudied = () =>
    app.page.evaluate(async () => {
      const hands = await Promise.all([1, 2, 3].map(id => window.ostelvan.db.getHand(id)));
      return hands.every(hand => hand?.analysis_status === 'complete');
    });
  // The calls above may return before the analysis is done, so the stored status decides.
  await vi.waitFor(async () => expect(await areStudied()).toBe(true), { interval: 200 });
});

const press = (key: string) => app.window.keyboard.press(key as 'Enter');
const shows = (wanted: string) => app.page.waitForSelector(wanted);
/**
 * True for an element that is missing as well as for one that is there but not visible.
 */
const isGone = (gone: string) =>
  app.page.waitForFunction(selector => !document.querySelector(selector)?.checkVisibility(), {}, gone);

/**
 * The id is also the place in the list, counted from 1. Going by the start page first makes the
 * list disappear, so the rows counted below belong to the newly opened session and not to the
 * previous visit.
 */
async function openHand(id: number) {
  await app.page.evaluate(() => location.assign('#/'));
  await isGone('[aria-label=Hands]');
  await app.page.evaluate(() => location.assign('#/session/1'));
  await app.page.locator('::-p-aria(Hands[role="tab"])').click();
  // A place in the list says nothing before all are there.
  await app.page.waitForFunction(
    count => document.querySelectorAll('[aria-label=Hands] li').length >= count,
    {},
    HANDS.length,
  );
  await app.page.locator(`[aria-label=Hands] li:nth-of-type(${id}) button`).click();
  await shows('.player-slot');
}

const shown = (selector: string) => app.page.$eval(selector, element => element.textContent!);
const headOfRanges = () =>
  app.page.$$eval('[data-range-screen] header p', all => all.map(({ textContent }) => textContent).join());
const cardsIn = (place: string) => app.page.$$eval(`${place} [role=img]`, cards => cards.map(card => card.ariaLabel));

test('step by step through solved hands, price, board, coach and ranges belong to one decision', async () => {
  for (const [i, hand] of HANDS.entries()) {
    const record = readShortHand(hand) as ReplayHand;
    // Builds the lines the page should pass through. A fold of the hero on the flop gives his
    // seat, "decision · Flop" and ", at a price"; his raise to 2.5 big blinds gets no price, as it
    // opens the pot. Decisions of the others never get one.
    const decisions = getHandDecisions(record).map(({ seat, street, hero, kind, sizeBb }) => {
      // Whoever folds, calls or raises has a bet before him, but for the first to open.
      const isPriced = hero && (kind === 'fold' || kind === 'call' || (kind === 'raise' && sizeBb !== 2.5));
      // Before the flop the panel stands below its street alone.
      const title = hero && street === 'preflop' ? 'Preflop' : `${seat} decision · ${capitalized(street)}`;
      return `${title}${isPriced ? ', at a price' : ''}`;
    });
    const passed: string[] = [];
    await openHand(i + 1);
    await press('Home');
    // One step to the right for each action of the script. The title is read before the step, so
    // the state after the last action is not looked at.
    for (const _ of record.actionScript!) {
      const title = await shown('[aria-label=Coach] article h3');
      const isPriced = /Need [\d.]+%/.test(await shown('[aria-label=Replay]'));
      const decision = `${title}${isPriced ? ', at a price' : ''}`;
      // Several steps can belong to one decision, which is then noted and checked once. Two
      // neighbouring decisions that read alike would be merged here but not in the expected list,
      // so the hands must not contain such a pair.
      if (decision !== passed.at(-1)) {
        passed.push(decision);
        // Read while the table is still in view, to be compared with the board of the range
        // screen.
        const board = await cardsIn('.center-area');
        await press('t');
        await vi.waitFor(async () => expect(await headOfRanges()).toContain(title));
        // Before the flop there is no board to compare.
        if (!title.endsWith('Preflop')) expect(await cardsIn('[data-range-screen] [aria-label=Board]')).toEqual(board);
        // The same key closes the screen again. The next arrow key waits until it is gone.
        await press('t');
        await isGone('[data-range-screen]');
      }
      await press('ArrowRight');
    }
    expect(passed).toEqual(decisions);
  }
});

test('the whole chart, its legend and the numbers of a hand are seen in every window, with the player’s own hand marked', async () => {
  await openHand(2);
  await press('2');
  await press('t');
  await shows('[aria-label="Strategy by starting hand"]');
  // Whole means inside the window, not below the range screen if the element is part of it, and
  // with nothing left to scroll. The one pixel allows for rounding of heights.
  const isWhole = (selector: string) =>
    app.page.$eval(selector, element => {
      const { top, left, bottom, right } = element.getBoundingClientRect();
      const isInside = top >= 0 && left >= 0 && bottom <= innerHeight && right <= innerWidth;
      const frame = element.closest('[data-range-screen]')?.getBoundingClientRect();
      return isInside && (!frame || bottom <= frame.bottom) && element.scrollHeight <= element.clientHeight + 1;
    });
  for (const [width, height] of [
    [800, 600],
    [1280, 800],
    [1920, 1080],
  ] as const) {
    await app.window.setViewport({ width, height });
    await vi.waitFor(async () => {
      for (const part of ['Strategy by starting hand', 'Arrival reach by starting hand', 'Action color key']) {
        // Width and name are compared along with the result, so that a failure tells which part
        // was cut off at which size.
        expect([width, part, await isWhole(`[aria-label="${part}"]`)]).toEqual([width, part, true]);
      }
    });
    await app.page.hover('[data-hand=JJ]');
    await shows('[data-hand-card]');
    await vi.waitFor(async () => expect(await isWhole('[data-hand-card]')).toBe(true));
    // Moves the mouse off the chart, so that the next size starts without a card from this one.
    await app.page.hover('[data-range-screen] h3');
    await isGone('[data-hand-card]');
  }
  // A list of one: no other cell may be marked as the player's own.
  expect(await app.page.$$eval('[aria-pressed=true][data-hand]', cells => cells.map(cell => cell.ariaLabel))).toEqual([
    expect.stringMatching(/^KK: .*, your hand$/),
  ]);
  // The list of hands has stepped aside, and comes back with the table.
  expect(await app.page.$eval('[aria-label=Hands]', list => list.clientWidth)).toBe(0);
  await press('t');
  await vi.waitFor(async () =>
    expect(await app.page.$eval('[aria-label=Hands]', list => list.clientWidth)).toBeGreaterThan(300),
  );
});
