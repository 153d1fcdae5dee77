import type { Handlers } from '../../bridge/requests';
import type { VersionSupport } from '../../bridge/requests/updater';
import { version } from '../../package.json';
import { checkMinVersion } from '../outside/versionSupport';
import type { Services } from '../services';
import { orAnswer } from './answers';

export function updaterHandlers(services: Services) {
  // The first picture waits for this answer, so the service is asked before the page wants it.
  let known: Promise<VersionSupport> | null = checkMinVersion(services);
  return {
    'updater:checkForUpdates': orAnswer(
      () => services.updater?.checkForUpdatesNow() ?? null,
      () => null, // the page has heard of the failure
      '[AutoUpdater] Manual check failed:',
    ),
    'updater:quitAndInstall': async () => services.updater?.quitAndInstall(),
    'updater:getVersion': async () => version,
    async 'updater:checkMinVersion'() {
      const support = known ?? checkMinVersion(services);
      known = null; // a page that is loaded later asks anew
      return support;
    },
  } satisfies Partial<Handlers>;
}
