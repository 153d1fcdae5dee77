/*
 * Starts the application with `process.platform` set to `darwin` and checks what it hands to the
 * outside and what rights its page keeps. The scripts that stand in for the browser and for `open`
 * lie in one temporary folder, which comes first in PATH, so they are found before the programs of
 * the system. Both tests share the one application, which is stopped before the folder with its
 * data is removed.
 */
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { findBrowser } from '../../desktop/platform/browser';
import { type RunningApplication, startApplication } from '../application';
import { placeProgram } from '../programs';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const userData = join(folder, 'data');
/**
 * Gets one line for each address that reaches the player, so its existence tells that one has
 * arrived and its content tells how many.
 */
const opened = join(folder, 'opened');
/** With an address alone it is the player's. */
const browser = `if [ $# = 1 ]; then echo "$1" >> ${opened}; else exec ${findBrowser()} "$@"; fi`;

let app: RunningApplication;
beforeAll(async () => {
  app = await startApplication({
    userData,
    env: {
      NODE_OPTIONS: '--import "data:text/javascript,Object.defineProperty(process,`platform`,{value:`darwin`})"',
      PATH: `${folder}:${process.env.PATH}`,
      DISPLAY: '',
      OSTELVAN_BROWSER: placeProgram(folder, 'browser', browser),
    },
  });
});
afterAll(async () => {
  await app.stop();
  rmSync(folder, { recursive: true });
});

test('where the default browser also draws our window, a web address still reaches the player once', async () => {
  const site = createServer((_request, response) => response.end('a page')).listen(0, '127.0.0.1');
  await once(site, 'listening');
  const address = `http://127.0.0.1:${(site.address() as AddressInfo).port}/`;
  // Chromium writes the port of its debugging interface on the first line of this file.
  const [port] = readFileSync(join(userData, 'browser/DevToolsActivePort'), 'utf8').split('\n');
  const openHere = `fetch("http://127.0.0.1:${port}/json/new?" + process.argv[1], { method: "PUT" })`;
  // Plays the part of `open` by asking the very browser that draws the window for a new tab. With
  // `-e`, the address in `$1` becomes `process.argv[1]`.
  placeProgram(folder, 'open', `exec ${process.execPath} -e '${openHere}' "$1"`);

  await app.page.evaluate(wanted => window.ostelvan.shell.openExternal(wanted), address);
  await vi.waitFor(() => expect(existsSync(opened)).toBe(true));
  // The tab that `open` added has to go again, so that the window's own page is the one that is
  // left.
  await vi.waitFor(async () => expect(await app.window.browser().pages()).toHaveLength(1));
  // `>>` appends, so an address that was passed on twice would leave two lines here.
  expect(readFileSync(opened, 'utf8')).toBe(`${address}\n`);
  site.close();
});

test('a notice that the page shows leaves it its right to copy', async () => {
  const hands = resolve('samples/pokerstars 2024-01-04 Elara III 0.25 3008.txt');
  await app.page.evaluate(file => window.ostelvan.watcher.importBulk([file], 'unknown'), hands);
  // The right to copy is asked for after this, because the test is about its state once notices
  // are allowed.
  await app.page.waitForFunction(() => Notification.permission === 'granted');
  const copying = await app.page.evaluate(async () => {
    const { state } = await navigator.permissions.query({ name: 'clipboard-write' as never });
    return state;
  });
  expect(copying).toBe('granted');
});
