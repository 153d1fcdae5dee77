/*
 * Imports written hands, lets the application study them, and checks the highlights that come of
 * it, also across stops, a killed service and a lost or older service folder. The tests share one
 * application and its data and build on each other: table 1 is imported in the first, grows in the
 * second, and is counted again in the third and fourth. They therefore have to run in this order,
 * and a new hand in an early test changes the counts in later ones.
 */
import { cpSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, expect, test, vi } from 'vitest';
import { killProcess } from '../backgroundWork';
import { FOLDED_NUTS, RAISED_NUTS } from '../quickHands';
import { shareApplication } from '../sharedApplication';
import { type ShortHand, writeShortHand } from '../shortHand';

/**
 * Ends without a flop and yields no highlight: the three hands of the first test give two.
 */
const NOT_PLAYED: ShortHand = { ...FOLDED_NUTS, preflop: 'UTG r2.5', board: '' };
const OTHER_FLOP: ShortHand = { ...RAISED_NUTS, cards: 'QhQd', board: 'Qs8d3c5h9s' };

const { app, folder, userData, browser, start, importText } = shareApplication();

beforeAll(async () => {
  await browser.signIn(app);
});

/** Each hand has its own number and minute. Later hands of the same table join the earlier ones. */
async function play(table: number, hands: ShortHand[]) {
  // Number and time depend on the table and the place in the list alone. The first hand of table 2
  // becomes 24000002100 at 20:15:02, so a repeated call with a longer list gives the same first
  // hands and new ones after them. This holds for tables of one digit and up to 45 hands, after
  // which the minutes would pass 59.
  const texts = hands.map((hand, i) =>
    writeShortHand(hand)
      .replace('24000000001', `2400000${table}${100 + i}`)
      .replace('20:15:00', `20:${15 + i}:0${table}`)
      .replace('Elara', `Elara ${table}`),
  );
  await importText(`table ${table}.txt`, texts.join('\n\n\n'));
}

/**
 * Changes just the hash, so the page moves to the route without being loaded again.
 */
const open = (route: string) => app.page.evaluate(to => location.assign(`#${to}`), route);
const shows = (wanted: string) => app.page.waitForSelector(wanted);
async function analyze() {
  await app.page.locator('header ::-p-text(Analyze Session)').click();
  await app.page.locator('[role=dialog] ::-p-aria(Analyze[role="button"])').click();
}
/** They are drawn a moment after the session is called analyzed. */
const highlights = (count: number) =>
  vi.waitFor(async () => {
    // Read anew on each try, until the count is exact. The texts are returned so that a test can
    // compare them.
    const texts = await app.page.$$eval('[aria-label=Highlights] li', cards => cards.map(card => card.textContent!));
    expect(texts).toHaveLength(count);
    return texts;
  });

test('one press studies a session, and the worst hand leads to what the solver would do', async () => {
  await app.window.setViewport({ width: 1280, height: 900 });
  await play(1, [RAISED_NUTS, NOT_PLAYED, FOLDED_NUTS]);
  await open('/session/1');
  await analyze();
  // While it is solved, the hero's cards are known.
  await shows('[aria-label=Study] [aria-label="K♥"]');
  await shows('header ::-p-text(Analyzed)');
  expect((await highlights(2))[0]).toContain('fold on the river');

  await app.page.locator('[aria-label=Highlights] li button').click();
  await shows('.player-slot [aria-label="K♥"]');
  await app.window.keyboard.press('End');
  await app.window.keyboard.press('t');
  await shows('[aria-label=Ranges] [aria-label="Strategy by starting hand"]');
  // Each Escape should close one layer, the ranges first and then the table. Waiting for the first
  // to be gone keeps the second press from coming too early.
  for (const left of ['[aria-label=Ranges]', '.player-slot']) {
    await app.window.keyboard.press('Escape');
    await app.page.waitForFunction(selector => !document.querySelector(selector), {}, left);
  }
});

test('hands that are played later can be studied, too', async () => {
  // The first three hands are the same as before, so one hand is new, and the highlights go from
  // two to three.
  await play(1, [RAISED_NUTS, NOT_PLAYED, FOLDED_NUTS, RAISED_NUTS]);
  await analyze();
  await shows('header ::-p-text(Analyzed)');
  await highlights(3);
});

test('the study of two tables goes on when the application or the service was ended in the middle', async () => {
  await play(2, [OTHER_FLOP]);
  await open('/sitting/1');
  await shows('h1::-p-text(2 tables)');
  await analyze();
  await shows('[aria-label=Highlights] li'); // the first hand is being solved
  await app.stop();

  await start();
  await browser.signIn(app);
  await app.window.setViewport({ width: 1280, height: 900 });
  await open('/sitting/1');
  // Either will do, because the study may have ended by the time the page is looked at.
  await shows('[aria-label=Study], header ::-p-text(Analyzed)');
  // The page has to stay usable without the service: a hand is opened and closed before the end of
  // the study is waited for.
  await killProcess(app, 'Local service');
  await app.page.locator('::-p-aria(Hands[role="tab"])').click();
  await app.page.locator('[aria-label=Hands] li button').click();
  await shows('.player-slot');
  await app.window.keyboard.press('Escape');
  await shows('header ::-p-text(Analyzed)');
  await app.page.locator('::-p-text(Highlights)').click();
  // Three from table 1 and one from table 2.
  await highlights(4);
});

test('nights outlive the service that has studied them, and can be studied again', async () => {
  await app.stop();
  // Removed while the application is stopped. What is shown after the next start can't come from
  // this folder.
  rmSync(join(userData, 'service'), { recursive: true });
  await start();
  await browser.signIn(app);
  await app.window.setViewport({ width: 1280, height: 900 });
  await open('/session/1');
  await highlights(3);
  await app.page.locator('[aria-label=Highlights] li button').click();
  await shows('.player-slot [aria-label="K♥"]');
  await app.window.keyboard.press('Escape');
  await app.page.locator('header ::-p-text(Analyze again)').click();
  await app.page.locator('[role=dialog] ::-p-aria(Analyze[role="button"])').click();
  // Shows that a new study has begun before its end is waited for.
  await shows('[aria-label=Study]');
  await shows('header ::-p-text(Analyzed)');
  await highlights(3);
});

test('a night that an older copy of the service does not know keeps its own results', async () => {
  const [kept, copy] = [join(userData, 'service'), join(folder, 'copy')];
  await app.stop();
  // A snapshot from before table 3 exists. It is taken after the stop, so that no file changes
  // while it is copied.
  cpSync(kept, copy, { recursive: true });
  const restart = async () => {
    await start();
    await browser.signIn(app);
    await app.window.setViewport({ width: 1280, height: 900 });
  };
  // The same number serves as table and as session. That works because tables 1 to 4 are imported
  // in turn, each as a new session.
  const study = async (session: number, hand: ShortHand) => {
    await play(session, [hand]);
    await open(`/session/${session}`);
    await analyze();
    await shows('header ::-p-text(Analyzed)');
    return highlights(1);
  };

  await restart();
  const before = await study(3, FOLDED_NUTS);
  await app.stop();
  // Puts the service back to the snapshot, while the rest of the user data still holds session 3
  // and its results.
  rmSync(kept, { recursive: true });
  cpSync(copy, kept, { recursive: true });
  await restart();
  // The two hands differ, so equal highlights would mean that one night was given the results of
  // the other.
  expect(await study(4, OTHER_FLOP)).not.toEqual(before);
  await open('/session/3');
  await shows('header ::-p-text(Analyze again)');
  expect(await highlights(1)).toEqual(before);
});
