import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import type { AuthUser } from '../../bridge/requests/auth';
import { analytics, identifyAnalyticsUser, resetAnalytics } from '../analytics';
import { apiClient } from '../service';

type AuthStore = {
  isAuthenticated: boolean;
  user: AuthUser | null;
  /** A sign-in, sign-out or check is running. */
  isLoading: boolean;
  isSwitchingAccount: boolean;
  /** The last failure to show. */
  error: string | null;
  /** True when a user is signed in afterwards. So does `switchAccount`. */
  login: () => Promise<boolean>;
  switchAccount: () => Promise<boolean>;
  cancelLogin: () => void;
  logout: () => Promise<void>;
  checkAuth: () => Promise<void>;
  getAccessToken: () => Promise<string | null>;
  clearError: () => void;
};

const SIGNED_OUT = { isAuthenticated: false, user: null, isLoading: false, isSwitchingAccount: false, error: null };
const SILENT_ERRORS = ['Login cancelled', 'Authentication timeout'];

/** Sign-ins whose answer will come to this page. */
let awaited = 0;
/** Somebody has signed out since the page was loaded, and it may still show what it has read in his name. */
let hasLostUser = false;

async function askToSignIn(options?: { forceLogin: boolean }) {
  awaited += 1;
  const answer = await window.ostelvan.auth.login(options).catch(failure('Login failed'));
  awaited -= 1;
  return answer;
}

export const authStore = createStore<AuthStore>()(
  subscribeWithSelector((set, get) => {
    const enter = (user: AuthUser) => {
      set({ isAuthenticated: true, user, isLoading: false, error: null });
      identifyAnalyticsUser({ user_id: user.sub, email: user.email, name: user.name });
    };
    const leave = () => {
      hasLostUser = true;
      resetAnalytics();
      apiClient.setAccessToken(null);
    };
    /** Gives the text to show. A sign-in that the user gave up is no failure. */
    const reportLoginFailure = (error: string | undefined) => {
      if (error && SILENT_ERRORS.includes(error)) return null;
      analytics.loginFailed(error || 'login_failed');
      return error || 'Login failed';
    };

    return {
      ...SIGNED_OUT,

      login: async () => {
        set({ isLoading: true, error: null });
        analytics.loginStarted();
        const { success, user, error } = await askToSignIn();
        if (success && user) {
          analytics.login(signInMethod(user));
          enter(user);
          return true;
        }
        set({ isAuthenticated: false, user: null, isLoading: false, error: reportLoginFailure(error) });
        return false;
      },

      switchAccount: async () => {
        const previous = get().user?.sub;
        set({ isSwitchingAccount: true, error: null });
        analytics.loginStarted();
        const { success, user, error } = await askToSignIn({ forceLogin: true });
        if (!success || !user) {
          set({ isSwitchingAccount: false, error: reportLoginFailure(error) });
          return false;
        }
        analytics.login(signInMethod(user));
        if (user.sub !== previous) {
          leave();
          // Nothing of the previous account may survive.
          location.reload();
        }
        set({ isAuthenticated: true, user, isSwitchingAccount: false });
        return true;
      },

      cancelLogin: () => {
        if (awaited === 0) set({ isLoading: false }); // a check: nobody waits for it any more, but what it finds counts
        window.ostelvan.auth.cancelLogin().catch(error => console.error('[authStore] Cancel failed:', error));
      },

      logout: async () => {
        set({ isLoading: true, error: null });
        const { success, error } = await window.ostelvan.auth.logout().catch(failure('Logout failed'));
        leave();
        set({ ...SIGNED_OUT, error: success ? null : error || 'Logout failed' });
      },

      checkAuth: async () => {
        set({ isLoading: true, error: null });
        try {
          const { isAuthenticated } = await window.ostelvan.auth.isAuthenticated();
          const { success, user } = isAuthenticated
            ? await window.ostelvan.auth.getUser()
            : { success: false, user: null };
          if (!success || !user) return set(SIGNED_OUT);
          analytics.authRestored(signInMethod(user));
          enter(user);
        } catch (error) {
          set({ ...SIGNED_OUT, error: messageOf(error) || 'Auth check failed' });
        }
      },

      getAccessToken: async () => {
        const { success, token, error } = await window.ostelvan.auth
          .getToken()
          .catch(failure('Failed to get access token'));
        if (success) return token || null;
        set({ isAuthenticated: false, user: null, error: error || 'Failed to get access token' });
        return null;
      },

      clearError: () => set({ error: null }),
    };
  }),
);

/** A sign-in ends in the browser, and the page that began it may have been loaded anew by then: it hears of it here. */
export const followSignIns = () =>
  window.ostelvan.on('auth:signed-in', ({ sub }) => {
    if (awaited > 0) return;
    const { user, checkAuth } = authStore.getState();
    if (!user || user.sub === sub) return void checkAuth();
    resetAnalytics();
    location.reload();
  });

/** What the page has read of another service would be taken for something else. Without a token it can't have read anything. */
export const followServices = () =>
  window.ostelvan.on('analysis:otherService', () => {
    if (hasLostUser || apiClient.accessToken !== null) location.reload();
  });

export const useAuthStore = <T>(select: (state: AuthStore) => T) => useStore(authStore, select);

/** What most screens need of the sign-in, drawn again on every change. */
export const useAuth = (): Omit<AuthStore, 'isSwitchingAccount' | 'switchAccount' | 'cancelLogin'> =>
  useStore(authStore);

/** Waits while it is being found out who is signed in. At the start everybody counts as signed out. */
export const whenAuthSettles = () =>
  new Promise<void>(resolve => {
    if (!authStore.getState().isLoading) return resolve();
    const unsubscribe = authStore.subscribe(({ isLoading }) => {
      if (isLoading) return;
      unsubscribe();
      resolve();
    });
  });

/** A user id names its provider first: "google-oauth2|1234". */
const signInMethod = (user: AuthUser) => user.sub?.split('|')[0] || 'auth0';

/** A call that failed, as an answer. */
const failure =
  (fallback: string) =>
  (error: unknown): { success: false; error: string; user?: undefined; token?: undefined } => ({
    success: false,
    error: messageOf(error) || fallback,
  });

const messageOf = (error: unknown) => (error instanceof Error ? error.message : '');
