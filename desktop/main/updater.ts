/*
 * Keeps the application up to date through timed checks and one check that callers can also start
 * themselves. A check asks for a newer release and reports it as ready if it is already
 * downloaded, or else starts its download in the background. Failed timed checks and failed
 * downloads lead to a retry. The shared `ready` release links all this to the end of the
 * application: `quitAndInstall` only notes that a restart is wanted and quits, and `install` has
 * to be called after that to start the installer.
 */
import type { EventChannel, Events } from '../../bridge/events';
import type { UpdateInfo } from '../../bridge/requests';
import { version } from '../../package.json';
import type { NewRelease, Releases } from '../outside/releases';
import { ownCommand, startInstaller } from '../platform/installer';
import { onWake } from '../platform/sleep';
import type { Services } from '../services';

export type Updater = ReturnType<typeof setupAutoUpdater>;

const MINUTE_MS = 60_000;
const FIRST_CHECK_AFTER_MS = 10_000;
const CHECK_EVERY_MS = 240 * MINUTE_MS;
const FIRST_RETRY_AFTER_MS = 5 * MINUTE_MS;
const RETRY_AFTER_WAKING_MS = 30_000;

type Options = {
  releases: Pick<Releases, 'file' | 'findNewer' | 'isDownloaded' | 'download' | 'clear'>;
  quit: () => void;
};

/** Looks for new versions, downloads them while the player plays, and installs them when he quits. */
export function setupAutoUpdater(services: Services, { releases, quit }: Options) {
  const tell = <Channel extends EventChannel>(event: Channel, ...payload: Events[Channel]) =>
    services.window?.send(event, ...payload);
  let isDownloading = false;
  let attempt = 0;
  let retry: NodeJS.Timeout | undefined;
  /** Downloaded and proved. */
  let ready: NewRelease | null = null;
  let isRestartWanted = false;

  function reportReady(release: NewRelease) {
    console.log('[AutoUpdater] Update downloaded:', release.version);
    ready = release;
    attempt = 0;
    tell('updater:downloaded', infoOf(release));
  }

  function reportError(error: Error) {
    console.error('[AutoUpdater] Error:', error.message);
    tell('updater:error', { message: error.message });
  }

  async function download(release: NewRelease) {
    isDownloading = true;
    try {
      await releases.download(release, progress => {
        console.log(`[AutoUpdater] Download: ${progress.percent.toFixed(1)}%`);
        tell('updater:progress', progress);
      });
      isDownloading = false;
      reportReady(release);
    } catch (error) {
      isDownloading = false;
      reportError(error as Error);
      console.error('[AutoUpdater] Download failed:', (error as Error).message);
      scheduleUpdateRetry();
    }
  }

  /** Answers what is newer than this version. Its download goes on afterwards. */
  async function checkForUpdatesNow(): Promise<UpdateInfo | null> {
    console.log('[AutoUpdater] Checking for update...');
    tell('updater:checking');
    try {
      const release = await releases.findNewer(version);
      if (!release) {
        console.log('[AutoUpdater] Already on latest version');
        attempt = 0;
        tell('updater:not-available');
        if (!isDownloading) await releases.clear();
        return null;
      }
      if (await releases.isDownloaded(release)) {
        reportReady(release);
      } else {
        console.log('[AutoUpdater] Update available:', release.version);
        tell('updater:available', infoOf(release));
        // Not awaited, so the check answers while the download goes on. `download` handles its own
        // failures, and `isDownloading` keeps a second check from starting another one.
        if (!isDownloading) void download(release);
      }
      return infoOf(release);
    } catch (error) {
      reportError(error as Error);
      throw error;
    }
  }

  /** Without a delay it takes twice as long as the last time. */
  function scheduleUpdateRetry(delayMs?: number) {
    clearTimeout(retry);
    // Without a given delay the waits are 5, 10, 20, 40, 80 and 160 minutes, then 240 each time,
    // because 320 exceeds the cap. `attempt++` is not evaluated when a delay is passed, so a retry
    // after waking uses up no step.
    const waitMs = delayMs ?? Math.min(FIRST_RETRY_AFTER_MS * 2 ** attempt++, CHECK_EVERY_MS);
    console.log(`[AutoUpdater] Retrying in ${Math.round(waitMs / 1000)}s`);
    retry = setTimeout(() => {
      // Emptied before the check runs, because the wake handler takes a set `retry` for one that
      // is still waiting.
      retry = undefined;
      checkAlone('Retry');
    }, waitMs);
  }

  function checkAlone(which: 'Initial' | 'Periodic' | 'Retry') {
    if (isDownloading) return;
    // Who calls `checkForUpdatesNow` directly gets the error and no retry is planned; for timed
    // checks it is planned here.
    checkForUpdatesNow().catch(error => {
      console.error(`[AutoUpdater] ${which} check failed:`, error.message);
      scheduleUpdateRetry();
    });
  }

  const first = setTimeout(checkAlone, FIRST_CHECK_AFTER_MS, 'Initial');
  const periodic = setInterval(checkAlone, CHECK_EVERY_MS, 'Periodic');
  // Restarts a waiting retry with 30 seconds. When none is waiting, waking changes nothing.
  const endWake = onWake(() => retry && scheduleUpdateRetry(RETRY_AFTER_WAKING_MS));

  return {
    checkForUpdatesNow,
    /** Only once, and only when there is something to install. */
    quitAndInstall() {
      if (!ready || isRestartWanted) return;
      isRestartWanted = true;
      void services.window?.close(); // nobody should wait for a window that does nothing any more
      quit();
    },
    /** For the very end: the installer changes files that we still use before. */
    async install() {
      if (!ready) return;
      try {
        // Tested again because time has passed since the download. The throw lands in the catch
        // below, so a changed installer is logged and not started.
        if (!(await releases.isDownloaded(ready))) throw new Error('The installer was changed after its download');
        // `isRestartWanted` is set only by `quitAndInstall`; after an ordinary quit the installer
        // gets `--silent` instead of the command to start us again.
        await startInstaller(releases.file, isRestartWanted ? ['--restart', ...ownCommand()] : ['--silent']);
      } catch (error) {
        console.error('[AutoUpdater] quitAndInstall failed:', (error as Error).message);
      }
    },
    stop() {
      clearTimeout(first);
      clearTimeout(retry);
      clearInterval(periodic);
      endWake();
    },
  };
}

const infoOf = ({ version: newVersion, releaseDate }: NewRelease): UpdateInfo => ({ version: newVersion, releaseDate });
