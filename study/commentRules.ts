import { roundTo } from '../figures/rounding';
import { actionKindOf, isSizedAggression } from '../poker/actionCodes';
import { type Card, countBySuit, rankOf, type Suit, suitOf } from '../poker/cards';
import { boardSummaryOf } from './boardSummary';
import { type Grade, leastLossBb, type SolvedAction } from './grading';
import type { SnapshotInput } from './heroDecisions';
import { codeWords, nounWords } from './playWords';
import type { SolverBlock } from './solverBlock';
import { actionLabel } from './strategyAction';

/** All that a comment may speak of. */
export type Spot = {
  input: SnapshotInput;
  block: SolverBlock;
  grade: Grade;
  /** What the hero did, and what the solver does most with his hand. */
  own: SolvedAction;
  best: SolvedAction;
  /** The solve lacks the size that was played. Then `own` is the nearest one, or stands between two. */
  isNearest: boolean;
  /** The opponent's seat. */
  opponent: string;
  /** In percent, against everything the opponent can hold here. */
  equity: number | null;
};

/** A sentence for the spots that it is true of. False where it has nothing to say. */
export type Rule = (spot: Spot) => string | false | undefined;
export type SectionLabel = 'Ranges' | 'Board' | 'Math' | 'Sizing' | 'Blockers' | 'Position' | 'Plan';

