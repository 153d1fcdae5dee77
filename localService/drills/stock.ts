import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { StoredSolve } from '../solving/solver';
import type { SolvedBoard } from './boards';

/** A solved street that comes with the application, and what leads there. */
export type StockedBoard = StoredSolve &
  SolvedBoard & {
    /** The solve of the line's first flop: it is another one as soon as charts, sizes or solver change. */
    line: string;
    before: string[];
    stackChips: number;
    /** What `flopNameOf` says of the problem. Null on later streets. */
    flopName: string | null;
  };

/** It lies beside this module, and beside the file that the module becomes part of when it is built. */
const STOCK_FILE = join(import.meta.dirname, 'stock.bin');

type Entry = Omit<StockedBoard, 'artifact'> & { length: number };

/** The file begins with the length of its list, then come the list and the packed solves. */
export function readStock(): StockedBoard[] {
  if (!existsSync(STOCK_FILE)) return [];
  const bytes = readFileSync(STOCK_FILE);
  let at = 4 + bytes.readUInt32LE(0);
  const entries: Entry[] = JSON.parse(bytes.toString('utf8', 4, at));
  return entries.map(({ length, ...board }) => {
    const artifact = bytes.subarray(at, at + length);
    at += length;
    return { ...board, artifact };
  });
}

export function writeStock(boards: readonly StockedBoard[]) {
  const list = Buffer.from(
    JSON.stringify(boards.map(({ artifact, ...board }): Entry => ({ ...board, length: artifact.length }))),
  );
  const length = Buffer.alloc(4);
  length.writeUInt32LE(list.length);
  writeFileSync(STOCK_FILE, Buffer.concat([length, list, ...boards.map(({ artifact }) => artifact)]));
}
