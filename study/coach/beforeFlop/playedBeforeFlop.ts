import type { HandRecord } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { orderedCombo } from '../../../solver/hands';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { shownBy } from '../opponent/shownHand';
import { type CoachQuestion, PLAYER } from '../question/coachQuestion';
import { isHolding, isKind, SHOWN } from '../question/holdings';
import { isRaisedSmall } from './preflopCharts';
import { ofWhoDecides } from './whoDecides';

/**
 * "If he had jammed over my raise?" "Is 64 suited even a call for him?" Where the only such raise or call was made before the flop, it is
 * about that one, whatever street the player looks at.
 */
export function ofPlayBeforeFlop(
  read: CoachQuestion,
  hand: HandRecord,
  decisions: readonly AskedDecision[],
): CoachQuestion {
  const question = ofWhoDecides(read, hand, decisions);
  const isMeant =
    question.streets.length === 0 &&
    (isOfJamBefore(question) || isOfOwnRaise(question, decisions) || isOfHisCall(question, hand, decisions));
  return withHisAnswer(isMeant ? { ...question, streets: ['preflop'] } : question, decisions);
}

/** "Did he not reraise queens before the flop?" Who sits behind the first to come in is known by what he answers. */
function withHisAnswer(question: CoachQuestion, decisions: readonly AskedDecision[]): CoachQuestion {
  const { subject, streets, holdings, preflop, condition, isAboutOpponent } = question;
  const opening = decisions.findLast(({ street }) => street === 'preflop');
  const isOfHands = holdings.length > 0 && !holdings.some(isKind) && isAboutOpponent;
  // "He called my raise with K7?" So it was made.
  const isPlayed = !condition || (condition.by === 'player' && condition.action === 'raise' && condition.isTold);
  const isOpen = streets.join() === 'preflop' && !preflop?.seat && (!preflop?.versus || preflop.versus === PLAYER);
  const hasOpened = opening?.raises === 0 && isRaisedSmall(opening);
  return (subject === 'opponentRange' || subject === 'replyHands') && isOfHands && isPlayed && isOpen && hasOpened
    ? { ...question, subject: 'reply', condition: null, preflop: null }
    : question;
}

/** "I should have jammed before the flop." "Would he fold J9s to a jam?" */
const isOfJamBefore = ({ condition, follows }: CoachQuestion) =>
  condition?.by === 'player' &&
  condition.action === 'all-in' &&
  follows?.streets.join() === 'preflop' &&
  follows.actions.includes('all-in');

function isOfOwnRaise({ condition, preflop }: CoachQuestion, decisions: readonly AskedDecision[]): boolean {
  const raise = condition?.by === 'player' ? condition : condition?.after;
  if (raise?.action !== 'raise' || raise.size || preflop?.versus !== PLAYER) return false;
  const raised = decisions.filter(({ row, action }) => row.played !== '' && action.type === 'raise');
  // "If I raise and he shoves?" beside a bet means a raise of that one.
  const canRaise = decisions.some(
    ({ street, row, input }) =>
      street !== 'preflop' && (input.potOdds.isFacingBet ? input.stack_bb > 0 : row.played === ''),
  );
  return raised.length > 0 && raised.every(({ street }) => street === 'preflop') && (condition!.isTold || !canRaise);
}

/** What he has shown is spoken of where he has called with it. */
function isOfHisCall(
  { isAboutOpponent, actions, holdings, condition }: CoachQuestion,
  hand: HandRecord,
  decisions: readonly AskedDecision[],
): boolean {
  const last = decisions.at(-1);
  if (!last || !isAboutOpponent || condition || actions.join() !== 'call' || holdings.length === 0) return false;
  const seat = opponentIn(last.input);
  const cards = shownBy(seat, hand)?.cards;
  if (!cards || !holdings.every(one => one === SHOWN || isHolding(one, orderedCombo(cards.card1 + cards.card2), [])))
    return false;
  const calls = hand.actionScript.filter(
    entry =>
      !entry.isNewStreet && entry.action.type === 'call' && seatName(hand.playerChips[entry.playerIndex]!.pos) === seat,
  );
  return calls.length > 0 && calls.every(({ street }) => street === 'preflop');
}
