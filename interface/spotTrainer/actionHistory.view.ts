/*
 * Words for the action history: how the pot was made before the flop, and what the player
 * answered.
 */
import { amountText, drillActionKind, solverActionLabel } from '../../drills/actionTexts';
import type { DrillAnswer, DrillSpot } from '../../drills/drillSpot';
import { preflopSizesOf } from '../../drills/preflopSizes';
import { preflopOpenerOf } from '../../drills/seats';
import { capitalized } from '../../words/forms';
import { displaySeat } from '../drillSpots/story/spotStory.view';

/** "You raised to 2.5bb, BB called." Null where the decision itself is before the flop. */
export function preflopSentence(spot: DrillSpot): string | null {
  const sizes = spot.street === 'PREFLOP' ? null : preflopSizesOf(spot);
  const { heroPosition = 'Hero', villainPosition } = spot;
  const villain = villainPosition ?? 'Villain';
  const players = ['you', displaySeat(villain)];
  // Whoever opened comes first. With the player in BB against BTN as the opener the pair is turned
  // round, and the sentence reads "BTN raised to ..., you called."
  const [opener, other] = preflopOpenerOf(heroPosition, villain) === heroPosition ? players : players.reverse();
  switch (sizes?.type) {
    case 'srp':
      return `${capitalized(opener!)} raised to ${sizes.openSize}bb, ${other} called.`;
    case '3bp':
      return `${capitalized(opener!)} raised to ${sizes.openSize}bb, ${other} 3-bet to ${sizes.threeBetSize}bb, ${opener} called.`;
    case '4bp':
      return `4-bet pot to ${sizes.fourBetSize}bb.`;
    default:
      // Reached for a preflop decision, for which no sizes are looked up, and for pot types
      // without a sentence.
      return null;
  }
}

/** "Raise" and "12.5BB" */
export function answerLabel({ action, sizeBB, isAllIn }: DrillAnswer, bbSizeChips?: number) {
  const kind = drillActionKind(action);
  // Only bets and raises are split into a word and an amount; other kinds keep their whole label.
  if (kind !== 'bet' && kind !== 'raise') return { action: solverActionLabel(action, bbSizeChips), amount: null };
  // The first word is enough, as the size has its own column. A missing or zero size gives no
  // amount.
  return { action: isAllIn ? 'All-in' : action.split(' ')[0]!, amount: sizeBB ? `${amountText(sizeBB)}BB` : null };
}
