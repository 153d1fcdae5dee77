type Waiting = { key: string; start: () => Promise<void> };

/**
 * Runs at most so many tasks at once, the oldest first. Who asks for a key that is still waiting shares its result. Two tasks
 * with the same key never run together, so the later one always has the last word.
 */
export function createKeyedLimiter<Result>(limit: number) {
  const queue: Waiting[] = [];
  const waiting = new Map<string, Promise<Result>>();
  const running = new Set<string>();

  function startWaiting() {
    while (running.size < Math.max(1, limit)) {
      const place = queue.findIndex(({ key }) => !running.has(key));
      if (place === -1) return;
      const [{ key, start }] = queue.splice(place, 1) as [Waiting];
      waiting.delete(key);
      running.add(key);
      void start().then(() => {
        running.delete(key);
        startWaiting();
      });
    }
  }

  return {
    run(key: string, task: () => Promise<Result>): Promise<Result> {
      const shared = waiting.get(key);
      if (shared) return shared;
      const result = new Promise<Result>((resolve, reject) => {
        queue.push({ key, start: () => Promise.resolve().then(task).then(resolve, reject) });
      });
      waiting.set(key, result);
      startWaiting();
      return result;
    },
  };
}
