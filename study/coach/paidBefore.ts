import { roundTo } from '../../figures/rounding';
import { sum } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { inBb } from '../commentRules';
import type { AskedDecision } from './decisionSpot';
import { ownClass } from './preflopClasses';

/** "But I had already put in 14!" Only what a call costs now counts. */
export function sunkWords({ input: { potOdds } }: AskedDecision): string {
  const gone =
    "**What you have put in is gone, so it doesn't count.** It belongs to the pot, and a fold doesn't lose it once more.";
  if (!potOdds.isFacingBet) return `${gone} What counts is what your next play wins from here on.`;
  return `${gone} What counts is the price now: you call ${inBb(potOdds.betAmountBB)} to win ${inBb(potOdds.potBB)}, and need **${potOdds.impliedOddsPercentage}%** equity for that.`;
}

export const antesIn = ({ posts, header }: HandRecord): number =>
  sum(posts.map(({ type, amount }) => (type === 'ante' ? amount : 0))) / header.bb;

/** "How much do those little antes change it?" The price with them and without. Null where nobody has posted one. */
export function antesWords(
  hand: HandRecord,
  decisions: readonly AskedDecision[],
  allIns: readonly (AllInAnswer | null)[],
): string | null {
  const antesBb = antesIn(hand);
  const before = decisions.filter(({ street }) => street === 'preflop');
  const call = before.findLast(({ input }) => input.potOdds.isFacingBet);
  if (antesBb === 0 || before.length === 0) return null;
  const lying = `${inBb(antesBb)} of antes lie${antesBb === 1 ? 's' : ''} in the pot`;
  if (!call?.input.potOdds.isFacingBet) {
    const potBb = before[0]!.input.potOdds.potBB;
    return `**A raise that makes all others fold wins ${inBb(potBb)} instead of ${inBb(potBb - antesBb)}.** ${lying}, so it pays to raise more hands.`;
  }
  const { betAmountBB: callBb, potBB: potBb, impliedOddsPercentage: pct } = call.input.potOdds;
  const withoutPct = roundTo((callBb / (potBb - antesBb + callBb)) * 100, 1);
  const [equityPct, ...others] = allIns[call.snapshotIndex]?.hands[ownClass(hand)]?.equityPcts ?? [];
  const isTurned = equityPct !== undefined && others.length === 0 && equityPct > pct && equityPct < withoutPct;
  const own =
    equityPct === undefined || others.length > 0
      ? 'So you can call with a few more hands.'
      : `${ownClass(hand)} has ${roundTo(equityPct, 1)}%, so ${isTurned ? 'they make the call right' : 'they change nothing with it'}.`;
  return `**With them a call needs ${pct}% equity, and without them ${withoutPct}%.** ${lying}: you call ${inBb(callBb)} for ${inBb(potBb)}. ${own}`;
}
