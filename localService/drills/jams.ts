import { type JamPlays, jamGameAtPlace, type PreflopPlace } from '../../drills/preflopSpots';
import { handGridNames } from '../../poker/startingHands';
import type { StudyCalls } from '../solving/studyCalls';

export type Jams = ReturnType<typeof openJams>;

/** Solves the jam-or-fold game of each place once for each run. */
export function openJams(calls: Pick<StudyCalls, 'solveJamOrFold'>) {
  const solved = new Map<string, Promise<JamPlays>>();

  async function solve(place: PreflopPlace): Promise<JamPlays> {
    const { shares, evBb } = (await calls.solveJamOrFold(jamGameAtPlace(place))).jams;
    const byClass = (values: number[]) => Object.fromEntries(handGridNames.map((name, i) => [name, values[i]!]));
    return { shares: byClass(shares), evBb: byClass(evBb) };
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
