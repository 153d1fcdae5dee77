import { roundTo } from '../../figures/rounding';
import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { inBb } from '../commentRules';
import { type GradeLabel, labelOf } from '../grading';
import { type PotOdds, potOddsOf } from '../price/potOdds';
import { usualRaise } from './beforeFlop/preflopSizes';
import type { AskedDecision } from './decisionSpot';
import { codesOf } from './mix';
import { priceForHim } from './opponent/priceForHim';
import { allInBb, blindOf, ownBetAt, stackIn } from './ownBet';
import { antesIn } from './paidBefore';
import type { CoachQuestion, Condition } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** Null where the chips alone don't tell. */
type Answer = (decision: AskedDecision, question: CoachQuestion, hand: HandRecord) => string | null;

/** What a play needs to pay for itself: exact, whoever the opponent is. */
export const PRICE_ANSWERS = {
  odds: (decision, question, hand) => {
    if (question.isAboutOpponent) return priceForHim(decision, question, hand);
    // "Do I win more than I risk if I bet half pot?"
    const { condition } = question;
    if (condition?.by === 'player' && isSizedAggression(condition.action) && decision.street !== 'preflop') {
      const isOpen = riskAsked(decision, question, hand) === null;
      return isOpen ? null : `${foldsNeeded(decision, question, hand)} ${priceForHim(decision, question, hand)}`;
    }
    const odds = oddsAsked(decision, question, hand);
    if (!odds) return null;
    if (!odds.isFacingBet) {
      const blind = hand.posts.some(({ type }) => type === 'straddle') ? 'the straddle' : 'a big blind';
      const price =
        decision.street === 'preflop' ? `raised, so you pay ${blind} at most` : 'bet, so there is no price to pay';
      return `Nobody has ${price}. The pot is ${inBb(odds.potBB)}.`;
    }
    const { betAmountBB, potBB, potOddsRatio, impliedOddsPercentage } = odds;
    const share = decision.street === 'preflop' ? '' : ` ${shareOfPot(odds)}`;
    // "I make it about 28% needed, correct?"
    if (question.isGuess) {
      const isRight = Math.abs(Number(question.figures[0]) - impliedOddsPercentage) <= ROUNDED_PCT;
      return `**${isRight ? 'Yes' : 'No'}: a call needs ${impliedOddsPercentage}% equity.** You call ${inBb(betAmountBB)}, and that is so much of the ${inBb(potBB + betAmountBB)} in the pot then.`;
    }
    // "Is 10bb a big bet here?"
    if (question.actions.join() === 'bet')
      return `${besidePot(odds)} You call ${inBb(betAmountBB)} for a pot of ${inBb(potBB)}, so a call needs **${impliedOddsPercentage}%** equity.`;
    return `You call **${inBb(betAmountBB)}** for a pot of ${inBb(potBB)}: **${potOddsRatio}**.${share} The call needs **${impliedOddsPercentage}%** equity to pay for itself: your ${inBb(betAmountBB)} are that part of the ${inBb(potBB + betAmountBB)} in the pot then.`;
  },

  /** "So around 22 percent, is that enough to call?" */
  enough: (decision, question, hand) => {
    const odds = oddsAsked(decision, question, hand);
    if (!odds?.isFacingBet) return null;
    const sharePct = Number(question.figures[0]);
    const isLast = decision.street === 'river' || decision.input.stack_bb === 0;
    const later =
      isLast || sharePct >= odds.impliedOddsPercentage
        ? ''
        : ' But the times that your hand is good without it come on top, and so does what you win later when you hit.';
    return `${reachedWords(sharePct, odds)} You call ${inBb(odds.betAmountBB)} for a pot of ${inBb(odds.potBB)}.${later}`;
  },

  neededBluffs: (decision, question, hand) => {
    const odds = oddsAsked(decision, question, hand);
    if (!odds) return null;
    if (!odds.isFacingBet)
      return `Nobody has ${decision.street === 'preflop' ? 'raised' : 'bet'}, so there is nothing to call.`;
    const improving =
      decision.street === 'river' ? '' : ' Before the river bluffs can still improve, so it takes a few more.';
    return `**${odds.impliedOddsPercentage}%** of the time. You call ${inBb(odds.betAmountBB)} for a pot of ${inBb(odds.potBB)}, so a hand that beats nothing but bluffs pays for itself from there on.${improving}`;
  },

  neededFolds: foldsNeeded,

  pot: ({ input: { potOdds } }, { condition, size }, hand) => {
    const { potBB, betAmountBB } = potOdds;
    // "How much is half pot?"
    if (size && 'potShare' in size && size.potShare !== 1) return `That is **${inBb(size.potShare * potBB)}**.`;
    if (condition && (condition.by !== 'player' || condition.action !== 'call')) return null;
    const antesBb = antesIn(hand);
    const antes = antesBb > 0 ? ` ${inBb(antesBb)} of it are antes.` : '';
    if (!potOdds.isFacingBet) return `The pot is **${inBb(potBB)}**.${antes}`;
    if (condition) return `After your call the pot is **${inBb(potBB + betAmountBB)}**.`;
    const deed = potOdds.isFacingRaise ? 'raise' : 'bet';
    return `The pot is **${inBb(potBB)}**, with the ${deed} that you face, and was ${inBb(potOdds.potBeforeBetBB)} before it.${antes} After a call it would be ${inBb(potBB + betAmountBB)}.`;
  },

  /** "1bb, is that a lot?" It is measured as a loss would be. Without a figure, the play that was spoken of has given up so much. */
  difference: ({ input: { potOdds }, row }, { figures, actions }) => {
    const lossBb = figures[0] ? Number(figures[0]) : lossOf(row, actions);
    if (lossBb === null) return null;
    const bb = roundTo(lossBb, 1);
    if (bb === 0) return '**No.** It is worth as much.';
    const [lead, counted] = A_LOT[labelOf(bb, potOdds.potBB)];
    return `**${lead}.** ${inBb(bb)} is ${roundTo((bb / potOdds.potBB) * 100, 1)}% of the pot of ${inBb(potOdds.potBB)}. Who gives up that much at one decision ${counted}.`;
  },
} satisfies Record<string, Answer>;

