import { setImmediate } from 'node:timers/promises';

/** Keeps what took several long queries to build, until facts or statistics change. Readers share what they get. */
export function createPatternsCache() {
  const contexts = new Map<string, unknown>();
  let generation = 0;

  return {
    clearPatternsCache() {
      contexts.clear();
      generation++;
    },

    readPatterns<Context>(key: string, build: () => Context): Context {
      if (!contexts.has(key)) contexts.set(key, build());
      return contexts.get(key) as Context;
    },

    /** Gives the event loop back after each step. What was cleared in between is answered, but not kept. */
    async readPatternsInSteps<Context>(
      key: string,
      empty: Context,
      steps: (() => Partial<Context>)[],
    ): Promise<Context> {
      if (contexts.has(key)) return contexts.get(key) as Context;
      const startedIn = generation;
      const context = { ...empty };
      for (const step of steps) {
        Object.assign(context as object, step());
        await setImmediate();
      }
      if (generation === startedIn) contexts.set(key, context);
      return context;
    },
  };
}
