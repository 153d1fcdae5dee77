import { createHash, randomBytes } from 'node:crypto';
import type { AuthUser, LoginAnswer } from '../../bridge/requests/auth';
import { listenForCode } from './authCallback';
import { type AuthProvider, ProviderUnavailableError } from './authProvider';
import type { TokenStore } from './tokenStore';

export type AuthService = ReturnType<typeof createAuthService>;

type Options = {
  provider: AuthProvider;
  store: TokenStore;
  /** Opens an address in the player's browser, and tells when that failed. */
  openBrowser: (address: string, onFailed: (reason: string) => void) => void;
};

/** Renewed this long before its end, a token never runs out on its way to the service. */
const REFRESH_MARGIN_MS = 300_000;

/** Signs the user in through his browser, and has a valid token for everything that talks to the service. */
export function createAuthService({ provider, store, openBrowser }: Options) {
  let attempt: AbortController | undefined;
  let refreshInFlight: Promise<string | null> | undefined;

  async function login({ forceLogin = false } = {}): Promise<LoginAnswer> {
    cancelLogin();
    attempt = new AbortController();
    try {
      return { success: true, user: await signIn(forceLogin, attempt) };
    } catch (error) {
      console.error('[AuthService] Login error:', error);
      return { success: false, error: (error as Error).message || 'Login failed' };
    }
  }

  function cancelLogin() {
    attempt?.abort(new Error('Login cancelled'));
  }

  /** Nothing is stored before everything has arrived, so an attempt that fails leaves an earlier sign-in as it was. */
  async function signIn(forceLogin: boolean, ours: AbortController): Promise<AuthUser> {
    const { signal } = ours;
    const verifier = randomBytes(32).toString('base64url');
    const challenge = createHash('sha256').update(verifier).digest('base64url');
    const state = randomBytes(16).toString('hex');
    const signInPage = provider.authorizeAddress({ challenge, state, forceLogin });
    const { code } = await listenForCode(state, signal);
    if (!signal.aborted) openBrowser(signInPage, reason => ours.abort(new Error(reason)));
    const tokens = await provider.exchangeCode(await code, verifier, signal);
    const user = await provider.fetchUser(tokens.accessToken, signal);
    signal.throwIfAborted();
    store.setTokens(tokens);
    store.setUser(user);
    return user;
  }

  function logout() {
    cancelLogin();
    try {
      store.clear();
      console.log('[AuthService] User logged out');
    } catch (error) {
      console.error('[AuthService] Logout error:', error);
      store.clear();
    }
  }

  async function getAccessToken(): Promise<string | null> {
    const tokens = store.getTokens();
    if (!tokens) return null;
    return Date.now() >= tokens.expiresAt - REFRESH_MARGIN_MS ? refreshAccessToken() : tokens.accessToken;
  }

  /** However many ask at once, one request answers them all. */
  function refreshAccessToken(): Promise<string | null> {
    refreshInFlight ??= requestTokenRefresh().finally(() => {
      refreshInFlight = undefined;
    });
    return refreshInFlight;
  }

  async function requestTokenRefresh(): Promise<string | null> {
    const refreshToken = store.getTokens()?.refreshToken;
    // Whoever signs in or out meanwhile decides what is stored.
    const isStillOurs = () => store.getTokens()?.refreshToken === refreshToken;
    try {
      if (!refreshToken) throw new Error('No refresh token available');
      const refreshed = await provider.refreshTokens(refreshToken);
      if (isStillOurs()) {
        // The provider may have replaced the refresh token, and then takes the old one no more.
        store.setTokens({ ...refreshed, refreshToken: refreshed.refreshToken ?? refreshToken });
        console.log('[AuthService] Access token refreshed');
      }
      return store.getTokens()?.accessToken ?? null;
    } catch (error) {
      if (error instanceof ProviderUnavailableError) {
        console.warn(`[AuthService] ${error.message}`);
      } else {
        console.error('[AuthService] Token refresh error:', error);
        if (isStillOurs()) store.clear();
      }
      return null;
    }
  }

  /** A provider that can't be reached signs nobody out. */
  async function isAuthenticated(): Promise<boolean> {
    const tokens = store.getTokens();
    if (!tokens) return false;
    if (Date.now() < tokens.expiresAt) return true;
    if (!tokens.refreshToken) return false;
    await refreshAccessToken();
    return store.getTokens() !== null;
  }

  return {
    login,
    cancelLogin,
    logout,
    getAccessToken,
    refreshAccessToken,
    isAuthenticated,
    getUser: store.getUser,
  };
}
