/*
 * Runs the account store against a scripted page bridge and checks which state, analytics calls
 * and page reloads each answer leads to. The store, the spies and the stubbed location are shared
 * by the tests, so the state and the recorded calls are put back before each one. The store's
 * count of awaited sign-ins is not put back, so a test must await the sign-ins it begins, or the
 * next event would be ignored.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { analytics } from '../analytics/analytics';
import { authStore, followSignIns } from './authStore';

const anna = { sub: 'google-oauth2|1', email: 'anna@example.com' };
/**
 * Spied on above the repeat check in trackEvent, so a call counts here even where the event itself
 * would be dropped.
 */
const loginFailed = vi.spyOn(analytics, 'loginFailed');
const login = vi.spyOn(analytics, 'login');
const reload = vi.fn();
// The stub reloads nothing, so the code after `location.reload()` runs on and its result can be
// checked.
vi.stubGlobal('location', { reload });

beforeEach(() => {
  vi.clearAllMocks();
  // setState merges, so the actions of the store stay in place.
  authStore.setState({ isAuthenticated: false, user: null, isLoading: false, isSwitchingAccount: false, error: null });
});

const signedIn = { isAuthenticated: true, user: anna, isLoading: false, error: null };
const signedOut = { isAuthenticated: false, user: null, isLoading: false, error: null };

// Each row holds a name, the bridge's answer, the expected state and the errors reported to
// analytics. Giving up and timing out leave no error and report nothing. The lost process rejects
// with an empty message, so the store falls back to 'Login failed'.
test.each([
  ['a user', async () => ({ success: true, user: anna }), signedIn, []],
  ['a user who gave up', async () => ({ success: false, error: 'Login cancelled' }), signedOut, []],
  ['nobody in time', async () => ({ success: false, error: 'Authentication timeout' }), signedOut, []],
  ['a refusal', async () => ({ success: false, error: 'Denied' }), { ...signedOut, error: 'Denied' }, ['Denied']],
  ['a lost process', () => Promise.reject(new Error('')), { ...signedOut, error: 'Login failed' }, ['Login failed']],
])('a sign-in that gives %s', async (_name, answer, state, reported) => {
  givePageBridge({ auth: { login: answer } });
  expect(await authStore.getState().login()).toBe(state.isAuthenticated);
  expect(authStore.getState()).toMatchObject(state);
  expect(loginFailed.mock.calls.flat()).toEqual(reported);
  // The method is the part of the id before the bar: 'google-oauth2|1' gives 'google-oauth2'.
  expect(login.mock.calls.flat()).toEqual(state.isAuthenticated ? ['google-oauth2'] : []);
});

test('only another account loads the page again; a failed switch keeps the old one', async () => {
  authStore.setState(signedIn);
  // Taken one by one, in this order. The last user has no `sub`, which differs from Anna's and so
  // counts as another account; its method falls back to 'auth0'.
  const answers = [
    { success: false, error: 'Denied' },
    { success: true, user: anna },
    { success: true, user: { email: 'bob@example.com' } },
  ];
  givePageBridge({ auth: { login: async () => answers.shift()! } });
  const { switchAccount } = authStore.getState();

  expect(await switchAccount()).toBe(false);
  // A failed switch touches only the error and the switching flag, so Anna stays signed in.
  expect(authStore.getState()).toMatchObject({ ...signedIn, error: 'Denied', isSwitchingAccount: false });
  expect(await switchAccount()).toBe(true);
  expect(reload).not.toHaveBeenCalled();
  expect(await switchAccount()).toBe(true);
  expect(reload).toHaveBeenCalledOnce();
  expect(login.mock.lastCall).toEqual(['auth0']);
});

test('a page that was loaded anew hears how the sign-in of the one before it ended', async () => {
  const auth = {
    login: async () => {
      send('auth:signed-in', anna); // comes before the answer, and is none of ours to act upon
      return { success: true, user: anna };
    },
    isAuthenticated: vi.fn(async () => ({ success: true, isAuthenticated: true })),
    getUser: async () => ({ success: true, user: anna }),
  };
  const { send } = givePageBridge({ auth });
  followSignIns();
  await authStore.getState().login();
  // The event came while login was still awaited, so the follower returned before asking the
  // bridge anything.
  expect(auth.isAuthenticated).not.toHaveBeenCalled();

  // Stands for the page loaded anew: no user and no awaited login, so the same event now starts a
  // check.
  authStore.setState(signedOut);
  send('auth:signed-in', anna);
  await vi.waitFor(() => expect(authStore.getState()).toMatchObject(signedIn));
  expect(reload).not.toHaveBeenCalled();
  // Anna is known by now and the id differs, so the page reloads at once, without a check to wait
  // for.
  send('auth:signed-in', { sub: 'local|bob' });
  expect(reload).toHaveBeenCalledOnce();
});

test.each([
  ['answers so', async () => ({ success: false, error: 'Disk full' }), 'Disk full'],
  ['is lost', () => Promise.reject(new Error('')), 'Logout failed'],
])('a sign-out that fails and %s is shown as failed', async (_name, logout, error) => {
  // Signing out clears the user whatever the bridge answers; the two rows differ only in the error
  // that is left.
  authStore.setState(signedIn);
  givePageBridge({ auth: { logout } });
  await authStore.getState().logout();
  expect(authStore.getState()).toMatchObject({ ...signedOut, error });
});

test('a check without a user record ends signed out; only a token that fails signs out later', async () => {
  // The first answer succeeds without a token and must keep the user; the second fails and must
  // sign him out with its error.
  const tokens = [
    { success: true, token: null },
    { success: false, token: null, error: 'Expired' },
  ];
  const auth = {
    isAuthenticated: async () => ({ success: true, isAuthenticated: true }),
    getUser: async () => ({ success: true, user: null }),
    getToken: async () => tokens.shift()!,
  };
  givePageBridge({ auth });
  await authStore.getState().checkAuth();
  expect(authStore.getState()).toMatchObject(signedOut);

  authStore.setState(signedIn);
  await authStore.getState().getAccessToken();
  expect(authStore.getState()).toMatchObject(signedIn);
  await authStore.getState().getAccessToken();
  expect(authStore.getState()).toMatchObject({ ...signedOut, error: 'Expired' });
});