/** Whether so much equity is enough for a call. */
export function reachedWords(sharePct: number, { impliedOddsPercentage: neededPct }: FacedOdds): string {
  const verdict = Math.abs(sharePct - neededPct) < CLOSE_PCT ? 'Just about' : sharePct > neededPct ? 'Yes' : 'No';
  return `**${verdict}.** A call needs ${neededPct}% equity, and you have ${sharePct}%.`;
}
const CLOSE_PCT = 0.5;
/** Players reckon in round figures. */
const ROUNDED_PCT = 1.5;

/** How often a bet has to work without a showdown. */
function foldsNeeded(decision: AskedDecision, question: CoachQuestion, hand: HandRecord): string {
  const { potOdds } = decision.input;
  const riskBb = riskAsked(decision, question, hand);
  const shareOf = (risk: number, pot: number) => `${roundTo((risk / (risk + pot)) * 100, 1)}%`;
  // "What did he need me to fold to make that bluff pay?"
  const isOfOwn = question.condition?.by === 'player' || question.actions.some(isSizedAggression);
  const isOfHis = potOdds.isFacingBet && (question.isAboutOpponent || (riskBb === null && !isOfOwn));
  if (isOfHis) {
    const { potBB, potBeforeBetBB } = potOdds;
    return `His bluff must work **${shareOf(potBB - potBeforeBetBB, potBeforeBetBB)}** of the time: he risks ${inBb(potBB - potBeforeBetBB)} for a pot of ${inBb(potBeforeBetBB)}.`;
  }
  if (riskBb === null) {
    return `That depends on the size. A bluff of half the pot must work ${shareOf(1, 2)} of the time, one of the whole pot ${shareOf(1, 1)}, and one of twice the pot ${shareOf(2, 1)}.`;
  }
  const others = opponentsLeft(hand, decision);
  const each = Math.round((riskBb / (riskBb + potOdds.potBB)) ** (1 / others) * 100);
  const all = others > 1 ? ` All ${others} have to fold for that, so each of them some ${each}% of the time.` : '';
  return `**${shareOf(riskBb, potOdds.potBB)}** of the time. You risk ${inBb(riskBb)} for a pot of ${inBb(potOdds.potBB)}.${all} A hand that still wins some of the calls needs fewer folds.`;
}

/** A raise is measured by what it adds to a call, and the pot then has that call in it. */
function shareOfPot({ isFacingRaise, betAmountBB: callBb, potBB, potBeforeBetBB }: FacedOdds): string {
  const pctOf = (potBb: number) => `${roundTo((callBb / potBb) * 100, 0)}%`;
  return isFacingRaise
    ? `His raise is ${pctOf(potBB - callBb)} of the pot.`
    : `His bet is ${pctOf(potBeforeBetBB)} of the pot before it.`;
}

