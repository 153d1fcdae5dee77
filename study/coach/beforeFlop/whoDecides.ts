import type { HandRecord } from '../../../handHistory/handRecord';
import { normalizePositionName } from '../../seatLabels';
import type { AskedDecision } from '../decisionSpot';
import { type AskedSubject, type CoachQuestion, OPPONENT, PLAYER } from '../question/coachQuestion';
import { isKind, SHOWN } from '../question/holdings';
import { isRaisedSmall, whoAnswers } from './preflopCharts';
import { classesOf, ownClass } from './preflopClasses';

/** Before the flop the hand tells whose play a question is about, and which raise he answers. */
export function ofWhoDecides(
  question: CoachQuestion,
  hand: HandRecord,
  decisions: readonly AskedDecision[],
): CoachQuestion {
  const last = decisions.findLast(({ street }) => street === 'preflop');
  if (!last) return question;
  return (
    ofOwnHand(question, hand) ??
    stillAboutHim(question, last) ??
    ofReraise(question, last, decisions) ??
    ofOwnPush(question, last) ??
    ofOwnCallers(question, last, hand) ??
    fromOwnSeat(question, hand) ??
    ofHisCall(question, last, hand) ??
    question
  );
}

const isSeatOpen = ({ preflop, condition }: CoachQuestion) => !preflop?.seat && !preflop?.versus && !condition;

/** "Is Q5 suited a normal call from the big blind?" Who holds it himself asks about his own call. */
function ofOwnHand(question: CoachQuestion, hand: HandRecord): CoachQuestion | null {
  const named = question.holdings.filter(holding => holding !== SHOWN);
  const isOwn = named.length > 0 && named.flatMap(classesOf).join() === ownClass(hand);
  return question.subject === 'hisVerdict' && isOwn
    ? { ...question, subject: 'choice', holdings: named, isAboutOpponent: false, heard: null, isHedged: false }
    : null;
}

/** "Would he not reraise AK? So it is only AQ and AJ?" */
function stillAboutHim(question: CoachQuestion, last: AskedDecision): CoachQuestion | null {
  const { subject, actions, holdings, follows } = question;
  const isTakenUp = follows?.isAboutOpponent && follows.streets.join() === 'preflop';
  const isSamePlay = actions.join() === 'call' || (holdings.length > 0 && actions.join() === follows?.actions.join());
  if (subject !== 'preflopRange' || !isTakenUp || !isSamePlay || !isSeatOpen(question) || !isRaisedSmall(last))
    return null;
  const answer = { seat: OPPONENT, versus: PLAYER, isRaised: true, isStreetNamed: true, isCalled: false };
  return {
    ...question,
    subject: holdings.length > 0 ? 'reply' : subject,
    isAboutOpponent: true,
    preflop: { ...answer, raises: last.raises! + 1 },
  };
}

/** "The real mistake was not reraising?" Who has opened can only do so over a 3-bet. */
function ofReraise(
  question: CoachQuestion,
  last: AskedDecision,
  decisions: readonly AskedDecision[],
): CoachQuestion | null {
  const { subject, preflop, actions, holdings, isAboutOpponent } = question;
  const hasOpened = decisions.some(one => one.raises === 0 && isRaisedSmall(one));
  const isOfOwnRaise = OF_RERAISE.includes(subject) && !isAboutOpponent && actions.join() === 'raise';
  const isMeant = preflop?.raises === 1 && isSeatOpen(question) && isOfOwnRaise && holdings.length === 0;
  return isMeant && hasOpened && last.raises === 2 ? { ...question, preflop: { ...preflop, raises: 2 } } : null;
}
const OF_RERAISE: readonly AskedSubject[] = ['mistakes', 'verdict', 'choice', 'comparison'];

/** "What do I push from the lojack with 10 blinds?" Who faces an all-in can only call, so it is about coming in first. */
function ofOwnPush(question: CoachQuestion, { input }: AskedDecision): CoachQuestion | null {
  const { subject, actions, preflop, condition, isAboutOpponent } = question;
  const isFacingAllIn = input.potOdds.isFacingBet && input.stack_bb === 0;
  const isPush = subject === 'preflopRange' && actions.join() === 'all-in' && !isAboutOpponent;
  return isPush && isFacingAllIn && preflop?.seat && !preflop.versus && !condition
    ? { ...question, preflop: { ...preflop, raises: 0 } }
    : null;
}

/** "How wide should the big blind be calling me?" Who sits behind the player's all-in calls nothing else. */
function ofOwnCallers(question: CoachQuestion, { action, raises }: AskedDecision, hand: HandRecord) {
  const { subject, actions, preflop, condition } = question;
  const isOther = preflop?.seat && normalizePositionName(preflop.seat) !== normalizePositionName(hand.info.heroPos);
  const isOfCall = subject === 'preflopRange' && actions.join() === 'call' && isOther && !preflop.versus && !condition;
  return isOfCall && action.allin && action.type === 'raise' && raises === 0
    ? { ...question, subject: 'replyHands' as const, isAboutOpponent: true, seat: null, preflop: null }
    : null;
}

/** "Which aces must I open from the button?" Whoever sits there can be the player himself. */
function fromOwnSeat(question: CoachQuestion, { info }: HandRecord): CoachQuestion | null {
  const { subject, preflop, condition, isAboutOpponent, holdings } = question;
  const isOwn = preflop?.seat && normalizePositionName(preflop.seat) === normalizePositionName(info.heroPos);
  return isOwn && isAboutOpponent && subject === 'reply' && !preflop.versus && !condition
    ? { ...question, subject: holdings.every(isKind) ? 'preflopRange' : 'choice', isAboutOpponent: false }
    : null;
}

/** "Is K5s in the big blind's calling range against a min-raise?" Who has called the player's own raise answers that one. */
function ofHisCall(question: CoachQuestion, last: AskedDecision, hand: HandRecord): CoachQuestion | null {
  const { preflop, condition, actions, holdings } = question;
  const isHe = preflop?.seat && !preflop.versus && isRaisedSmall(last) && whoAnswers(hand, last) === preflop.seat;
  const isOfRaise = condition?.by === 'opponent' && condition.action === 'raise' && !condition.seat && !condition.after;
  const isSameSize = !condition?.size || 'than' in condition.size;
  return isHe && isOfRaise && isSameSize && actions.join() === 'call' && holdings.length > 0
    ? { ...question, subject: 'reply', streets: ['preflop'], isAboutOpponent: true, condition: null, preflop: null }
    : null;
}
