const LIMIT_MS = 8000;

/**
 * What must be stopped before the application may end. Whoever starts something adds how it stops; the last one started
 * stops first. However often it is asked for, the shutdown runs once, and everybody waits for the same one.
 */
export function createShutdown(limitMs = LIMIT_MS) {
  const steps: { name: string; stop: () => unknown }[] = [];
  let run: Promise<void> | null = null;
  let isDone = false;

  async function stopServices() {
    for (const { name, stop } of steps.reverse()) {
      try {
        await stop();
      } catch (error) {
        console.error(`[Main] Closing ${name} failed:`, error);
      }
    }
  }

  async function shutDown() {
    const startedMs = Date.now();
    let timer: NodeJS.Timeout;
    const limit = new Promise<void>(resolve => {
      timer = setTimeout(() => {
        console.error(`[Main] Shutdown still running after ${limitMs}ms, quitting anyway`);
        resolve();
      }, limitMs);
    });
    await Promise.race([stopServices(), limit]);
    clearTimeout(timer!);
    isDone = true;
    console.log(`[Main] Services stopped in ${Date.now() - startedMs}ms`);
  }

  return {
    add: (name: string, stop: () => unknown) => void steps.push({ name, stop }),
    shutDown: () => (run ??= shutDown()),
    isDone: () => isDone,
  };
}
