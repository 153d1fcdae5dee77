import type { OutsideWorld } from '../outside/addresses';
import { createAuthProvider } from '../outside/authProvider';
import { type AuthService, createAuthService } from '../outside/authService';
import { createTokenStore } from '../outside/tokenStore';
import { userData } from '../platform/environment';
import { openKeyStore } from '../platform/keyStore';
import { openExternal } from '../platform/openExternal';

/** Makes the sign-in service. Whoever needs it waits until the key to the stored tokens is there, or is known to be missing. */
export async function startAuth(outside: Promise<OutsideWorld>): Promise<AuthService> {
  const keyStore = await openKeyStore();
  const { signIn } = await outside;
  const auth = createAuthService({
    provider: createAuthProvider(signIn),
    store: createTokenStore(userData, keyStore),
    openBrowser: openExternal,
  });
  console.log('[AuthService] Initialized');
  return auth;
}
