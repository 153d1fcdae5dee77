/*
 * Runs the release code against a local HTTP server that serves both the feed and the installer,
 * signed with a key pair made for this run. The server reads the shared variables answer and file
 * at each request, so a test sets them before it calls. The download test needs answer as it
 * starts out, and therefore stands before the tests that change it.
 */
import { createHash, generateKeyPairSync, sign } from 'node:crypto';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createReleases, isNewer } from './releases';

const INSTALLER = 'an installer';
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const keys = generateKeyPairSync('ed25519');
const hashOf = (text: string) => createHash('sha512').update(text).digest('base64');
/**
 * Must build the same text as isSigned does: version, line break, hash.
 */
const signed = (version: string, sha512: string) =>
  sign(null, Buffer.from(`${version}\n${sha512}`), keys.privateKey).toString('base64');
/**
 * The relative url also tests resolving: "installer" against /feed/newest becomes /feed/installer.
 */
const RELEASE = {
  version: '2.0.0',
  releaseDate: '2027-01-01',
  url: 'installer',
  size: INSTALLER.length,
  sha512: hashOf(INSTALLER),
  signature: signed('2.0.0', hashOf(INSTALLER)),
};

let answer: object = RELEASE;
let file = INSTALLER;
const server = createServer((request, response) =>
  response.end(request.url === '/feed/installer' ? file : JSON.stringify(answer)),
);
beforeAll(async () => {
  // Port 0 lets the system pick a free port, so the address can be put into the environment only
  // after listening has begun.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  vi.stubEnv('OSTELVAN_UPDATE_URL', `http://127.0.0.1:${(server.address() as AddressInfo).port}/feed/newest`);
  vi.stubEnv('OSTELVAN_UPDATE_KEY', keys.publicKey.export({ format: 'der', type: 'spki' }).toString('base64'));
});
afterAll(() => {
  server.close();
  rmSync(folder, { recursive: true });
});

test('what the maker has signed is downloaded, and anything else is none of his', async () => {
  const releases = createReleases({}, join(folder, 'updates'));
  const release = (await releases.findNewer('1.0.0'))!;
  const progress = vi.fn();
  // Twelve characters, like the signed installer, so the size fits and only the hash gives it
  // away.
  file = 'an_installer';
  await expect(releases.download(release, progress)).rejects.toThrow('not the one that was signed');
  // With 22 bytes instead of 12 this runs past the signed size, which ends the copying early.
  file = `${INSTALLER}, and more`;
  await expect(releases.download(release, progress)).rejects.toThrow('not the one that was signed');
  expect(await releases.isDownloaded(release)).toBe(false);

  file = INSTALLER;
  await releases.download(release, progress);
  expect(progress).toHaveBeenLastCalledWith(expect.objectContaining({ percent: 100, total: INSTALLER.length }));
  expect(await releases.isDownloaded(release)).toBe(true);
  // The file is hashed anew at each question, so a change after the download is noticed.
  writeFileSync(releases.file, 'another');
  expect(await releases.isDownloaded(release)).toBe(false);
});

// Hash and version are both part of the signed text, so changing either breaks the signature. Each
// version here is above 1.0.0, as findNewer otherwise answers null before it looks at the
// signature.
test.each([
  ['another file', { sha512: hashOf('another') }],
  ['an older release under a new number', { version: '3.0.0' }],
  ['no signature', { signature: undefined }],
])('a release with %s is refused', async (_name, changes) => {
  answer = { ...RELEASE, ...changes };
  await expect(createReleases({}, folder).findNewer('1.0.0')).rejects.toThrow('is not signed by its maker');
});

test.each([
  ['0.10.0', '0.9.1', true],
  ['1.0.0', '1.0.0', false],
  ['0.9.9', '1.0.0', false],
  ['1.0.0', '1.0.0-beta.2', true],
  ['1.0.0-beta.10', '1.0.0-beta.2', true],
  ['1.0.0-beta.2', '1.0.0', false],
])('%s is newer than %s: %s', (version, than, answered) => {
  expect(isNewer(version, than)).toBe(answered);
});
