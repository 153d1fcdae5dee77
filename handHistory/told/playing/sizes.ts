import { roundTo } from '../../../figures/rounding';
import { capitalized } from '../../../words/forms';
import type { BettingStreet } from '../../handRecord';
import type { LineSize } from '../line';

/** What lies on the table when somebody bets, in big blinds. */
export type OnTable = {
  street: BettingStreet;
  /** What has to be matched. */
  betBb: number;
  /** What a raise has to come to at least. */
  leastBb: number;
  potBb: number;
  /** What he has in front of him. */
  ownBb: number;
  isBlind: boolean;
  /** Bets count, too. */
  raises: number;
  limpers: number;
};

/** Nobody raises to more than this many times the bet before. "3-bets 12x" counts big blinds. */
const MOST_TIMES = 6;

/** What he then has in front of him. */
export function toldSizeBb(
  size: LineSize,
  bigBlind: number,
  { street, betBb, leastBb, potBb, ownBb }: OnTable,
): number {
  const { unit, amount } = size;
  if (unit === 'bb' || unit === 'money') {
    return (size.isMore ? betBb : 0) + (unit === 'money' ? amount / bigBlind : amount);
  }
  if (unit === 'pot') return roundTo(betBb + amount * (potBb + betBb - ownBb), 2);
  if (unit === 'times' && size.isLeast) return leastBb;
  if (betBb === 0) return roundTo(potBb / 2, 2);
  return street === 'preflop' && amount > MOST_TIMES ? amount : roundTo(amount * betBb, 2);
}

/** A size that nobody told, under the name by which the player corrects it. */
export type UsualSize = { field: string; label: string; bb: number };

export function usualSize({ street, betBb, potBb, isBlind, raises, limpers }: OnTable): UsualSize {
  const size = (field: string, label: string, bb: number) => ({ field, label: `${label}, in bb`, bb: roundTo(bb, 2) });
  if (street === 'preflop') {
    if (raises === 0) return size('openBB', 'First raise to', ((isBlind ? 3 : 2.5) + limpers) * betBb);
    const times = raises === 1 ? (isBlind ? 4 : 3) : 2.3;
    return size(`raise${raises + 2}BB`, `${raises + 2}-bet to`, times * betBb);
  }
  const place = capitalized(street);
  if (betBb === 0) return size(`${street}BetBB`, `${place} bet`, potBb / 2);
  return size(`${street}Raise${raises > 1 ? raises : ''}BB`, `${place} raise to`, 3 * betBb);
}

/** Between which shares of the pot, or times the bet, nearly all players bet and raise. */
const COMMON = { open: [2, 6], reraise: [2, 5], bet: [0.2, 1.3], raise: [2, 5] } as const;

/** How often a size would have to be doubled or halved to be a common one. */
export function oddity({ street, betBb, potBb, raises, limpers }: OnTable, totalBb: number): number {
  const kind = street === 'preflop' ? (raises > 0 ? 'reraise' : 'open') : betBb > 0 ? 'raise' : 'bet';
  const [least, most] = COMMON[kind];
  return doublings(totalBb / (kind === 'bet' ? potBb : betBb), least, most + (kind === 'open' ? limpers : 0));
}

/** The same for a stack, in big blinds. */
export const stackOddity = (bb: number) => doublings(bb, 2, 300);

const doublings = (size: number, least: number, most: number) =>
  Math.max(0, Math.log2(size / most), Math.log2(least / size));
