import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, join } from 'node:path';

/** The browser that draws the window: the one that was named, else the first one found in its usual places. */
export function findBrowser(): string | null {
  const named = process.env.OSTELVAN_BROWSER;
  if (named) return existsSync(named) ? named : null;
  return usualPlaces().find(path => existsSync(path)) ?? null;
}

function usualPlaces(): string[] {
  if (process.platform === 'win32') {
    const roots = [process.env.PROGRAMFILES, process.env['PROGRAMFILES(X86)'], process.env.LOCALAPPDATA];
    return onEach(roots, [
      'Google\\Chrome\\Application\\chrome.exe',
      'Chromium\\Application\\chrome.exe',
      'Microsoft\\Edge\\Application\\msedge.exe',
      'BraveSoftware\\Brave-Browser\\Application\\brave.exe',
    ]);
  }
  if (process.platform === 'darwin') {
    const names = ['Google Chrome', 'Chromium', 'Microsoft Edge', 'Brave Browser'];
    return onEach(
      ['/Applications', join(homedir(), 'Applications')],
      names.map(name => `${name}.app/Contents/MacOS/${name}`),
    );
  }
  const names = [
    'google-chrome',
    'google-chrome-stable',
    'chromium',
    'chromium-browser',
    'microsoft-edge',
    'brave-browser',
  ];
  return onEach([...(process.env.PATH ?? '').split(delimiter), '/usr/bin', '/snap/bin'], names);
}

/** Ordered by name first: a Chrome anywhere comes before any Edge. */
const onEach = (folders: (string | undefined)[], names: string[]) =>
  names.flatMap(name => folders.filter(folder => folder).map(folder => join(folder!, name)));
