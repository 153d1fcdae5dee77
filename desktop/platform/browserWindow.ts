import { readdirSync, rmSync } from 'node:fs';
import { homedir } from 'node:os';
import { join, sep } from 'node:path';
import { type Browser, launch } from 'puppeteer-core';
import { HOST, ORIGIN, PATHS } from './address';
import { findBrowser } from './browser';
import { debugPort, isDevelopment, isHeadless } from './environment';
import type { WindowBounds } from './windowBounds';

/**
 * The player's browser, showing one window without tabs or address line, in a profile of its own. We reach it through a pipe
 * that no other program can open, and it ends when we do.
 */
export async function startBrowser(options: { port: number; userData: string; bounds: WindowBounds }) {
  const { port, userData, bounds } = options;
  const executablePath = findBrowser();
  if (!executablePath) {
    throw new Error('there is no browser. Install Chrome, Edge or Brave, or set OSTELVAN_BROWSER to the path of one');
  }
  const profile = profileFolder(executablePath, userData);
  removeForeignLocks(profile);
  const browser = await launch({
    executablePath,
    pipe: true,
    defaultViewport: null,
    // The driver's own flags switch off protections that a player needs.
    ignoreDefaultArgs: true,
    args: browserFlags({ port, profile, bounds }),
    // With the dark flag below it keeps the window from flashing white before the page is painted.
    env: { ...process.env, GTK_THEME: 'Adwaita:dark' },
    handleSIGINT: false,
    handleSIGTERM: false,
    handleSIGHUP: false,
  }).catch(cause => {
    throw new Error(`the browser ${executablePath} doesn't start`, { cause });
  });
  const target = await browser.waitForTarget(candidate => candidate.type() === 'page');
  return { browser, target, session: await target.createCDPSession() };
}

function browserFlags({ port, profile, bounds }: { port: number; profile: string; bounds: WindowBounds }): string[] {
  const { x, y, width, height } = bounds;
  return [
    `--app=${ORIGIN}${PATHS.frame}`,
    `--host-resolver-rules=MAP ${HOST}:80 127.0.0.1:${port}`,
    `--user-data-dir=${profile}`,
    `--window-size=${width},${height}`,
    ...(x === undefined ? [] : [`--window-position=${x},${y}`]),
    '--class=ostelvan',
    '--force-dark-mode',
    '--remote-debugging-pipe',
    '--test-type', // without it a bar warns of the resolver rule
    '--password-store=basic', // keeps away from the desktop's keyring
    '--no-first-run',
    '--no-default-browser-check',
    '--hide-crash-restore-bubble',
    '--disable-features=Translate',
    ...(isHeadless ? ['--headless=new'] : []),
    ...(debugPort ? [`--remote-debugging-port=${debugPort}`] : []),
    ...(isDevelopment && process.env.OSTELVAN_DEVTOOLS === '1' ? ['--auto-open-devtools-for-tabs'] : []),
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []), // as root it doesn't start otherwise
  ];
}

/** A browser from a snap package can't write into hidden folders, but always into its own. */
function profileFolder(executablePath: string, userData: string): string {
  const isHidden = userData.includes(`${sep}.`);
  if (!executablePath.startsWith('/snap/') || !isHidden) return join(userData, 'browser');
  return join(homedir(), 'snap', executablePath.split('/').at(-1)!, 'common', 'ostelvan');
}

/**
 * After a change of the computer's name the browser takes its own old lock for another computer's, and waits in a dialog.
 * Only one of us runs at a time, so no lock here is ever in use.
 */
function removeForeignLocks(profile: string) {
  try {
    for (const file of readdirSync(profile).filter(name => name.startsWith('Singleton'))) rmSync(join(profile, file));
  } catch {
    // The first start: there is no profile yet.
  }
}

/** Ends the browser so that it still writes what the page has stored. */
export async function closeBrowser(browser: Browser) {
  const process = browser.process();
  const force = setTimeout(() => process?.kill('SIGKILL'), 3000);
  await browser.close().catch(() => {}); // it may have gone by itself
  clearTimeout(force);
}
