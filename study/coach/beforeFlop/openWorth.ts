import { roundTo } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import { inBb } from '../../commentRules';
import { callWorthOf } from '../../preflop/callWorth';
import { chartBetween, gameOf, type PlayedChart } from '../../preflop/chartAtTable';
import { shareOfDeals } from '../../preflop/chartReading';
import { seatOf } from '../../preflop/chartSpot';
import type { AskedDecision } from '../decisionSpot';
import { blindOf } from '../ownBet';
import { answersBehind } from './preflopCharts';

const OPEN_BB = 2.5;
const FROM_SMALL_BLIND_BB = 3;
/** A 3-bet of who acts last after the flop, and of a blind. */
const [RERAISE_BB, BLIND_RERAISE_BB] = [8, 10];
/** What a hand is worth is told against a range as wide as the button's. Stronger ones leave less of the pot. */
const BUTTON_SHARE = 0.4;
const STRENGTH = 0.3;
const ACTING_LAST = 0.85;

/** "What do kings earn there?", "What would I lose by raising it once in a while?" Null where a chart is missing. */
export function openWorthWords(hand: HandRecord, decision: AskedDecision, charts: PlayedChart, handClass: string) {
  const wonBb = openWorthBb(hand, decision, handClass);
  if (wonBb === null) return null;
  // What is mixed is worth about as much as a fold.
  const raise = charts.hands[handClass]!.raise;
  const bb = inBb(roundTo(Math.abs(wonBb), 1));
  if (raise === 0)
    return wonBb > -LITTLE_BB
      ? `A raise with ${handClass} would lose a little on average, some 0.1bb or less.`
      : `A raise with ${handClass} would lose some **${bb}** on average, roughly reckoned.`;
  if (wonBb < LITTLE_BB || raise < 1) return `A raise with ${handClass} wins hardly more than a fold.`;
  return callWorthOf(handClass) >= MOST_WORTH
    ? `A raise with ${handClass} wins well over **${bb}** on average, most of it after the flop.`
    : `A raise with ${handClass} wins some **${bb}** on average, roughly reckoned.`;
}
const LITTLE_BB = 0.05;
/** How much more the best hands win is not known. */
const MOST_WORTH = 0.72;

/**
 * What the first to come in wins on average by a raise, roughly, in big blinds: the pot when all fold, and what his hand is worth of it
 * against those who call or raise. Null where a chart is missing.
 */
function openWorthBb(hand: HandRecord, decision: AskedDecision, handClass: string): number | null {
  const behind = answersBehind(hand, decision);
  if (behind.length === 0) return null;
  const own = seatOf(hand, hand.info.heroSeatIndex);
  const { potBB: potBb } = decision.input.potOdds;
  const toBb = own.pos === 'SB' ? FROM_SMALL_BLIND_BB : OPEN_BB;
  const riskBb = toBb - blindOf(hand, decision);
  const worth = callWorthOf(handClass);
  const shareOf = ({ plays }: PlayedChart, isCall: boolean) =>
    plays.reduce((sum, { play, weights }) => sum + ((play === 'call') === isCall ? shareOfDeals(weights) : 0), 0);
  let wonBb = 0;
  let folded = 1;
  for (const answer of behind) {
    const [calls, raises] = [shareOf(answer, true), shareOf(answer, false)];
    const isBlind = answer.seat === 'SB' || answer.seat === 'BB';
    const place = isBlind && own.pos !== 'SB' ? ACTING_LAST : 1;
    const blindBb = answer.seat === 'BB' ? 1 : answer.seat === 'SB' ? 0.5 : 0;
    const wins = (share: number, potBb: number) =>
      (worth / place / Math.max(1, (BUTTON_SHARE / share) ** STRENGTH)) * potBb;
    const calledBb = wins(calls + raises, potBb + riskBb + toBb - blindBb) - riskBb;
    const player = hand.playerChips.findIndex((_, at) => seatOf(hand, at).name === answer.seat);
    const after = chartBetween('3bet', own, seatOf(hand, player), gameOf(hand, decision.actionIndex));
    const goesOn = 1 - (after?.hands[handClass]?.fold ?? 1);
    const reraiseBb = isBlind ? BLIND_RERAISE_BB : RERAISE_BB;
    const addedBb = riskBb + reraiseBb - toBb;
    const goingOnBb = wins(raises, potBb + addedBb + reraiseBb - blindBb) - addedBb;
    const raisedBb = goesOn * Math.max(-riskBb, goingOnBb) - (1 - goesOn) * riskBb;
    wonBb += folded * (calls * calledBb + raises * raisedBb);
    folded *= 1 - calls - raises;
  }
  return wonBb + folded * potBb;
}
