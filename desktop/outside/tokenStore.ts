import { readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { AuthUser } from '../../bridge/requests/auth';
import type { KeyStore } from '../platform/keyStore';

export type AuthTokens = {
  accessToken: string;
  refreshToken?: string;
  idToken?: string;
  /** Milliseconds since 1970. */
  expiresAt: number;
};
export type TokenStore = ReturnType<typeof createTokenStore>;

const TOKENS_KEY = 'auth.tokens.encrypted';
const USER_KEY = 'auth.user.encrypted';

/**
 * Keeps the signed-in user and his tokens from one run to the next, in a file that only the key store of the system makes
 * readable. Without a key store they last until the application quits.
 */
export function createTokenStore(folder: string, keyStore: KeyStore) {
  const file = join(folder, 'auth-tokens.json');
  const inMemory = new Map<string, string>();
  let entries = readEntries(file);

  /** Writes the new file beside the old one first, so that no crash leaves half of it. */
  function change(key: string, value?: string) {
    if (entries[key] === value) return;
    const changed = { ...entries, [key]: value };
    writeFileSync(`${file}.new`, JSON.stringify(changed), { mode: 0o600 });
    renameSync(`${file}.new`, file);
    entries = changed;
  }

  function write(key: string, record: object) {
    const json = JSON.stringify(record);
    if (keyStore.isAvailable()) {
      change(key, keyStore.encrypt(json).toString('base64'));
      inMemory.delete(key);
      return;
    }
    console.warn('[SecureTokenStore] The key store is unavailable: the sign-in lasts until the application quits');
    inMemory.set(key, json);
    change(key);
  }

  function read<Value>(key: string, what: string): Value | null {
    const json = inMemory.get(key) ?? decrypt(entries[key]);
    if (!json) return null;
    try {
      return JSON.parse(json);
    } catch (error) {
      console.error(`[SecureTokenStore] Failed to parse ${what}:`, error);
      return null;
    }
  }

  function decrypt(stored = ''): string {
    if (!stored || !keyStore.isAvailable()) return stored;
    try {
      return keyStore.decrypt(Buffer.from(stored, 'base64'));
    } catch (error) {
      console.error('[SecureTokenStore] Decryption failed:', error);
      return '';
    }
  }

  return {
    setTokens: (tokens: AuthTokens) => write(TOKENS_KEY, tokens),
    getTokens: () => read<AuthTokens>(TOKENS_KEY, 'tokens'),
    setUser: (user: AuthUser) => write(USER_KEY, user),
    getUser: () => read<AuthUser>(USER_KEY, 'user'),
    clear() {
      inMemory.clear();
      change(TOKENS_KEY);
      change(USER_KEY);
    },
  };
}

function readEntries(file: string): Record<string, string | undefined> {
  try {
    return { ...JSON.parse(readFileSync(file, 'utf8')) };
  } catch {
    return {}; // nobody has signed in yet, or the file was damaged from outside
  }
}
