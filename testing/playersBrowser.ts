import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { RunningApplication } from './application';
import { placeProgram } from './programs';
import { sayName, takeCallbackPort } from './signIn';

/** A browser that only notes which page it is to open. Start the application with its `env`. */
export function placeBrowser(folder: string) {
  const noted = join(folder, 'opened');
  const place = () => placeProgram(folder, 'browser', `printf %s "$1" > ${noted}.new; mv ${noted}.new ${noted}`);
  async function openedPage(): Promise<string> {
    while (!existsSync(noted)) await wait(50);
    return readFileSync(noted, 'utf8');
  }
  return {
    env: { DISPLAY: '', BROWSER: place() },
    /** Again, after a test has broken it. */
    place,
    openedPage,
    forget: () => rmSync(noted, { force: true }),
    /** Without a key store, a sign-in ends with the application. */
    async signIn({ page }: RunningApplication) {
      const turn = await takeCallbackPort();
      rmSync(noted, { force: true });
      const login = page.evaluate(() => window.ostelvan.auth.login());
      await fetch(await sayName('anna', await openedPage()));
      const { success } = await login;
      turn.close();
      if (!success) throw new Error('The sign-in failed');
    },
  };
}
