import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { raisesBefore } from '../preflop/table';
import { potOddsOf } from '../price/potOdds';
import type { AskedDecision } from './decisionSpot';
import { BEFORE } from './decisionsAsked';
import { stackIn } from './ownBet';
import type { AskedSubject, CoachQuestion, Condition } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** "$20" and "1200" are so many big blinds in this hand, and "3x" is three times the bet or the blind. */
export function withSizesInBb(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): CoachQuestion {
  const { potOdds } = decision.input;
  const faced = potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : null;
  const playedBb = isSizedAggression(decision.action.type) ? decision.action.amountBB : null;
  const raises = raisesBefore(hand, decision.actionIndex);
  const inBb = (size: AskedSize | null, isOwn: boolean): AskedSize | null => {
    if (!size || !('bb' in size)) return size;
    // "What if he bets half as much?"
    if (size.unit === 'asMuch') return faced || playedBb ? { bb: size.bb * (faced ?? playedBb!) } : { than: 'smaller' };
    if (size.unit === 'times' && decision.street !== 'preflop')
      return isOwn && faced ? { bb: size.bb * faced } : { potShare: size.bb };
    if (size.unit === 'times') return { bb: size.bb * ((isOwn ? faced : raises.at(-2)?.toBb) || 1) };
    const inMoney = size.bb / hand.header.bb;
    const isMoney =
      size.unit === 'money' || (size.bb > 1.5 * hand.info.effStack && inMoney >= 1) || isBetInMoney(size.bb, hand);
    // "I meant the 14.3" is one of the sizes that the coach speaks of.
    const isOfSolve = (decision.row.actions ?? []).some(({ actionId }) =>
      isNear(size.bb, chipsToBb(actionSizeOf(actionId)), 0.04),
    );
    // "What if he bets 30?" is what lies nearer to the bet that was made, or to a usual one.
    const distance = (bb: number) => Math.abs(Math.log(bb / (faced ?? potOdds.potBB * USUAL_BET)));
    const isLikelyMoney =
      size.unit === 'open' &&
      !isOfSolve &&
      ((inMoney >= 1 && isSpokenInMoney(question, hand)) || distance(inMoney) < distance(size.bb));
    return { bb: isMoney || isLikelyMoney ? inMoney : size.bb };
  };
  const { condition, size, otherSize } = question;
  const isFirstBet = decision.street !== 'preflop' && !potOdds.isFacingBet;
  // "What if he makes it 40 instead?" is another bet where he has bet.
  const isBet =
    condition?.by === 'opponent' &&
    condition.action === 'raise' &&
    condition.isInstead &&
    decision.street !== 'preflop' &&
    potOdds.isFacingBet &&
    potOdds.raiseToBB === undefined;
  return {
    ...question,
    size: inBb(size, true),
    otherSize: inBb(otherSize, true),
    condition: condition && {
      ...condition,
      ...(isBet && { action: 'bet' as const }),
      size: inBb(condition.size, condition.by === 'player'),
      after: condition.after && {
        ...condition.after,
        // "What if he shoves over my raise to 13?" Where nobody had bet, that was a bet.
        ...(condition.after.action === 'raise' && isFirstBet && { action: 'bet' as const }),
        size: inBb(condition.after.size, true),
      },
    },
  };
}

const USUAL_BET = 0.6;

/** "To pay 20" at 1/2 names the bet of $20, and no 20 big blinds. */
function isBetInMoney(told: number, { actionScript, header }: HandRecord): boolean {
  const bets = actionScript.flatMap(entry =>
    entry.isNewStreet ? [] : [entry.action.amount, entry.action.chipsInFront],
  );
  return bets.includes(told) && !bets.some(bet => bet && isNear(told, bet / header.bb));
}

/** "Should I have bet more than 8 on the flop?" "What if he'd only bet 25?" Who has named a bet by its money goes on so. */
const isSpokenInMoney = ({ figures, follows }: CoachQuestion, hand: HandRecord): boolean =>
  figures.some(figure => isBetInMoney(Number(figure), hand)) || (follows !== null && isSpokenInMoney(follows, hand));

/** "He bets 35c. Call?" is the bet that lies there, and not one as large. */
function isFacedBet({ by, action, size, after, isInstead }: Condition, { input, street }: AskedDecision): boolean {
  const { potOdds } = input;
  const isHis = by === 'opponent' && !after && !isInstead;
  // "If he jams?" beside his all-in
  if (isHis && action === 'all-in' && !size && potOdds.isFacingBet && input.stack_bb === 0) return true;
  // "How many aces does he have when he bets there?"
  const isBetInto = potOdds.isFacingBet && !potOdds.isFacingRaise && street !== 'preflop';
  if (isHis && action === 'bet' && !size && isBetInto) return true;
  const isBet = isHis && (action === 'bet' || action === 'raise');
  // "With AJo, do I still call the 11?" Before the flop a bet is the raise that lies there.
  if (!isBet || (street === 'preflop' && action !== 'bet') || !potOdds.isFacingBet || !size || !('bb' in size))
    return false;
  return isNear(size.bb, potOdds.raiseToBB ?? potOdds.betAmountBB, 0.02);
}

