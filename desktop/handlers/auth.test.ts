/*
 * Checks that a sign-in can be given up while the promise of the sign-in service is still pending.
 * The test holds that promise back, asks for a login and then for its cancel, and lets the service
 * start after the page already has its answer.
 */
import { expect, test, vi } from 'vitest';
import { createAuthProvider } from '../outside/authProvider';
import { type AuthService, createAuthService } from '../outside/authService';
import type { Services } from '../services';
import { authHandlers } from './auth';

for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockReturnValue();

test('a sign-in is given up even while nobody can sign in yet, and opens no browser later', async () => {
  let start!: (auth: AuthService) => void;
  const auth = new Promise<AuthService>(resolve => {
    start = resolve;
  });
  const handlers = authHandlers({ auth } as Services);
  const login = handlers['auth:login']();
  const cancelled = handlers['auth:cancelLogin']();
  expect(await login).toEqual({ success: false, error: 'Login cancelled' });

  const openBrowser = vi.fn();
  const provider = createAuthProvider({ url: 'http://127.0.0.1:1', clientId: '', audience: '' });
  const service = createAuthService({ provider, store: {} as never, openBrowser });
  const signIn = vi.spyOn(service, 'login');
  start(service);
  // Both requests waited on the same promise, so they go on in the order they were made: the
  // service gets the login first and the cancel right behind it.
  expect(await cancelled).toEqual({ success: true });
  // This is the late result of the service's own login, not the answer the page got above.
  expect(await signIn.mock.results[0]!.value).toMatchObject({ success: false });
  expect(openBrowser).not.toHaveBeenCalled();
});
