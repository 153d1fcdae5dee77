/*
 * Answers the page's requests to sign in and out and to learn the token or the user. The handlers
 * wait for the promise in `services.auth`, so a request made during start-up is held until the
 * service is there, and a failure becomes an answer instead of a rejection. A sign-in can also end
 * without the service: its handler races the real login against a promise that a cancel settles
 * through the shared `giveUp`.
 */
import type { Handlers } from '../../bridge/requests';
import type { LoginAnswer } from '../../bridge/requests/auth';
import type { AuthService } from '../outside/authService';
import type { Services } from '../services';
import { orAnswer } from './answers';

type LoginOptions = { forceLogin?: boolean };

export function authHandlers(services: Services) {
  /** Makes a handler that waits for the sign-in service. `instead` makes the answer when it fails. */
  const withAuth = <Args extends unknown[], Value, Instead>(
    channel: string,
    work: (auth: AuthService, ...args: Args) => Promise<Value>,
    instead: (error: string, ...args: Args) => Instead,
  ) =>
    orAnswer(
      async (...args: Args) => {
        // Looked up at each request, as the handlers may be made before the promise exists. The
        // throw stays inside `orAnswer`, so the page gets this text in an answer where `instead`
        // passes it on.
        if (!services.auth) throw new Error('Sign-in service not initialized');
        return work(await services.auth, ...args);
      },
      instead,
      `[IPC] ${channel} error:`,
    );

  const login = withAuth<[options?: LoginOptions], LoginAnswer, LoginAnswer>(
    'auth:login',
    async (auth, options) => {
      const answer = await auth.login(options);
      // Not awaited, so the answer to the sign-in does not wait for the welcome.
      if (answer.user) void services.analysis?.welcomeUser();
      // Sent from here and not from the race below: a login that succeeds although it was given up
      // still tells the page who is signed in.
      if (answer.user) services.window?.send('auth:signed-in', answer.user);
      return answer;
    },
    error => ({ success: false, error: error || 'Login failed' }),
  );
  const cancelLogin = withAuth(
    'auth:cancelLogin',
    async auth => {
      auth.cancelLogin();
      return { success: true };
    },
    error => ({ success: false, error: error || 'Cancel failed' }),
  );
  /** Answers a sign-in at once, whatever it waits for: a key store may be locked, and the service may still start. */
  let giveUp = () => {};

  return {
    'auth:login': (options?: LoginOptions) => {
      // Each sign-in puts its own resolver into `giveUp`, so a cancel answers the latest one. Once
      // the race is decided, calling it changes nothing.
      const givenUp = new Promise<LoginAnswer>(resolve => {
        giveUp = () => resolve({ success: false, error: 'Login cancelled' });
      });
      return Promise.race([givenUp, login(options)]);
    },
    'auth:cancelLogin': () => {
      // Must come before the service is asked: `cancelLogin` waits for the service to start, and
      // the page's sign-in would wait with it.
      giveUp();
      return cancelLogin();
    },
    'auth:logout': withAuth(
      'auth:logout',
      async auth => {
        auth.logout();
        return { success: true };
      },
      error => ({ success: false, error: error || 'Logout failed' }),
    ),
    'auth:getToken': withAuth(
      'auth:getToken',
      async auth => {
        const token = await auth.getAccessToken();
        // The page asks the service by ids that are stored. Which of them count is known first.
        if (token) await services.analysis?.knowSource();
        return { success: true, token };
      },
      error => ({ success: false, token: null, error: error || 'Failed to get token' }),
    ),
    'auth:isAuthenticated': withAuth(
      'auth:isAuthenticated',
      async auth => ({ success: true, isAuthenticated: await auth.isAuthenticated() }),
      () => ({ success: true, isAuthenticated: false }),
    ),
    'auth:getUser': withAuth(
      'auth:getUser',
      async auth => ({ success: true, user: auth.getUser() }),
      error => ({ success: false, user: null, error: error || 'Failed to get user' }),
    ),
    'auth:refreshToken': withAuth(
      'auth:refreshToken',
      async auth => ({ success: true, token: await auth.refreshAccessToken() }),
      error => ({ success: false, token: null, error: error || 'Failed to refresh token' }),
    ),
  } satisfies Partial<Handlers>;
}
