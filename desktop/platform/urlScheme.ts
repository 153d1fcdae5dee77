import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { hasOwnUserData, isDevelopment, userData } from './environment';
import { icon } from './frame';

/**
 * Makes this application the one that opens links beginning with "ostelvan:". Such a link starts it, and a second start
 * brings the window forward. The same entry gives the window its name and sign on the desktop.
 */
export function registerUrlScheme() {
  if (process.platform !== 'linux' || isDevelopment || hasOwnUserData) return;
  const folder = join(process.env.XDG_DATA_HOME || join(homedir(), '.local', 'share'), 'applications');
  const file = join(folder, 'ostelvan.desktop');
  const iconFile = join(userData, 'icon.svg');
  const { OSTELVAN_BROWSER } = process.env;
  const command = [
    ...(OSTELVAN_BROWSER ? ['env', `OSTELVAN_BROWSER=${OSTELVAN_BROWSER}`] : []),
    process.execPath,
    process.argv[1]!,
  ];
  const entry = `[Desktop Entry]
Type=Application
Name=Ostelvan
Icon=${iconFile}
Exec=${command.map(quoted).join(' ')} %u
MimeType=x-scheme-handler/ostelvan;
StartupWMClass=ostelvan
NoDisplay=true
`;
  try {
    if (existsSync(file) && readFileSync(file, 'utf8') === entry) return;
    writeFileSync(iconFile, icon());
    mkdirSync(folder, { recursive: true });
    writeFileSync(file, entry);
    const args = ['default', 'ostelvan.desktop', 'x-scheme-handler/ostelvan'];
    spawn('xdg-mime', args, { stdio: 'ignore' }).on('error', warn);
  } catch (error) {
    warn(error);
  }
}

/** As the desktop's own files want it: a percent sign would stand for something else. */
const quoted = (argument: string) => `"${argument.replace(/(["`$\\])/g, '\\$1').replaceAll('%', '%%')}"`;

const warn = (error: unknown) => console.warn('[Main] Links to Ostelvan could not be registered (non-fatal):', error);
