import { createHash } from 'node:crypto';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import Database from 'better-sqlite3';
import { createAuthProvider } from '../desktop/outside/authProvider';

/**
 * Does what a user does in his browser: says his name on the page of the sign-in. Answers the address that the browser is
 * then sent to, for the test to open or to change.
 */
export async function sayName(name: string, signInPage: string): Promise<URL> {
  const answer = await fetch(signInPage, {
    method: 'POST',
    body: new URLSearchParams({ name }),
    redirect: 'manual',
  });
  return new URL(answer.headers.get('location')!);
}

/** A user of the service in the middle of his sign-in. The code is good for tokens with this verifier. */
export async function askForCode(serviceUrl: string, name: string) {
  const provider = createAuthProvider({ url: serviceUrl, clientId: 'desktop', audience: '' });
  const verifier = 'a'.repeat(43);
  const challenge = createHash('sha256').update(verifier).digest('base64url');
  const callback = await sayName(name, provider.authorizeAddress({ challenge, state: 'state', forceLogin: false }));
  return { provider, verifier, code: callback.searchParams.get('code')! };
}

export async function tokensFor(serviceUrl: string, name: string) {
  const { provider, verifier, code } = await askForCode(serviceUrl, name);
  return provider.exchangeCode(code, verifier, new AbortController().signal);
}

/**
 * The browser always comes back to the same port, so only one test on this computer can sign in through it at a time. Waits
 * for its turn, which lasts until `close`.
 */
export async function takeCallbackPort() {
  const lock = new Database(join(tmpdir(), 'ostelvan-callback-port.lock'), { timeout: 0 });
  for (;;) {
    try {
      return lock.exec('BEGIN EXCLUSIVE');
    } catch {
      await wait(200);
    }
  }
}
