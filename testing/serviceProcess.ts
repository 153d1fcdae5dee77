import { type ChildProcess, fork } from 'node:child_process';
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
 * The real service in a process of its own, which can be killed and started again at the same address. It is built first: from
 * source, each of its many threads would take as long to start as a whole solve.
 */
export async function startServiceProcess() {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const built = join(import.meta.dirname, '../build', `tested-service-${process.pid}`);
  await makeLocalService(built);
  let child: ChildProcess;
  const url = await startAt(0);

  async function startAt(port: number) {
    child = fork(join(built, 'main.js'), { env: { ...process.env, OSTELVAN_SERVICE_TEST: '1' } });
    child.send({ folder, port, secrets: { service: 'known', signInPage: 'seen' } });
    const [told] = (await once(child, 'message')) as [{ url: string }];
    return told.url;
  }
  const start = () => startAt(Number(new URL(url).port));
  async function stop() {
    child.kill('SIGKILL');
    await once(child, 'exit');
  }

  return {
    /** Where it keeps everything until its end. */
    folder,
    url,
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
    start,
    stop,
    async killAndStartAgain() {
      await stop();
      await start();
    },
    async close() {
      await stop();
      for (const own of [built, folder]) rmSync(own, { recursive: true });
    },
  };
}
