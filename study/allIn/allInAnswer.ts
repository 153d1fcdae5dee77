import { sum } from '../../figures/sums';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { shareOfDeals } from '../preflop/chartReading';
import { theSeat } from '../seatLabels';
import type { AllInSpot, FacedAllIn, FacedOpponent } from './allInSpot';
import { callAgainstAll } from './callAgainstAll';
import { strongHands } from './heldHands';
import { equitiesAgainst, type HeldRange, isGame, type SolveJams } from './jamOrFold';

/** What is known of a decision about all the chips. */
export type AllInAnswer = Omit<AllInSpot, 'game' | 'call'> & {
  hands: Record<string, AllInHand>;
  /** The equity that a call needs, in percent. */
  neededPct: number | null;
  /** What the others hold: one entry for each where that is known, two where it lies between them. */
  against: { words: string; range: ClassWeights }[];
  /** Those who are in already. */
  opponents: number;
  /** Who goes all-in goes in with these. Null where nobody has solved it. */
  jams: ClassWeights | null;
  /** With these the others call his own all-in: each counts for as many as would. Null for a call. */
  calledWith: ClassWeights | null;
};

type AllInHand = {
  /** Null where it depends on what the others hold. */
  best: 'all-in' | 'call' | 'fold' | null;
  /** How often all the chips go in, from 0 to 1, and what that wins more than a fold. Null where that depends, too. */
  share: number | null;
  evBb: number | null;
  /** What a check wins more than a fold, for a big blind whom nobody has raised. */
  checkBb?: number;
  /** In percent, against each that `against` tells. Empty for several opponents. */
  equityPcts: number[];
  /** What a call before the flop wins more than a fold, against all that they may hold and against the strongest. */
  callsBb?: number[];
  /** How often everybody else folds to his all-in, in percent. Null for a call. */
  unansweredPct: number | null;
};

/** Nobody knows to a point of equity what somebody goes all-in with. Closer than that, it depends on him. */
const SURE_BY = 0.03;

/** `equities` has 169 rows: how often each hand beats each other one. */
export function answerAllIn(
  { game, call, ...spot }: AllInSpot,
  solve: SolveJams,
  equities: ArrayLike<number>,
): AllInAnswer | null {
  if (call) return { ...spot, ...answerCall(call, solve, equities) };
  if (!game) return null;
  const { jams, calls } = solve(game);
  const { shares, evBb, unanswered, range, checksBb } = jams;
  const hands = byClass(
    shares.map((share, hand): AllInHand => {
      const best = share >= 0.5 ? 'all-in' : 'fold';
      const free = checksBb && { checkBb: checksBb[hand]! };
      return { best, share, evBb: evBb[hand]!, ...free, equityPcts: [], unansweredPct: unanswered[hand]! * 100 };
    }),
  );
  // Who has only called may hold anything, so the narrowest range is the raiser's.
  const [raised] = game.callers
    .flatMap(({ range }) => (range && !isGame(range) ? [{ range }] : []))
    .sort((a, b) => shareOfDeals(a.range) - shareOfDeals(b.range));
  const against =
    spot.versus && raised ? [{ words: `what ${theSeat(spot.versus)} raises with`, range: raised.range }] : [];
  const calledWith = byClass(
    handGridNames.map((name, hand) =>
      sum(calls.map(({ shares }, caller) => shares[hand]! * heldShare(game.callers[caller]!.range, name, solve))),
    ),
  );
  return { ...spot, hands, jams: range, neededPct: null, against, opponents: 0, calledWith };
}

function heldShare(range: HeldRange, handClass: string, solve: SolveJams): number {
  const held = isGame(range) ? solve(range).jams.range : range;
  return held ? (held[handClass] ?? 0) : 1;
}

