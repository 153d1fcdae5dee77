import type { PotOdds } from '../price/potOdds';

/** In points of equity. Nearer to the price, later bets decide. */
const CLEARLY = 5;
/** With so much equity a call is not all. On the river nothing can catch up, but only better hands go on. */
const RAISE_FROM = { river: 90, earlier: 75 };

/** What to do with so much equity against a bet, where the solve has no answer to it: "**Most likely a call.**" Null without a bet. */
export function mostLikely(equityPct: number, potOdds: PotOdds, lying: number, leftBb: number): string | null {
  if (!potOdds.isFacingBet) return null;
  const sparePct = equityPct - potOdds.impliedOddsPercentage;
  const isRaise = equityPct >= (lying === 5 ? RAISE_FROM.river : RAISE_FROM.earlier) && leftBb > 0;
  if (isRaise) return '**Raise.**';
  const play = sparePct > 0 ? 'call' : 'fold';
  return Math.abs(sparePct) < CLEARLY ? `**Close, rather a ${play}.**` : `**Most likely a ${play}.**`;
}
