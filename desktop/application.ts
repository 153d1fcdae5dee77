import { extname, join } from 'node:path';
import { SERVICE_FILE } from '../bridge/outside';
import { createHandlers } from './handlers';
import { applicationMenu } from './main/applicationMenu';
import { mendServiceFile, openHands } from './main/askForFiles';
import { startAuth } from './main/auth';
import { addDataServices } from './main/dataServices';
import { startInteractivityTick } from './main/interactivity';
import { restoreWatchers } from './main/restoreWatchers';
import { createSessionEndDetector } from './main/sessionEnds';
import { createShutdown } from './main/shutdown';
import { createTrayService } from './main/trayService';
import { setupAutoUpdater } from './main/updater';
import { wireWatcherEvents } from './main/watcherEvents';
import { findOutside } from './outside/addresses';
import { createAnalysisService } from './outside/analysis';
import { createReleases } from './outside/releases';
import { createTitleDetection } from './outside/titleDetection';
import { builtPage } from './platform/builtPage';
import { developmentPage } from './platform/developmentPage';
import { isDevelopment, userData } from './platform/environment';
import type { Instance } from './platform/instance';
import { createLife } from './platform/life';
import { createDesktopNotices } from './platform/notices';
import { openSessionBus } from './platform/sessionBus';
import { askInWindow, type StartQuestion } from './platform/startQuestion';
import { openTray } from './platform/tray';
import { registerUrlScheme } from './platform/urlScheme';
import { openWindow } from './platform/window';
import type { StartedWindow } from './platform/windowStart';
import { createImportWorkerClient } from './processes/importWorkerClient';
import { createLocalService } from './processes/localService';
import { createQueryWorkerClient } from './processes/queryWorkerClient';
import type { Services } from './services';

/**
 * The main process, from its start to its end. What starts here says at once how it stops, so the shutdown is this file read
 * backwards. The browser gets ready meanwhile.
 */
export async function startApplication(instance: Instance, started: StartedWindow) {
  const services: Services = {};
  const shutdown = createShutdown();
  const { quit } = createLife(mayQuit, async () => {
    await services.window?.close();
    instance.release();
    await services.updater?.install();
  });
  // First of all: an older version than the one that wrote the hands must change nothing, and start nothing that would. And the
  // database is complete before another process opens it.
  const dbPath = join(userData, 'ostelvan.db');
  const { connection, database } = await openHands(dbPath, ask);
  shutdown.add('DatabaseService', () => database?.close());
  shutdown.add('DB', () => connection?.close());

  registerUrlScheme();

  const script = (name: string) => join(import.meta.dirname, name + extname(import.meta.filename));
  const serviceFolder = join(userData, 'service');
  const hasService = await mendServiceFile(join(serviceFolder, SERVICE_FILE), ask);
  const localService = createLocalService(script('../localService/main'), serviceFolder);
  shutdown.add('the local service', localService.stop);
  const outside = findOutside(hasService ? localService.start : undefined);
  services.outside = outside;
  services.auth = startAuth(outside);
  services.titles = createTitleDetection(services);
  services.analysis = createAnalysisService(services);
  shutdown.add('the realtime channels', services.analysis.disconnect);

  const imports = createImportWorkerClient(script('importWorker'), dbPath, () => restoreWatchers(services));
  const queries = createQueryWorkerClient(script('queryWorker'), dbPath);
  shutdown.add('the background processes', () => Promise.all([imports.stop(), queries.stop()]));
  // Beside the browser's own start they would hold it up by 0.1 s. Whoever calls one of them sooner starts it.
  void started.isReady.then(queries.start);
  addDataServices(services, { connection, database, imports, queries });
  if (database) void services.analysis.takeDueResults();

  const window = await openWindow({
    started,
    source: isDevelopment ? developmentPage : builtPage,
    menus: applicationMenu(() => services.window, quit),
    handlers: createHandlers(services),
    outside,
    onClosed: quit,
  });
  services.window = window;

  if (!isDevelopment) {
    services.updater = setupAutoUpdater(services, {
      releases: createReleases(services, join(userData, 'updates')),
      quit,
    });
    shutdown.add('the updater', services.updater.stop);
  }
  const sessionBus = started.isReady.then(openSessionBus);
  shutdown.add('the tray', () => void sessionBus.then(bus => bus?.close()));
  const tray = createTrayService(services, {
    tray: openTray(sessionBus, () => void window.show()),
    showNotice: process.platform === 'linux' ? createDesktopNotices(sessionBus) : window.showNotice,
    quit,
  });
  services.sessionEnds = createSessionEndDetector(services, tray.showNotification);
  shutdown.add('the wait for ends of sessions', services.sessionEnds.stop);
  wireWatcherEvents(imports, tray, services.sessionEnds);

  shutdown.add('the interactivity tick', startInteractivityTick(window, [imports.setInteractive]));
  window.onLoaded(() => {
    console.log('[Main] Window finished loading, restoring watchers...');
    void restoreWatchers(services);
  });
  await window.isShown();
  void imports.start();
  return window;

  /** For what must be settled before there is a page. Who would rather quit hears nothing more. */
  async function ask(question: StartQuestion): Promise<string> {
    const answer = await askInWindow(started, question);
    if (answer !== null) return answer;
    quit();
    return new Promise(() => {});
  }

  /** Holds the first wish to quit back until everything has stopped, and then asks again. */
  function mayQuit() {
    if (shutdown.isDone()) return true;
    instance.stopListening();
    void shutdown.shutDown().then(quit);
    return false;
  }
}
