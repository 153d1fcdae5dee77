import { existsSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { DISK_FULL } from '../../bridge/failures';

/**
 * A database file can be damaged, its disk can be full, and a newer version may have changed it. None of this is a bug of ours:
 * only the player can help.
 */

export class NewerFileError extends Error {}

const codeOf = (error: unknown) => String((error as { code?: unknown }).code);

export const isDamage = (error: unknown) => /^SQLITE_(CORRUPT|NOTADB)/.test(codeOf(error));
/** The second code comes when there is no room for the file that the processes share. */
export const isDiskFull = (error: unknown) => /^SQLITE_(FULL|IOERR_SHM)/.test(codeOf(error));

/** Gives the failure of a statement the words that the player needs, and remembers damage for the next start. */
export function heed(error: unknown, path: string): unknown {
  if (isDiskFull(error)) (error as Error).message = DISK_FULL;
  if (isDamage(error)) noteDamage(path);
  return error;
}

/**
 * To look for damage in a large file takes seconds, too long for every start. Whoever meets some leaves a file of this name
 * beside it.
 */
const noteBeside = (path: string) => `${path}.damaged`;

function noteDamage(path: string) {
  try {
    writeFileSync(noteBeside(path), '');
  } catch {
    // The next one who meets the damage tries again.
  }
}

export const hasDamageNote = (path: string) => existsSync(noteBeside(path));
export const forgetDamage = (path: string) => rmSync(noteBeside(path), { force: true });

/**
 * Gives a damaged file another name in its folder, and frees its own for a new one. What belongs to it stays with it. On Windows
 * this fails while another program holds one of them.
 */
export function setAside(path: string) {
  const { dir, name, ext } = parse(path);
  const time = new Date().toISOString().slice(0, 19).replaceAll(':', '-');
  const aside = join(dir, `${name}-damaged-${time}${ext}`);
  const moved: string[] = [];
  try {
    // The file itself last: when this breaks off, the next start asks again.
    for (const end of ['-wal', '-shm', '']) {
      if (!existsSync(path + end)) continue;
      renameSync(path + end, aside + end);
      moved.push(end);
    }
  } catch (error) {
    for (const end of moved) renameSync(aside + end, path + end);
    throw error;
  }
  forgetDamage(path);
}
