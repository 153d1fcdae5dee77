import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { launch } from 'puppeteer-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { LoginAnswer } from '../../bridge/requests/auth';
import { listenForCode } from '../../desktop/outside/authCallback';
import { findBrowser } from '../../desktop/platform/browser';
import { hasEnded, type RunningApplication, startApplication } from '../application';
import { killProcess, pidOf } from '../backgroundWork';
import { generateSession } from '../hands/sessions';
import { hasKeyring, startKeyring } from '../keyring';
import { changeNext } from '../localService';
import { placeBrowser } from '../playersBrowser';
import { placeProgram } from '../programs';
import { sayName, takeCallbackPort } from '../signIn';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const userData = join(folder, 'data');
const browser = placeBrowser(folder);
/**
 * Shared by the applications started here. The keyring adds its variables before the first start.
 */
const env: NodeJS.ProcessEnv = { ...browser.env, OSTELVAN_SERVICE_TEST: '1' };

let app: RunningApplication;
let keyring: Awaited<ReturnType<typeof startKeyring>> | undefined;
let turn: Awaited<ReturnType<typeof takeCallbackPort>>;
beforeAll(async () => {
  // Taken before the application starts and released after it has stopped, because sign-ins come
  // back on one fixed port.
  turn = await takeCallbackPort();
  if (hasKeyring) keyring = await startKeyring(folder);
  // Where there is no keyring this assigns undefined, which `Object.assign` ignores.
  Object.assign(env, keyring?.env);
  app = await startApplication({ userData, env });
}, 150_000);
afterAll(async () => {
  expect(app.pageErrors).toEqual([]);
  await app.stop();
  await keyring?.stop();
  turn.close();
  rmSync(folder, { recursive: true });
});

/** Begins a sign-in, and answers the page that the application opens in the browser. */
async function startLogin({ page }: RunningApplication) {
  // Forgets the page of an earlier sign-in, which `openedPage` could otherwise return for this
  // one.
  browser.forget();
  // Not awaited, since the login settles only when the sign-in has ended. It is returned inside an
  // object for the same reason: an async function that returned the bare promise would wait for
  // it, and nobody could answer the page.
  const answer = page.evaluate(() => window.ostelvan.auth.login());
  return { answer, signInPage: await browser.openedPage() };
}

async function signIn(application: RunningApplication, name: string): Promise<LoginAnswer> {
  const { answer, signInPage } = await startLogin(application);
  // `sayName` gives the address to which the provider sends the browser back, and fetching it
  // completes the sign-in.
  await fetch(await sayName(name, signInPage));
  return answer;
}

test('signs in through the browser', async () => {
  const { answer, signInPage } = await startLogin(app);
  // Chromium refuses to run as root with its sandbox. On Windows `getuid` doesn't exist, and no
  // argument is added.
  const args = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
  const userBrowser = await launch({ executablePath: findBrowser()!, args });
  const [page] = await userBrowser.pages();
  await page!.goto(signInPage);
  await page!.locator('::-p-aria(Name)').fill('Anna');
  await page!.locator('::-p-aria(Sign in)').click();
  await page!.waitForSelector('::-p-text(You can close this window and return to Ostelvan.)');
  await userBrowser.close();
  expect(await answer).toMatchObject({ success: true, user: { sub: 'local|anna', name: 'Anna' } });
});

test.skipIf(!hasKeyring)('the sign-in outlives the application, and no file tells it', async () => {
  await signIn(app, 'anna');
  const { token } = await app.page.evaluate(() => window.ostelvan.auth.getToken());
  const file = readFileSync(join(userData, 'auth-tokens.json'), 'utf8');
  // The whole file must match: two entries, both in Base64, and nothing beside them.
  expect(file).toMatch(/^\{"auth.tokens.encrypted":"[\w+/=]+","auth.user.encrypted":"[\w+/=]+"\}$/);
  // Latin-1 turns each byte into one character, so a token that lay unencrypted among the bytes
  // would be found.
  expect(Buffer.from(JSON.parse(file)['auth.tokens.encrypted'], 'base64').toString('latin1')).not.toContain(token);
  await app.stop();
  // Starts on the same data folder, and replaces the shared application for the tests that follow.
  app = await startApplication({ userData, env });
  expect(await app.page.evaluate(() => window.ostelvan.auth.getUser())).toMatchObject({ user: { sub: 'local|anna' } });
});

