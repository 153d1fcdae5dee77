import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { rangeTextToWeights } from '../../poker/rangeText';
import { areUsualRaises } from './chartLimits';
import { raisersBefore, raisesBbBefore } from './table';

/** Hands that raise whatever else is known, by the number of raises before. The last serves for more. */
const RAISED_ANYWAY = [
  'AA-88,AKs-ATs,KQs-KJs,AKo-AJo,KQo',
  'AA-JJ,AKs-AQs,AKo',
  'AA-QQ,AKs,AKo',
  'AA-QQ,AKs,AKo',
  'AA-KK',
].map(rangeTextToWeights);

/**
 * Behind callers or several raisers, or after a raise of another size, there are no charts, but nobody needs one for the best
 * hands.
 */
export function isSureRaise(hand: HandRecord, actionIndex: number, handClass: string): boolean {
  const raisesBb = raisesBbBefore(hand, actionIndex);
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const others = new Set(raisersBefore(hand, actionIndex).filter(raiser => raiser !== playerIndex));
  // A second raiser, and a raise far above the usual, say as much as one more raise.
  const strength = raisesBb.length + Math.max(0, others.size - 1) + (areUsualRaises(raisesBb) ? 0 : 1);
  return Boolean((RAISED_ANYWAY[strength] ?? RAISED_ANYWAY.at(-1)!)[handClass]);
}
