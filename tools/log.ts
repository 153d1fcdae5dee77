import { openSync, readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';

const FILE = resolve('build/ostelvan.log');
const LAST_LINES = 20;

/**
 * A click into a console of Windows halts whatever writes to it, until Esc is pressed. So the application writes to a file there,
 * which begins anew with each start.
 */
export function openLog() {
  writeFileSync(FILE, '');
  const log = openSync(FILE, 'a'); // an application that runs already goes on writing to it
  console.log(`Ostelvan ends when you close its window or this one. What it reports stands in ${FILE}`);
  return {
    stdio: ['ignore' as const, log, log],
    showEnd: () => console.error(readFileSync(FILE, 'utf8').trimEnd().split('\n').slice(-LAST_LINES).join('\n')),
  };
}
