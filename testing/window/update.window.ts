import { createHash, generateKeyPairSync, sign } from 'node:crypto';
import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { version } from '../../package.json';
import { connectTo, hasEnded, type RunningApplication, skipFirstRun, startApplication } from '../application';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const build = join(folder, 'build');
const installed = join(folder, 'installed');
const NEW_VERSION = '99.0.0';

/** Puts the new version in the place of the old one, and starts it. */
const INSTALLER = Buffer.from(`#!/bin/sh
echo "$1" > ${installed}
sed -i 's/version = "${version}"/version = "${NEW_VERSION}"/' ${build}/desktop/application.js
[ "$1" = --restart ] && shift && exec "$@"
exit
${'#'.repeat(1_000_000)}
`);
const keys = generateKeyPairSync('ed25519');
const sha512 = createHash('sha512').update(INSTALLER).digest('base64');
const release = {
  version: NEW_VERSION,
  releaseDate: '2027-01-01',
  url: 'files/installer',
  size: INSTALLER.length,
  sha512,
  signature: sign(null, Buffer.from(`${NEW_VERSION}\n${sha512}`), keys.privateKey).toString('base64'),
};

let served = INSTALLER;
/** The installer comes slowly until the test has seen its download. */
let isSeen = true;
const feed = createServer(async (request, response) => {
  if (request.url?.startsWith('/feed?platform=linux&arch=')) return response.end(JSON.stringify(release));
  if (request.url !== '/files/installer') return response.writeHead(404).end();
  let sent = 0;
  for (; !isSeen; sent += 1000) {
    response.write(served.subarray(sent, sent + 1000));
    await new Promise(resolve => setTimeout(resolve, 300));
  }
  response.end(served.subarray(sent));
});

let app: RunningApplication;
beforeAll(async () => {
  cpSync('build', build, { recursive: true });
  symlinkSync(join(import.meta.dirname, '../../node_modules'), join(folder, 'node_modules'));
  await new Promise<void>(resolve => feed.listen(0, '127.0.0.1', resolve));
});
afterAll(async () => {
  feed.close();
  // The browser of the version that was started last may still be writing. Its new files go only with a new attempt.
  await vi.waitFor(() => rmSync(folder, { recursive: true, force: true }), { interval: 200 });
});

async function start(name: string) {
  const env = {
    OSTELVAN_UPDATE_URL: `http://127.0.0.1:${(feed.address() as AddressInfo).port}/feed`,
    OSTELVAN_UPDATE_KEY: keys.publicKey.export({ format: 'der', type: 'spki' }).toString('base64'),
  };
  app = await startApplication({ build, userData: join(folder, name), env });
  await skipFirstRun(app);
  await app.page.evaluate(() => location.assign('#/settings'));
  await app.page.locator('::-p-aria(About[role="tab"])').click();
  // On a slow machine the application may have looked by itself before. Then the button is off, and nothing is missed.
  const button = await app.page.waitForSelector('::-p-aria(Check for Updates)');
  await button!.evaluate(element => (element as HTMLElement).click());
}
const shows = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);

test('with one byte changed nothing runs', async () => {
  served = Buffer.from(INSTALLER);
  served[served.length - 10]! ^= 1;
  await start('changed');
  await shows('Update check failed');
  await app.stop();
  expect(existsSync(installed)).toBe(false);
});

test('a newer version is counted in, and "Restart Now" ends with its window', async () => {
  served = INSTALLER;
  isSeen = false;
  await start('restarted');
  await shows(`Downloading update (${NEW_VERSION})... `);
  isSeen = true;
  await shows(`A new version (${NEW_VERSION}) is ready.`);
  app.page
    .locator('::-p-aria(Restart Now)')
    .click()
    .catch(() => {}); // the window may be gone before the click is told
  await hasEnded(app.process);

  const browser = await vi.waitFor(() => connectTo(app.userData));
  try {
    expect(readFileSync(installed, 'utf8')).toBe('--restart\n');
    const target = await browser.waitForTarget(found => found.type() === 'page');
    const page = await (await target.page())!.waitForFrame(frame => frame.parentFrame() !== null);
    await page.waitForFunction(() => 'ostelvan' in window);
    expect(await page.evaluate(() => window.ostelvan.updater.getVersion())).toBe(NEW_VERSION);
  } finally {
    await browser.close(); // with it the new version ends, whatever was found
  }
});
