import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { findBrowser } from '../desktop/platform/browser';
import { installPackages } from './packages';

const root = join(import.meta.dirname, '..');
const DOWNLOADS = join(root, '.browser');
const DOWNLOADED = join(DOWNLOADS, 'path');

/**
 * The window is a Chromium-family browser. Where the player has none to spare, one is installed: from the system's packages
 * where we may, otherwise as a download beside the checkout. Answers its path, or ends the program with what to do.
 */
export async function ensureBrowser(): Promise<string> {
  const named = process.env.OSTELVAN_BROWSER;
  if (named) {
    return existsSync(named) ? named : giveUp(`OSTELVAN_BROWSER names ${named}, and there is no such file.`);
  }
  const found = process.platform === 'darwin' ? await browserForMac() : await browserForOthers();
  return (
    found ?? giveUp('Ostelvan needs Chrome, Chromium, Edge or Brave: install one, or set OSTELVAN_BROWSER to its path.')
  );
}

/** On a Mac a browser is one application, whoever has started it: while it drew our window, the player could not open his own. */
const browserForMac = async () => downloadedBrowser() ?? (await download()) ?? findBrowser();

const browserForOthers = async () =>
  findBrowser() ?? downloadedBrowser() ?? installFromPackages() ?? (await download());

function giveUp(reason: string): never {
  console.error(reason);
  process.exit(1);
}

function downloadedBrowser(): string | null {
  const path = existsSync(DOWNLOADED) ? readFileSync(DOWNLOADED, 'utf8') : '';
  return existsSync(path) ? path : null;
}

function installFromPackages(): string | null {
  installPackages('chromium');
  return findBrowser();
}

async function download(): Promise<string | null> {
  const { Browser, detectBrowserPlatform, install, resolveBuildId } = await import('@puppeteer/browsers');
  const platform = detectBrowserPlatform();
  if (!platform) return null;
  try {
    console.log('Downloading a browser ...');
    const buildId = await resolveBuildId(Browser.CHROME, platform, 'stable');
    const { executablePath } = await install({ browser: Browser.CHROME, buildId, platform, cacheDir: DOWNLOADS });
    writeFileSync(DOWNLOADED, executablePath);
    return executablePath;
  } catch (error) {
    console.error('The download of a browser failed:', (error as Error).message);
    return null;
  }
}
