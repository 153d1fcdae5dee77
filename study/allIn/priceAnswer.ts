import { roundTo } from '../../figures/rounding';
import { actionKindOf } from '../../poker/actionCodes';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { swapComboCards } from '../../poker/startingHands';
import { orderedCombo } from '../../solver/hands';
import type { StreetNode } from '../../solver/street';
import { type Grade, labelOf } from '../grading';
import type { HeroDecision, SnapshotInput } from '../heroDecisions';
import { theSeat } from '../seatLabels';
import { rangeBefore, strongHandsOf } from '../strongHands';
import { callAgainst } from './allInAnswer';
import { allInHeadline, allInSentence } from './allInWords';

/** In equity that a call needs. More than two pots are bet by people for reasons of their own, and a solve knows none of them. */
const DEAR_FROM = 0.4;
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
  { potOdds, positions, next_to_act }: SnapshotInput,
): PriceAnswer | null {
  const { actor, board, history } = node;
  if (!potOdds.isFacingBet) return null;
  const isAllIn = actionKindOf(history.at(-1) ?? '') === 'all-in';
  if (!isAllIn && board.length < 5 && !isDear({ potOdds })) return null;
  const opponent = positions[otherSide(next_to_act)];
  const against = [
    { words: `all that ${theSeat(opponent)} can have here`, range: rangeBefore(node, otherSide(actor)) },
    { words: 'strong hands alone', range: strongHandsOf(node, otherSide(actor)) },
  ];
  const equities = against.flatMap(({ range }) => comboEquityVsRange(combo, range, board)?.equity ?? []);
  if (equities.length < against.length) return null;
  const name = swapComboCards(orderedCombo(combo));
  const { betAmountBB: callBb, potBB: potBb, requiredEquity, impliedOddsPercentage: neededPct } = potOdds;
  const own = callAgainst(equities, requiredEquity);
  // Where all have the same hand, the call is as sure as its price.
  const isShared = equities.every(equity => Math.abs(equity - 0.5) < 1e-6);
  if (isShared) own.best = requiredEquity < 0.5 ? 'call' : 'fold';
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