function besidePot(odds: FacedOdds): string {
  const share = odds.betAmountBB / (odds.isFacingRaise ? odds.potBB - odds.betAmountBB : odds.potBeforeBetBB);
  return `**${sizeWords(share)}.** ${shareOfPot(odds)}`;
}
/** "A usual size": how large a bet is beside the pot, from 0. */
export const sizeWords = (potShare: number): string => BET_SIZES.find(([below]) => potShare < below)![1];
const BET_SIZES: [below: number, words: string][] = [
  [0.4, 'A small one'],
  [0.7, 'A usual size'],
  [1.05, 'A big one'],
  [Number.POSITIVE_INFINITY, 'A very big one'],
];

/** Of several sizes the best one counts, and of several plays the worst. */
function lossOf({ actions, evLossBb }: AskedDecision['row'], asked: readonly ActionKind[]): number | null {
  const plays = actions ?? [];
  const menu = plays.map(({ actionId }) => actionId);
  const losses = asked.flatMap(type => {
    const codes = codesOf(menu, type);
    const some = plays.filter(({ actionId }) => codes.includes(actionId));
    return some.length > 0 ? Math.min(...some.map(({ lossBb }) => lossBb)) : [];
  });
  return losses.length > 0 ? Math.max(...losses) : (evLossBb ?? null);
}

const A_LOT: Record<GradeLabel, [lead: string, counted: string]> = {
  correct: ['No', 'has made no mistake'],
  inaccuracy: ['A little', 'has been inaccurate, but made no mistake'],
  mistake: ['Yes', 'has made a mistake'],
};

/** What a call needs, whoever has bet. Null without a bet. */
export function priceForAnybody(potOdds: PotOdds, street: BettingStreet): string | null {
  if (!potOdds.isFacingBet) return null;
  const { betAmountBB, impliedOddsPercentage } = potOdds;
  return street === 'river'
    ? `But the price is the same against anybody: a hand that beats only bluffs is a call if at least **${impliedOddsPercentage}%** of his bets are bluffs. If he never bluffs, it loses the ${inBb(betAmountBB)}.`
    : `But the price is the same against anybody: you call ${inBb(betAmountBB)} and need **${impliedOddsPercentage}%** equity against what he really has. Fold more against who only bets strong hands, and call more against who bets a lot.`;
}

/** With so many pots behind nobody is near to having to call. */
const DEEP_FROM = 6;

/** What is left to bet, which needs no solve. */
export function stacksWords(decision: AskedDecision, { condition }: CoachQuestion, hand: HandRecord): string {
  const { potBB: potNowBb, betAmountBB: callBb } = decision.input.potOdds;
  const isCalled = condition?.by === 'player' && condition.action === 'call';
  const size = condition?.by === 'player' ? condition.size : null;
  const paidBb = isCalled ? callBb : size && 'bb' in size ? size.bb : 0;
  const potBB = potNowBb + paidBb;
  const ownBb = Math.max(0, stackIn(hand, decision) - paidBb);
  const advice =
    ownBb === 0 || ownBb > DEEP_FROM * potBB || decision.street === 'river'
      ? ''
      : ' Whoever has put in a third of his chips rarely has a good fold afterwards.';
  return `${paidBb > 0 ? 'Then you' : 'You'} have ${inBb(ownBb)} left, and the pot is ${inBb(potBB)}.${advice}`;
}

/** How much of a range has to answer a bet between two players. */
export const leastDefence = ({ mdf_if_heads_up }: FacedOdds, opponent: string) =>
  `Against this bet a range goes on with **${Math.round(mdf_if_heads_up * 100)}%**, or ${opponent} wins by betting anything.`;
type FacedOdds = Extract<PotOdds, { isFacingBet: true }>;

/** Whether only one opponent is left. */
export const isBetweenTwo = (hand: HandRecord, decision: AskedDecision) => opponentsLeft(hand, decision) === 1;

function opponentsLeft({ actionScript, playerChips }: HandRecord, { actionIndex }: AskedDecision): number {
  const folds = actionScript.slice(0, actionIndex).filter(entry => !entry.isNewStreet && entry.action.type === 'fold');
  return playerChips.length - folds.length - 1;
}

