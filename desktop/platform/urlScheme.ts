import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { hasOwnUserData, isDevelopment, userData } from './environment';
import { icon } from './frame';

/**
 * Makes this application the one that opens links beginning with "ostelvan:". Such a link starts it, and a second start
 * brings the window forward. A Mac takes such links only from an application in a bundle of its own.
 */
export function registerUrlScheme() {
  if (isDevelopment || hasOwnUserData) return;
  try {
    if (process.platform === 'linux') registerOnLinux();
    if (process.platform === 'win32') registerOnWindows();
  } catch (error) {
    warn(error);
  }
}

/** The same entry gives the window its name and sign on the desktop. */
function registerOnLinux() {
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
  if (existsSync(file) && readFileSync(file, 'utf8') === entry) return;
  writeFileSync(iconFile, icon());
  mkdirSync(folder, { recursive: true });
  writeFileSync(file, entry);
  run('xdg-mime', 'default', 'ostelvan.desktop', 'x-scheme-handler/ostelvan');
}

/** As the desktop's own files want it: every backslash twice, and a percent sign would stand for something else. */
const quoted = (argument: string) =>
  `"${argument
    .replace(/["`$\\]/g, '\\$&')
    .replaceAll('\\', '\\\\')
    .replaceAll('%', '%%')}"`;

function registerOnWindows() {
  const key = 'HKCU\\Software\\Classes\\ostelvan';
  const command = `"${process.execPath}" "${process.argv[1]}" "%1"`;
  run('reg', 'add', key, '/ve', '/d', 'URL:Ostelvan', '/f');
  run('reg', 'add', key, '/v', 'URL Protocol', '/d', '', '/f');
  run('reg', 'add', `${key}\\shell\\open\\command`, '/ve', '/d', command, '/f');
}

const run = (program: string, ...args: string[]) =>
  spawn(program, args, { stdio: 'ignore', windowsHide: true }).on('error', warn);

const warn = (error: unknown) => console.warn('[Main] Links to Ostelvan could not be registered (non-fatal):', error);
