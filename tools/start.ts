/*
 * Builds the program and runs it with the arguments given here, then ends with the same exit code
 * it had.
 */
import { ensureBrowser } from './browser';
import { build } from './build';
import { openLog } from './log';
import { run } from './run';

const browser = await ensureBrowser();
await build();
const log = process.platform === 'win32' ? openLog() : undefined;
process.exitCode = await run(
  ['build/desktop/main.js', ...process.argv.slice(2)],
  { OSTELVAN_BROWSER: browser },
  log?.stdio,
);
if (process.exitCode) log?.showEnd();
