import { sumOf } from '../../figures/sums';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames, liveCombosOfClass } from '../../poker/startingHands';

/**
 * Before the flop with a short stack, where everybody goes all-in or folds. Hands are known by their places among the 169. Several
 * may call a jam, but none of them reckons with another who still could.
 */
export type JamGame = {
  /** What the player who jams wins when nobody calls, his own blind too. */
  potBb: number;
  range: HeldRange;
  /** A big blind whom nobody has raised may check, and wins his share of the pot with that. */
  canCheck?: boolean;
  /** Those who may call, the largest stack first. */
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
/**
 * `unanswered`: how often everybody folds to it. `range`: what goes all-in, as parts of all that can be dealt. `checksBb`: what a check
 * wins more than a fold, where he can.
 */
export type JamSolution = {
  jams: HandPlays & { unanswered: number[]; range: ClassWeights; checksBb: number[] | null };
  calls: HandPlays[];
};

export type SolveJams = (game: JamGame) => JamSolution;

const CLASSES = handGridNames.length;
const ROUNDS = 200;

/** `equities` has 169 rows: how often each hand beats each other one. `solve` serves the games of those who are all-in already. */
export function solveJamOrFold(
  { potBb, range, canCheck = false, callers }: JamGame,
  equities: ArrayLike<number>,
  solve: SolveJams,
): JamSolution {
  const meetings = meetingsOf(equities);
  const [own, ...ranges] = [{ range }, ...callers].map(({ range }) => {
    const held = isGame(range) ? solve(range).jams.range : range;
    return Float64Array.from(handGridNames, name => (held ? (held[name] ?? 0) : 1));
  }) as [Float64Array, ...Float64Array[]];
  const held = ranges.map(range => meetings(range).met);
  const allIn = callers.map(({ callBb }, caller): Met => {
    if (callBb > 0) return NOBODY;
    const { met, won } = meetings(ranges[caller]!);
    return { chance: new Float64Array(CLASSES).fill(1), odds: oddsOf(met, won) };
  });
  const checksBb = canCheck ? checkValues() : null;
  // The average play of many rounds, in each of which everybody answers best to what the others have played on average.
  // The later ones count more: the first answers are wild.
  const jams = new Float64Array(CLASSES).fill(1);
  const calls = callers.map(() => new Float64Array(CLASSES).fill(0.5));
  for (let round = 1; round <= ROUNDS; round++) {
    const weight = 4 / (round + 3);
    answerBest(jams, jamValues().values, weight, checksBb);
    for (const [caller, evBb] of callValues().entries()) answerBest(calls[caller]!, evBb, weight);
  }
  const callEvBb = callValues();
  const { values, isOpen } = jamValues();
  const goesIn = Object.fromEntries(handGridNames.map((name, hand) => [name, jams[hand]! * own[hand]!]));
  return {
    jams: { shares: [...jams], evBb: [...values], unanswered: [...isOpen], range: goesIn, checksBb },
    calls: calls.map((shares, caller) => ({ shares: [...shares], evBb: [...callEvBb[caller]!] })),
  };

  /** Everybody who is in sees the cards for what lies there. */
  function checkValues(): number[] {
    const odds = ranges.map(range => {
      const { met, won } = meetings(range);
      return oddsOf(met, won);
    });
    return handGridNames.map((_, hand) => potBb / (1 + sumOf(odds, one => one[hand]!)));
  }

  function jamValues() {
    const values = new Float64Array(CLASSES);
    const isOpen = new Float64Array(CLASSES).fill(1); // how often nobody has called yet
    const others = callers.map((_, caller): Met => {
      const { met, won } = meetings(ranges[caller]!.map((share, hand) => share * calls[caller]![hand]!));
      const all = held[caller]!;
      return { chance: met.map((some, hand) => (some > 0 ? some / all[hand]! : 0)), odds: oddsOf(met, won) };
    });
    for (const [caller, { riskBb, sideBb }] of callers.entries()) {
      const { chance, odds } = others[caller]!;
      for (let hand = 0; hand < CLASSES; hand++) {
        if (chance[hand] === 0) continue;
        const wonBb = wonFrom(caller, hand, odds[hand]!, others);
        values[hand]! += isOpen[hand]! * chance[hand]! * (wonBb + sideBb - riskBb);
        isOpen[hand]! *= 1 - chance[hand]!;
      }
    }
    return { values: values.map((value, hand) => value + isOpen[hand]! * potBb), isOpen };
  }

  function callValues(): Float64Array[] {
    const { met, won } = meetings(jams.map((share, hand) => share * own[hand]!));
    const odds = oddsOf(met, won);
    return callers.map(({ callBb }, caller) => {
      const others = allIn.map((one, other) => (other === caller ? NOBODY : one));
      return met.map((all, hand) => {
        if (all === 0) return 0;
        const larger = sumOf(others.slice(0, caller), one => one.chance[hand]! * one.odds[hand]!);
        return wonFrom(caller, hand, odds[hand]! + larger, others) - callBb;
      });
    });
  }

  /**
   * What a hand wins on average of the pot between who jams and a caller. Who stands behind him in the list may be in, too: he pays for
   * a part of the pot, and takes his share of that.
   */
  function wonFrom(caller: number, hand: number, odds: number, others: Met[]): number {
    const { riskBb, callBb, potBb } = callers[caller]!;
    let restBb = potBb + riskBb + callBb;
    let upToBb = riskBb;
    let players = 2;
    let against = odds;
    let wonBb = 0;
    for (let other = caller + 1; other < callers.length; other++) {
      const chance = others[other]!.chance[hand]!;
      if (chance === 0) continue;
      const { riskBb, callBb } = callers[other]!;
      const partBb = players * (upToBb - riskBb); // too dear for him
      wonBb += partBb / (1 + against);
      restBb += chance * callBb - partBb;
      upToBb = riskBb;
      players += chance;
      against += chance * others[other]!.odds[hand]!;
    }
    return wonBb + restBb / (1 + against);
  }
}

/**
 * A player who may be in as well, for each hand that meets him: how often he is, and how often he wins for each time that the hand
 * does. Against several these odds add up, nearly.
 */
type Met = { chance: Float64Array; odds: Float64Array };
const NOBODY: Met = { chance: new Float64Array(CLASSES), odds: new Float64Array(CLASSES) };
const oddsOf = (met: Float64Array, won: Float64Array) =>
  met.map((all, hand) => (won[hand]! > 0 ? (all - won[hand]!) / won[hand]! : 0));

export const isGame = (range: HeldRange): range is JamGame => range !== null && Array.isArray(range.callers);

function answerBest(
  shares: Float64Array,
  evBb: Float64Array,
  weight: number,
  insteadBb: readonly number[] | null = null,
) {
  for (let hand = 0; hand < CLASSES; hand++) {
    const isBest = evBb[hand]! > (insteadBb?.[hand] ?? 0);
    shares[hand]! += weight * ((isBest ? 1 : 0) - shares[hand]!);
  }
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
