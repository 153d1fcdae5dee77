/*
 * Goes through the spot trainer from the sign-in to the history of the day, mostly by keyboard.
 * The tests share one application and one drill, so their order matters: each takes up the spot or
 * verdict that the one before has left. Three spots are answered on the way, with a raise, a fold
 * and a call, and the last test counts on exactly these. The service is the local one, whose next
 * answers a test can change.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { changeNext } from '../localService';
import { shareApplication } from '../sharedApplication';
import { sayName, takeCallbackPort } from '../signIn';

const { app, browser } = shareApplication({ OSTELVAN_SERVICE_TEST: '1' });

beforeAll(async () => {
  await app.window.setViewport({ width: 1280, height: 900 });
  // Before the flop nothing has to be solved.
  await app.page.evaluate(() => localStorage.setItem('drill-animate-decisions', 'false'));
});

const button = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`);
const press = (text: string) => app.page.locator(`button ::-p-text(${text})`).click();
const textOf = (selector: string) => app.page.$eval(selector, element => element.textContent);
const seen = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const address = () => app.page.evaluate(() => location.hash);
const answers = () => app.page.waitForSelector('[aria-label="Your answer"]');
/**
 * Reads the innermost span at the end of the header, whose text ends in a slash and the number of
 * spots answered so far.
 */
const score = () => textOf('header p:last-child > span:last-child > span');
const serviceUrl = () => app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);

test('the sign-in is asked for until it has worked, and then the player puts his drill together', async () => {
  await app.page.evaluate(() => location.assign('#/drills'));
  // The callback port is taken before the sign-in starts and given back once the drills have
  // appeared, since the sign-in needs it in between.
  const turn = await takeCallbackPort();
  await button('Sign in to continue').click();
  const signInPage = await browser.openedPage();
  // While the browser shows the sign-in page, the application must go on asking; opening the page
  // alone doesn't count as signed in.
  expect(await app.page.$('::-p-text(Sign in to drill)')).not.toBeNull();
  // Stands in for the browser's return to the application after the name was given.
  await fetch(await sayName('anna', signInPage));
  await seen('Begin session');
  turn.close();

  await press('Preflop: 3-Bet vs Open');
  await press('Preflop: 4-Bet vs 3-Bet');
  await button('Begin session').click();
  await answers();
  // The concepts stand in the order they were pressed, and %2C is the encoded comma between them.
  expect(await address()).toBe('#/drill?concepts=preflop-3bet-vs-open%2Cpreflop-4bet-vs-3bet');
});

test('Tab comes to the answers before the sizes, whose bar lies over the cards only while it is used', async () => {
  const bar = '[aria-label="Bet size"] p';
  // Starts from the raise, the answer from which the next Tab has to lead into the sizes.
  await app.page.evaluate(() =>
    [...document.querySelectorAll('button')].find(({ textContent }) => /^Raise/.test(textContent!))!.focus(),
  );
  await app.window.keyboard.press('Tab');
  expect(await app.page.$('[aria-label="Bet size"] button:focus')).not.toBeNull();
  // The bar appears with the focus on the size field and has to go when Tab moves the focus on.
  await app.page.focus('[aria-label="Size in big blinds"]');
  await app.page.waitForSelector(bar);
  await app.window.keyboard.press('Tab');
  await app.page.waitForSelector(bar, { hidden: true });
});

test('the keyboard alone answers, leads on, and leaves whoever types alone', async () => {
  const { keyboard } = app.window;
  // The sizes that are offered depend on the drill.
  const sizes = await app.page.$$eval('[aria-label="Your answer"] button', all => all.map(one => one.textContent!));
  // Takes the last plain size, such as "7.5bb", and passes over buttons with other words. The
  // verdict writes the same size as "Raise 7.5 BB".
  const size = sizes.findLast(text => /^[\d.]+bb$/.test(text))!;
  // Choosing a size is no answer yet. As the button doesn't keep the focus, Enter isn't spent on
  // pressing it again but gives the raise.
  await button(size).click(); // takes no focus
  await keyboard.press('Enter');
  await seen(`Raise ${size.replace('bb', ' BB')}`);
  expect(await score()).toMatch(/\/1$/);

  // The coach's field has the keyboard by now. As long as it is empty, Space means the next spot.
  await app.page.waitForFunction(() => document.activeElement?.matches('[aria-label=Analysis] input'));
  await keyboard.press('Space');
  await answers();

  // Here a button does have the focus, and Enter has to press that one, not give the raise as
  // before.
  await app.page.evaluate(() =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent === 'Fold')!.focus(),
  );
  await keyboard.press('Enter');
  // The label and its value are separate elements, and textContent joins them without a space.
  await vi.waitFor(async () => expect(await textOf('[aria-label=Verdict] dl')).toMatch(/^YouFold/));

  await app.page.waitForFunction(() => document.activeElement?.matches('[aria-label=Analysis] input'));
  await keyboard.type('Why not');
  // With text in the field, Space has to be typed. The trailing space in the value below shows
  // that it was not taken as the key for the next spot.
  await keyboard.press('Space');
  expect(await app.page.$eval('[aria-label=Analysis] input', input => (input as HTMLInputElement).value)).toBe(
    'Why not ',
  );
  expect(await score()).toMatch(/\/2$/);
});

test('a service that fails between two spots says why, and the drill goes on when it is back', async () => {
  const failed = { refusal: { status: 500, body: { message: 'The dealer is away' } }, times: 2 };
  // The field still holds the typed text, so the focus has to leave it before Space can lead on.
  await app.page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await app.window.keyboard.press('Space');
  await answers();
  // Set once the present spot is on the table, so that it isn't refused itself. The two refusals
  // are for the requests after it.
  await changeNext(await serviceUrl(), 'GET /v1/drill/next', failed);
  await button('Call').click();
  await button('Next Drill').click();
  await seen('The dealer is away');
  // The failure must not cost the player his last verdict, which stays beside the message.
  expect(await textOf('[aria-label=Verdict] dl')).toMatch(/^YouCall/);
  await app.window.keyboard.press('Space');
  await answers();
});

test('the day has every answer with its verdict, and the same drill is offered again', async () => {
  // Read before the drill is left, as the continued one has a score of its own.
  const total = await score();
  await app.window.keyboard.press('Escape');
  await press('Continue where you left off');
  await answers();
  expect(await address()).toBe('#/drill?concepts=preflop-3bet-vs-open%2Cpreflop-4bet-vs-3bet');

  await app.page.evaluate(() => location.assign('#/drills?tab=history'));
  await press('Spot trainer');
  // The continued drill has no answers yet and adds no session to the count.
  await seen('3 spots across 1 session');
  expect(total).toMatch(/\/3$/);
  await app.page.locator('li > button[aria-expanded]').click();
  // The inner list belongs to the session that was just unfolded; its first button opens the
  // verdict of one spot.
  await app.page.locator('li li button').click();
  const verdict = await app.page.waitForSelector('[role=dialog] [aria-label=Verdict] [role=status]');
  expect(await verdict!.evaluate(element => element.textContent)).not.toBe('');
  await app.window.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await app.page.$('[role=dialog]')).toBeNull());
});
