import { dirname, extname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { Worker } from 'node:worker_threads';

/** A script lies beside the module that starts it, and beside the one file that the module becomes when it is built. */
export const scriptBeside = (module: string, name: string) => join(dirname(module), name + extname(module));

export function startThread(script: string, workerData?: unknown): Worker {
  if (!script.endsWith('.ts')) return new Worker(script, { workerData });
  // A process that runs from source does not hand its TypeScript loader on to its threads.
  const fromSource = `import('tsx/esm/api').then(({ register }) => {
    register();
    return import(${JSON.stringify(pathToFileURL(script))});
  });`;
  return new Worker(fromSource, { eval: true, workerData });
}
