import { sumOf } from '../../figures/sums';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames, liveCombosOfClass } from '../../poker/startingHands';

/**
 * Before the flop with a short stack, where everybody goes all-in or folds. Hands are known by their places among the 169. One
 * player at most calls a jam: the first in the list who wants to.
 */
export type JamGame = {
  /** What the player who jams wins when nobody calls, his own blind too. */
  potBb: number;
  range: HeldRange;
  /** Those who may call. */
  callers: JamCaller[];
};
/** Everything, for who has not acted yet. Who has gone all-in himself holds what his own game tells. */
export type HeldRange = ClassWeights | JamGame | null;
type JamCaller = {
  /** What each of the two still puts in when he calls. The shorter stack decides. */
  riskBb: number;
  callBb: number;
  /** What lies there already and is played for between them. */
  potBb: number;
  /** What he is too short to win: it goes to who jams. */
  sideBb: number;
  range: HeldRange;
};

/** For each hand: how often it goes in, and what that wins more than a fold, in big blinds. */
type HandPlays = { shares: number[]; evBb: number[] };
/** `unanswered`: how often everybody folds to it. `range`: what goes all-in, as parts of all that can be dealt. */
export type JamSolution = { jams: HandPlays & { unanswered: number[]; range: ClassWeights }; calls: HandPlays[] };

const CLASSES = handGridNames.length;
const ROUNDS = 200;

/** `equities` has 169 rows: how often each hand beats each other one. */
export function solveJamOrFold({ potBb, range, callers }: JamGame, equities: ArrayLike<number>): JamSolution {
  const meetings = meetingsOf(equities);
  const [own, ...ranges] = [{ range }, ...callers].map(({ range }) => {
    const held = isGame(range) ? solveJamOrFold(range, equities).jams.range : range;
    return Float64Array.from(handGridNames, name => (held ? (held[name] ?? 0) : 1));
  }) as [Float64Array, ...Float64Array[]];
  const held = ranges.map(range => meetings(range).met);
  // The average play of many rounds, in each of which everybody answers best to what the others have played on average.
  // The later ones count more: the first answers are wild.
  const jams = new Float64Array(CLASSES).fill(1);
  const calls = callers.map(() => new Float64Array(CLASSES).fill(0.5));
  for (let round = 1; round <= ROUNDS; round++) {
    const weight = 4 / (round + 3);
    answerBest(jams, jamValues().values, weight);
    for (const [caller, evBb] of callValues().entries()) answerBest(calls[caller]!, evBb, weight);
  }
  const callEvBb = callValues();
  const { values, isOpen } = jamValues();
  const goesIn = Object.fromEntries(handGridNames.map((name, hand) => [name, jams[hand]! * own[hand]!]));
  return {
    jams: { shares: [...jams], evBb: [...values], unanswered: [...isOpen], range: goesIn },
    calls: calls.map((shares, caller) => ({ shares: [...shares], evBb: [...callEvBb[caller]!] })),
  };

  function jamValues() {
    const values = new Float64Array(CLASSES);
    const isOpen = new Float64Array(CLASSES).fill(1); // how often nobody has called yet
    for (const [caller, { riskBb, callBb, potBb: betweenBb, sideBb }] of callers.entries()) {
      const { met, won } = meetings(ranges[caller]!.map((share, hand) => share * calls[caller]![hand]!));
      for (let hand = 0; hand < CLASSES; hand++) {
        const all = held[caller]![hand]!;
        if (all === 0) continue;
        values[hand]! +=
          (isOpen[hand]! * (won[hand]! * (betweenBb + riskBb + callBb) + met[hand]! * (sideBb - riskBb))) / all;
        isOpen[hand]! *= 1 - met[hand]! / all;
      }
    }
    return { values: values.map((value, hand) => value + isOpen[hand]! * potBb), isOpen };
  }

  function callValues(): Float64Array[] {
    const { met, won } = meetings(jams.map((share, hand) => share * own[hand]!));
    return callers.map(({ riskBb, callBb, potBb: betweenBb }) =>
      met.map((all, hand) => (all > 0 ? (won[hand]! / all) * (betweenBb + riskBb + callBb) - callBb : 0)),
    );
  }
}

export const isGame = (range: HeldRange): range is JamGame => range !== null && Array.isArray(range.callers);

function answerBest(shares: Float64Array, evBb: Float64Array, weight: number) {
  for (let hand = 0; hand < CLASSES; hand++) shares[hand]! += weight * ((evBb[hand]! > 0 ? 1 : 0) - shares[hand]!);
}

/** How often each hand beats a range. `equities` as above. */
export function equitiesAgainst(range: ClassWeights, equities: ArrayLike<number>): number[] {
  const { met, won } = meetingsOf(equities)(Float64Array.from(handGridNames, name => range[name] ?? 0));
  return Array.from(met, (all, hand) => (all > 0 ? won[hand]! / all : 0));
}

/** Tells how often each hand meets a range, and how often it beats it then. */
function meetingsOf(equities: ArrayLike<number>) {
  const pairs = pairCounts();
  const losses = pairs.map(
    (count, place) => count * equities[(place % CLASSES) * CLASSES + Math.floor(place / CLASSES)]!,
  );
  return (range: Float64Array): { met: Float64Array; won: Float64Array } => {
    const [met, won] = [new Float64Array(CLASSES), new Float64Array(CLASSES)];
    for (let other = 0; other < CLASSES; other++) {
      const share = range[other]!;
      if (share === 0) continue; // most hands never go in
      const row = other * CLASSES;
      for (let hand = 0; hand < CLASSES; hand++) {
        met[hand]! += pairs[row + hand]! * share;
        won[hand]! += losses[row + hand]! * share;
      }
    }
    return { met, won };
  };
}

let knownPairs: Float64Array | null = null;

/** In how many ways two hands can be dealt together. */
function pairCounts(): Float64Array {
  if (knownPairs) return knownPairs;
  const combos = handGridNames.map(name => liveCombosOfClass(name, []));
  const share = (a: string, b: string) => b.includes(a.slice(0, 2)) || b.includes(a.slice(2));
  knownPairs = Float64Array.from({ length: CLASSES * CLASSES }, (_, place) => {
    const [own, other] = [combos[Math.floor(place / CLASSES)]!, combos[place % CLASSES]!];
    return sumOf(own, a => other.filter(b => !share(a, b)).length);
  });
  return knownPairs;
}
