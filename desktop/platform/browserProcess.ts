import { spawn } from 'node:child_process';
import { readdirSync, rmSync } from 'node:fs';
import { homedir } from 'node:os';
import { join, sep } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import type { ConnectionTransport } from 'puppeteer-core';
import { cookieWith } from './access';
import { HOST, ORIGIN, PATHS } from './address';
import { findBrowser } from './browser';
import { debugPort, isDevelopment, isHeadless } from './environment';
import type { WindowBounds } from './windowBounds';

/**
 * Starts the player's browser with one window without tabs or address line, in a profile of its own. We reach it through a pipe
 * that no other program can open, and it ends when we do. The driver that speaks through the pipe is loaded meanwhile.
 */
export function startBrowser(options: { port: number; secret: string; userData: string; bounds: WindowBounds }) {
  const { port, secret, userData, bounds } = options;
  const executablePath = findBrowser();
  if (!executablePath) {
    throw new Error('there is no browser. Install Chrome, Edge or Brave, or set OSTELVAN_BROWSER to the path of one');
  }
  const profile = profileFolder(executablePath, userData);
  removeForeignLocks(profile);
  const child = spawn(executablePath, browserFlags({ port, profile, bounds }), {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    // Ctrl+C in a terminal reaches all its processes at once. The browser ends after us, when the page has stored its things.
    detached: process.platform !== 'win32',
    // With the dark flag below it keeps the window from flashing white before the page is painted.
    env: { ...process.env, GTK_THEME: 'Adwaita:dark' },
  });
  const [, , , input, output] = child.stdio as unknown as [null, null, null, Writable, Readable];
  const pipe = pipeTransport(input, output);
  const hasCookie = pipe.ask('Storage.setCookies', { cookies: [cookieWith(secret)] });
  /** Answers why, when it never started. */
  const ended = new Promise<Error | undefined>(resolve => {
    child.once('exit', () => resolve(undefined));
    child.once('error', resolve);
  });
  return { executablePath, pipe, hasCookie, ended, kill: () => child.kill('SIGKILL') };
}

/** Messages go both ways as texts that end with a zero byte. One question can be asked before the driver is there. */
function pipeTransport(input: Writable, output: Readable) {
  let onAnswer = (_answer: string) => {};
  const transport: ConnectionTransport = {
    send: message => void input.write(`${message}\0`),
    close: () => {}, // the browser lets go of it when it has finished
  };
  let begun = '';
  output.setEncoding('utf8').on('data', (text: string) => {
    const messages = (begun + text).split('\0');
    begun = messages.pop()!;
    for (const message of messages) {
      if (message.startsWith('{"id":0,')) onAnswer(message);
      else transport.onmessage?.(message);
    }
  });
  output.once('close', () => transport.onclose?.());
  input.on('error', () => {}); // the browser has ended, which `output` tells
  return Object.assign(transport, {
    ask(method: string, params: object) {
      transport.send(JSON.stringify({ id: 0, method, params }));
      return new Promise<void>((resolve, reject) => {
        onAnswer = answer => {
          const { error } = JSON.parse(answer);
          if (error) reject(new Error(`the browser refuses ${method}: ${error.message}`));
          else resolve();
        };
      });
    },
  });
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
    '--do-not-de-elevate', // from a terminal of an administrator it would start itself anew, and leave our pipe behind
    '--disable-infobars', // the browser that we download would say on a bar that it is for tests only
    // Fetched in the background, scripts are compiled anew at every start.
    '--disable-features=Translate,BackgroundResourceFetch',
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
