/*
 * Plays a drill session of three hands, ends it and reads its report. The session is created by a
 * direct request to the local service with the player's token, and the page then opens it by its
 * id. The tests build on each other: the first plays the three hands, the second ends the session
 * after one refused try, and the third needs the finished report. Texts that are still moving are
 * read through settledReport.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { ServiceLine } from '../../bridge/service';
import { changeNext } from '../localService';
import { shareApplication } from '../sharedApplication';

const { app, browser } = shareApplication({ OSTELVAN_SERVICE_TEST: '1' });

let sessionId: string;
beforeAll(async () => {
  await browser.signIn(app);
  await app.window.setViewport({ width: 1280, height: 900 });
  sessionId = await app.page.evaluate(async () => {
    // Marks both introductions as seen before the session is opened, so that neither comes between
    // the test and the table.
    for (const tip of ['introSeen', 'revealSeen']) localStorage.setItem(`drillPlay.onboarding.${tip}`, '1');
    const { token } = await window.ostelvan.auth.getToken();
    const answer = await fetch(`${window.ostelvanOutside!.serviceUrl}/v1/drill-play/sessions`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify({ conceptIds: ['facing-cbet', 'facing-cbet-ip'] }),
    });
    return (await answer.json()).sessionId;
  });
  // Needs sessionId, so it comes last. The helper is declared further down, but this callback runs
  // after the whole module has been evaluated.
  await openSession();
});

const openSession = () => app.page.evaluate(id => location.assign(`#/drill-play?sid=${id}`), sessionId);
const button = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`);
const seen = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const report = () => app.page.$eval('article', element => element.textContent);
/** The report's text once its grade, which counts up, has come to rest. */
const settledReport = () =>
  vi.waitFor(async () => {
    const text = await report();
    await new Promise(resolve => setTimeout(resolve, 300));
    // Two readings 300 ms apart must agree. If the grade has moved in between, this throws and
    // waitFor starts again with a new reading.
    expect(await report()).toBe(text);
    return text;
  });

test('while an earlier hand is looked at, the one that is played stands still, and then goes on', async () => {
  await button('Fold').click();
  await seen('Analyzed 1');
  // The second hand is dealt before the first is looked at, so there is a hand in play that has to
  // wait.
  await button('Next hand').click();
  await app.page.locator('header button[aria-haspopup=dialog]').click();
  await app.page.locator('[aria-label="Analysis queue"] button').click();
  await app.page.waitForSelector('[aria-label="Hand review"] [aria-label=Coach]');

  await app.page.locator('[aria-label="Hand review"] [placeholder^="Ask about"]').click();
  await app.window.keyboard.type('why');
  await app.window.keyboard.press('Escape'); // leaves the field
  // The first Escape has left the field but not the review, so the answers of the waiting hand
  // must still be absent.
  expect(await app.page.$('[aria-label="Your answer"]')).toBeNull();
  await app.window.keyboard.press('Escape');
  // Works on the waiting hand: had it moved on meanwhile, the count would not end at 3. The
  // reports below expect these three hands too.
  await button('Fold').click();
  await button('Next hand').click();
  await button('Fold').click();
  await seen('Analyzed 3');
});

test('a session that cannot be ended brings the player back to his table, and the next try his report', async () => {
  const serviceUrl = await app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
  const line = `POST /v1/drill-play/sessions/${sessionId}/force-finalize` as ServiceLine;
  // The refusal is meant for the next request to end this very session. The second press of the
  // button therefore reaches the service as usual.
  await changeNext(serviceUrl, line, { refusal: { status: 503, body: { message: 'The service is stopping' } } });
  await button('End session and review').click();
  await seen('The service is stopping');
  await button('End session and review').click();
  await seen('Net result');
  expect(await settledReport()).toMatch(/across 3 hands/);
});

test('a hand is opened from the report and left again, and later the report is the same', async () => {
  // Taken before a hand is opened, so the comparison at the end covers both the visit to the hands
  // and the reload.
  const before = await settledReport();
  await app.page.locator('[aria-label="Decision quality"] button').click();
  await app.page.waitForSelector('[aria-label="Hand 1"] [aria-label=Coach]');
  // Moves to the next hand within the review, which is why it is Hand 2 that Escape has to close.
  await app.window.keyboard.press('ArrowDown');
  await seen('Hand 2 / 3');
  await app.window.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await app.page.$('[aria-label="Hand 2"]')).toBeNull());

  // After the reload the page has lost what it held in memory, and the report has to come from the
  // session's id alone.
  await app.reload();
  await openSession();
  await seen('Net result');
  expect(await settledReport()).toBe(before);
});
