import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type DrillLine, flopOfLine } from '../../drills/drillLines';
import { STOCK_FLOPS } from '../../drills/stockFlops';
import { BET_SIZES } from '../../study/flopProblem';
import { solveKeyOf } from '../solving/solveKeys';
import type { StoredSolve } from '../solving/solver';
import type { SolvedBoard } from './boards';

/** A solved street that comes with the application, and what leads there. */
export type StockedBoard = StoredSolve &
  SolvedBoard & {
    /** What `lineNameOf` says. */
    line: string;
    before: string[];
    stackChips: number;
    /** What `flopNameOf` says of the problem. Null on later streets. */
    flopName: string | null;
  };

/**
 * Made from the line's first flop, so it is another one when charts, sizes or solver have changed: then older boards are no longer
 * dealt. Later streets have bet sizes that no flop knows.
 */
export function lineNameOf(line: DrillLine, before: readonly string[]): string {
  const { problem } = flopOfLine(line, STOCK_FLOPS[line][0]!.match(/../g)!);
  return solveKeyOf(before.length === 0 ? problem : { ...problem, betSizes: BET_SIZES });
}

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
