import type { HandRecord } from '../../../handHistory/handRecord';
import { isSizedAggression } from '../../../poker/actionCodes';
import { hasBrought } from '../decisionMeant';
import type { AskedDecision } from '../decisionSpot';
import { BEFORE, isOfLyingCard, isWholeHand } from '../decisionsAsked';
import type { CoachQuestion } from '../question/coachQuestion';
import { isSupposedAnew } from '../question/supposed';
import { withoutPlayed, withSizesInBb } from '../toldOfHand';
import { AFTER, isRank, type NextStreetAsked, nextStreetAsked, OPEN } from './nextStreetAsked';

type PlanAsked = { asked: NextStreetAsked; decision: AskedDecision };

/** The plan that a question asks for in its talk, and the decision that it begins with. Null for any other question. */
export function planAsked(
  read: CoachQuestion,
  decisions: readonly AskedDecision[],
  inView: AskedDecision | undefined,
  hand: HandRecord,
): PlanAsked | null {
  // "So on a blank river I go for three streets?" is about the last of them.
  const named: CoachQuestion = read.card && isWholeHand(read) ? { ...read, streets: ['river'] } : read;
  // "How much would be left then?" is a sum of chips.
  if (named.subject === 'commitment' && named.isOfCount) return null;
  const { follows } = named;
  const before = follows && !isSupposedAnew(named, follows) ? planAsked(follows, decisions, inView, hand) : null;
  const asked = afterOwnDeed(ofBetsPaid(before ? inPlan(named, before) : afterCheckCall(named), inView), decisions);
  // "If a king comes on the turn?" begins on the flop, whatever the player looks at.
  const isOfRiver = (asked.card || asked.subject === 'nextCards') && inView?.street === 'river';
  const street = BEFORE[asked.streets[0] ?? (isOfRiver ? 'river' : 'preflop')];
  const begins = decisions.findLast(decision => decision.street === street);
  const seen = begins && begins.street !== inView?.street ? begins : inView;
  const { from, question } = seen ? beforeAllIn(asked, seen, decisions) : { from: seen, question: asked };
  // "Back on the turn: if I raise and he shoves?" That one waits.
  const { condition } = question;
  const own = condition?.by === 'player' ? condition : condition?.after;
  const isOfEarlierPlay =
    (condition?.isInstead && condition.street === from?.street) ||
    // "If I had checked the turn, would I call a river bet?"
    (own?.street === from?.street && own?.action !== from?.action.type);
  const isWaiting =
    inView?.row.played === '' && question.streets[0] === inView.street && !question.card && !isOfEarlierPlay;
  if (!from || isWaiting || isOfPlayedStreet(question, decisions) || isOfLyingCard(question, decisions)) return null;
  // "And if he only raises to 4bb, I call and miss the turn?" Beside his all-in the solve has no such line, and the cards alone tell.
  const isAllIn = from.input.potOdds.isFacingBet && from.input.stack_bb === 0;
  if (isAllIn && isOfOtherBet(question)) return null;
  const sized = withSizesInBb(question, hand, from);
  const isToldNow = sized.condition?.isTold && !sized.card;
  return nextStreetAsked(isToldNow ? withoutPlayed(sized, hand, from) : sized, decisions, from, hand);

  /** "I check, he bets half pot." "And then he shoves the river?" In between the player has called. */
  function afterCheckCall(question: CoachQuestion): CoachQuestion {
    const { follows, streets, card, condition, isPast } = question;
    const first = follows?.condition;
    const isNext = streets.length === 0 ? card !== null : BEFORE[streets[0]!] === inView?.street;
    const isHisPlay = condition?.by === 'opponent' && !condition.after;
    const isHisBet = first?.by === 'opponent' && isSizedAggression(first.action) && !first.isInstead;
    if (isPast || !isNext || !isHisPlay || !isHisBet || inView?.input.potOdds.isFacingBet) return question;
    if (first.after && first.after.action !== 'check') return question;
    return { ...question, condition: { ...condition, after: { ...OPEN, action: 'call', size: first.size } } };
  }

  /** "On an ace I bet." "How big then?" The talk stays at the plan as long as it can't be about the decision in view. */
  function inPlan(question: CoachQuestion, plan: PlanAsked): CoachQuestion {
    const { streets, card, condition, isPast } = question;
    // "Which cards are good for me?", "Which ones make me slow down?"
    const isOfCards =
      question.subject === 'nextCards' && question.actions.every(type => type === 'check') && !condition;
    const { question: first, own } = plan.asked;
    // "And if he shoves on the king instead?" is about the same king.
    if (streets.length > 1 || (card && card !== first.card) || isPast || isOfCards) return question;
    // "And which rivers can I bet?" asks for others than the card that was spoken of.
    const spoken = question.subject === 'nextCards' ? null : first.card;
    // "How big on the turn, then?"
    const isNamed = streets.length > 0 && BEFORE[streets[0]!] === plan.decision.street;
    // After the hand no other decision waits, but he may speak of one that was made.
    const isOver = decisions.at(-1)?.row.played !== '' && isReadAt(question, plan.decision);
    // "No, I check, call, and THEN he shoves."
    const isAgain = own?.action === 'call' && condition?.after?.action === 'check' && condition.by === 'opponent';
    // "If BTN bets 16.5bb, fold." "Why fold with 48%?"
    const isReason = question.subject === 'comparison' && !condition && question.actions.join() === 'fold';
    const isMeant = isNamed || (streets.length === 0 && (isOver || isAgain || isReason || isOfPlan(question, inView)));
    if (!isMeant) return question;
    // "And how often does he shove then?", "And which ones do I lead on?" No bet of his is supposed any more.
    const isOwnBet = question.subject === 'nextCards' && question.actions.some(isSizedAggression);
    if ((question.subject === 'reply' || isOwnBet) && !condition)
      return { ...question, streets: first.streets, card: spoken, condition: own && { ...own, ...BY_PLAYER } };
    return {
      ...question,
      streets: first.streets,
      card: spoken,
      condition: condition ? { ...condition, after: isAgain ? own : (condition.after ?? own) } : first.condition,
    };
  }
}

