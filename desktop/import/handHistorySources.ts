import { readdir } from 'node:fs/promises';
import { homedir } from 'node:os';
import { join, normalize, parse, sep } from 'node:path';
import type { DetectedSource, SourceFolder, SourceFolderMatch } from '../../bridge/requests/watcher';
import { POKER_ROOMS, type RoomKey } from '../../handHistory/pokerRooms';
import { isFolder, scanFolder } from './handFiles';
import sources from './handHistorySources.json';

/** Folders in the order in which we look, with variables in braces and "*" for any part of a name. */
type Paths = Partial<Record<Platform, string[]>>;
type Platform = 'win32' | 'darwin';
type Source = Pick<DetectedSource, 'id' | 'name' | 'kind' | 'icon'> & { paths: Paths };

/**
 * A room has no paths when it writes no files by itself, or writes them where a sister does. It has a name here when its
 * folders hold more than its own hands.
 */
const ROOMS: Record<RoomKey, { name?: string; paths: Paths }> = sources.rooms;
const TRACKERS: Record<string, { name: string; icon?: string; paths: Paths }> = sources.trackers;

/** Where poker rooms and tracking programs usually keep their hand histories. */
const HAND_HISTORY_SOURCES: Source[] = [
  ...Object.entries(ROOMS).map(([id, source]) => {
    const { name, logo } = POKER_ROOMS[id as RoomKey];
    return { id, name, kind: 'room' as const, icon: logo, ...source };
  }),
  ...Object.entries(TRACKERS).map(([id, source]) => ({ id, kind: 'tracker' as const, icon: null, ...source })),
];

/** Every source that has hand histories here, each with its fullest folder. */
export async function detectHandHistorySources(): Promise<DetectedSource[]> {
  const detected: DetectedSource[] = [];
  for (const source of HAND_HISTORY_SOURCES) {
    const folder = await fullestFolder(source);
    if (!folder?.fileCount) continue;
    const { id, name, kind, icon } = source;
    detected.push({ id, name, kind, icon, ...folder });
  }
  return detected;
}

/** The same without the files, of which there may be many thousands. */
export const detectSourceFolders = async (): Promise<SourceFolder[]> =>
  (await detectHandHistorySources()).map(({ id, path }) => ({ id, path }));

/** The source's fullest folder. It may be empty: the room is there, and nobody has played yet. */
export async function findSourceFolder(sourceId: string): Promise<SourceFolderMatch | null> {
  const source = HAND_HISTORY_SOURCES.find(({ id }) => id === sourceId);
  return source ? fullestFolder(source) : null;
}

/** Of equally full folders, the first. */
async function fullestFolder(source: Source): Promise<SourceFolderMatch | null> {
  const platform = resolveDetectionPlatform();
  if (!platform) return null;
  let fullest: SourceFolderMatch | null = null;
  for (const path of await expandSourceFolderTemplates(source, platform, sourceFolderVariables(platform))) {
    if (!(await isFolder(path))) continue;
    const { files, count } = await scanFolder(path);
    if (!fullest || count > fullest.fileCount) fullest = { path, fileCount: count, files };
  }
  return fullest;
}

/** A prepared folder tree can stand in for a computer of either system. */
function resolveDetectionPlatform(): Platform | null {
  const { OSTELVAN_HH_DETECT_PLATFORM: wanted, OSTELVAN_HH_DETECT_ROOT: root } = process.env;
  const platform = [wanted, root ? 'win32' : process.platform].find(name => name === 'win32' || name === 'darwin');
  return (platform as Platform | undefined) ?? null;
}

function sourceFolderVariables(platform: Platform): Record<string, string> {
  const { env } = process;
  const root = env.OSTELVAN_HH_DETECT_ROOT;
  if (root && platform === 'darwin') {
    return { home: join(root, 'Users', 'Player'), applications: join(root, 'Applications') };
  }
  if (root) {
    const systemDrive = join(root, 'C');
    const home = join(systemDrive, 'Users', 'Player');
    return {
      home,
      localAppData: join(home, 'AppData', 'Local'),
      appData: join(home, 'AppData', 'Roaming'),
      systemDrive,
      programFiles: join(systemDrive, 'Program Files'),
      programFilesX86: join(systemDrive, 'Program Files (x86)'),
    };
  }
  const home = homedir();
  const systemDrive = env.SystemDrive || 'C:';
  return {
    home,
    localAppData: env.LOCALAPPDATA || `${home}/AppData/Local`,
    appData: env.APPDATA || `${home}/AppData/Roaming`,
    systemDrive,
    programFiles: env.ProgramFiles || `${systemDrive}\\Program Files`,
    programFilesX86: env['ProgramFiles(x86)'] || `${systemDrive}\\Program Files (x86)`,
    applications: '/Applications',
  };
}

/** A template with an unknown variable names no folder. */
async function expandSourceFolderTemplates(
  { paths }: Source,
  platform: Platform,
  variables: Record<string, string>,
): Promise<string[]> {
  const folders: string[] = [];
  for (const template of paths[platform] ?? []) {
    if ([...template.matchAll(VARIABLE)].some(([, name]) => !variables[name!])) continue;
    const path = template.replace(VARIABLE, (_, name) => variables[name]!);
    folders.push(...(await expandWildcardFolder(normalize(path))));
  }
  return folders;
}
const VARIABLE = /\{(\w+)\}/g;

/** Every folder that a path with "*" stands for. It reads only the folders in which such a name lies. */
async function expandWildcardFolder(path: string): Promise<string[]> {
  if (!path.includes('*')) return [path];
  const { root } = parse(path);
  let folders = [root];
  for (const segment of path.slice(root.length).split(sep).filter(Boolean)) {
    const next: string[] = [];
    for (const folder of folders) {
      const names = segment.includes('*') ? await subfoldersLike(folder, segment) : [segment];
      next.push(...names.map(name => join(folder, name)));
    }
    folders = next;
  }
  return folders;
}

/** A folder that is gone or closed to us has none. */
async function subfoldersLike(folder: string, pattern: string): Promise<string[]> {
  const text = pattern.replace(/[.+?^${}()|[\]\\]/g, '\\$&').replaceAll('*', '.*');
  const isLike = new RegExp(`^${text}$`, 'is');
  const names = (await readdir(folder).catch(() => [])).filter(name => isLike.test(name));
  const areFolders = await Promise.all(names.map(name => isFolder(join(folder, name)))); // links to one, too
  return names.filter((_name, place) => areFolders[place]);
}