test.each<[string, (callback: URL, signInPage: URL) => unknown, string]>([
  ['no code', callback => callback.searchParams.delete('code'), 'No authorization code received'],
  ['a refusal', callback => callback.searchParams.set('error', '<b>No</b>'), '<b>No</b>'],
  [
    "a code for somebody else's verifier",
    async (callback, signInPage) => {
      // Bob's code is issued for another challenge and then put into the genuine callback. The
      // state still fits, so the attempt fails at the exchange of the code and not before.
      signInPage.searchParams.set('code_challenge', 'other');
      callback.searchParams.set('code', (await sayName('bob', signInPage.href)).searchParams.get('code')!);
    },
    'The code or its verifier is not valid',
  ],
])('a sign-in that comes back with %s fails and leaves the old one alone', async (_name, change, error) => {
  // Anna is signed in before Bob's attempt, so that the last check can tell a session left alone
  // from one that was replaced.
  await signIn(app, 'anna');
  const { answer, signInPage } = await startLogin(app);
  const callback = await sayName('bob', signInPage);
  await change(callback, new URL(signInPage));
  // The page must not repeat the provider's message as markup, while the application gets it word
  // for word.
  expect(await (await fetch(callback)).text()).not.toContain('<b>No');
  expect(await answer).toEqual({ success: false, error });
  expect(await app.page.evaluate(() => window.ostelvan.auth.getUser())).toMatchObject({ user: { sub: 'local|anna' } });
});

test('a page that does not know the state gets a refusal, and the sign-in goes on', async () => {
  const { answer, signInPage } = await startLogin(app);
  const callback = await sayName('anna', signInPage);
  // Each query is resolved against the bare callback address: a wrong state, an error without a
  // state, and no query at all.
  for (const search of ['?code=a&state=guessed', '?error=access_denied&error_description=Call+this+number', '']) {
    const page = await (await fetch(new URL(search, callback.origin + callback.pathname))).text();
    expect(page).toContain('Invalid state parameter. Please try again.');
  }
  // The genuine callback still works after the three refusals, so strangers can't end a sign-in
  // that is under way.
  await fetch(callback);
  expect(await answer).toMatchObject({ success: true, user: { sub: 'local|anna' } });
});

test('a sign-in is given up when the user cancels it or begins another, or when its port is taken', async () => {
  const first = await startLogin(app);
  // Beginning a second login settles the first as cancelled. The second is then cancelled by the
  // explicit call.
  const second = await startLogin(app);
  expect(await first.answer).toEqual({ success: false, error: 'Login cancelled' });
  await app.page.evaluate(() => window.ostelvan.auth.cancelLogin());
  expect(await second.answer).toEqual({ success: false, error: 'Login cancelled' });

  const other = createServer();
  // Holds the callback port, so that the application can't listen on it and must report the
  // system's error.
  await new Promise<void>(resolve => other.listen(19876, '127.0.0.1', resolve));
  const refused = await app.page.evaluate(() => window.ostelvan.auth.login());
  expect(refused).toEqual({ success: false, error: 'listen EADDRINUSE: address already in use 127.0.0.1:19876' });
  other.close();
});

test('nobody coming back for 90 seconds ends the attempt and frees the port', async () => {
  // `listenForCode` runs in the test's own process here, so its 90 seconds can be skipped. Just
  // these two functions are faked, and the rest of the clock runs on.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { code } = await listenForCode('state', new AbortController().signal);
  // Attached before the time moves on, since a rejection that nobody handles yet would be reported
  // as an error of its own.
  const outcome = expect(code).rejects.toThrow('Authentication timeout');
  vi.advanceTimersByTime(90_000);
  vi.useRealTimers();
  await outcome;
  // This sign-in needs the callback port again, so it succeeds only if the attempt has let go of
  // it.
  expect(await signIn(app, 'anna')).toMatchObject({ success: true });
});

