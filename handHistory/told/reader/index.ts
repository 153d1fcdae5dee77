import { type LineReading, playLine } from '../playLine';
import type { ToldLine } from '../line';
import { lineOf } from './lineOf';
import type { Network } from './network';
import { sayLines } from './sayLines';
import { readSigns } from './signs';

export type LineOption = { line: ToldLine; logChance: number; played: LineReading };

const WAYS = 5;

/** What a text may mean, the likeliest first, and how each can be played. */
export function readLines(network: Network, text: string): LineOption[] {
  const signs = readSigns(text);
  return sayLines(network, signs, WAYS).map(({ codes, logChance }) => {
    const line = lineOf(codes, signs);
    return { line, logChance, played: playLine(line) };
  });
}
