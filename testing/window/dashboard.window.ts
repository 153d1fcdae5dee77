/*
 * Follows hands from files in a watched folder to the figures of the dashboard, and tries the
 * offer of an analysis, a journal article and a tooltip there. One application serves the tests in
 * order, so hands imported by the first are still there for the later ones. The expected results
 * aren't written down: shownResult reads the figure on the page, storedResult adds up the stored
 * sessions, and the two must agree. The second test returns to the dashboard because the next ones
 * start from it.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { generateSession, type SessionOptions } from '../hands/sessions';
import { shareApplication } from '../sharedApplication';

/**
 * The site address given here is the one that the article test expects in the opened page.
 */
const { app, folder, browser } = shareApplication({
  OSTELVAN_WEB_SITE_URL: 'https://example.com',
  OSTELVAN_SESSION_IDLE_MS: '500',
});
const hands = join(folder, 'hands');
mkdirSync(hands);

const shows = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);

test('new hands appear by themselves, each evening of a file counts, and the chart adds up to the sessions', async () => {
  await shows('Your results will appear here');
  // The folder is still empty when watching begins, so the files written below arrive as new ones.
  await app.page.evaluate(path => window.ostelvan.watcher.start('pokerstars', path), hands);
  // Months count from 0, so these are 1, 2 and 3 March at 19:00 UTC. Three evenings of 20 hands
  // make the 60 hands in 3 sessions expected below, though they share one file.
  const evenings = [1, 2, 3].map(day => written({ seed: 7, startedAtMs: Date.UTC(2026, 2, day, 19) }));
  writeFileSync(join(hands, 'cash.txt'), evenings.join('\n'));
  writeFileSync(join(hands, 'tournament.txt'), written({ seed: 8, isTournament: true }));

  // The tournament brings 20 more hands, but they must not turn up in this count.
  await shows('60 hands across 3 sessions');
  await shows('cash · 60 hands');
  expect(await shownResult()).toBe(await storedResult('cashgame'));
  await app.page.locator('::-p-aria(Game) ::-p-text(All)').click();
  // The big blinds of a tournament rise, so that they are added to no others.
  await shows('cash · 60 hands across 3 sessions');
  expect(await shownResult()).toBe(await storedResult('cashgame'));
  await app.page.locator('::-p-aria(Game) ::-p-text(MTT)').click();
  await shows('across 1 session');
  expect(await shownResult()).toBe(await storedResult('tournament'));
});

test('the session that ended last is offered for an analysis, and a press leads to it', async () => {
  // 23 hands instead of the usual 20 make the text of the offer unmistakable, and the start at the
  // present moment makes this session the latest.
  writeFileSync(join(hands, 'last.txt'), written({ seed: 9, hands: 23, startedAtMs: Date.now() }));
  await shows('23 hands. Analyze it while the session is fresh?');
  await app.page.locator('[role=dialog] ::-p-aria(Analyze[role="button"])').click();
  await app.page.waitForFunction(() => location.hash.startsWith('#/session/'));
  await shows('Sign in to analyze hands');
  // The dialog has to be gone before the page is changed, or it could still lie over the
  // dashboard.
  await app.window.keyboard.press('Escape');
  await app.page.waitForFunction(() => !document.querySelector('[role=dialog]'));
  await app.page.evaluate(() => location.assign('#/'));
  await shows('Recent sessions');
});

test('an article of the journal opens in the default browser', async () => {
  await app.page.locator('::-p-text(Checking Back the Flop)').click();
  const address = /^https:\/\/example\.com\/blog\/flop-check-back\?utm_source=desktop/;
  expect(await browser.openedPage()).toMatch(address);
});

test('a tooltip whose button is scrolled away gives the page no scroll bar', async () => {
  const { page, window } = app;
  await window.setViewport({ width: 800, height: 600 });
  await window.keyboard.press('Tab'); // only who moves by keyboard sees tooltips of what has the focus
  await (await page.waitForSelector('::-p-aria(Fullscreen)'))!.focus();
  await page.waitForSelector('[role=tooltip]');
  await page.$eval('[aria-label=Fullscreen]', button => {
    // Focusing has scrolled the button into view. Setting every box around it back to the top
    // moves it out again, whichever of them does the scrolling.
    for (let box = button.parentElement; box; box = box.parentElement) box.scrollTop = 0;
  });
  await page.waitForSelector('[role=tooltip]', { hidden: true });
  // Anything that still reached below the window would make the document higher than it, and the
  // difference more than 0.
  expect(await page.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
});

/**
 * The options come after the default, so a caller's own number of hands replaces the 20. Like the
 * helpers below, it may stand after the tests, since they run once the module has been evaluated.
 */
const written = (options: Pick<SessionOptions, 'seed' | 'startedAtMs' | 'isTournament'> & { hands?: number }) =>
  generateSession({ hands: 20, ...options }).text;

/**
 * Takes the first text node alone, without whatever elements follow the number inside the figure.
 */
const shownResult = () =>
  app.page.$eval('[aria-label=Performance] .type-figure', figure => figure.firstChild?.nodeValue);

/** What the sessions themselves say. */
const storedResult = (gameType: string) =>
  app.page.evaluate(async wanted => {
    // Runs in the page, which is why the game type is passed as an argument. Sessions of +12.5 and
    // -3.25 give "+9.25"; a loss brings its own minus sign, and a sum of 0 reads "+0.00".
    const sessions = await window.ostelvan.db.getSessions();
    const counted = sessions.filter(({ game_type }) => game_type === wanted);
    const wonBb = counted.reduce((sum, session) => sum + session.hero_win_loss_bb, 0);
    return `${wonBb < 0 ? '' : '+'}${wonBb.toFixed(2)}`;
  }, gameType);
