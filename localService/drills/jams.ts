import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type JamPlays, jamGameOf, type PreflopPlace } from '../../drills/preflopSpots';
import { handGridNames } from '../../poker/startingHands';
import type { StudyCalls } from '../solving/studyCalls';

/** How often each starting hand beats each other one, as the stock has it: parts of 65,535, row by row. */
export const EQUITIES_FILE = join(import.meta.dirname, 'preflopEquities.bin');
const EQUITY_UNITS = 65_535;
export const packEquities = (equities: Float64Array) =>
  Buffer.from(Uint16Array.from(equities, equity => Math.round(equity * EQUITY_UNITS)).buffer);

export type Jams = ReturnType<typeof openJams>;

/** Solves the jam-or-fold game of each place once for each run. */
export function openJams(calls: StudyCalls) {
  const solved = new Map<string, Promise<JamPlays>>();
  let equities: Float64Array | null = null;

  async function solve(place: PreflopPlace): Promise<JamPlays> {
    if (!equities) {
      const bytes = readFileSync(EQUITIES_FILE);
      equities = Float64Array.from({ length: bytes.length / 2 }, (_, i) => bytes.readUInt16LE(2 * i) / EQUITY_UNITS);
    }
    const { jams, evBb } = await calls.solveJamOrFold(jamGameOf(place), equities);
    const byClass = (values: number[]) => Object.fromEntries(handGridNames.map((name, i) => [name, values[i]!]));
    return { shares: byClass(jams), evBb: byClass(evBb) };
  }

  /** Null where more can be done than go all-in or fold. */
  return (place: PreflopPlace): Promise<JamPlays> | null => {
    if (place.gameType !== 'mtt') return null;
    const name = JSON.stringify(place);
    const known = solved.get(name) ?? solve(place);
    solved.set(name, known);
    known.catch(() => solved.delete(name)); // the thread may be back at the next question
    return known;
  };
}
