import { inBb } from '../../commentRules';
import type { PotOdds } from '../../price/potOdds';

/** What a call costs and how often it has to win. */
export const priceWords = (odds: PotOdds, who: 'you' | 'him' = 'you'): string =>
  odds.isFacingBet
    ? `A call costs ${who} **${inBb(odds.betAmountBB)}** to win ${inBb(odds.potBB)}, so ${who === 'you' ? 'you have' : 'he has'} to win **${odds.impliedOddsPercentage}%** of the time.`
    : `The pot is ${inBb(odds.potBB)}.`;
