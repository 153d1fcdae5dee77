import { toTwoDecimals } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import type { HandRecord } from './handRecord';

/**
 * What the players of a hand win together beyond what they lose. Chips don't come from nowhere: above 0 something was
 * misread, whatever room wrote the hand.
 */
export function surplusOf({ header, playerChips, raw }: Pick<HandRecord, 'header' | 'playerChips' | 'raw'>): number {
  const surplus = toTwoDecimals(sumOf(playerChips, ({ winLoss }) => winLoss));
  // Rooms round a chip when they share a pot.
  const smallestChip = header.gametype === 'tournament' ? 1 : 0.01;
  return surplus > smallestChip && !PAID_BY_ROOM.test(raw.original) ? surplus : 0;
}

/** Cash-outs, and money that the room drops into a pot. */
const PAID_BY_ROOM = /cashed out|cashout \(|"cashout_amount": ?[1-9]|cash drop|splash/i;
