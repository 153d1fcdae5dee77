import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { makeLocalService } from '../tools/bundles';
import { tokensFor } from './signIn';

export type ServiceProcess = Awaited<ReturnType<typeof startServiceProcess>>;
/** Asks in the name of a user. */
export type Ask = Awaited<ReturnType<ServiceProcess['as']>>;

/**
 * The real service in a process of its own, which can be killed and started again. It is built first: from source, each of its
 * many threads would take as long to start as a whole solve.
 */
export async function startServiceProcess() {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const built = join(import.meta.dirname, '../build', `tested-service-${process.pid}`);
  await makeLocalService(built);
  let [child, url] = await start();

  async function start() {
    const started = fork(join(built, 'main.js'), { env: { ...process.env, OSTELVAN_SERVICE_TEST: '1' } });
    started.send({ folder, port: 0 });
    const [told] = (await once(started, 'message')) as [{ url: string }];
    return [started, told.url] as const;
  }
  async function kill() {
    child.kill('SIGKILL');
    await once(child, 'exit');
  }

  return {
    /** Where it keeps everything until its end. */
    folder,
    /** Another one after a new start. */
    url: () => url,
    /** Asks in the name of a user. A text is sent as a file. */
    async as(name: string) {
      const { accessToken } = await tokensFor(url, name);
      return async <Answer = Record<string, unknown>>(method: string, path: string, body?: unknown) => {
        const isFile = typeof body === 'string';
        const headers = {
          'content-type': isFile ? 'text/plain' : 'application/json',
          authorization: `Bearer ${accessToken}`,
        };
        const response = await fetch(url + path, { method, headers, body: isFile ? body : JSON.stringify(body) });
        return { status: response.status, body: (await response.json()) as Answer };
      };
    },
    async killAndStartAgain() {
      await kill();
      [child, url] = await start();
    },
    async end() {
      await kill();
      for (const own of [built, folder]) rmSync(own, { recursive: true });
    },
  };
}
