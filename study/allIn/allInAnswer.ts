import { type ClassWeights, rangeTextToWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { theSeat } from '../seatLabels';
import type { AllInSpot, FacedAllIn } from './allInSpot';
import { equitiesAgainst, type JamSolution } from './jamOrFold';

/** What is known of a decision between a fold and all the chips. */
export type AllInAnswer = Omit<AllInSpot, 'game' | 'call'> & {
  hands: Record<string, AllInHand>;
  /** The equity that a call needs, in percent. */
  neededPct: number | null;
  /** What the raiser holds: one entry where that is known, two where it lies between them. */
  against: { words: string; range: ClassWeights }[];
  opponents: number;
  /** Who goes all-in goes in with these. Null where nobody has solved it. */
  jams: ClassWeights | null;
};

type AllInHand = {
  /** Null where it depends on what the others hold. */
  best: 'all-in' | 'call' | 'fold' | null;
  /** How often all the chips go in, from 0 to 1, and what that wins more than a fold. Null where that depends, too. */
  share: number | null;
  evBb: number | null;
  /** In percent, against each that `against` tells. */
  equityPcts: number[];
  /** How often everybody else folds to his all-in, in percent. Null for a call. */
  unansweredPct: number | null;
};

const STRONG = rangeTextToWeights('AA-99,AKs-AJs,AKo-AQo');
/** Nobody knows to a point of equity what somebody goes all-in with. Closer than that, it depends on him. */
export const SURE_BY = 0.03;

/** `equities` has 169 rows: how often each hand beats each other one. */
export function answerAllIn(
  { game, call, ...spot }: AllInSpot,
  solution: JamSolution | null,
  equities: ArrayLike<number>,
): AllInAnswer | null {
  const held = (name: string) => (game?.range ? (game.range[name] ?? 0) : 1);
  const jams = solution && byClass(solution.jams.shares.map((share, hand) => share * held(handGridNames[hand]!)));
  if (!call) {
    if (!solution) return null;
    const { shares, evBb, unanswered } = solution.jams;
    const hands = byClass(
      shares.map((share, hand): AllInHand => {
        const best = share >= 0.5 ? 'all-in' : 'fold';
        return { best, share, evBb: evBb[hand]!, equityPcts: [], unansweredPct: unanswered[hand]! * 100 };
      }),
    );
    const raised = game!.callers.flatMap(({ range }) =>
      range ? { words: `what ${theSeat(spot.versus!)} raises with`, range } : [],
    );
    return { ...spot, hands, jams, neededPct: null, against: raised, opponents: 0 };
  }
  const { callBb, potBb, opponents } = call;
  const ranges = rangesMet(call, jams, spot.versus!);
  const met = ranges.map(({ range }) => equitiesAgainst(range, equities));
  const needed = callBb / (potBb + callBb);
  return {
    ...spot,
    hands: byClass(handGridNames.map((_, hand) => handFacing(met.map(equity => equity[hand]!)))),
    jams,
    neededPct: needed * 100,
    against: ranges,
    opponents,
  };

  function handFacing(equity: number[]): AllInHand {
    if (equity.length > 1 || opponents > 1) return callAgainst(equity, needed, opponents);
    const evBb = equity[0]! * (potBb + callBb) - callBb;
    const best = evBb >= 0 ? 'call' : 'fold';
    return { best, share: best === 'call' ? 1 : 0, evBb, equityPcts: [equity[0]! * 100], unansweredPct: null };
  }
}

/** A call against what the raiser may hold, from all of it to the strongest: it is sure where it is clearly right against each. */
export function callAgainst(equities: readonly number[], needed: number, opponents = 1): AllInHand {
  // Who beats one of several is still beaten by another.
  const least = Math.min(...equities.map(share => 1 - opponents * (1 - share)));
  const most = Math.max(...equities);
  const best = least >= needed + SURE_BY ? 'call' : most < needed - SURE_BY ? 'fold' : null;
  return { best, share: null, evBb: null, equityPcts: equities.map(share => share * 100), unansweredPct: null };
}

const byClass = <Value>(values: readonly Value[]): Record<string, Value> =>
  Object.fromEntries(handGridNames.map((name, hand) => [name, values[hand]!]));

/** Who calls somebody's all-in holds no more than he does, so his hands stand for all. */
function rangesMet({ widest, isUsualRaise, opponents }: FacedAllIn, jams: ClassWeights | null, versus: string) {
  if (jams) return [{ words: `what ${theSeat(versus)} goes all-in with`, range: jams }];
  if (isUsualRaise && opponents === 1) return [widest];
  const strongest = Object.entries(widest.range).filter(([handClass]) => STRONG[handClass]);
  // Who raises for the fourth time has nothing else.
  if (strongest.length === Object.keys(widest.range).length) return [widest];
  return [widest, { words: 'strong hands alone', range: Object.fromEntries(strongest) }];
}
