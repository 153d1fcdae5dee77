/*
 * Drives the poker table in a gallery page and compares what it draws with what the view functions
 * compute here in the test. One page serves the tests in turn, so openTable stores the preferences
 * and loads the page anew before a test looks at anything. Functions handed to evaluate run in the
 * page and can't reach the variables around them, so they take arguments and return plain data.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Replay } from '../../interface/replay/createReplay';
import { seatView } from '../../interface/table/seats/seat.view';
import { formatSeatAmount } from '../../interface/table/seats/seatAmount';
import { tableView } from '../../interface/table/table.view';
import { handOfNine as HAND } from '../gallery/examples/hands';
import { openGallery } from '../gallery/openGallery';
import { recordTexts } from './recordTexts';

let gallery: Awaited<ReturnType<typeof openGallery>>;
let page: typeof gallery.page;

beforeAll(async () => {
  gallery = await openGallery();
  page = gallery.page;
  await page.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]); // figures don't run
});
afterAll(() => gallery.close());

const LOOK = { displayAsBB: true, showPlayerNames: false };

async function openTable(preferences: object = {}, scenes = 'table/PokerTable') {
  await page.setViewport({ width: 1280, height: 900 });
  await gallery.open(scenes);
  // Storage belongs to the origin of the page, so the scene has to be open before it can be
  // written. The reload then lets the table start with these preferences.
  await page.evaluate(stored => localStorage.setItem('tablePreferences', stored), JSON.stringify(preferences));
  await page.reload();
  await page.waitForSelector('.player-slot');
}

const street = () => page.$eval('[aria-label=Street]', label => label.textContent);

test.each(['minimal', 'pill', 'tag', 'review'] as const)(
  'a tournament hand of nine in the %s style: every step shows what happened, and nothing lies on anything else',
  async playerStackStyle => {
    await openTable({ playerStackStyle, soundEnabled: false });
    for (const width of [480, 640, 1280]) {
      await page.setViewport({ width, height: 900 });
      // The width before left the replay at its last step. This key takes it back to the preflop
      // marker, where stepThrough expects to begin.
      await page.keyboard.press('1');
      const steps = await page.evaluate(stepThrough, HAND.actionScript.length - 1);
      steps.forEach((drawn, step) => {
        // The first reading is taken before any arrow key, at action index 1, hence the step + 1.
        // A script of 20 actions gives 19 readings, for the indexes 1 to 19.
        const replay = { hand: HAND, currentActionIndex: step + 1, showBlindsPhase: false };
        const { pot, board } = tableView(replay, true);
        // Width and step stand on both sides only so that a failure names the place where it
        // happened.
        expect({ width, step, ...drawn }).toEqual({
          width,
          step,
          pot: pot ? `Pot${formatSeatAmount(pot.amount, true, 'pot')}BB` : '',
          board: board.map(card => card.replace('T', '10').charAt(0)).join(''),
          stacks: HAND.playerChips.map((_player, seat) =>
            formatSeatAmount(seatView(replay, seat, LOOK).currentStack, true, playerStackStyle),
          ),
          covered: [],
        });
      });
    }
  },
);

/** Runs in the page. What the table shows from the preflop marker on, step by step. */
async function stepThrough(count: number) {
  const steps = [];
  for (let step = 0; step < count; step++) {
    if (step > 0) document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight', bubbles: true }));
    await new Promise(requestAnimationFrame);
    steps.push(readTable());
  }
  return steps;

  function readTable() {
    const texts = (selector: string) => [...document.querySelectorAll(selector)].map(found => found.textContent!);
    const slots = (name: string) => [...document.querySelectorAll(`.${name}`)];
    const rectOf = (element: Element) => element.getBoundingClientRect();
    // Two rectangles count as overlapping only when they share more than one pixel both across and
    // down. Edges that touch, or overlap by half a pixel through rounding, pass.
    const isOn = (a: DOMRect, b: DOMRect) =>
      Math.min(a.right, b.right) - Math.max(a.left, b.left) > 1 &&
      Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top) > 1;
    // Measures the drawn parts inside a seat and not the slot itself, whose box may be larger than
    // what can be seen. Parts without area are dropped, as are elements that carry aria-hidden
    // themselves.
    const partsOf = (slot: Element) =>
      [...slot.querySelectorAll('*:not([aria-hidden])')].map(rectOf).filter(({ width, height }) => width * height > 0);

    const centre = [...document.querySelectorAll('.center-area [role=img], .center-area [data-pot]')].map(rectOf);
    const seats = slots('player-slot').map(partsOf);
    const chips = slots('chip-slot').map(rectOf);
    const covered = chips.flatMap((bet, player) => {
      // A player without a bet has a slot with no area, which can't cover anything.
      if (bet.width * bet.height === 0) return [];
      const others = chips.filter((_bet, other) => other !== player);
      // Chips are held against the seats of all players, their owner's included, but not against
      // themselves.
      const solid = { centre, seats: seats.flat(), chips: others };
      return Object.entries(solid).flatMap(([name, rects]) =>
        rects.some(rect => isOn(bet, rect)) ? `${name} by the chips of player ${player}` : [],
      );
    });
    return {
      pot: texts('[data-pot]').join(''),
      board: texts('.center-area [role=img]')
        .map(card => card.charAt(0))
        .join(''),
      stacks: texts('.player-slot [data-amount]'),
      covered,
    };
  }
}

