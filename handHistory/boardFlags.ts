/*
 * Counts the different suits and ranks of the flop and reads its flags from these counts, so Kh Kd
 * 7h is two-toned and paired, with "K" as its highest card.
 */
import { rankOf } from '../poker/cards';
import type { HandFlags } from './handRecord';
import type { Card } from './parsedHand';

type BoardFlags = Pick<
  HandFlags,
  'isRainbow' | 'isTwoTones' | 'isMonoTone' | 'isBroadway' | 'isPaired' | 'isThreeOfAKind' | 'highestCard'
>;

/** What the flop looks like. Without its three cards nothing is true of it. */
export function boardFlags(flop: Card[] = []): BoardFlags {
  const ranks = flop.map(rankOf);
  const suitCount = new Set(flop.map(card => card[1])).size;
  const rankCount = new Set(ranks).size;
  // Without cards both counts are 0, which matches no flag, and indexOf gives -1, so highestCard
  // is empty.
  return {
    isRainbow: suitCount === 3,
    isTwoTones: suitCount === 2,
    isMonoTone: suitCount === 1,
    isBroadway: flop.length > 0 && ranks.every(rank => rank >= 10),
    isPaired: rankCount === 2,
    isThreeOfAKind: rankCount === 1,
    highestCard: flop[ranks.indexOf(Math.max(...ranks))]?.charAt(0) ?? '',
  };
}
