import { userData } from './platform/environment';
import { takeInstance } from './platform/instance';
import { outliveLogReaders } from './platform/log';
import { startWindow } from './platform/windowStart';

/**
 * The first steps of the main process, with as little code as they need. The browser takes longer to get ready than all the
 * rest, which is loaded and started meanwhile: see `application.ts`.
 */
let application: { show: () => void } | undefined;
outliveLogReaders();
// Before the first page an error ends the start. Later it costs only what failed.
process.on('uncaughtException', error => {
  if (application) return console.error('[Main] Uncaught error (non-fatal):', error);
  console.error('[Main] Start failed:', error);
  console.error(`Ostelvan could not start: ${error.message}.`);
  process.exit(1);
});

const instance = await takeInstance(userData, () => application?.show());
if (!instance) process.exit(0);

const window = await startWindow(userData);
const { startApplication } = await import('./application');
application = await startApplication(instance, window);
