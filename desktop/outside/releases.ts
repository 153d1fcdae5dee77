/*
 * Finds a newer version of the application and fetches its installer. findNewer asks the feed and
 * passes on a release only when its signature over version and hash holds. That release then goes
 * to download and isDownloaded, which measure the file on disk against the signed hash. The
 * installer has one fixed name in the folder, so a finished download replaces the one before.
 */
import { createHash, createPublicKey, verify } from 'node:crypto';
import { createReadStream, createWriteStream } from 'node:fs';
import { mkdir, rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { Installer, Release } from '../../bridge/service';
import type { Services } from '../services';

export type NewRelease = { version: string; releaseDate: string } & Installer;
export type DownloadProgress = { percent: number; bytesPerSecond: number; transferred: number; total: number };
export type Releases = ReturnType<typeof createReleases>;

const ANSWERS_WITHIN_MS = 30_000;
/**
 * Limits the silence between two pieces, not the whole download: a slow one may take as long as it
 * needs while data keeps coming.
 */
const STALLS_AFTER_MS = 60_000;
const TOLD_EVERY_MS = 250;

/**
 * New versions of the application: asks for them, and keeps the installer of one in a folder. It counts as downloaded only when
 * it is, byte for byte, what the maker has signed.
 */
export function createReleases({ outside }: Pick<Services, 'outside'>, folder: string) {
  const file = join(folder, process.platform === 'win32' ? 'installer.exe' : 'installer');

  async function feedAddress(): Promise<URL> {
    const named = process.env.OSTELVAN_UPDATE_URL;
    const serviceUrl = (await outside)?.serviceUrl;
    // An address named in the environment goes before the service's own, so this fails only when
    // both are missing.
    if (!named && !serviceUrl) throw new Error('Nobody can be asked for new versions');
    const address = new URL(named || `${serviceUrl}/v1/app/release`);
    address.searchParams.set('platform', process.platform);
    address.searchParams.set('arch', process.arch);
    return address;
  }

  return {
    file,

    /** The newest version, when it is newer than `version`. */
    async findNewer(version: string): Promise<NewRelease | null> {
      const address = await feedAddress();
      const response = await fetch(address, { signal: AbortSignal.timeout(ANSWERS_WITHIN_MS) });
      if (!response.ok) throw new Error(`The question for new versions was answered with ${response.status}`);
      const release = (await response.json()) as Release;
      // Comes before the signature check: a release that isn't newer is answered with null, signed
      // or not.
      if (!isNewer(release.version, version)) return null;
      if (!isSigned(release)) throw new Error(`Version ${release.version} is not signed by its maker`);
      // A relative url is resolved against the feed's address, and an absolute one stays as it is.
      return { ...release, url: new URL(release.url, address).href };
    },

    /** A file that can't be read is none: it is downloaded anew. */
    isDownloaded: async ({ sha512 }: NewRelease) => (await hashOf(file).catch(() => null)) === sha512,

    async download({ url, size, sha512 }: NewRelease, onProgress: (progress: DownloadProgress) => void) {
      await mkdir(folder, { recursive: true });
      // The download grows under another name in the same folder, so the final name appears only
      // after the hash has matched.
      const part = `${file}.part`;
      const stalled = new AbortController();
      const stall = setTimeout(() => stalled.abort(new Error('The download has come to a halt')), STALLS_AFTER_MS);
      const startedAtMs = Date.now();
      let toldAtMs = 0;
      let transferred = 0;
      try {
        const response = await fetch(url, { signal: stalled.signal });
        if (!response.ok || !response.body) throw new Error(`The download was answered with ${response.status}`);
        await pipeline(
          Readable.fromWeb(response.body as never),
          async function* (chunks: AsyncIterable<Buffer>) {
            for await (const chunk of chunks) {
              // Starts the 60 seconds again with every piece that arrives.
              stall.refresh();
              transferred += chunk.length;
              // Leaving the loop ends the copying without an error, and the hash check below then
              // refuses the short file. No more than size bytes reach the disk.
              if (transferred > size) break; // it can't be the right one any more
              const nowMs = Date.now();
              // The first piece is told at once, since toldAtMs starts at 0. The one that
              // completes the size is told whatever the interval, so that 100 percent is reported.
              if (nowMs - toldAtMs >= TOLD_EVERY_MS || transferred === size) {
                toldAtMs = nowMs;
                // An average since the start: 3,000,000 bytes after 1500 ms give 2,000,000 per
                // second. The floor of 1 ms avoids dividing by zero.
                const bytesPerSecond = Math.round((transferred * 1000) / Math.max(1, nowMs - startedAtMs));
                onProgress({ percent: (transferred / size) * 100, bytesPerSecond, transferred, total: size });
              }
              yield chunk;
            }
          },
          createWriteStream(part, { mode: 0o700 }),
        );
        if ((await hashOf(part)) !== sha512) throw new Error('The installer is not the one that was signed');
        await rename(part, file);
      } finally {
        clearTimeout(stall);
        // After a success the part has already been renamed, and force keeps its absence from
        // being an error.
        await rm(part, { force: true });
      }
    },

    /** Once a version is installed, nobody needs its installer. */
    clear: () => rm(folder, { recursive: true, force: true }),
  };
}

/**
 * Without a key, or with a field missing, the answer is false. A true answer also tells the
 * compiler that the installer's fields are there.
 */
function isSigned(release: Release): release is NewRelease {
  const { version, url, size, sha512, signature } = release;
  const makersKey = process.env.OSTELVAN_UPDATE_KEY;
  if (!makersKey || !url || !size || !sha512 || !signature) return false;
  const key = createPublicKey({ key: Buffer.from(makersKey, 'base64'), format: 'der', type: 'spki' });
  // No digest is named because an Ed25519 key, as the tests use, brings its own hashing.
  return verify(null, Buffer.from(`${version}\n${sha512}`), key, Buffer.from(signature, 'base64'));
}

/** "0.10.0" is newer than "0.9.1", and "1.0.0" than "1.0.0-beta.2". */
export function isNewer(version: string, than: string): boolean {
  const [[core, trial], [thanCore, thanTrial]] = [partsOf(version), partsOf(than)];
  const order = compare(core, thanCore);
  if (order !== 0) return order > 0;
  // With equal cores a trial version ranks below the finished one. "1.0.0" against "1.0.0-beta.2"
  // has no trial of its own while the other has, so it is newer; two finished versions give false.
  return trial && thanTrial ? compare(trial, thanTrial) > 0 : !trial && Boolean(thanTrial);
}
/**
 * Build data after "+" is dropped, and the first hyphen divides the rest: "1.0.0-beta.2+7" gives
 * "1.0.0" and "beta.2".
 */
const partsOf = (version: string) => version.split('+')[0]!.split(/-(.*)/s) as [core: string, trial?: string];
/**
 * Numeric order puts "0.10.0" above "0.9.1", where plain text order would put it below.
 */
const compare = (one: string, other: string) => one.localeCompare(other, 'en', { numeric: true });

/**
 * Streams the file, so a large installer is never held in memory whole. It rejects when the file
 * can't be read, which isDownloaded takes as no match.
 */
async function hashOf(file: string): Promise<string> {
  const hash = createHash('sha512');
  await pipeline(createReadStream(file), hash);
  return hash.digest('base64');
}
