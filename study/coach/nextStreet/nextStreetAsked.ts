import type { BettingStreet, HandRecord } from '../../../handHistory/handRecord';
import { isSizedAggression } from '../../../poker/actionCodes';
import type { Card } from '../../../poker/cards';
import { cardsOf } from '../../archetype';
import { isCardMeant } from '../cards/outs';
import type { AskedDecision } from '../decisionSpot';
import type { NamedCard } from '../question/cardNamed';
import type { AskedSubject, CoachQuestion, Condition, Deed } from '../question/coachQuestion';
import { isHolding } from '../question/holdings';
import { combosOf } from '../strangeHand';

/** What a player plans for the street after one of his decisions: "If I call and a heart comes, do I bet?" */
export type NextStreetAsked = {
  question: CoachQuestion;
  /** The cards that he supposes in place of his own: "And with KK?" */
  held: [Card, Card] | null;
  /** What he does now. Null where he leaves that open. */
  own: Deed | null;
  /** What the other one then does on the next street. Null where any play may come. */
  faced: Condition | null;
  /** The card that is meant: one that came, or one that may. Null for any. */
  card: { came: Card } | { named: NamedCard } | null;
};

const OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'sizing', 'frequency', 'callWorth', 'options'];
/** "A queen", and no kind of card */
export const isRank = (card: NamedCard | null) => /^[2-9TJQKA]/.test(card ?? '');
export const AFTER: Partial<Record<BettingStreet, BettingStreet>> = { flop: 'turn', turn: 'river' };

/**
 * The plan that a question asks for, and the decision that it begins with. Null for any other question, also where the hand went on just
 * so: then the next street has decisions of its own.
 */
export function nextStreetAsked(
  question: CoachQuestion,
  decisions: readonly AskedDecision[],
  seen: AskedDecision,
  hand: HandRecord,
): { asked: NextStreetAsked; decision: AskedDecision } | null {
  const { subject, isAboutOpponent, card, condition, streets, holdings, actions } = question;
  // "If he checks the turn?" where he bet there
  const isCheckSupposed =
    condition?.by === 'opponent' && condition.action === 'check' && condition.street === seen.street;
  // "If I check and he shoves a blank turn?" Who acts last checks behind, where he did bet.
  const first = condition?.by === 'player' ? condition : condition?.after;
  const isCheckBehind =
    first?.action === 'check' && (first.street ?? seen.street) === seen.street && seen.input.next_to_act === 'ip';
  const isUnfaced = ({ street, input }: AskedDecision) => street === seen.street && !input.potOdds.isFacingBet;
  // "If I just call and a heart comes?" After an all-in no card matters, so it was the bet before.
  const isOpenTo = ({ street, input }: AskedDecision) =>
    street === seen.street && input.potOdds.isFacingBet && !isLastBet(input);
  const inView =
    ((isCheckSupposed || isCheckBehind) && decisions.findLast(isUnfaced)) ||
    (isLastBet(seen.input) && decisions.findLast(isOpenTo)) ||
    seen;
  const street = AFTER[inView.street];
  // "Which turns do I barrel?"
  const named = card === 'some' || card?.startsWith('harmful') ? null : card;
  // "If I call and a club comes, am I done?"
  const isOfCards =
    subject === 'nextCards' &&
    (actions.length > 0 || condition?.by === 'opponent' || (condition !== null && named !== null));
  // "If I call and he bombs the turn, am I committed?", "How much do I make when the queen comes?"
  const isOfChips =
    (subject === 'commitment' && condition?.by === 'opponent' && isSizedAggression(condition.action)) ||
    (subject === 'impliedOdds' && isRank(named));
  const isOwnPlay = !isAboutOpponent && (OWN_PLAY.includes(subject) || isOfCards || isOfChips);
  const isPlay = isOwnPlay || isHisFirstPlay(question);
  if (!street || street !== streetAsked(question, inView) || !isPlay || streets.length > 1) return null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const { board } = inView.input;
  // "Do I keep going with air?" is about his own hand when it has missed.
  const [other, ...more] = holdings.filter(one => one !== 'nothing' && !isHolding(one, card1 + card2, board));
  const [combo] = other ? combosOf(other, { board }) : [];
  // A kind of hand is no hand to plan with.
  if (more.length > 0 || (other && !combo)) return null;

  const supposed = condition ? partsOf(condition, street, inView) : { own: null, faced: null };
  const parts = {
    own: supposed.own ?? callSpokenOf(question, inView),
    faced: supposed.faced ?? betMade(question, street, decisions) ?? betToCall(question),
  };
  const onStreet = decisions.filter(one => one.street === inView.street);
  // "What if I had bet?" is about his first choice, and what he leaves open went on as it was played.
  const couldBet = parts.own?.action === 'bet' && onStreet.findLast(({ input }) => !input.potOdds.isFacingBet);
  const decision = couldBet || (parts.own ? inView : onStreet.at(-1)!);
  const isOpen = decision.row.played === '';
  const came = isOpen ? undefined : hand.board[street === 'turn' ? 'card4' : 'card5'];
  // "And then on the river, what do I do?" where the hand ended before it
  if (!isOpen && (came || subject !== 'choice') && !condition && !named && !isOfCards) return null;
  // "On which rivers can I call a shove?" asks for others than the one that came.
  const isSameCard = came && (named ? isCardMeant(named, card1 + card2, board)(came) : !isOfCards);
  // "What if he only calls and that king comes?" where he raised
  const isAnswer = condition?.by === 'opponent' && (condition.action === 'call' || condition.action === 'check');
  const hasBet = onStreet.some(one => one.actionIndex > decision.actionIndex && one.input.potOdds.isFacingBet);
  const isOther = condition?.isInstead || isOtherPlay(parts.own, decision) || (isAnswer && hasBet);
  if (isSameCard && !isOther) return null;
  const held = combo ? cardsOf(combo) : null;
  return { asked: { question, ...parts, held, card: isSameCard ? { came } : named ? { named } : null }, decision };
}

