import { roundTo } from '../../figures/rounding';
import { actionKindOf } from '../../poker/actionCodes';
import { comboEquityVsRange, rangeVsRangeEquity } from '../../poker/rangeEquity';
import { otherSide, type SolveSide } from '../../poker/solverNode';
import { swapComboCards } from '../../poker/startingHands';
import type { WeightedCombo } from '../../poker/weightedCombos';
import { orderedCombo } from '../../solver/hands';
import type { StreetNode, StreetReach } from '../../solver/street';
import { type Grade, labelOf } from '../grading';
import type { HeroDecision, SnapshotInput } from '../heroDecisions';
import { theSeat } from '../seatLabels';
import { callAgainst } from './allInAnswer';
import { allInHeadline, allInSentence } from './allInWords';

/** Who bets very much has strong hands, of all that he can have. Usual bets are made with more. */
const STRONGEST = { dear: 1 / 10, usual: 1 / 3 };
/** In equity that a call needs. More than two pots are bet by people for reasons of their own, and a solve knows none of them. */
const DEAR_FROM = 0.4;
/** In equity against strong hands. Who has more raises such a bet as gladly as he calls it. */
const RAISED_FROM = 0.55;
/** Whether a bet is answered by its price alone, whatever a solve says. */
export const isDear = ({ potOdds }: Pick<SnapshotInput, 'potOdds'>) => potOdds.requiredEquity > DEAR_FROM;

/** What follows from the price of a call, and from what the opponent came to the street with. */
export type PriceAnswer = {
  headline: string;
  sentence: string;
  /** Null where it depends on what he bets with. */
  best: 'call' | 'fold' | null;
  /** What the other play gives up at least. */
  lossBb: number;
};

/**
 * What to answer to a bet after the flop of which the solve knows nothing. Before the river that can be said of an all-in alone, and of
 * bets that are as dear: what comes later counts for little there. Null for any other decision.
 */
export function answerByPrice(
  node: StreetNode,
  combo: string,
  { potOdds, positions, next_to_act, stack_bb }: SnapshotInput,
): PriceAnswer | null {
  const { actor, board, history } = node;
  if (!potOdds.isFacingBet) return null;
  // The solve may read a bet so that leaves half of a stack behind.
  const isSolvedAllIn = actionKindOf(history.at(-1) ?? '') === 'all-in';
  const isAllIn = isSolvedAllIn && stack_bb <= potOdds.betAmountBB;
  const isUsual = !isAllIn && !isDear({ potOdds });
  if (isUsual && board.length < 5) return null;
  const opponent = positions[otherSide(next_to_act)];
  const strongest = strongestOf(node, otherSide(actor), STRONGEST.dear);
  const against = [
    { words: `all that ${theSeat(opponent)} can have here`, range: rangeBefore(node, otherSide(actor)) },
    isUsual
      ? { words: 'the best third of it', range: strongestOf(node, otherSide(actor), STRONGEST.usual) }
      : { words: 'strong hands alone', range: strongest },
  ];
  const equities = against.flatMap(({ range }) => comboEquityVsRange(combo, range, board)?.equity ?? []);
  if (equities.length < against.length) return null;
  const name = swapComboCards(orderedCombo(combo));
  const { betAmountBB: callBb, potBB: potBb, requiredEquity, impliedOddsPercentage: neededPct } = potOdds;
  const own = callAgainst(equities, requiredEquity);
  // Where all have the same hand, the call is as sure as its price.
  const isShared = equities.every(equity => Math.abs(equity - 0.5) < 1e-6);
  if (isShared) own.best = requiredEquity < 0.5 ? 'call' : 'fold';
  const canRaise = !isSolvedAllIn && stack_bb > 0;
  const againstStrongest = comboEquityVsRange(combo, strongest, board)?.equity ?? 0;
  const answer = {
    play: 'call' as const,
    versus: opponent,
    isOnlyChoice: true,
    isTournament: false,
    hands: { [name]: own },
    neededPct,
    against,
    opponents: 1,
    bets: isAllIn ? 'goes all-in' : 'bets',
    isRaiseAsGood: canRaise && own.best === 'call' && againstStrongest > RAISED_FROM,
  };
  const worthOf = (equity: number) => equity * (potBb + callBb) - callBb;
  return {
    headline: allInHeadline(answer, name),
    sentence: allInSentence(answer, name),
    best: own.best === 'all-in' ? null : own.best,
    lossBb: own.best === 'fold' ? -worthOf(Math.max(...equities)) : worthOf(Math.min(...equities)),
  };
}

/** How a fold or a call stands against such an answer. Null for a raise, and where it depends. */
export function gradeByPrice({ best, lossBb }: PriceAnswer, { action, input }: HeroDecision): Grade | null {
  const { type } = action;
  if (!best || (type !== 'fold' && type !== 'call')) return null;
  const codeOf = (play: 'call' | 'fold') => (play === 'call' ? 'C' : 'F');
  const evLossBb = type === best ? 0 : roundTo(lossBb, 2);
  const lossPct = roundTo(Math.min(100, (evLossBb / input.potOdds.potBB) * 100), 1);
  return {
    playedCode: codeOf(type),
    bestCode: codeOf(best),
    label: labelOf(lossPct),
    evLossBb,
    lossPct,
    actions: [],
    played: { actionId: codeOf(type), amountBb: action.amountBB, frequency: 1, evBb: 0, lossBb: evLossBb },
  };
}

/** What somebody began the street with. */
const rangeBefore = (node: StreetNode, side: SolveSide): WeightedCombo[] =>
  node[`range_${side}`].flatMap(({ combo, root_weight }: StreetReach) =>
    root_weight > 0 ? { combo, weight: root_weight } : [],
  );

/**
 * The best part of somebody's hands, by what they win from all that the other one can have. Players do wait with them, so each counts in
 * full, however seldom the solver would still have it.
 */
function strongestOf(node: StreetNode, side: SolveSide, share: number): WeightedCombo[] {
  const held = node[`range_${side}`].map(({ combo }) => ({ combo, weight: 1 }));
  const equities = rangeVsRangeEquity(held, rangeBefore(node, otherSide(side)), node.board)?.hero;
  const equityOf = ({ combo }: WeightedCombo) => equities?.get(combo) ?? 0;
  return held.toSorted((a, b) => equityOf(b) - equityOf(a)).slice(0, Math.ceil(held.length * share));
}
