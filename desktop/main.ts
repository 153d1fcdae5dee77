import { createHandlers } from './handlers';
import type { Services } from './handlers/services';
import { applicationMenu } from './main/applicationMenu';
import { startInteractivityTick } from './main/interactivity';
import { createShutdown } from './main/shutdown';
import { builtPage } from './platform/builtPage';
import { developmentPage } from './platform/developmentPage';
import { isDevelopment, userData } from './platform/environment';
import { takeInstance } from './platform/instance';
import { createLife } from './platform/life';
import { registerUrlScheme } from './platform/urlScheme';
import { openWindow } from './platform/window';

/**
 * The main process, from its start to its end. What starts here says at once how it stops, so the shutdown is this file read
 * backwards.
 */
const services: Services = {};
const instance = await takeInstance(userData, () => services.window?.show());
if (!instance) process.exit(0);

const shutdown = createShutdown();
const { quit } = createLife(mayQuit, async () => {
  await services.window?.close();
  instance.release();
});
registerUrlScheme();

// The browser takes a moment to start. Meanwhile everything is made ready that answers the page.
const opening = openWindow({
  userData,
  source: isDevelopment ? developmentPage : builtPage,
  menus: applicationMenu(() => services.window, quit),
  handlers: createHandlers(services),
  onClosed: quit,
});

// Here start, in this order: the database, the import process, the query process, the services.

const window = await opening;
services.window = window;

// Here starts what needs the window, in this order: updater, tray, what follows the import process.

shutdown.add('the interactivity tick', startInteractivityTick(window, []));
await window.load();

/** Holds the first wish to quit back until everything has stopped, and then asks again. */
function mayQuit() {
  if (shutdown.isDone()) return true;
  instance!.stopListening();
  void shutdown.shutDown().then(quit);
  return false;
}
