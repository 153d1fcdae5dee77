import { type BackgroundProcess, startBackgroundProcess } from '../platform/backgroundProcess';

const STARTED_WITHIN_MS = 10_000;

type Start = { folder: string; port: number };

/** The service that we bring along, for when no other is configured. It ends with us, in whatever way we end. */
export function createLocalService(script: string, folder: string) {
  let running: BackgroundProcess<Start> | undefined;
  let isStopping = false;

  /** Answers the service's address, or an empty text when it doesn't start. The port 0 stands for any that is free. */
  const run = (port: number) =>
    new Promise<string>(resolve => {
      let ownPort = 0;
      running = startBackgroundProcess<Start, { url: string }>(script, {
        name: 'Local service',
        onMessage({ url }) {
          ownPort = Number(new URL(url).port);
          resolve(url);
        },
        onExit(code) {
          if (code !== 0) console.error(`[Main] The local service ended (code ${code})`);
          resolve('');
          // Everybody knows its address by now, so it comes back there.
          if (ownPort && !isStopping) void run(ownPort);
        },
      });
      running.send({ folder, port });
      setTimeout(() => resolve(''), STARTED_WITHIN_MS).unref();
    });

  return {
    /** Without an address the application works on, only without the service. */
    start: () => run(0),
    stop() {
      isStopping = true;
      return running?.stop();
    },
  };
}
