/*
 * Checks how tokens are stored, refreshed and given up, against a local service that is started
 * once for all tests. The token file lies in a temporary folder and is removed before each test,
 * so no sign-in carries over. The tests of a signed-in user put fresh tokens into a store that
 * they share with the auth service, then move the clock or change the service's next answers. The
 * last test covers the addresses tokens may go to.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { type LocalService, startLocalService } from '../../localService/service';
import { changeNext, requestsTo } from '../../testing/localService';
import { tokensFor } from '../../testing/signIn';
import { type KeyStore, openKeyStore } from '../platform/keyStore';
import { safeAddress } from './addresses';
import { createAuthProvider } from './authProvider';
import { type AuthService, createAuthService } from './authService';
import { createTokenStore } from './tokenStore';

for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const file = join(folder, 'auth-tokens.json');
const MINUTE_MS = 60_000;

let service: LocalService;
let keyStore: KeyStore;
beforeAll(async () => {
  service = await startLocalService({ folder: join(folder, 'service'), isTest: true });
  // A fixed key, so that a second store in the same test can read what the first one wrote.
  keyStore = await openKeyStore(async () => Buffer.alloc(32, 1));
});
beforeEach(() => rmSync(file, { force: true }));
// passMinutes replaces the clock, and a shifted one would make the next test's tokens look old.
afterEach(() => void vi.useRealTimers());
afterAll(async () => {
  // The service keeps its folder inside the temporary one, so it has to stop before that is
  // deleted.
  await service.stop();
  rmSync(folder, { recursive: true });
});

describe('the token store', () => {
  const tokens = { accessToken: 'secret', refreshToken: 'next', expiresAt: 1 };
  const anna = { sub: 'local|anna' };

  test('keeps everything unreadable, and nothing at all without a key store', async () => {
    const store = createTokenStore(folder, keyStore);
    store.setTokens(tokens);
    store.setUser(anna);
    expect(readFileSync(file, 'utf8')).not.toMatch(/secret|anna/);
    // A new store has nothing in memory, so this proves that the tokens came from the file.
    expect(createTokenStore(folder, keyStore).getTokens()).toEqual(tokens);
    const otherKey = await openKeyStore(async () => Buffer.alloc(32, 2));
    expect(createTokenStore(folder, otherKey).getUser()).toBeNull();

    const locked = { ...keyStore, isAvailable: () => false };
    const lockedStore = createTokenStore(folder, locked);
    lockedStore.setTokens({ ...tokens, accessToken: 'newer' });
    expect(lockedStore.getTokens()?.accessToken).toBe('newer');
    expect(readFileSync(file, 'utf8')).not.toContain('newer');
    // The locked store also removed the older tokens from disk. Otherwise the next start would
    // bring back a sign-in that had since been replaced.
    expect(createTokenStore(folder, keyStore).getTokens()).toBeNull();
  });

  test('reads a damaged file as signed out, and works on', () => {
    // JSON cut off in the middle, as an interrupted write could leave it.
    writeFileSync(file, '{"auth.tokens');
    const store = createTokenStore(folder, keyStore);
    expect(store.getTokens()).toBeNull();
    store.setTokens(tokens);
    expect(store.getTokens()).toEqual(tokens);
  });
});

describe('a signed-in user', () => {
  let auth: AuthService;
  let store: ReturnType<typeof createTokenStore>;

  beforeEach(async () => {
    await fetch(`${service.url}/test`, { method: 'DELETE' });
    const provider = createAuthProvider({ url: service.url, clientId: 'desktop', audience: '' });
    store = createTokenStore(folder, keyStore);
    auth = createAuthService({ provider, store, openBrowser: () => {} });
    store.setTokens(await tokensFor(service.url, 'anna'));
    store.setUser({ sub: 'local|anna' });
  });

  // Counts by grant type, since other requests for tokens may reach the same service.
  const refreshes = async () => {
    const requests = await requestsTo(service.url);
    return requests.filter(({ body }) => body.grant_type === 'refresh_token').length;
  };
  // Only Date is replaced, so real timers still drive timeouts and delays. Calls add up: 54 and
  // then 2 minutes make 56.
  const passMinutes = (minutes: number) =>
    vi.useFakeTimers({ now: Date.now() + minutes * MINUTE_MS, toFake: ['Date'] });

  test('gets a new token in its last five minutes, with one request for all who ask, again and again', async () => {
    const first = await auth.getAccessToken();
    passMinutes(54);
    expect([await auth.getAccessToken(), await refreshes()]).toEqual([first, 0]);
    passMinutes(2);
    // Both calls start before either has an answer. They must share one refresh, hence the same
    // token and a count of 1.
    const [second, same] = await Promise.all([auth.getAccessToken(), auth.getAccessToken()]);
    expect([second, await refreshes()]).toEqual([same, 1]);
    expect(second).not.toBe(first);
    // The provider has replaced the refresh token as well.
    passMinutes(61);
    expect(await auth.getAccessToken()).toMatch(/^[\w-]{43}$/);
  });

  test('stays signed in without a provider, and can sign in as nobody else', async () => {
    const provider = createAuthProvider({ url: '', clientId: 'desktop', audience: '' });
    auth = createAuthService({ provider, store, openBrowser: () => {} });
    expect(await auth.login()).toEqual({ success: false, error: 'The sign-in service is not available' });
    expect(await auth.refreshAccessToken()).toBeNull();
    expect(await auth.isAuthenticated()).toBe(true);
  });

  // The last column says whether the user stays signed in. A busy or failing provider may recover,
  // so the tokens are kept; a refusal with 403 ends the sign-in.
  test.each([
    ['is busy', { status: 429 }, true],
    ['fails', { status: 502 }, true],
    ['refuses', { status: 403, body: { error_description: 'Blocked' } }, false],
  ])('when the provider %s: still signed in: %s', async (_name, refusal, isSignedIn) => {
    // Two refusals, so that isAuthenticated meets one too if it asks again after getAccessToken.
    await changeNext(service.url, 'POST /oauth/token', { times: 2, refusal });
    passMinutes(61);
    expect(await auth.getAccessToken()).toBeNull();
    expect(await auth.isAuthenticated()).toBe(isSignedIn);
    expect(auth.getUser() !== null).toBe(isSignedIn);
  });

  test('who signs out during a refresh stays signed out', async () => {
    // The delay holds the answer back until after logout, so the new tokens arrive when nobody is
    // signed in. They must be neither returned nor stored.
    await changeNext(service.url, 'POST /oauth/token', { delayMs: 50 });
    const refresh = auth.refreshAccessToken();
    auth.logout();
    expect(await refresh).toBeNull();
    expect(store.getTokens()).toBeNull();
  });
});

// Plain http is accepted for the computer's own addresses. The host 127.0.0.1.example merely
// begins like one and belongs to somebody else, so comparing the start of the text would not do.
test('tokens only travel encrypted or stay on this computer', () => {
  const addresses = [
    'https://a.example/',
    'http://127.0.0.1:80',
    'http://[::1]:8',
    'http://127.0.0.1.example',
    'ws://a.example',
    'a',
  ];
  expect(addresses.map(safeAddress)).toEqual([
    'https://a.example',
    'http://127.0.0.1:80',
    'http://[::1]:8',
    '',
    '',
    '',
  ]);
});
