/*
 * Plays full hands in the drills against a local service, from the hub to the grade and on to the
 * next deal. The helpers read the state of play from the page: they wait for a decision or the
 * end, then check or call. The second test goes on with the session that the first one left open,
 * so their order matters.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { ServiceLine } from '../../bridge/service';
import { changeNext } from '../localService';
import { shareApplication } from '../sharedApplication';

const { app, browser, restart } = shareApplication({ OSTELVAN_SERVICE_TEST: '1' });

beforeAll(async () => {
  await app.window.setViewport({ width: 1280, height: 800 });
});

const button = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`);
const seen = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const isOver = async () => (await app.page.$('::-p-text(Hand complete.)')) !== null;
/** To the player's next decision, or to the end of the hand. */
const nextTurn = () =>
  app.page.waitForFunction(
    () => document.querySelector('[aria-label="Your answer"]') ?? document.body.textContent!.includes('Hand complete.'),
  );
const history = () => app.page.$$eval('[aria-label="Action History"] li', rows => rows.map(row => row.textContent));
async function callDown() {
  // The wait comes before each look at the end, as the page needs time after an answer. Checking
  // where possible and calling otherwise never folds, so the hero stays in until the hand is over.
  for (await nextTurn(); !(await isOver()); await nextTurn()) {
    const canCheck = await app.page.$('::-p-aria(Check[role="button"])');
    await button(canCheck ? 'Check' : 'Call').click();
  }
}

test('a hand is played from the hub to its end, graded, and followed by the next one', async () => {
  await app.page.evaluate(() => location.assign('#/drills'));
  await browser.signIn(app);
  await app.page.locator('button ::-p-text(Full Hand)').click();
  await button('Begin session').click();

  await seen('Deal me in');
  await nextTurn();
  await app.window.keyboard.press('Enter'); // answers the tour, and bets nothing behind it
  await vi.waitFor(async () => expect(await app.page.$('::-p-text(Deal me in)')).toBeNull());
  expect(await isOver()).toBe(false);
  await callDown();
  // The grade may appear well after the last card, so this wait has a limit of its own, 60
  // seconds.
  await vi.waitFor(
    async () =>
      expect(await app.page.$eval('[aria-label="How you played"] header', header => header.textContent)).toMatch(
        /^(Sharp|Solid|Mixed|Leaks) ?\d+/,
      ),
    { timeout: 60_000, interval: 200 },
  );
  await app.window.keyboard.press('Space');
  // The closing words vanish once the next hand has replaced the finished one.
  await vi.waitFor(async () => expect(await isOver()).toBe(false), { timeout: 30_000 });
});

test('a hand whose answer got lost goes on, and so does one in whose middle the application was closed', async () => {
  await nextTurn();
  // The rows so far are kept as text, to be compared with what the resumed hand shows after the
  // restart.
  const before = await history();
  await restart();
  // The hook that sets the size runs once for the whole suite, so the restarted window needs it
  // again.
  await app.window.setViewport({ width: 1280, height: 800 });
  await app.page.evaluate(() => location.assign('#/drills'));
  await browser.signIn(app);
  await app.page.locator('button ::-p-text(Continue where you left off)').click();
  await nextTurn();
  expect(await history()).toEqual(before);

  const serviceUrl = await app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
  const sessionId = await app.page.evaluate(() => localStorage.getItem('drillPlay.sessionId')!);
  // The address contains the session, so the id is first read from the page's storage. The refusal
  // is meant for the next action at this one table.
  const act = `POST /v1/drill-play/sessions/${sessionId}/tables/t1/act` as ServiceLine;
  await changeNext(serviceUrl, act, { refusal: { status: 500, body: { message: 'The table fell over' } } });
  await callDown();
  // The hand has been played to its end although an action was answered with status 500, and no
  // alert with content may remain. Empty alert elements are allowed.
  expect(await app.page.$('[role=alert]:not(:empty)')).toBeNull();
});
