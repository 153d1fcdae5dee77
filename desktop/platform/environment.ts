import { homedir } from 'node:os';
import { join } from 'node:path';

/** What the outside decides: settings of the environment, and the folders that this system keeps for applications. */

export const isDevelopment = process.env.OSTELVAN_DEV === '1';
export const isHeadless = process.env.OSTELVAN_HEADLESS === '1';

/** Lets a test drive the window. Any local program could do the same, so it is off unless asked for. */
export const debugPort = process.env.OSTELVAN_DEBUG_PORT || null;

/** A folder handed in belongs to a test or to a second installation, which leave the system's settings alone. */
export const hasOwnUserData = Boolean(process.env.OSTELVAN_USER_DATA);
export const userData = process.env.OSTELVAN_USER_DATA || join(applicationsFolder(), 'Ostelvan');

function applicationsFolder(): string {
  if (process.platform === 'win32') return process.env.APPDATA || join(homedir(), 'AppData', 'Roaming');
  if (process.platform === 'darwin') return join(homedir(), 'Library', 'Application Support');
  return process.env.XDG_CONFIG_HOME || join(homedir(), '.config');
}