const OF_CALLERS: readonly AskedSubject[] = ['equity', 'standing', 'opponentRange'];

/** "What was the plan for the river after he called again?" So he came there. */
function isCallBefore(
  { subject, condition: { by, action, after, isInstead, isTold } }: CoachQuestion & { condition: Condition },
  hand: HandRecord,
  { street, row, actionIndex, action: played }: AskedDecision,
) {
  const before = hand.actionScript
    .slice(0, actionIndex)
    .findLast(entry => !entry.isNewStreet && entry.street !== street);
  // "What's my equity when called on the river?" beside the bet that he made there
  const isOfBet = OF_CALLERS.includes(subject) && isSizedAggression(played.type) && !isTold && !after;
  return (
    by === 'opponent' &&
    action === 'call' &&
    !isOfBet &&
    // "If he calls my flop bet and I miss?"
    (!after || (isSizedAggression(after.action) && !after.size && after.street === before?.street)) &&
    !isInstead &&
    row.played !== '' &&
    street !== 'preflop' &&
    before !== undefined &&
    !before.isNewStreet &&
    before.action.type === 'call' &&
    before.playerIndex !== hand.info.heroSeatIndex
  );
}

/**
 * "If he bets only 12?" "Which hands call there?", "And KK?", "What do I need?" Each new question is asked beside the bet that he has
 * really made.
 */
export function atRealBet(question: CoachQuestion, { street, input }: AskedDecision): CoachQuestion {
  const { condition, subject, holdings, follows } = question;
  const isTakenUp = condition !== null && condition === follows?.condition;
  const isOfHisBet =
    condition?.by === 'opponent' &&
    isSizedAggression(condition.action) &&
    !condition.after &&
    (condition.street ?? street) === street;
  const isOfOtherHand = holdings.length > 0 && holdings.join() !== follows?.holdings.join();
  const isNew = isOfOtherHand || OF_REAL_BET.includes(subject);
  return isNew && isTakenUp && isOfHisBet && input.potOdds.isFacingBet ? { ...question, condition: null } : question;
}
const OF_REAL_BET: readonly AskedSubject[] = ['bettingRange', 'odds', 'neededBluffs'];

/** What somebody tells of the hand is no other line when it was played. */
export function withoutPlayed(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): CoachQuestion {
  const { condition } = question;
  if (condition && (isFacedBet(condition, decision) || isCallBefore({ ...question, condition }, hand, decision)))
    return { ...question, condition: null };
  if (!condition?.isTold) return question;
  const { action, street, size, by } = condition;
  const toCallBb = decision.input.potOdds.betAmountBB;
  // "I bet and he folded. Was it too much?"
  const told = hand.actionScript.slice(0, question.isPast ? undefined : decision.actionIndex);
  // "He 4-bets me" is still to come where nobody has 3-bet.
  const raises = told.filter(
    entry => !entry.isNewStreet && entry.street === 'preflop' && entry.action.type === 'raise',
  );
  if ((condition.raise ?? 0) > raises.length) return question;
  const isPlayed = told.some(entry => {
    if (entry.isNewStreet || (entry.playerIndex === hand.info.heroSeatIndex) !== (by === 'player')) return false;
    const { type, allin, amount = 0, chipsInFront = 0, pot = 0 } = entry.action;
    const isSized = type === 'bet' || type === 'raise';
    const isSame = action === 'all-in' ? allin : action === type || (isSizedAggression(action) && isSized);
    const bb = (type === 'raise' ? chipsInFront : amount) / hand.header.bb;
    const isSize =
      !size ||
      'than' in size ||
      ('bb' in size ? isNear(size.bb, bb) || isNear(size.bb, toCallBb) : isNear(size.potShare, amount / pot, 0.35));
    return isSame && isSize && (!street || street === entry.street);
  });
  // "He raised me again. What has he?" Which raise it was, the hand tells better.
  const isOfHis = question.isAboutOpponent && !question.preflop?.seat && !question.preflop?.versus;
  const preflop = isOfHis ? null : question.preflop && { ...question.preflop, raises: null };
  // "He raises me to 6bb. Gone?" Before the player has decided that is still to come.
  const isSupposed = !isPlayed && !question.isPast && decision.row.played === '';
  if (isSupposed) return { ...question, condition: { ...condition, isTold: false } };
  return isPlayed ? { ...question, condition: null, preflop } : question;
}

