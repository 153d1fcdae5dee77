/*
 * Starts the application in development mode, once a browser is at hand.
 */
import { ensureBrowser } from './browser';
import { runScript } from './run';

process.exitCode = await runScript('desktop/main.ts', {
  OSTELVAN_DEV: '1',
  OSTELVAN_BROWSER: await ensureBrowser(),
});
