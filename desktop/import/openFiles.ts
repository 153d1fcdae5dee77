import type { Stats } from 'node:fs';
import { stat } from 'node:fs/promises';
import { isFolder, scanFolder } from './handFiles';

/** More than anybody has tables open at once. */
const FILES = 50;
const LOOK_EVERY_MS = 5000;
/** An event may only come when a look has reported the file already. One that comes later still tells of something else. */
const EVENT_WITHIN_MS = 10_000;

type Seen = { size: number; reportedAtMs?: number };

/**
 * Reports files that have grown although no event said so. Poker clients keep a file open as long as its table lasts, and until
 * they close it, Windows and macOS tell of no write. So the sizes of the files that were written to last are looked at.
 */
export function watchOpenFiles(folder: string, report: (path: string) => void) {
  /** The latest last. */
  let files = new Map<string, Seen>();
  let isLooking = false;

  function remember(path: string, seen: Seen) {
    files.delete(path);
    files = new Map([...files, [path, seen] as const].slice(-FILES));
  }

  async function look() {
    if (isLooking) return; // a network folder may take longer than our pause
    isLooking = true;
    // Asked first, a folder that doesn't answer holds up one thread, and not the files of all rooms.
    const seen = (await isFolder(folder)) ? await Promise.all([...files.keys()].map(lookAt)) : [];
    for (const { path, size } of seen.flat()) {
      if (files.get(path)?.size === size) continue;
      remember(path, { size, reportedAtMs: Date.now() });
      report(path);
    }
    isLooking = false;
  }

  const timer = setInterval(look, LOOK_EVERY_MS);
  return {
    /** Answers whether an event brings news. */
    hear(path: string, { size }: Stats): boolean {
      const last = files.get(path);
      if (last?.size === size && Date.now() - (last.reportedAtMs ?? 0) < EVENT_WITHIN_MS) return false;
      remember(path, { size });
      return true;
    },
    /** Tables may be open already when the watch begins. */
    async rememberOpenFiles() {
      const { files: paths } = await scanFolder(folder);
      let latest: { path: string; size: number; mtimeMs: number }[] = [];
      for (let done = 0; done < paths.length; done += FILES) {
        const some = await Promise.all(paths.slice(done, done + FILES).map(lookAt));
        latest = [...latest, ...some.flat()].sort((a, b) => a.mtimeMs - b.mtimeMs).slice(-FILES);
      }
      files = new Map([...latest.map(({ path, size }) => [path, { size }] as const), ...files].slice(-FILES));
    },
    stop: () => clearInterval(timer),
  };
}

/** Nothing when it is gone, or out of reach at the moment. */
const lookAt = (path: string) =>
  stat(path).then(
    ({ size, mtimeMs }) => [{ path, size, mtimeMs }],
    () => [],
  );
