import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** What the readers know of English words, as `trained.bin` will have it. */
export const WORD_PIECES: ReadonlyMap<string, number> = new Map(
  readFileSync(join(import.meta.dirname, 'wordPieces.txt'), 'utf8')
    .trimEnd()
    .split('\n')
    .map((piece, row) => [piece, row]),
);
