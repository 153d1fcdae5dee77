import { sumOf } from '../figures/sums';
import type { ClassWeights } from '../poker/rangeText';
import { handGridNames, liveCombosOfClass } from '../poker/startingHands';

/**
 * Before the flop with a short stack, where everybody goes all-in or folds. Hands are known by their places among the 169. One
 * player at most calls a jam: who would call behind him folds.
 */
export type JamGame = {
  /** What the player puts in when he jams, in big blinds. */
  riskBb: number;
  /** What lies there already, his own blind too. */
  potBb: number;
  /** Those who may call, in their order. */
  callers: JamCaller[];
};
type JamCaller = {
  /** What he still has to put in. */
  callBb: number;
  /** What he can hold. Everything, for who has not acted yet. */
  range: ClassWeights | null;
};

/** For each hand: how often it jams, and what that wins more than a fold, in big blinds. */
export type JamSolution = { jams: number[]; evBb: number[] };

const CLASSES = handGridNames.length;
const ROUNDS = 400;

/** `equities` has 169 rows: how often each hand beats each other one. */
export function solveJamOrFold({ riskBb, potBb, callers }: JamGame, equities: ArrayLike<number>): JamSolution {
  const pairs = pairCounts();
  const ranges = callers.map(({ range }) => handGridNames.map(name => (range ? (range[name] ?? 0) : 1)));
  // The average play of many rounds, in each of which everybody answers best to what the others have played on average.
  const jams = handGridNames.map(() => 1);
  const calls = callers.map(() => handGridNames.map(() => 0.5));
  let evBb = handGridNames.map(() => 0);
  for (let round = 1; round <= ROUNDS; round++) {
    const weight = 2 / (round + 1);
    evBb = handGridNames.map((_, own) => jamValue(own));
    for (let hand = 0; hand < CLASSES; hand++) jams[hand]! += weight * ((evBb[hand]! > 0 ? 1 : 0) - jams[hand]!);
    for (const [caller, { callBb }] of callers.entries()) {
      for (let hand = 0; hand < CLASSES; hand++) {
        const best = callValue(hand, callBb) > 0 ? 1 : 0;
        calls[caller]![hand]! += weight * (best - calls[caller]![hand]!);
      }
    }
  }
  return { jams, evBb };

  function jamValue(own: number): number {
    let value = 0;
    let isOpen = 1; // how often nobody has called yet
    for (const [caller, { callBb }] of callers.entries()) {
      let held = 0;
      let called = 0;
      let won = 0;
      for (let other = 0; other < CLASSES; other++) {
        const weight = pairs[own * CLASSES + other]! * ranges[caller]![other]!;
        const calling = weight * calls[caller]![other]!;
        held += weight;
        called += calling;
        won += calling * equities[own * CLASSES + other]!;
      }
      const share = held > 0 ? called / held : 0;
      if (called > 0) value += isOpen * share * ((won / called) * (potBb + riskBb + callBb) - riskBb);
      isOpen *= 1 - share;
    }
    return value + isOpen * potBb;
  }

  function callValue(own: number, callBb: number): number {
    let met = 0;
    let won = 0;
    for (let other = 0; other < CLASSES; other++) {
      const weight = pairs[own * CLASSES + other]! * jams[other]!;
      met += weight;
      won += weight * equities[own * CLASSES + other]!;
    }
    return met > 0 ? (won / met) * (potBb + riskBb + callBb) - callBb : 0;
  }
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
