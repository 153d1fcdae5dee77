import { roundTo, shownSign } from '../../figures/rounding';
import { type ClassWeights, rangeTextToWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { inBb } from '../commentRules';
import type { AllInSpot, FacedAllIn } from './allInSpot';
import { equitiesAgainst, type JamSolution } from './jamOrFold';

/** What is known of a decision between a fold and all the chips. */
export type AllInAnswer = Omit<AllInSpot, 'game' | 'call'> & {
  hands: Record<string, AllInHand>;
  /** The equity that a call needs, in percent. */
  neededPct: number | null;
  /** What those hold whom a call meets, in words: one entry where that is known, two where it lies between them. */
  against: string[];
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
};

const STRONG = { words: 'strong hands alone', range: rangeTextToWeights('AA-TT,AKs-AQs,AKo-AQo') };

/** `equities` has 169 rows: how often each hand beats each other one. */
export function answerAllIn(
  { game: _, call, ...spot }: AllInSpot,
  solution: JamSolution | null,
  equities: ArrayLike<number>,
): AllInAnswer | null {
  const jams = solution && byClass(solution.jams.shares);
  if (!call) {
    if (!solution) return null;
    const { shares, evBb } = solution.jams;
    const hands = byClass(
      shares.map((share, hand): AllInHand => {
        const best = share >= 0.5 ? 'all-in' : 'fold';
        return { best, share, evBb: evBb[hand]!, equityPcts: [] };
      }),
    );
    return { ...spot, hands, jams, neededPct: null, against: [], opponents: 0 };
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
    against: ranges.map(({ words }) => words),
    opponents,
  };

  function handFacing(equity: number[]): AllInHand {
    const equityPcts = equity.map(share => share * 100);
    // Who beats one of several is still beaten by another.
    const least = Math.min(...equity.map(share => 1 - opponents * (1 - share)));
    const best = least >= needed ? 'call' : Math.max(...equity) < needed ? 'fold' : null;
    if (equity.length > 1 || opponents > 1) return { best, share: null, evBb: null, equityPcts };
    return { best, share: best === 'call' ? 1 : 0, evBb: equity[0]! * (potBb + callBb) - callBb, equityPcts };
  }
}

const byClass = <Value>(values: readonly Value[]): Record<string, Value> =>
  Object.fromEntries(handGridNames.map((name, hand) => [name, values[hand]!]));

/** Who calls somebody's all-in holds no more than he does, so his hands stand for all. */
function rangesMet({ widest, isUsualRaise, opponents }: FacedAllIn, jams: ClassWeights | null, versus: string) {
  if (jams) return [{ words: `what the ${versus} goes all-in with`, range: jams }];
  return isUsualRaise && opponents === 1 ? [widest] : [widest, STRONG];
}

export type Advice = { headline: string; sentence: string };

export function allInAdvice(answer: AllInAnswer, handClass: string): Advice {
  const { versus, isTournament, play } = answer;
  const { best } = answer.hands[handClass]!;
  const headlines = {
    'all-in': `Go all-in with ${handClass}`,
    call: `Call with ${handClass}`,
    fold: play === 'all-in' && versus ? `${handClass} is no all-in here` : `Fold ${handClass}`,
  };
  return {
    headline: best ? headlines[best] : `A call needs ${percent(answer.neededPct!)} equity`,
    sentence: `${sentenceOf(answer, handClass)}${isTournament ? " Prize money isn't counted." : ''}`,
  };
}

function sentenceOf({ play, versus, hands, neededPct, against, opponents }: AllInAnswer, handClass: string): string {
  const { best, evBb, equityPcts } = hands[handClass]!;
  if (play === 'all-in') {
    const compared = versus ? ' A call is not compared.' : '';
    return `With ${handClass}, ${worthOf('an all-in', evBb!)}.${compared}`;
  }
  const need = `A call needs ${percent(neededPct!)} equity`;
  const [most = 0, least = most] = equityPcts;
  if (opponents > 1) {
    if (best === 'fold') return `${need}, and ${handClass} has ${percent(most)} against one of them alone.`;
    if (best === null) return `${need}. Nobody knows what ${opponents} players hold here.`;
    return `${need}, and ${handClass} has more against all ${opponents} of them.`;
  }
  if (evBb !== null) {
    return `${need}, and ${handClass} has ${percent(most)} against ${against[0]}: ${worthOf('a call', evBb)}.`;
  }
  const figures = `${need}. ${handClass} has ${percent(most)} against ${against[0]}, and ${percent(least)} against ${against[1]}`;
  return best ? `${figures}.` : `${figures}, so it depends on what he goes all-in with.`;
}

function worthOf(play: string, evBb: number): string {
  const sign = shownSign(evBb, 1);
  if (sign === 0) return `${play} is worth as much as a fold`;
  return sign > 0 ? `${play} wins ${inBb(evBb)} more than a fold` : `a fold is worth ${inBb(-evBb)} more than ${play}`;
}

const percent = (pct: number) => `${roundTo(pct, 1)}%`;
