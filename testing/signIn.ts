import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';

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

/**
 * The browser always comes back to the same port, so only one test on this computer can sign in at a time. Waits for its
 * turn, which lasts until `close`.
 */
export const takeCallbackPort = () =>
  new Database(join(tmpdir(), 'ostelvan-callback-port.lock'), { timeout: 120_000 }).exec('BEGIN EXCLUSIVE');
