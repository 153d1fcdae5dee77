import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { HandRecord } from '../../handHistory/handRecord';
import { remember } from '../../poker/remember';
import { type AllInAnswer, answerAllIn } from '../../study/allIn/allInAnswer';
import { type AllInSpot, allInSpotAt } from '../../study/allIn/allInSpot';
import { type JamGame, type JamSolution, solveJamOrFold } from '../../study/allIn/jamOrFold';
import { heroDecisions } from '../../study/heroDecisions';
import type { StudyCalls } from './studyCalls';

/** How often each starting hand beats each other one: parts of 65,535, row by row. */
export const EQUITIES_FILE = join(import.meta.dirname, 'preflopEquities.bin');
const EQUITY_UNITS = 65_535;
export const packEquities = (equities: Float64Array) =>
  Buffer.from(Uint16Array.from(equities, equity => Math.round(equity * EQUITY_UNITS)).buffer);

let equities: Float64Array | null = null;
const solved = new Map<string, JamSolution>();

export function knownEquities(): Float64Array {
  if (equities) return equities;
  const bytes = readFileSync(EQUITIES_FILE);
  equities = Float64Array.from({ length: bytes.length / 2 }, (_, i) => bytes.readUInt16LE(2 * i) / EQUITY_UNITS);
  return equities;
}

/** Work of the thread: each game takes a moment, so the last ones are kept. */
export const allInWork = {
  solveJamOrFold: (game: JamGame): JamSolution =>
    remember(solved, 200, JSON.stringify(game), () => solveJamOrFold(game, knownEquities(), allInWork.solveJamOrFold)),
  answerAllIn: (spot: AllInSpot): AllInAnswer | null => answerAllIn(spot, allInWork.solveJamOrFold, knownEquities()),
};

/** What is known of each decision of the hero before the flop that is between a fold and all his chips. */
export const allInAnswersOf = (hand: HandRecord, calls: Pick<StudyCalls, 'answerAllIn'>) =>
  Promise.all(
    heroDecisions(hand)
      .filter(({ street }) => street === 'preflop')
      .map(({ actionIndex }) => {
        const spot = allInSpotAt(hand, actionIndex);
        return spot && calls.answerAllIn(spot);
      }),
  );
