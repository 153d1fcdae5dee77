import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { findBrowser } from '../desktop/platform/browser';
import { installPackages } from './packages';

const root = join(import.meta.dirname, '..');
const DOWNLOADS = join(root, '.browser');
const DOWNLOADED = join(DOWNLOADS, 'path');

/**
 * The window is a Chromium-family browser. Where the player has none, one is installed: from the system's packages where
 * we may, otherwise as a download beside the checkout. Answers its path, or ends the program with what to do.
 */
export async function ensureBrowser(): Promise<string> {
  const named = process.env.OSTELVAN_BROWSER;
  if (named && !existsSync(named)) return giveUp(`OSTELVAN_BROWSER names ${named}, and there is no such file.`);
  const found = findBrowser() ?? downloadedBrowser() ?? installFromPackages() ?? (await download());
  return (
    found ?? giveUp('Ostelvan needs Chrome, Chromium, Edge or Brave: install one, or set OSTELVAN_BROWSER to its path.')
  );
}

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
