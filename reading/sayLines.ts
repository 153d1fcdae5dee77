import { featuresOf } from './features';
import type { Network, Said } from './network';
import type { Sign } from './signs';

/** What keeps a line well-formed: its words, and which of them, or which signs, may come next. */
export type Grammar<Place> = {
  words: readonly string[];
  start: Place;
  /** Behind a word, or behind a sign that was pointed at. */
  placeAfter: (place: Place, said: string | { sign: number }) => Place;
  canSay: (place: Place, word: string) => boolean;
  /** `said` has the signs that the line points at already. */
  canPoint: (place: Place, signs: readonly Sign[], at: number, said: readonly number[]) => boolean;
  /** What follows from what was said, however the text reads: the rows in which the model looks it up. */
  known?: (place: Place) => readonly number[];
};

/**
 * A line as the model says it: the numbers of words, and behind them those of the signs that it points at. `pointBehind` tells for each
 * sign how likely it points there once all is said, as a logarithm. It can be asked until the next text is read.
 */
export type SaidLine = { codes: number[]; logChance: number; pointBehind: () => Float32Array };

const MOST_CODES = 150;
/** What is so much less likely than the best, as a logarithm, is given up. */
const FAR_BEHIND = 6;

/** The likeliest lines that keep to the grammar, best first. */
export function sayLines<Place>(
  network: Network,
  grammar: Grammar<Place>,
  signs: readonly Sign[],
  width: number,
): SaidLine[] {
  if (signs.length === 0) return [];
  const reading = network.read(signs.map((_, at) => featuresOf(signs, at, network.pieces)));
  type Way = { codes: number[]; logChance: number; said: Said; place: Place };
  const { words } = grammar;
  let ways: Way[] = [{ codes: [], logChance: 0, said: reading.start(), place: grammar.start }];
  const done: SaidLine[] = [];
  for (let length = 0; length < MOST_CODES && ways.length > 0; length++) {
    const next = reading.next(
      ways.map(({ said }) => said),
      ways.map(({ codes }) => codes.at(-1) ?? 0),
      ways.map(({ place }) => grammar.known?.(place) ?? []),
    );
    const steps: { way: Way; said: Said; code: number; logChance: number }[] = [];
    for (const [i, way] of ways.entries()) {
      const { logChances, said } = next[i]!;
      const pointed = way.codes.map(code => code - words.length);
      const best = bestCodes(logChances, width, code =>
        code < words.length
          ? grammar.canSay(way.place, words[code]!)
          : grammar.canPoint(way.place, signs, code - words.length, pointed),
      );
      steps.push(...best.map(code => ({ way, said, code, logChance: way.logChance + logChances[code]! })));
    }
    steps.sort((a, b) => b.logChance - a.logChance);
    ways = [];
    const least = Math.max(...[...steps, ...done].map(({ logChance }) => logChance)) - FAR_BEHIND;
    for (const { way, said, code, logChance } of steps.slice(0, width)) {
      if (logChance < least) break;
      const codes = [...way.codes, code];
      if (code === 0) done.push({ codes: way.codes, logChance, pointBehind: () => pointBehind(said) });
      else {
        const place = grammar.placeAfter(way.place, words[code] ?? { sign: code - words.length });
        ways.push({ codes, logChance, said, place });
      }
    }
    // Nothing that is still being said can become likelier than it is.
    if (
      done.length >= width &&
      ways.every(way => way.logChance < done.toSorted((a, b) => b.logChance - a.logChance)[width - 1]!.logChance)
    )
      break;
  }
  return done.sort((a, b) => b.logChance - a.logChance).slice(0, width);

  function pointBehind(said: Said): Float32Array {
    const [next] = reading.next([said], [0], [[]]);
    return next!.logChances.subarray(words.length);
  }
}

function bestCodes(logChances: Float32Array, count: number, isAllowed: (code: number) => boolean): number[] {
  const best: number[] = [];
  for (let code = 0; code < logChances.length; code++) {
    if (best.length === count && logChances[code]! <= logChances[best.at(-1)!]!) continue;
    if (!isAllowed(code)) continue;
    best.push(code);
    best.sort((a, b) => logChances[b]! - logChances[a]!);
    if (best.length > count) best.pop();
  }
  return best;
}