/** "What if he had raised my bet on the river?" "On the river I check, he checks. What do I lose?" All of that is on the river. */
const isOfPlayedStreet = (
  { subject, condition, streets, card }: CoachQuestion,
  decisions: readonly AskedDecision[],
): boolean =>
  condition?.by === 'opponent' &&
  (condition.action === 'check'
    ? subject === 'comparison' && condition.after?.action === 'check'
    : (condition.action === 'raise' || condition.action === 'all-in') &&
      (!condition.after || isSizedAggression(condition.after.action))) &&
  decisions.some(
    ({ street, action, input: { potOdds } }) =>
      street === streets[0] &&
      // "What if he had gone all-in on the river?" where he bet less
      (isSizedAggression(action.type) ||
        (condition.after ? !potOdds.isFacingBet : potOdds.isFacingBet && subject !== 'nextCards' && !card)) &&
      (condition.after?.street ?? street) === street,
  );

/**
 * "If I bet the turn, what do I do on that king?", "If I check the turn and he bets?" The street is that of the player's own deed where the
 * card came only after it, or where he acts last.
 */
function afterOwnDeed(question: CoachQuestion, decisions: readonly AskedDecision[]): CoachQuestion {
  const { streets, card, condition } = question;
  const own = condition?.by === 'player' ? condition : condition?.after;
  const [named, ...others] = streets;
  const next = decisions.find(({ street }) => named && BEFORE[street] === named);
  const there = decisions.filter(({ street }) => street === named);
  // "If I check the turn and he bets?" Who acts first is bet into on the same street.
  const isBetInto =
    condition?.by === 'opponent' && isSizedAggression(condition.action) && condition.after?.action === 'check';
  if (isBetInto && !own!.street && there[0]?.input.next_to_act === 'oop' && others.length === 0)
    return { ...question, condition: { ...condition, after: { ...condition.after!, street: named! } } };
  // "He calls the turn and a third spade lands": a call ends the street.
  const isAfterCall = card && condition?.action === 'call' && condition.street === named && named && AFTER[named];
  if (isAfterCall && others.length === 0) return { ...question, streets: [isAfterCall] };
  if (!own || !next || others.length > 0) return question;
  // "If I check the flop and he bets the turn?" names both.
  const isOfBoth = condition?.street === named && own.street !== named;
  const isBehind = own.action === 'check' && condition?.by === 'opponent' && there[0]?.input.next_to_act === 'ip';
  const isOfLaterCard =
    /^[2-9TJQKA]/.test(card ?? '') && hasBrought(question, next) && !there.some(one => hasBrought(question, one));
  if (isOfBoth) return question;
  return isBehind || isOfLaterCard ? { ...question, streets: [next.street] } : question;
}

