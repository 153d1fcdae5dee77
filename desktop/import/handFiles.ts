import type { Dirent, Stats } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import { extname, join } from 'node:path';

type Search = { extensions: string[]; subfolders: number };

/** What the poker clients write into a folder that is watched. */
export const WATCHED: Search = { extensions: ['.txt', '.xml'], subfolders: 4 };
const PICKED: Search = { extensions: ['.txt', '.xml', '.csv', '.ohh', '.log'], subfolders: 5 };

export const hasExtension = (path: string, { extensions }: Search) => extensions.includes(extname(path).toLowerCase());

export const isFolder = (path: string): Promise<boolean> =>
  stat(path).then(
    stats => stats.isDirectory(),
    () => false, // gone, or closed to us
  );

/** The files that a watch of this folder would report. A folder that can't be read has none. */
export async function scanFolder(folder: string): Promise<{ files: string[]; count: number }> {
  try {
    const files = await findHandHistoryFilesRecursive(folder, WATCHED);
    return { files, count: files.length };
  } catch (error) {
    console.error(`[WatcherService] Error scanning ${folder}:`, error);
    return { files: [], count: 0 };
  }
}

/** The files that the player means when he picks files and folders, each of them once. */
export async function expandPathsToFiles(paths: string[]): Promise<string[]> {
  const files = new Set<string>();
  for (const path of paths) {
    try {
      const isFile = !(await stat(path)).isDirectory();
      for (const file of isFile ? [path] : await findHandHistoryFilesRecursive(path, PICKED)) files.add(file);
    } catch (error) {
      console.warn('[WatcherService] expandPathsToFiles: skipping path', path, error);
    }
  }
  return [...files];
}

async function findHandHistoryFilesRecursive(folder: string, search: Search, depth = 0): Promise<string[]> {
  const files: string[][] = [];
  const entries = await readdir(folder, { withFileTypes: true });
  // Most names begin with the date: hands that come in the order of play are in their sittings soonest.
  entries.sort((a, b) => (a.name < b.name ? -1 : 1));
  for (const entry of entries) {
    const path = join(folder, entry.name);
    const target = await followLink(path, entry);
    if (target?.isFile() && hasExtension(path, search)) files.push([path]);
    if (!target?.isDirectory() || depth === search.subfolders) continue;
    try {
      files.push(await findHandHistoryFilesRecursive(path, search, depth + 1));
    } catch (error) {
      console.warn(`[WatcherService] Leaving out a folder that can't be read: ${path}`, error);
    }
  }
  return files.flat();
}

/** Players move their hand histories to another disk and leave a link behind. Null for one that leads nowhere any more. */
const followLink = (path: string, entry: Dirent): Promise<Stats | null> | Dirent =>
  entry.isSymbolicLink() ? stat(path).catch(() => null) : entry;