test('what an account holds follows its user to another computer, until the provider refuses him', async () => {
  const serviceUrl = await app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
  // Without `userData` it doesn't share the first one's data folder, but it uses the same service,
  // where the preferences are kept.
  const other = await startApplication({ env: { ...env, OSTELVAN_SERVICE_URL: serviceUrl } });
  const askPreferences = ({ page }: RunningApplication) =>
    page.evaluate(async () => {
      const { token } = await window.ostelvan.auth.getToken();
      const headers = { Authorization: `Bearer ${token}` };
      return (await fetch(`${window.ostelvanOutside!.serviceUrl}/v1/my-preferences`, { headers })).json();
    });
  const felt = ({ page }: RunningApplication) =>
    page.$eval('.table-felt', table => getComputedStyle(table).backgroundColor);

  await app.page.evaluate(() => window.ostelvan.auth.logout());
  await app.reload(); // a page of another user would be loaded anew in the middle of this
  await signIn(app, 'carl');
  await openHand(app);
  await app.page.locator('::-p-aria(Workbench[role="button"])').click(); // the table now has room for more
  await app.page.locator('[aria-label="Table Settings"]').click();
  await app.page.locator('button::-p-text(Marine)').click();
  await vi.waitFor(async () => expect(await askPreferences(app)).toEqual({ preferences: { tableTheme: 'marine' } }));

  await openHand(other);
  // Shows that the colours differ beforehand. Without this the comparison after the sign-in would
  // prove nothing.
  expect(await felt(other)).not.toBe(await felt(app));
  expect(await askPreferences(other)).toMatchObject({ message: 'Unauthorized' });
  browser.forget();
  await other.page.locator('::-p-aria(Sign in[role="button"])').click();
  await fetch(await sayName('carl', await browser.openedPage()));
  await vi.waitFor(async () => expect(await felt(other)).toBe(await felt(app)));

  const refusal = { status: 403, body: { error_description: 'Blocked' } };
  await changeNext(serviceUrl, 'POST /oauth/token', { refusal });
  // The entries are awaited in order, so the refresh is refused first, and the second answer shows
  // that the refusal has signed the user out.
  const refused = await other.page.evaluate(async () => {
    const { refreshToken, isAuthenticated } = window.ostelvan.auth;
    return [await refreshToken(), await isAuthenticated()];
  });
  expect(refused).toEqual([
    { success: true, token: null },
    { success: true, isAuthenticated: false },
  ]);
  expect(other.log()).toContain('[AuthService] Token refresh error: Error: Blocked');
  // This application was given the address of a service, and so has started none itself.
  expect(() => pidOf(other, 'Local service')).toThrow('no process');
  await other.stop();
});

async function openHand({ page, window: whole, reload }: RunningApplication) {
  const file = join(folder, 'hands.txt');
  writeFileSync(file, generateSession({ seed: 1, hands: 3 }).text);
  await page.evaluate(() => window.ostelvan.db.setPreference('onboarding_complete', 'true'));
  await page.evaluate(path => window.ostelvan.watcher.importBulk([path], 'unknown'), file);
  // The page reads the preference and the imported hands when it loads anew.
  await reload();
  await whole.setViewport({ width: 1280, height: 900 });
  await page.evaluate(() => location.assign('#/session/1'));
  await page.locator('[aria-label=Hands] li button').click();
  await page.waitForSelector('.table-felt');
}

test('a browser that does not open ends the attempt at once', async () => {
  // Puts a program that fails at once in the place of the browser. A later test has to place the
  // working one again.
  placeProgram(folder, 'browser', 'exit 1');
  const answer = await app.page.evaluate(() => window.ostelvan.auth.login());
  expect(answer).toEqual({ success: false, error: 'The browser could not be opened' });
});

test('the service comes back where it was, and ends with an application that is killed', async () => {
  // The service is killed before the login, so the sign-in page can't be reached until it is back
  // at the same address.
  await killProcess(app, 'Local service');
  browser.place();
  const { answer, signInPage } = await startLogin(app);
  // `fetch` rejects while nothing listens there, and `waitFor` then tries again.
  await vi.waitFor(() => fetch(signInPage));
  await fetch(await sayName('anna', signInPage));
  expect(await answer).toMatchObject({ success: true });

  // Noted while the application still runs, to look for the process afterwards.
  const service = pidOf(app, 'Local service');
  // SIGKILL leaves the application no chance to end its service, so the service has to go by
  // itself.
  app.process.kill('SIGKILL');
  await hasEnded(app.process);
  // Signal 0 is not delivered but tests whether the process exists. ESRCH means that it is gone.
  await vi.waitFor(() => expect(() => process.kill(service, 0)).toThrow('ESRCH'));
});