/** In each section the first rule that has something to say speaks. Only what stands out in this spot is worth a sentence. */
export const SECTION_RULES: Record<SectionLabel, Rule[]> = {
  Ranges: [
    ({ block: { rangeAdvantage: edge }, opponent }) =>
      !!edge &&
      edge.equityDelta >= 10 &&
      edge.valueDelta >= 0 &&
      `Your range is ahead with ${whole(edge.heroEquity)}% equity${strongHands(edge.heroValuePct, edge.villainValuePct, `${opponent}'s`)}.`,
    ({ block: { rangeAdvantage: edge }, opponent }) =>
      !!edge &&
      edge.equityDelta <= -10 &&
      edge.valueDelta <= 0 &&
      `${opponent}'s range is ahead with ${whole(edge.villainEquity)}% equity${strongHands(edge.villainValuePct, edge.heroValuePct, 'yours')}.`,
    ({ block: { rangeAdvantage: edge }, opponent }) =>
      !!edge &&
      Math.abs(edge.valueDelta) >= 15 &&
      edge.valueDelta * edge.equityDelta >= 0 &&
      `${edge.valueDelta > 0 ? 'You have' : `${opponent} has`} more of the strong hands: ${whole(edge.heroValuePct)}% of your range is top pair or better, and ${whole(edge.villainValuePct)}% of ${opponent}'s.`,
  ],

  Board: [
    ({ block: { board } }) => {
      const suit = suitOf(board.at(-1)!);
      const count = countBySuit(board)[suit];
      if (board.length === 3)
        return count === 3 && `All three cards are ${SUIT_WORDS[suit]}s, so flushes are possible.`;
      if (count === 5) return `All five cards are ${SUIT_WORDS[suit]}s, so everybody has a flush.`;
      if (count === 4)
        return `The ${board.at(-1)} is the fourth ${SUIT_WORDS[suit]} on the board, so one more makes a flush.`;
      return (
        count === 3 && `The ${board.at(-1)} is the third ${SUIT_WORDS[suit]} on the board, so flushes are possible now.`
      );
    },
    ({ block: { board } }) =>
      isStraightNew(board) &&
      (board.length === 3
        ? 'The three cards lie so close that straights are possible.'
        : `The ${board.at(-1)} makes straights possible.`),
    ({ block: { board } }) => {
      const isPaired = board.slice(0, -1).some(card => rankOf(card) === rankOf(board.at(-1)!));
      return board.length > 3 && isPaired && `The ${board.at(-1)} pairs the board.`;
    },
    ({ block: { board } }) => {
      const last = board.at(-1)!;
      const isHigher = board.slice(0, -1).every(card => rankOf(card) < rankOf(last));
      return board.length > 3 && isHigher && `The ${last} is higher than every card before it.`;
    },
    ({ block: { board } }) =>
      new Set(board.map(suitOf)).size === 3 &&
      board.length === 3 &&
      'The three cards have three suits, so nobody has a flush draw yet.',
  ],

  Math: [
    ({ input: { potOdds, stack_bb }, block: { board }, equity, grade, opponent }) => {
      if (!potOdds.isFacingBet || equity === null) return false;
      const { betAmountBB, potBB, impliedOddsPercentage: needed } = potOdds;
      const isEnough = equity >= needed;
      const price = `Calling ${inBb(betAmountBB)} takes ${needed}% equity, and you have ${isEnough ? '' : 'only '}${equity}% against the hands that ${opponent} bets here with.`;
      const [call, fold] = ['C', 'F'].map(code => grade.actions.find(({ actionId }) => actionId === code));
      const isLastBet = board.length === 5 || stack_bb <= betAmountBB;
      if (!call || !fold || isLastBet) return price;
      // Before the last bet the price is not the whole story. It is worth a word where the rest counts for more.
      const callWinsBb = roundTo(fold.lossBb - call.lossBb, 1);
      const byPriceBb = ((equity - needed) / 100) * (potBB + betAmountBB);
      const byLaterBetsBb = Math.abs(callWinsBb - byPriceBb);
      if (byLaterBetsBb < Math.max(Math.abs(byPriceBb), leastLossBb('inaccuracy', potBB))) return price;
      if (callWinsBb === 0) return `${price} With the bets that follow, a call is worth about as much as a fold.`;
      const isOtherwise = callWinsBb > 0 !== isEnough;
      return `${price} Later bets make the call ${callWinsBb > 0 ? 'win' : 'lose'} ${inBb(Math.abs(callWinsBb))}${isOtherwise ? ' all the same' : ''}.`;
    },
    ({ equity, opponent }) => {
      const standing = equity !== null && STANDINGS.find(({ from }) => equity >= from);
      return standing && `Your hand is ${standing.words} ${opponent}'s range: ${equity}% equity.`;
    },
  ],

  Sizing: [
    ({ grade, best, own, block }) => {
      if (!isSizedAggression(best.actionId) && !isSizedAggression(own.actionId)) return false;
      // Nobody has learned to answer a size that hardly comes, so its worth says nothing. And that a small edge is not worth the
      // whole stack goes without saying.
      const isPlayed = ({ actionId }: SolvedAction) =>
        block.optimalStrategy.actionFrequencies.some(({ action }) => action === actionLabel(actionId));
      const isWorthNaming = (action: SolvedAction) =>
        isSizedAggression(action.actionId) &&
        ([own, best].includes(action) || (actionKindOf(action.actionId) !== 'all-in' && isPlayed(action)));
      const sizes = [...new Set([...grade.actions, own])]
        .filter(isWorthNaming)
        .sort((a, b) => a.lossBb - b.lossBb || b.frequency - a.frequency || b.evBb - a.evBb);
      const [top, low] = [sizes[0]!, sizes.at(-1)!];
      if (sizes.length < 2) return false;
      const lossesBb = sizes.map(({ lossBb }) => lossBb);
      const [smaller, larger] = [top, low].sort((a, b) => a.amountBb! - b.amountBb!) as [SolvedAction, SolvedAction];
      if (isSizeFree(lossesBb, block.pot))
        return `Between ${named(smaller)} and ${named(larger)} the size hardly matters with your hand: both ${top.evBb > 0 ? 'win' : 'lose'} about the same.`;
      const leadBb = roundTo(top.evBb - low.evBb, 1);
      // What the solver does itself is forgiven a little, and then another size may win more.
      if (leadBb <= 0) return false;
      return top.evBb > 0
        ? `Of the sizes, ${named(top)} wins most with your hand, ${inBb(leadBb)} more than ${named(low)}.`
        : `Of the sizes, ${named(top)} loses least with your hand, ${inBb(leadBb)} less than ${named(low)}.`;
    },
  ],

  Blockers: [
    ({ block: { blockerImpact: impact }, opponent }) =>
      !!impact &&
      impact.valueBlockedPct >= 25 &&
      `Your cards take away ${whole(impact.valueBlockedPct)}% of the ways in which ${opponent} can have top pair or better.`,
    ({ block: { blockerImpact: impact, board }, opponent }) =>
      !!impact &&
      board.length < 5 &&
      impact.bluffsUnblockedPct <= 80 &&
      `You hold a card of ${whole(100 - impact.bluffsUnblockedPct)}% of ${opponent}'s draws, so he has fewer of them.`,
  ],

  Position: [
    ({ input, own, best, block: { board } }) => {
      const isChecking = [own, best].some(({ actionId }) => actionId === 'X');
      if (!isChecking || input.next_to_act === 'oop') return false;
      return board.length === 5
        ? 'You act last, so a check leads straight to the showdown.'
        : 'You act last, so a check shows you the next card for free.';
    },
  ],

  Plan: [
    ({ block: { handFeatures }, equity }) => {
      const outlook = handFeatures?.nextStreetAnalysis?.summary;
      if (!outlook) return false;
      const { gains, neutral, losses, bestCard, worstCard } = outlook;
      const all = gains + neutral + losses;
      if (gains + losses <= 10)
        return `Hardly any card changes your standing: ${neutral} of the next ${all} leave it as it is.`;
      // A hand that nearly always wins, or hardly ever, is moved a little by every card, and much by few.
      if ((equity ?? 0) >= 85 && losses > 0 && losses < gains)
        return `Only ${losses} of the next ${all} cards ${losses === 1 ? 'hurts' : 'hurt'} you, most of all the ${worstCard}.`;
      if ((equity ?? 100) <= 25 && gains > 0 && gains < losses)
        return `Only ${gains} of the next ${all} cards ${gains === 1 ? 'helps' : 'help'} you, most of all the ${bestCard}.`;
      if (gains === losses) return `The next card decides much: of ${all}, ${gains} help you and as many hurt.`;
      return gains > losses
        ? `${gains} of the next ${all} cards help you, most of all the ${bestCard}; ${countOrNone(losses)} ${losses === 1 ? 'hurts' : 'hurt'}.`
        : `${losses} of the next ${all} cards hurt you, most of all the ${worstCard}; ${countOrNone(gains)} ${gains === 1 ? 'helps' : 'help'}.`;
    },
  ],
};