const isLastBet = ({ potOdds, stack_bb: leftBb }: AskedDecision['input']) => potOdds.isFacingBet && leftBb === 0;

/** "How often does he bet again on the river?" */
const isHisFirstPlay = ({ subject, actions, condition, isAboutOpponent }: CoachQuestion) =>
  condition?.by !== 'opponent' &&
  ((subject === 'bluffs' && isAboutOpponent && condition !== null) ||
    (subject === 'reply' &&
      actions.length > 0 &&
      actions.every(type => type === 'check' || type === 'bet' || type === 'all-in')));

/** The street that a question is about. Null where it names none. */
function streetAsked(question: CoachQuestion, inView: AskedDecision): BettingStreet | null {
  const { subject, streets, card, condition } = question;
  const named = streets[0] ?? condition?.street ?? condition?.after?.street ?? null;
  // "If I call the turn and a blank comes?"
  const isOwnStreet = [condition, condition?.after].some(deed => deed?.street === named && named === inView.street);
  const isOfCard = card !== null || subject === 'nextCards';
  return (isOfCard && (named === null || isOwnStreet) ? AFTER[inView.street] : named) ?? null;
}

/** A deed of which nothing else is said. */
export const OPEN = { raise: null, street: null, isInstead: false };

/** Of all that is supposed, what is done before the card comes and what after it. */
function partsOf(
  condition: Condition,
  street: BettingStreet,
  { input, row, action: played }: AskedDecision,
): Pick<NextStreetAsked, 'own' | 'faced'> {
  const { by, action, after, isInstead } = condition;
  const { isFacingBet } = input.potOdds;
  const isNow = (deed: Deed) => deed.street !== street && (isFacingBet ? deed.action !== 'check' : true);
  if (by === 'player') return { own: isNow(condition) ? condition : null, faced: null };
  const own = after && isNow(after) ? after : null;
  // "If he had just called?" beside his raise speaks of the bet that he raised, where the player didn't raise once more.
  const canRaise =
    isFacingBet && !isInstead && (row.played === '' ? input.stack_bb > 0 : isSizedAggression(played.type));
  if (action === 'call')
    return { own: own ?? { ...OPEN, size: null, action: canRaise ? 'raise' : 'bet' }, faced: null };
  // Who acts last checks behind. Any other check is the first play of the next street.
  const isBehind = action === 'check' && input.next_to_act === 'oop' && !isFacingBet;
  if (isBehind) return { own: own ?? { ...OPEN, size: null, action: 'check' }, faced: null };
  // Where nothing else is said, a shove comes before any bet of the player's.
  const isFirst = input.next_to_act === 'oop';
  const checked = action === 'all-in' && isFirst ? { ...OPEN, size: null, action: 'check' as const } : null;
  const later = after && !own ? after : checked;
  return { own, faced: { ...condition, after: later, isTold: false, isInstead: later === null } };
}

