/*
 * Advises on calling an all-in when prizes are near, by asking for more equity than the chips
 * alone would. The hand's worst case among the known equities decides, and without a needed equity
 * there is no answer.
 */
import { roundTo } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { FOR_PRIZES } from '../opponent/otherPlayer';
import { ownClass } from './preflopClasses';

/** "Still a call near the bubble?" Null where he doesn't face one all-in. */
export function callNearPrizes(allIn: AllInAnswer | null | undefined, hand: HandRecord): string | null {
  const handClass = ownClass(hand);
  const equityPcts = allIn?.hands[handClass]?.equityPcts ?? [];
  if (allIn?.play !== 'call' || allIn.neededPct === null || equityPcts.length === 0) return null;
  const leastPct = Math.min(...equityPcts);
  // FOR_PRIZES is a share, while the equities are percentages, hence the factor of 100. Exactly
  // reaching the raised bar is still a call.
  const isClear = leastPct >= allIn.neededPct + FOR_PRIZES * 100;
  // equityPcts and against run in parallel, so the place of the lowest equity also finds the words
  // for that case. With 48 and 35 it is the second; on a tie, the first.
  const { words } = allIn.against[equityPcts.indexOf(leastPct)]!;
  const figures = `${handClass} has ${roundTo(leastPct, 1)}% equity against ${words}, and a call needs ${roundTo(allIn.neededPct, 1)}%.`;
  const reason = `Near the prizes a bust costs more than the chips say, ${isClear ? "but this isn't close" : 'so fold what is close'}.`;
  return `**${isClear ? 'Call all the same' : 'Fold'}.** ${figures} ${reason}`;
}
