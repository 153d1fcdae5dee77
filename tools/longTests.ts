/*
 * Runs the tests of the `long` project, passing on further arguments.
 */
import { ensureBrowser } from './browser';
import { runTool } from './run';

const env = { OSTELVAN_BROWSER: await ensureBrowser() };
process.exitCode = await runTool('vitest/vitest.mjs', ['run', '--project', 'long', ...process.argv.slice(2)], env);
