import { type ActionKind, actionKindOf } from '../../../poker/actionCodes';
import { inBb } from '../../commentRules';
import type { SolvedAction } from '../../grading';
import type { PotOdds } from '../../price/potOdds';
import { LEAST_LOSS_BB } from './solvedPlays';

/** What a call costs and how often it has to win. */
export const priceWords = (odds: PotOdds, who: 'you' | 'him' = 'you'): string =>
  odds.isFacingBet
    ? `A call costs ${who} **${inBb(odds.betAmountBB)}** to win ${inBb(odds.potBB)}, so ${who === 'you' ? 'you have' : 'he has'} to win **${odds.impliedOddsPercentage}%** of the time.`
    : `The pot is ${inBb(odds.potBB)}.`;

/** Later bets cost a hand that can't stand them more than its price, and bring more to one that may improve. */
export function besidePrice(lead: number, plays: readonly SolvedAction[]): string {
  const isGood = (kind: ActionKind) =>
    plays.some(({ actionId, lossBb }) => actionKindOf(actionId) === kind && lossBb < LEAST_LOSS_BB);
  const [fold, call] = [isGood('fold'), isGood('call')];
  if (fold && call) return Math.abs(lead) < CLOSE ? ', so it is close' : ', and later bets make that even';
  if (fold === call || lead > 0 === call) return '';
  return call ? ', and later bets bring the rest' : ', but later bets cost more than that';
}
/** In equity. */
const CLOSE = 0.02;
