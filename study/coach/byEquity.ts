import type { PotOdds } from '../price/potOdds';

/** In points of equity. Nearer to the price, later bets decide. */
const CLEARLY = 5;
/** With so much equity a call is not all. On the river nothing can catch up, but only better hands go on. */
const RAISE_FROM = { river: 90, earlier: 75 };

/**
 * What to do with so much equity against a bet, where the solve has no answer to it: " So it is most likely a call." Empty where it is
 * close.
 */
export function mostLikely(equityPct: number, potOdds: PotOdds, lying: number, leftBb: number): string {
  if (!potOdds.isFacingBet) return '';
  const sparePct = equityPct - potOdds.impliedOddsPercentage;
  const isRaise = equityPct >= (lying === 5 ? RAISE_FROM.river : RAISE_FROM.earlier) && leftBb > 0;
  if (isRaise) return ' So it is a raise.';
  return Math.abs(sparePct) < CLEARLY ? '' : ` So it is most likely a ${sparePct > 0 ? 'call' : 'fold'}.`;
}
