import { userData } from '../platform/environment';
import { openKeyStore } from '../platform/keyStore';
import { openExternal } from '../platform/openExternal';
import { createAuthProvider } from '../services/authProvider';
import { type AuthService, createAuthService } from '../services/authService';
import type { OutsideWorld } from '../services/outside';
import { createTokenStore } from '../services/tokenStore';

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
