import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect } from 'vitest';
import { type RunningApplication, skipFirstRun, startApplication } from './application';
import { placeBrowser } from './playersBrowser';

/**
 * The application that all tests of a file use, with its first run behind it. What it stores, and what the tests write, goes
 * with `folder` in the end. By then nothing may have gone wrong in the page.
 */
export function shareApplication(env: NodeJS.ProcessEnv = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const userData = join(folder, 'data');
  const browser = placeBrowser(folder);
  /** The same object for every run, so that it can be handed on before there is one. */
  const app = {} as RunningApplication;

  /** Starts it anew after `app.stop()`. */
  async function start() {
    Object.assign(app, await startApplication({ userData, env: { ...browser.env, ...env } }));
  }
  async function stop() {
    expect(app.pageErrors).toEqual([]);
    await app.stop();
  }
  beforeAll(async () => {
    await start();
    await skipFirstRun(app);
  });
  afterAll(async () => {
    await stop();
    rmSync(folder, { recursive: true });
  });

  return {
    app,
    folder,
    userData,
    browser,
    start,
    async restart() {
      await stop();
      await start();
    },
    /** As if the player had chosen a file with these hands. */
    async importText(name: string, text: string) {
      const file = join(folder, name);
      writeFileSync(file, text);
      await app.page.evaluate(path => window.ostelvan.watcher.importBulk([path], 'unknown'), file);
    },
  };
}
