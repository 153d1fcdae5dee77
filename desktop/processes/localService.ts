import { randomBytes } from 'node:crypto';
import type { LocalServiceStart } from '../../bridge/outside';
import { type BackgroundProcess, startBackgroundProcess } from '../platform/backgroundProcess';
import { openServiceDoor } from './serviceDoor';

export type LocalAddresses = {
  /** For the main process and the page alone: who knows it may ask for anything. */
  serviceUrl: string;
  /** Under this one there is only the page for the sign-in. */
  signInPageUrl: string;
};

/** Before each new start, as long as the last one did not last. A full disk stays full for a while. */
const PAUSES_MS = [500, 1000, 2000, 5000, 10_000, 30_000];
const LASTS_FROM_MS = 60_000;

/** The service that we bring along, for when no other is configured. It comes back whatever ends it, and ends with us. */
export function createLocalService(script: string, folder: string) {
  const secrets = { service: newSecret(), signInPage: newSecret() };
  let door: Awaited<ReturnType<typeof openServiceDoor>> | undefined;
  let running: BackgroundProcess<LocalServiceStart> | undefined;
  let nextStart: NodeJS.Timeout | undefined;
  let quickEnds = 0;
  let isStopping = false;

  function run() {
    const startedAtMs = Date.now();
    running = startBackgroundProcess<LocalServiceStart, { url: string }>(script, {
      name: 'Local service',
      onMessage: ({ url }) => door!.leadTo(Number(new URL(url).port)),
      onExit(code) {
        door!.leadTo(null);
        if (isStopping) return;
        if (Date.now() - startedAtMs >= LASTS_FROM_MS) quickEnds = 0;
        const pauseMs = PAUSES_MS[Math.min(quickEnds++, PAUSES_MS.length - 1)]!;
        console.error(`[Main] The local service ended (code ${code}) and starts again in ${pauseMs} ms`);
        nextStart = setTimeout(run, pauseMs);
      },
    });
    running.send({ folder, secrets });
  }

  return {
    /** Answers at once. Who asks the service before it is ready waits for it. */
    async start(): Promise<LocalAddresses> {
      door = await openServiceDoor();
      run();
      const origin = `http://127.0.0.1:${door.port}`;
      return { serviceUrl: `${origin}/${secrets.service}`, signInPageUrl: `${origin}/${secrets.signInPage}` };
    },
    async stop() {
      isStopping = true;
      clearTimeout(nextStart);
      await running?.stop();
      door?.close();
    },
  };
}

const newSecret = () => randomBytes(32).toString('base64url');
