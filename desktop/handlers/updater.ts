import type { Handlers } from '../../bridge/requests';
import { version } from '../../package.json';

export const updaterHandlers = {
  'updater:checkForUpdates': async () => null,
  'updater:quitAndInstall': async () => {},
  'updater:getVersion': async () => version,
  // A version that nobody could ask about may be used.
  'updater:checkMinVersion': async () => ({ supported: true }),
} satisfies Partial<Handlers>;
