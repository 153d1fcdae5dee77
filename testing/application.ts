import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, connect, type Frame, type Page } from 'puppeteer-core';
import { HANGS_AFTER_MS } from './hangsAfter';

/** The real application, started as an installed one, and its window under the test's hand. */
export type RunningApplication = {
  /** Our page. It lies in a frame below the menu bar. */
  page: Frame;
  /** The whole window, with keyboard, mouse and screenshots. */
  window: Page;
  process: ChildProcess;
  userData: string;
  /** What the application has written so far. */
  log: () => string;
  /** What went wrong in the page so far. A test should end with none. */
  pageErrors: string[];
  /** Loads the page anew. */
  reload: () => Promise<void>;
  /** Quits the way a player does. The folder stays when it was handed in. */
  stop: () => Promise<void>;
};

/** The frame's first, empty document goes without a word to whoever waits for its next change or picture. */
const WHILE_LOADING = { polling: 50 };

type StartOptions = {
  /** Give the same folder again to start the application anew with what it had stored. */
  userData?: string;
  env?: NodeJS.ProcessEnv;
  /** What the player presses before there is a page, one button for each question. */
  answers?: string[];
  /** After them `page` shows a question that no page follows. */
  endsWithQuestion?: boolean;
  /** The application is left alone until it has written this. */
  undisturbedUntil?: string;
  /** Another build than the one of this checkout. */
  build?: string;
};

export async function startApplication(options: StartOptions = {}): Promise<RunningApplication> {
  const userData = options.userData ?? (await mkdtemp(join(tmpdir(), 'ostelvan-')));
  await rm(portFile(userData), { force: true }); // of the last start
  const child = spawn(process.execPath, [join(options.build ?? 'build', 'desktop/main.js')], {
    cwd: join(import.meta.dirname, '..'),
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'], // through the last one it ends with a test that was broken off
    env: {
      ...process.env,
      OSTELVAN_USER_DATA: userData,
      OSTELVAN_HEADLESS: '1',
      OSTELVAN_DEBUG_PORT: '0',
      DBUS_SESSION_BUS_ADDRESS: 'disabled:', // the desktop's own keys and tray are none of a test's business
      ...options.env,
    },
  });
  let written = '';
  child.stdout!.on('data', text => (written += text));
  child.stderr!.on('data', text => (written += text));

  const pageErrors: string[] = [];
  const isReady = () => written.includes(options.undisturbedUntil ?? '');
  const browser = await connected(userData, child, isReady, () => written);
  const whole = await ourWindow(browser);
  whole.on('pageerror', error => pageErrors.push(String(error)));
  const page = await whole.waitForFrame(frame => frame.parentFrame() !== null);
  for (const [index, answer] of (options.answers ?? []).entries()) {
    await isAsked(page, index + 1);
    await page.locator(`::-p-aria(${answer}[role="button"])`).click();
  }
  if (!options.endsWithQuestion) {
    await page.waitForFunction(() => 'ostelvan' in window && document.readyState === 'complete', WHILE_LOADING);
  }

  return {
    page,
    window: whole,
    process: child,
    userData,
    log: () => written,
    pageErrors,
    reload: async () => {
      // The page reloads only after it has answered: a page that is gone gives no answer.
      const old = await page.evaluate(() => {
        setTimeout(() => location.reload());
        return performance.timeOrigin;
      });
      // The page may also go to another of its addresses meanwhile, which is no new page.
      await page.waitForFunction(
        before => performance.timeOrigin !== before && document.readyState === 'complete',
        WHILE_LOADING,
        old,
      );
    },
    stop: async () => {
      const ended = hasEnded(child);
      await browser.disconnect();
      child.kill('SIGTERM');
      await ended;
      if (!options.userData) await rm(userData, { recursive: true, force: true });
    },
  };
}

/** Until the player can answer the window's question of this number. */
export const isAsked = (page: Frame, question: number) =>
  page.waitForFunction(
    id => document.querySelector(`[name=question][value="${id}"] ~ button:focus`),
    WHILE_LOADING,
    question,
  );

/** Brings up the dashboard, as if the first run and the guide after it had been gone through. */
export async function skipFirstRun({ page, reload }: RunningApplication) {
  await page.evaluate(() => {
    localStorage.setItem('ostelvan_seen_guide', 'true');
    return window.ostelvan.db.setPreference('onboarding_complete', 'true');
  });
  await reload();
  await page.evaluate(() => location.assign('#/'));
}

export const hasEnded = (child: ChildProcess) =>
  child.exitCode !== null || child.signalCode !== null
    ? Promise.resolve()
    : new Promise<void>(resolve => child.once('exit', () => resolve()));

/** Where the browser writes the port that it has chosen. */
const portFile = (userData: string) => join(userData, 'browser/DevToolsActivePort');

/** Fails while there is no window yet. */
export async function connectTo(userData: string): Promise<Browser> {
  const [port] = (await readFile(portFile(userData), 'utf8')).split('\n');
  return connect({ browserURL: `http://127.0.0.1:${port}`, defaultViewport: null });
}

async function connected(userData: string, child: ChildProcess, isReady: () => boolean, written: () => string) {
  const giveUpAtMs = Date.now() + HANGS_AFTER_MS;
  while (Date.now() < giveUpAtMs && child.exitCode === null) {
    try {
      if (isReady()) return await connectTo(userData);
    } catch {} // not there yet
    await new Promise(resolve => setTimeout(resolve, 50));
  }
  child.kill('SIGKILL');
  throw new Error(`The application did not start.\n${written()}`);
}

async function ourWindow(browser: Browser): Promise<Page> {
  const target = await browser.waitForTarget(
    candidate => candidate.type() === 'page' && candidate.url().startsWith('http://ostelvan.localhost'),
    { timeout: HANGS_AFTER_MS },
  );
  const page = (await target.page())!;
  page.setDefaultTimeout(HANGS_AFTER_MS);
  return page;
}
