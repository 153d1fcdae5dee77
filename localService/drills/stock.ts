import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Card } from '../../poker/cards';
import type { StoredSolve } from '../solving/solver';

/** A solved flop that comes with the application. */
export type StockedFlop = StoredSolve & {
  solveKey: string;
  /** The solve of the line's first flop: it is another one as soon as charts, sizes or solver change. */
  line: string;
  /** What `flopNameOf` says of its problem. */
  name: string;
  stackChips: number;
  board: Card[];
};

/** It lies beside this module, and beside the file that the module becomes part of when it is built. */
const STOCK_FILE = join(import.meta.dirname, 'stock.bin');

type Entry = Omit<StockedFlop, 'artifact'> & { length: number };

/** The file begins with the length of its list, then come the list and the packed solves. */
export function readStock(): StockedFlop[] {
  if (!existsSync(STOCK_FILE)) return [];
  const bytes = readFileSync(STOCK_FILE);
  let at = 4 + bytes.readUInt32LE(0);
  const entries: Entry[] = JSON.parse(bytes.toString('utf8', 4, at));
  return entries.map(({ length, ...flop }) => {
    const artifact = bytes.subarray(at, at + length);
    at += length;
    return { ...flop, artifact };
  });
}

export function writeStock(flops: readonly StockedFlop[]) {
  const list = Buffer.from(
    JSON.stringify(flops.map(({ artifact, ...flop }): Entry => ({ ...flop, length: artifact.length }))),
  );
  const length = Buffer.alloc(4);
  length.writeUInt32LE(list.length);
  writeFileSync(STOCK_FILE, Buffer.concat([length, list, ...flops.map(({ artifact }) => artifact)]));
}