test('keys, buttons and autoplay move the same replay', async () => {
  await openTable({ soundEnabled: false });
  await page.keyboard.press('3');
  expect(await street()).toBe('Turn');
  await page.locator('[aria-label=Restart]').click();
  expect(await street()).toBe('Blinds');
  // Recording starts before the space bar is pressed; reading the label now and then could miss a
  // street that autoplay has already left.
  const played = await recordTexts(page, '[aria-label=Street]');
  await page.keyboard.press('Space');
  await vi.waitFor(async () => expect(await played()).toContain('Preflop'));
  await page.keyboard.press('End');
  expect(await street()).toBe('Showdown');
});

test('a table over another has the keys and the same speed; the one below stands still and keeps its place', async () => {
  await openTable({ soundEnabled: false }, 'table/PokerTable,replay/ReplayScope');
  const streets = () => page.$$eval('[aria-label=Street]', labels => labels.map(label => label.textContent));
  const placeBelow = () =>
    page.evaluate(() => (window as unknown as { replayStore: Replay }).replayStore.getState().currentActionIndex);
  await page.locator('button::-p-text(1x)').click();
  await page.keyboard.press('Space');
  await page.locator('button::-p-text(Open another hand)').click();
  // Until the drawer has the focus, the space bar would press the button that opened it.
  await page.waitForSelector(':focus [role=dialog] ::-p-text(2x)');

  // The lower table was set playing before the drawer opened, so its place is read only now. The
  // same number at the end proves that it stood still while the upper one ran to the showdown.
  const place = await placeBelow();
  const played = await recordTexts(page, '[role=dialog] [aria-label=Street]');
  await page.keyboard.press('Space');
  await vi.waitFor(async () => expect(await played()).toContain('Flop'));
  await page.keyboard.press('End');
  // The drawer's label comes second in the document, so index 1 is the street of the upper table.
  expect([(await streets())[1], await placeBelow()]).toEqual(['Showdown', place]);

  await page.keyboard.press('Escape');
  await page.keyboard.press('ArrowRight');
  // With the drawer closed, one arrow key moves the lower replay by exactly one action: it has its
  // keys back and has lost no step.
  expect(await placeBelow()).toBe(place + 1);
});

test('what is chosen in the settings shows at once and survives another start', async () => {
  await openTable();
  await page.locator('[aria-label="Table Settings"]').click();
  for (const name of ['Marine', 'Tag']) await page.locator(`button::-p-text(${name})`).click();
  // The colour of the felt stands for the first choice and the text of the first amount for the
  // second, so one comparison after the reload covers both.
  const look = () =>
    page.$eval('.table-felt', felt => [
      getComputedStyle(felt).backgroundColor,
      document.querySelector('.player-slot [data-amount]')!.textContent,
    ]);
  const chosen = await look();
  expect(chosen[0]).toBe('rgb(12, 25, 41)');
  await page.reload();
  await page.waitForSelector('.player-slot');
  expect(await look()).toEqual(chosen);
});