/**
 * "He checked the turn back, so he has no ace?" "What has he when he calls the flop?" Who names a play of the other one's that was made
 * asks about that street, or about the first decision after a check or call.
 */
export function atNamedPlay(
  question: CoachQuestion,
  hand: HandRecord,
  decisions: readonly AskedDecision[],
): CoachQuestion {
  const { streets, subject } = question;
  const isOfRange = subject === 'opponentRange';
  // "QQ, did he not reraise those before the flop?" Who has called there is known by what he called with.
  const isOfFirstCall = isOfRange && !question.condition && streets.join() === 'preflop';
  const condition = isOfFirstCall ? CALL_BEFORE_FLOP : question.condition;
  if (condition?.by !== 'opponent' || condition.isInstead || condition.after || condition.size) return question;
  const { action } = condition;
  // "He checks behind, do I lead the turn?" Who acts first there was checked to on the street before.
  const isBehind = action === 'check' && question.actions.some(isSizedAggression) && actsFirstOn(streets[0], decisions);
  const street = condition.street ?? (isBehind ? BEFORE[streets[0]!] : null);
  if (!street || (street === 'preflop' && !isOfRange)) return question;
  const place = hand.actionScript.findLastIndex(
    entry =>
      !entry.isNewStreet &&
      entry.street === street &&
      entry.playerIndex !== hand.info.heroSeatIndex &&
      entry.action.type === action,
  );
  if (place < 0) return question;
  // "After he checks the turn, can I bet the river?" So he did.
  if (streets.some(one => one !== street))
    return isSizedAggression(action) ? question : { ...question, condition: null };
  const next = decisions.find(({ actionIndex }) => actionIndex > place);
  if (isSizedAggression(action) || !next) return isOfFirstCall ? question : { ...question, streets: [street] };
  // "How many kings has he after calling my 3-bet?" What he has bet since changes nothing about these.
  const isOfArrival = isOfRange && next.street !== street;
  return { ...question, streets: [next.street], condition: null, preflop: null, isOfArrival };
}
const CALL_BEFORE_FLOP: Condition = {
  ...{ by: 'opponent', action: 'call', street: 'preflop', size: null, raise: null },
  ...{ seat: null, after: null, isInstead: false, isTold: true },
};

const actsFirstOn = (named: BettingStreet | undefined, decisions: readonly AskedDecision[]) =>
  decisions.find(({ street }) => street === named)?.input.next_to_act === 'oop';

/** "What at 40bb?" is another game than the one with 100bb. Of an all-in its size is told so, too. */
export const isDepthOf = ({ depthBb }: CoachQuestion, hand: HandRecord, decision: AskedDecision) => {
  const { potOdds } = decision.input;
  const isAllIn = potOdds.isFacingBet && decision.input.stack_bb === 0;
  const facedBb = isAllIn ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : 0;
  const ownBb = stackIn(hand, decision);
  const betBb = (isSizedAggression(decision.action.type) && decision.action.amountBB) || 0;
  // "I have 20bb left after the call.", "I had like 28 left, just stuff it in?"
  const stacksBb = [hand.info.effStack, ownBb, ownBb - potOdds.betAmountBB, ownBb - betBb, facedBb];
  return depthBb === null || stacksBb.some(bb => bb > 0 && isNear(depthBb, bb));
};

/**
 * "And with 30bb, still a call?" After the flop an all-in is so much larger or smaller then, and so is its price. Null for any other
 * bet: how that would be played, no solve of this hand knows.
 */
export function atOtherStacks(
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
): AskedDecision | null {
  const { depthBb, subject, condition, holdings } = question;
  const { input, street } = decision;
  const { potOdds, stack_bb: leftBb } = input;
  const isOfCall = OF_CALL.includes(subject) && condition === null && holdings.length === 0;
  if (depthBb === null || !isOfCall || street === 'preflop' || !potOdds.isFacingBet || leftBb > 0) return null;
  const moreBb = depthBb - hand.info.effStack;
  const toCallBb = potOdds.betAmountBB + moreBb;
  if (toCallBb <= 0) return null;
  const addedBb = potOdds.potBB - potOdds.potBeforeBetBB + moreBb;
  const raiseToBb = potOdds.raiseToBB === undefined ? null : potOdds.raiseToBB + moreBb;
  return {
    ...decision,
    input: { ...input, potOdds: potOddsOf(potOdds.potBB + moreBb, { toCallBb, addedBb, raiseToBb }) },
  };
}
const OF_CALL: readonly AskedSubject[] = [
  ...(['choice', 'callWorth', 'comparison', 'source', 'odds', 'verdict', 'mistakes'] as const),
];

/** Players round what they tell. */
const isNear = (told: number, real: number, within = 0.15) => Math.abs(Math.log(told / real)) < within;
