import { type BackgroundProcess, startBackgroundProcess } from '../platform/backgroundProcess';

const STARTED_WITHIN_MS = 10_000;

/** The service that we bring along, for when no other is configured. It ends with us, in whatever way we end. */
export function createLocalService(script: string, folder: string) {
  let running: BackgroundProcess<{ folder: string }> | undefined;

  return {
    /** Answers its address, or an empty text when it doesn't start: the application works without it. */
    start: () =>
      new Promise<string>(resolve => {
        running = startBackgroundProcess<{ folder: string }, { url: string }>(script, {
          name: 'Local service',
          onMessage: ({ url }) => resolve(url),
          onExit(code) {
            if (code !== 0) console.error(`[Main] The local service ended (code ${code})`);
            resolve('');
          },
        });
        running.send({ folder });
        setTimeout(() => resolve(''), STARTED_WITHIN_MS).unref();
      }),
    stop: () => running?.stop(),
  };
}