/** Whether it hardly matters which of several sizes is bet, by what each of them gives up. */
const isSizeFree = (lossesBb: readonly number[], potBb: number) =>
  lossesBb.length > 1 && Math.max(...lossesBb) - Math.min(...lossesBb) < potBb / 100;

export const SUIT_WORDS: Record<Suit, string> = { c: 'club', d: 'diamond', h: 'heart', s: 'spade' };

// By equity in percent. The first that fits counts.
const STANDINGS = [
  { from: 75, words: 'far ahead of' },
  { from: 55, words: 'ahead of' },
  { from: 45, words: 'about even with' },
  { from: 35, words: 'behind' },
  { from: 0, words: 'far behind' },
];

function isStraightNew(board: readonly Card[]): boolean {
  const isPossible = (cards: readonly Card[]) => boardSummaryOf(cards).straightPossible;
  return isPossible(board) && (board.length === 3 || !isPossible(board.slice(0, -1)));
}

/** Says nothing where both have as many, as on a board that is a flush by itself. */
const strongHands = (ownPct: number, otherPct: number, whose: string) =>
  whole(ownPct) === whole(otherPct)
    ? ''
    : `: ${whole(ownPct)}% of it is top pair or better, against ${whole(otherPct)}% of ${whose}`;

const countOrNone = (count: number) => (count === 0 ? 'none' : count);
/** "a bet of 3bb" */
export const named = ({ actionId }: SolvedAction) => nounWords(codeWords(actionId));
export const inBb = (bb: number) => `${roundTo(bb, 1)}bb`;
const whole = (value: number) => Math.round(value);