/** "Had the two been a king, do I call?" After his all-in no card matters any more, so it is the one that lies there. */
function beforeAllIn(question: CoachQuestion, from: AskedDecision, decisions: readonly AskedDecision[]) {
  const { card, condition, actions, streets } = question;
  const isAllIn = from.input.potOdds.isFacingBet && from.input.stack_bb === 0;
  const isOfCall = card !== null && !condition && actions.includes('call') && streets.every(one => one === from.street);
  const before = decisions.findLast(({ street }) => street === BEFORE[from.street]);
  if (!isAllIn || !isOfCall || !before) return { from, question };
  return { from: before, question: { ...question, streets: [from.street] } };
}

/** Whether another bet than the one that was made has been supposed in this talk. */
const isOfOtherBet = ({ condition, follows }: CoachQuestion): boolean =>
  (condition?.by === 'opponent' && condition.isInstead && condition.size !== null) ||
  (follows !== null && isOfOtherBet(follows));

/** "What if the river was a heart, would I have been paid?" After the hand another card has bets of its own. */
const ofBetsPaid = (question: CoachQuestion, inView: AskedDecision | undefined): CoachQuestion =>
  question.subject === 'impliedOdds' && question.card && !isRank(question.card) && inView?.street === 'river'
    ? { ...question, subject: 'comparison', actions: [] }
    : question;

/** Whether the message reads as if it went on from this decision, as far as that can be told. */
const isReadAt = ({ chancesAt }: CoachQuestion, { snapshotIndex }: AskedDecision) =>
  !chancesAt || chancesAt[snapshotIndex] === Math.max(...chancesAt);

const BY_PLAYER = { by: 'player', seat: null, after: null, isTold: false } as const;

/** What is asked of a plan rather than of the decision in view, where nobody names either. */
function isOfPlan(
  { subject, actions, size, condition, isAboutOpponent }: CoachQuestion,
  inView: AskedDecision | undefined,
): boolean {
  // "What if he had bet less?" is about a bet that was made.
  if (condition?.isInstead) return false;
  const { isFacingBet = false } = inView?.input.potOdds ?? {};
  // He has bet, and that is asked about: "What is he betting with?"
  const isImpossible =
    !isAboutOpponent && actions.some(type => (isFacingBet ? type === 'bet' || type === 'check' : type === 'call'));
  // "How big?", "Why?" But "What if I shove?" can be done now.
  const isOfSame =
    (actions.length === 0 && (subject === 'comparison' || subject === 'frequency')) ||
    (subject === 'sizing' && (actions.length === 0 || (!size && !isAboutOpponent)));
  // "If I bet and he shoves?" can happen now.
  return isImpossible || isOfSame || (condition?.by === 'opponent' && !condition.after);
}
