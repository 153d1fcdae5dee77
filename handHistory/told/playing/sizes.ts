import { roundTo } from '../../../figures/rounding';
import { capitalized } from '../../../words/forms';
import type { BettingStreet } from '../../handRecord';
import type { LineSize } from '../line';

/** What lies on the table when somebody bets, in big blinds. */
export type Table = {
  street: BettingStreet;
  /** What has to be matched. */
  betBb: number;
  potBb: number;
  /** What the player has in front of him. */
  inFrontBb: number;
  isBlind: boolean;
  raises: number;
  limpers: number;
};

/** Nobody raises to more than this many times the bet before. "3-bets 12x" counts big blinds. */
const MOST_TIMES = 6;

/** What a size comes to, in all that he then has in front of him. */
export function totalBb(size: LineSize, bigBlind: number, { street, betBb, potBb, inFrontBb }: Table): number {
  const { unit, amount } = size;
  if (unit === 'bb') return amount;
  if (unit === 'money') return amount / bigBlind;
  if (unit === 'pot') return roundTo(betBb + amount * (potBb + betBb - inFrontBb), 2);
  if (betBb === 0) return roundTo(potBb / 2, 2);
  return street === 'preflop' && amount > MOST_TIMES ? amount : roundTo(amount * betBb, 2);
}

/** A size that was guessed, under the name by which the player corrects it. */
export type UsualSize = { field: string; label: string; bb: number };

export function usualSize({ street, betBb, potBb, isBlind, raises, limpers }: Table): UsualSize {
  if (street === 'preflop') {
    if (raises === 0)
      return { field: 'openBB', label: 'First raise to, in bb', bb: ((isBlind ? 3 : 2.5) + limpers) * betBb };
    const times = raises === 1 ? (isBlind ? 4 : 3) : 2.3;
    const name = `${raises + 2}-bet`;
    return { field: `raise${raises + 2}BB`, label: `${name} to, in bb`, bb: roundTo(times * betBb, 2) };
  }
  const place = capitalized(street);
  if (betBb === 0) return { field: `${street}BetBB`, label: `${place} bet, in bb`, bb: roundTo(potBb / 2, 2) };
  const again = raises > 1 ? raises : '';
  return { field: `${street}Raise${again}BB`, label: `${place} raise to, in bb`, bb: roundTo(3 * betBb, 2) };
}