/** "What if the river was a 2 and not the queen, would you call then?" Another card changes nothing of the bet that was made. */
function betMade(
  { card, actions, condition, subject, size }: CoachQuestion,
  street: BettingStreet,
  decisions: readonly AskedDecision[],
): Condition | null {
  const there = decisions.filter(one => one.street === street);
  const met = there.findLast(({ input }) => input.potOdds.isFacingBet);
  const isOfAnswer = (subject === 'choice' || subject === 'callWorth') && !actions.some(isSizedAggression);
  // "What if the turn is a 2?" after the hand asks for all of his play there, where he acts first.
  const isOfAll = met?.row.played !== '' && met?.input.next_to_act === 'oop' && actions.length === 0;
  if (!met || !card || condition || size || !isOfAnswer || isOfAll || actions.includes('check')) return null;
  const { potOdds, stack_bb: leftBb, next_to_act: side } = met.input;
  if (!potOdds.isFacingBet) return null;
  const own = there[there.indexOf(met) - 1]?.action;
  const isOverOwnBet = potOdds.isFacingRaise && own?.amountBB;
  const bet = isOverOwnBet ? { ...OPEN, action: 'bet' as const, size: { bb: own.amountBB! } } : null;
  const check = side === 'oop' ? { ...OPEN, action: 'check' as const, size: null } : null;
  return {
    ...OPEN,
    by: 'opponent',
    action: leftBb === 0 ? 'all-in' : bet ? 'raise' : 'bet',
    size: leftBb === 0 ? null : { bb: potOdds.raiseToBB ?? potOdds.betAmountBB },
    seat: null,
    after: bet ?? check,
    isInstead: (bet ?? check) === null,
    isTold: false,
  };
}

/** "Do I still call 60?", "Which turns do I fold on?" and "Why fold?" speak of a bet. */
function betToCall({ subject, actions, size, condition }: CoachQuestion): Condition | null {
  const isFold = (subject === 'nextCards' || subject === 'comparison') && actions.includes('fold');
  // "If I call and a club comes, am I done?"
  const isAfterCall = subject === 'nextCards' && condition?.by === 'player' && condition.action === 'call';
  if (subject !== 'callWorth' && !actions.includes('call') && !isFold && !isAfterCall) return null;
  return { by: 'opponent', action: 'bet', size, ...OPEN, seat: null, after: null, isTold: false };
}

/** "So I must call the turn and not raise?" "And on the river?" */
const callSpokenOf = ({ follows, condition }: CoachQuestion, { input, row }: AskedDecision): Deed | null =>
  row.played !== '' && !condition && input.potOdds.isFacingBet && follows?.actions[0] === 'call'
    ? { ...OPEN, action: 'call', size: null }
    : null;

/** "If I had raised?" where he called */
function isOtherPlay(own: Deed | null, { action }: AskedDecision): boolean {
  if (!own) return false;
  const isSame = own.action === action.type || (isSizedAggression(own.action) && isSizedAggression(action.type));
  return !isSame || own.size !== null;
}
