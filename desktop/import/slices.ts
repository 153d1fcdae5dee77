import { createHash, type Hash } from 'node:crypto';
import { appendFileSync, createReadStream, existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { basename, dirname, extname, join } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import type { SessionRow } from '../../bridge/rows';
import type { DatabaseService } from '../database/databaseService';
import { splitFolderOf } from '../database/splitFolder';

/** The hands of one session out of a file that holds several, in a file of its own. */
export type Slice = {
  path: string;
  /** The MD5 of all that was written so far. */
  hash: Hash;
};

const HANDS_AT_ONCE = 500;

/** The same path for each import of the file. "export.txt" gives "split-sessions/1f3870be/export pokerstars 0.05-0.1 $.txt". */
export function slicePath(database: DatabaseService, source: string, game: string): string {
  const ending = extname(source);
  const name = `${basename(source, ending).slice(0, 100)} ${game.replace(/[^\p{L}\p{N}\p{Sc}. -]/gu, '-')}`;
  const folder = createHash('md5').update(source).digest('hex').slice(0, 8);
  return join(splitFolderOf(database.getDb().name), folder, name + ending);
}

export function startSlice(path: string): Slice {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, '');
  return { path, hash: createHash('md5') };
}

export function addToSlice(slice: Slice, hands: string[]) {
  const text = hands.map(hand => `${hand}\n\n\n`).join('');
  appendFileSync(slice.path, text);
  slice.hash.update(text);
}

/** Goes on with the slice of a session. When an import was cut off, or somebody has touched it, it is made anew. */
export async function openSlice(
  database: DatabaseService,
  { id, file_hash }: SessionRow,
  path: string,
): Promise<Slice> {
  if (file_hash && existsSync(path)) {
    const hash = createHash('md5');
    for await (const block of createReadStream(path)) hash.update(block);
    if (hash.copy().digest('hex') === file_hash) return { path, hash };
  }
  return rewriteSlice(database, id, path);
}

/** Writes all that is stored of a session. */
export async function rewriteSlice(database: DatabaseService, sessionId: number, path: string): Promise<Slice> {
  const slice = startSlice(path);
  let hands = database.getHandTexts(sessionId, 0, HANDS_AT_ONCE);
  while (hands.length > 0) {
    addToSlice(
      slice,
      hands.map(hand => hand.text),
    );
    await setImmediate();
    hands = database.getHandTexts(sessionId, hands.at(-1)!.id, HANDS_AT_ONCE);
  }
  return slice;
}