function answerCall(call: FacedAllIn, solve: SolveJams, equities: ArrayLike<number>) {
  const { callBb, potBb, opponents } = call;
  const needed = callBb / (potBb + callBb);
  const isOne = opponents.length === 1;
  const met = opponents.map(opponent => rangesMet(opponent, isOne, solve, equities));
  const facts = { neededPct: needed * 100, against: met.flat(), opponents: opponents.length, calledWith: null };
  if (isOne) {
    const won = met[0]!.map(({ range }) => equitiesAgainst(range, equities));
    const hands = handGridNames.map((_, hand): AllInHand => {
      const equity = won.map(wins => wins[hand]!);
      const callsBb = equity.map(share => share * (potBb + callBb) - callBb);
      if (equity.length > 1) return { ...callAgainst(equity, needed), callsBb };
      const evBb = callsBb[0]!;
      const best = evBb >= 0 ? 'call' : 'fold';
      return { best, share: best === 'call' ? 1 : 0, evBb, equityPcts: [equity[0]! * 100], unansweredPct: null };
    });
    return { ...facts, hands: byClass(hands), jams: isGame(opponents[0]!.held.widest) ? met[0]![0]!.range : null };
  }
  // All of them hold what they may, or all of them strong hands.
  const cases = met.some(ranges => ranges.length > 1) ? [0, 1] : [0];
  const callsBb = cases.map(place => {
    const held = opponents.map((opponent, i) => ({ ...opponent, range: (met[i]![place] ?? met[i]![0]!).range }));
    return callAgainstAll(call, held);
  });
  const hands = handGridNames.map((_, hand) =>
    callAgainstSeveral(
      callsBb.map(evBb => evBb[hand]!),
      potBb + callBb,
    ),
  );
  return { ...facts, hands: byClass(hands), jams: null };
}

/** All that he may have, and his strong hands alone where he isn't known to play all of it. */
function rangesMet(
  { held: { words, widest, strongest }, goesOnWith }: FacedOpponent,
  isOne: boolean,
  solve: SolveJams,
  equities: ArrayLike<number>,
): AllInAnswer['against'] {
  const alone = 'strong hands alone';
  if (isGame(widest)) {
    const { range } = solve(widest).jams;
    if (isOne) return [{ words, range }];
    // Near enough for one player, but what each of several does otherwise adds up.
    return [
      { words, range: strongestOf(range, 4 / 3, equities) },
      { words: alone, range: { ...strongestOf(range, 2 / 3, equities), ...strongHands(2) } },
    ];
  }
  const strong = Object.entries(widest).filter(([handClass]) => strongest?.[handClass]);
  // Who still has to answer folds the others anyway, and who raises for the fourth time has nothing else.
  const isKnown = goesOnWith !== null || strong.length === 0 || strong.length === Object.keys(widest).length;
  return [{ words, range: widest }, ...(isKnown ? [] : [{ words: alone, range: Object.fromEntries(strong) }])];
}

/** So many times as many hands as a range has: those that do best against it. */
export function strongestOf(range: ClassWeights, times: number, equities: ArrayLike<number>): ClassWeights {
  const won = equitiesAgainst(range, equities);
  let left = shareOfDeals(range) * times;
  const strongest = handGridNames
    .map((handClass, hand) => ({ handClass, equity: won[hand]! }))
    .sort((a, b) => b.equity - a.equity)
    .filter(({ handClass }) => {
      const share = shareOfDeals({ [handClass]: 1 });
      left -= share;
      return left > -share / 2;
    });
  return Object.fromEntries(strongest.map(({ handClass }) => [handClass, 1]));
}

/** A call against what the raiser may hold, from all of it to the strongest. */
export const callAgainst = (equities: readonly number[], needed: number): AllInHand => ({
  best: surePlay(equities.map(share => share - needed)),
  share: null,
  evBb: null,
  equityPcts: equities.map(share => share * 100),
  unansweredPct: null,
});

function callAgainstSeveral(callsBb: number[], potBb: number): AllInHand {
  const best = surePlay(callsBb.map(evBb => evBb / potBb));
  const isOne = best !== null && callsBb.length === 1;
  const [share, evBb] = isOne ? [best === 'call' ? 1 : 0, callsBb[0]!] : [null, null];
  return { best, share, evBb, equityPcts: [], callsBb, unansweredPct: null };
}

/**
 * By what a call has more than it needs, as a part of the pot, against each of the ranges. Nobody has more than the widest of them, but
 * he may have less than the strongest: so a call needs room to spare against each, and a fold against one.
 */
function surePlay(spare: readonly number[]): 'call' | 'fold' | null {
  const [least, most] = [Math.min(...spare), Math.max(...spare)];
  if (least >= SURE_BY) return 'call';
  return most < 0 && least < -SURE_BY ? 'fold' : null;
}

const byClass = <Value>(values: readonly Value[]): Record<string, Value> =>
  Object.fromEntries(handGridNames.map((name, hand) => [name, values[hand]!]));
