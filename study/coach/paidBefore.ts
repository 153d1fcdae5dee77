/*
 * Tells the player that chips already put in are no reason to call, quoting the current price
 * where there is a bet to face, and separately totals a hand's antes in big blinds.
 */
import { sum } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { inBb } from '../commentRules';
import type { AskedDecision } from './decisionSpot';

/** "But I had already put in 14!" Only what a call costs now counts. */
export function sunkWords({ input: { potOdds } }: AskedDecision): string {
  const gone =
    "**What you have put in is gone, so it doesn't count.** It belongs to the pot, and a fold doesn't lose it once more.";
  if (!potOdds.isFacingBet) return `${gone} What counts is what your next play wins from here on.`;
  return `${gone} What counts is the price now: you call ${inBb(potOdds.betAmountBB)} to win ${inBb(potOdds.potBB)}, and need **${potOdds.impliedOddsPercentage}%** equity for that.`;
}

/**
 * Posts of other types count as 0, so a hand without antes gives 0.
 */
export const antesIn = ({ posts, header }: HandRecord): number =>
  sum(posts.map(({ type, amount }) => (type === 'ante' ? amount : 0))) / header.bb;