/** The price of the bet that the question supposes, or else of the one that was made. */
function oddsAsked(decision: AskedDecision, { condition, size }: CoachQuestion, hand: HandRecord): PotOdds | null {
  const other = condition?.by === 'opponent' ? condition : size && { action: 'bet' as const, size, after: null };
  const overOwn = condition && oddsOverOwnBet(decision, condition, hand);
  if (overOwn) return overOwn;
  // "How good must I be to call 6?" That is his bet.
  const { potOdds } = decision.input;
  const facedBb = potOdds.isFacingBet ? [potOdds.betAmountBB, potOdds.raiseToBB] : [];
  if (!condition && size && 'bb' in size && facedBb.some(bb => bb && Math.abs(bb - size.bb) < 0.5)) return potOdds;
  if (other) return oddsOfOtherBet(decision, other, stackIn(hand, decision));
  return condition && condition.action !== 'call' ? null : decision.input.potOdds;
}

/** "If I bet 15bb and he shoves?" Null where no such bet is meant, or its size is open. */
function oddsOverOwnBet(decision: AskedDecision, his: Condition, hand: HandRecord): PotOdds | null {
  const isOver = his.by === 'opponent' && (his.action === 'all-in' || his.action === 'raise');
  const own = decision.street === 'preflop' ? null : his.after;
  const bet = isOver && own && isSizedAggression(own.action) && ownBetAt(decision, own, hand);
  if (!bet) return null;
  const leftBb = allInBb(hand, decision) - bet.paidBb;
  const raiseBb = his.size && 'bb' in his.size ? his.size.bb - bet.paidBb : his.action === 'all-in' ? leftBb : 0;
  const toCallBb = Math.min(leftBb, raiseBb);
  if (toCallBb <= 0) return null;
  const addedBb = bet.toCallBb + toCallBb;
  return potOddsOf(bet.potBb + addedBb, { toCallBb, addedBb, raiseToBb: bet.paidBb + toCallBb });
}

/** The price of another bet in place of the one that was made, or of one where there was none. Null where it isn't clear. */
function oddsOfOtherBet(
  { input: { potOdds, stack_bb }, street }: AskedDecision,
  { action, size, after }: Pick<Condition, 'action' | 'size' | 'after'>,
  stackBb: number,
): PotOdds | null {
  // In place of a raise only a part of the pot has a clear price.
  const isRaised = street === 'preflop' || (potOdds.isFacingBet && potOdds.isFacingRaise);
  if (after || (isRaised && !(size && 'potShare' in size))) return null;
  const potBb = potOdds.isFacingBet && !isRaised ? potOdds.potBeforeBetBB : potOdds.potBB;
  const mostBb = Math.min(stackBb, stack_bb + potOdds.betAmountBB); // his bet has left his stack already
  // "If he shoves for 40?"
  const sizeBb = sizeInBb(size, potBb);
  const wantedBb = action === 'all-in' ? (sizeBb ?? mostBb) : action === 'bet' ? sizeBb : null;
  if (wantedBb === null) return null;
  const betBb = Math.min(mostBb, wantedBb);
  return potOddsOf(potBb + betBb, { toCallBb: betBb, addedBb: betBb, raiseToBb: null });
}

/** What the player puts in with the bet or raise that he speaks of, or with the one that he made. Null where he names no size. */
export function riskAsked(decision: AskedDecision, { condition, size, actions }: CoachQuestion, hand: HandRecord) {
  const { input, action, row } = decision;
  const { potOdds } = input;
  const own = condition?.by === 'player' ? condition : null;
  const mostBb = allInBb(hand, decision);
  if (own?.action === 'all-in' || actions.includes('all-in')) return mostBb;
  const inFrontBb =
    potOdds.isFacingBet && potOdds.isFacingRaise ? potOdds.raiseToBB! - potOdds.betAmountBB : blindOf(hand, decision);
  const asked = own?.size ?? size;
  const isPlayed = row.played !== '' && (action.type === 'bet' || action.type === 'raise');
  const usualBb = decision.street === 'preflop' ? (usualRaise(hand, decision)?.toBb ?? USUAL_OPEN_BB) : null;
  const wantedBb = asked ? sizeInBb(asked, potOdds.potBB) : isPlayed ? action.amountBB : usualBb;
  return wantedBb && Math.min(mostBb, asked && 'potShare' in asked ? wantedBb : wantedBb - inFrontBb);
}

const USUAL_OPEN_BB = 2.5;

const sizeInBb = (size: AskedSize | null, potBb: number): number | null =>
  !size || 'than' in size ? null : 'bb' in size ? size.bb : size.potShare * potBb;
