import { existsSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { Worker } from 'node:worker_threads';

/** A script of the service in a thread of its own. In a build all scripts lie side by side, in the source where they are written. */
export function startThread(pathFromHere: string, options: { workerData?: unknown } = {}): Worker {
  const built = new URL(`./${pathFromHere.split('/').at(-1)}.js`, import.meta.url);
  if (existsSync(fileURLToPath(built))) return new Worker(built, options);
  const source = new URL(`./${pathFromHere}.ts`, import.meta.url);
  // A process that runs from source does not hand its TypeScript loader on to its threads.
  const start = `import('tsx/esm/api').then(({ register }) => { register(); return import('${source}'); });`;
  return new Worker(start, { eval: true, ...options });
}
