import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion, Condition, NamedPreflop } from './coachQuestion';
import type { SaidQuestion } from './saidQuestions';

/** A question with what it leaves to the one before: "And on the turn?", "Why?", "What's my price then?", "Where does that come from?" */
export function inTalk(question: CoachQuestion, said: SaidQuestion, before: CoachQuestion | null): CoachQuestion {
  if (!before) return withSameCard(question);
  return { ...behind(question, said, before), follows: asFarBack(before, FAR_BACK) };
}

/** A long talk isn't carried along with each question. */
const asFarBack = (question: CoachQuestion, far: number): CoachQuestion => ({
  ...question,
  follows: far > 0 && question.follows ? asFarBack(question.follows, far - 1) : null,
});
const FAR_BACK = 6;

function behind(question: CoachQuestion, said: SaidQuestion, before: CoachQuestion): CoachQuestion {
  // "I meant the river. Why isn't that enough?" What was asked of the flop says nothing of it.
  const isElsewhere = question.streets.length > 0 && question.streets.join() !== before.streets.join();
  if (said.subject === 'source')
    return {
      ...takenUp(
        question,
        isElsewhere ? { ...before, holdings: [], actions: [], size: null, condition: null } : before,
      ),
      subject: 'source',
      figures: question.figures,
      explained: question.explained ?? before.explained ?? before.subject,
    };
  if (said.subject === 'again') return behindOwnBet(takenUp(question, before), before);
  if (isBareReason(said)) return reasonFor(question, before);
  // "Which hands do I bet?" "Why so few?" What both ranges hold tells that.
  const isOfRange =
    said.subject === 'comparison' && !said.isHis && !said.hasHands && OF_OWN_RANGE.includes(before.subject);
  if (isOfRange) return { ...question, subject: 'rangeAdvantage', actions: [], size: null };
  const sized = withThatSize(withSameCard(ofSameHand(withRival(question, before), before), before), said, before);
  return behindOwnBet(withSameBet(inSameCase(sized, before), before), before);
}

const OF_OWN_RANGE: readonly AskedSubject[] = ['bettingRange', 'defence', 'valueBets'];
const ALL_STREETS = 4;
const ALL_HIS_HANDS: readonly CoachQuestion['subject'][] = ['replyHands', 'opponentRange'];
/** What is the same for every hand that the player may hold, or was asked of a certain play of his own one. */
const OF_NO_HAND: readonly CoachQuestion['subject'][] = [
  ...(['odds', 'pot', 'neededFolds', 'neededBluffs', 'impliedOdds', 'asGood', 'turningPoint'] as const),
];

/** What a question leaves out is as it was asked before. */
function takenUp(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const { streets, holdings, actions, condition } = question;
  // "What does he shove with? And with AQs?", "Does he fold? And if he raises?": the player asks for his own play.
  const isOwnPlay =
    (ALL_HIS_HANDS.includes(before.subject) && before.holdings.length === 0 && holdings.length > 0) ||
    (before.isAboutOpponent && before.subject !== 'opponentRange' && condition?.by === 'opponent');
  // "Does the size of the table matter?" "And with 20bb each?" What nobody knows isn't asked once more.
  if (before.subject === 'unknown' && question.depthBb !== null) return question;
  // "What are the odds? And with A5s?"
  const isOtherHand = OF_NO_HAND.includes(before.subject) && holdings.length > 0;
  if ((isOwnPlay && actions.length === 0) || isOtherHand)
    return { ...question, subject: 'choice', streets: streets.length > 0 ? streets : before.streets };
  // "Why not bet 18?" "And if he raises?" "What if I check and he bets?" "And if he bets 15?"
  const isHisAnswer =
    condition?.by === 'opponent' &&
    (condition.after !== null ||
      ['raise', 'all-in'].includes(condition.action) ||
      (condition.action === 'bet' && before.actions.includes('bet')));
  if (isHisAnswer && OF_OWN_PLAY.includes(before.subject) && actions.length === 0)
    return {
      ...question,
      subject: 'choice',
      streets: streets.length > 0 ? streets : before.streets,
      holdings: holdings.length > 0 ? holdings : before.holdings,
    };
  // "Which cards help me?" "And if he bets only 10?" They are the same ones then, so it asks what to do.
  const isOtherBet = condition?.by === 'opponent' && condition.size !== null && !condition.after && !question.card;
  if (isOtherBet && before.subject === 'nextCards' && actions.length + holdings.length === 0)
    return { ...question, subject: 'choice' };
  // "How much should I have bet?" "Would kings fold, too?" "And if he only bets 8?" That is another play than his bet.
  const isOfHisOwnBet =
    condition?.by === 'opponent' &&
    condition.action === 'bet' &&
    (condition.isInstead || !before.actions.includes('raise'));
  const isAnswerToBet = actions.some(type => type === 'call' || type === 'fold') || isOfHisOwnBet;
  if (isAnswerToBet && before.subject === 'sizing' && !before.isAboutOpponent)
    return { ...question, subject: 'choice' };
  // "If he bets half as much?" "I mean like 4bb."
  const isOfHisBet = !condition && before.condition?.by === 'opponent' && before.condition.size !== null;
  // "How much should I bet?" "And if I check?"
  const isOtherPlay = condition?.by === 'player' && !isSizedAggression(condition.action) && before.subject === 'sizing';
  if (isOtherPlay)
    return { ...question, subject: 'comparison', streets: streets.length > 0 ? streets : before.streets };
  const isOfNextCard =
    question.card !== null &&
    before.card === null &&
    before.condition?.by === 'opponent' &&
    before.condition.after === null &&
    !before.streets.includes('river');
  // "Do I call 10?" "And if I bet the turn myself?"
  const isOwnBet = condition?.by === 'player' && isSizedAggression(condition.action) && !before.condition?.after;
  if (isOwnBet && OF_PLAY.includes(before.subject) && before.actions.some(type => type === 'call' || type === 'fold'))
    return {
      ...question,
      subject: 'comparison',
      streets: streets.length > 0 ? streets : before.streets,
      actions: [condition.action],
      size: condition.size,
      isPast: question.isPast || condition.isInstead,
      condition: null,
    };
  return {
    ...before,
    // "What did I do wrong in this hand?" "Why?"
    streets: streets.length > 0 ? streets : before.streets.length === ALL_STREETS ? [] : before.streets,
    holdings: holdings.length > 0 ? holdings : before.holdings,
    actions: actions.length > 0 ? actions : before.actions,
    // "Jam instead of 2bb?" "And with A7?" An all-in has no size.
    size: isOfHisBet
      ? null
      : (question.size ?? (actions.length > 0 || before.actions.includes('all-in') ? null : before.size)),
    otherSize: question.otherSize ?? (question.size || actions.length > 0 ? null : before.otherSize),
    isOfResult: question.isOfResult,
    isGuess: holdings.length > 0 ? question.isGuess : before.isGuess,
    isPast: question.isPast || before.isPast,
    // "If he bets the pot?" "And if the river is a king?" His bet came before it.
    condition: condition ?? (isOfNextCard ? null : sameBet(before.condition, question.size)),
    folded: question.folded.length > 0 ? question.folded : before.folded,
    seat: question.seat ?? before.seat,
    // "Was my call ok on the queen?" "And on the river?", "And if it misses?" "What if he jams the turn instead?"
    card:
      question.card ??
      (holdings.length > 0 || ((before.isPast || condition?.isInstead) && streets.length > 0) ? null : before.card),
    preflop: preflopTakenUp(question.preflop, before.preflop),
    depthBb: question.depthBb ?? before.depthBb,
    hisRange: question.hisRange ?? before.hisRange,
    hisWay: question.hisWay ?? before.hisWay,
    isOfStacks: question.isOfStacks || (before.isOfStacks && question.depthBb === null),
    isDepthInMoney: question.depthBb === null ? before.isDepthInMoney : question.isDepthInMoney,
    isHisDepth: question.depthBb === null ? before.isHisDepth : question.isHisDepth,
    figures: question.figures,
  };
}

/** "How often does he fold if I bet big?" "No, the 16.9." */
const sameBet = (condition: Condition | null, size: CoachQuestion['size']): Condition | null =>
  condition && size && isSizedAggression(condition.action) && (condition.by === 'player' || condition.size !== null)
    ? { ...condition, size }
    : condition;

/** "What do I open from UTG? And from the button?" */
const preflopTakenUp = (named: NamedPreflop | null, before: NamedPreflop | null): NamedPreflop | null =>
  named && before
    ? {
        ...named,
        raises: named.raises ?? before.raises,
        seat: named.seat ?? before.seat,
        versus: named.versus ?? before.versus,
      }
    : (named ?? before);

/** "What if he shoves?" "What's my price?", "Fold, really?" The play that was supposed is still the one to answer. */
function inSameCase(question: CoachQuestion, earlier: CoachQuestion): CoachQuestion {
  const { subject: before, condition, preflop } = earlier;
  const { subject, actions, streets } = question;
  const isHere = earlier.card === null && earlier.streets.length === 0;
  // "If he bets 40?" "So I fold when he bets?"
  const his = question.condition?.by === 'opponent' && !question.condition.isTold ? question.condition : null;
  const isSameBet = his?.action === condition?.action && condition?.by === 'opponent' && streets.length === 0;
  if (his && isSameBet && !his.size && !his.street && !his.after && OF_PLAY.includes(subject) && !question.card)
    return { ...question, condition: { ...his, size: condition.size } };
  const isFaced = condition?.by === 'opponent' && isSizedAggression(condition.action);
  const isOpen = question.condition === null && question.preflop === null && streets.length === 0 && !question.isPast;
  const isAnswer =
    // "What if he bets 3?" "How good must I be to call 6?" names the bet itself.
    (OF_PRICE.includes(subject) && question.size === null) ||
    (OF_PLAY.includes(subject) && actions.length > 0 && actions.every(type => type === 'fold')) ||
    // "If he raises me, fold or all in?" "Why is all in better than a call?" "So I call?"
    (OF_PLAY.includes(subject) && actions.includes('call') && (isHere || (subject === 'choice' && !earlier.card)));
  // "What if he checks?" "How much do I bet then?"
  const isOwnBet = isFaced && actions.includes('bet');
  // "If he checks, do I bet?" "What's the weakest queen that calls?" A call answers a bet.
  const isOfOther = condition?.action === 'check' && actions.some(type => type === 'call' || type === 'fold');
  // "What if he bets 3bb?" "How much could he bet at most?" is about any bet of his.
  const isHisSize = subject === 'sizing' && question.isAboutOpponent;
  if (
    condition?.by === 'opponent' &&
    isOpen &&
    !isOwnBet &&
    !isOfOther &&
    !isHisSize &&
    OF_PLAY.includes(before) &&
    OF_SAME_CASE.includes(subject)
  )
    return { ...question, condition, preflop, isPast: earlier.isPast };
  // "If he 4-bets me?" "Why a call and no all-in?" Before the flop there is one raise over the other.
  const isBeforeFlop = [earlier.streets, streets].every(some => some.every(street => street === 'preflop'));
  const isOverRaise = isFaced && isBeforeFlop && earlier.streets.length > 0 && preflop?.isRaised === true;
  const isOfRaise = OF_PLAY.includes(subject) && actions.length > 0 && !question.condition && !question.preflop;
  if (isOverRaise && isOfRaise && !question.isPast && !question.isAboutOpponent && OF_PLAY.includes(before))
    return { ...question, condition, preflop, streets: earlier.streets };
  // It is over with the next question.
  // "What if he had shoved before the flop instead?" "How much does it cost me to call?" is about the hand again.
  const isElsewhere = condition?.isInstead && earlier.streets.join() === 'preflop';
  const isOfBet = !isElsewhere && (OF_PLAY.includes(before) || (OF_PRICE.includes(before) && !condition?.isTold));
  return isFaced && isOpen && isAnswer && isOfBet ? { ...question, condition, preflop } : question;
}
const OF_SAME_CASE: readonly AskedSubject[] = ['sizing', 'bettingRange', 'frequency', 'options'];
const OF_PRICE: readonly AskedSubject[] = ['odds', 'callWorth'];
const OF_OWN_PLAY: readonly AskedSubject[] = ['comparison', 'sizing', 'frequency', 'options'];
const OF_PLAY: readonly AskedSubject[] = ['choice', 'comparison'];

/** "Can I shove?" "Why is a call better? I lose the folds." Both are compared. */
function withRival(question: CoachQuestion, { subject, actions, isAboutOpponent }: CoachQuestion): CoachQuestion {
  const isOpen = question.subject === 'comparison' && !question.isAboutOpponent && question.streets.length === 0;
  const isAnswer = question.actions.join() === 'call' && OF_PLAY.includes(subject) && !isAboutOpponent;
  const rivals = actions.filter(type => type === 'all-in' || type === 'raise');
  return isOpen && isAnswer && rivals.length > 0
    ? { ...question, actions: [...question.actions, ...rivals] }
    : question;
}

/** "Should I raise AQ on the turn?" "Why not call?" */
function ofSameHand(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const { subject, holdings, streets, condition, preflop } = question;
  // "A9 suited just calls before the flop? Not a 3-bet?"
  const isThere = streets.length === 0 || streets.join() === before.streets.join();
  const isOpen =
    holdings.length === 0 && isThere && !condition && !(preflop?.seat || preflop?.versus) && before.holdings.length > 0;
  return isOpen && subject === 'comparison' && OF_PLAY.includes(before.subject)
    ? { ...question, holdings: before.holdings, streets: before.streets }
    : question;
}

/** "What if he bets 5bb?" "Why not fold against that size?" */
function withThatSize(
  question: CoachQuestion,
  said: SaidQuestion,
  { condition: earlier, size }: CoachQuestion,
): CoachQuestion {
  const { condition } = question;
  // "Why so much?" names no size.
  const before = earlier?.size ?? (size && 'than' in size ? null : size);
  const told = said.given.at(-1)?.size;
  const isPointing = told !== undefined && /^(?:that|this|the same|such)\b/i.test(told);
  return condition && isPointing && condition.size === null && before
    ? { ...question, condition: { ...condition, size: before } }
    : question;
}

/** "What if I jam?" "How often must he fold for that?" */
const isFoldsToBet = ({ subject, size, actions, condition }: CoachQuestion, before: CoachQuestion) =>
  subject === 'neededFolds' &&
  size === null &&
  condition === null &&
  actions.length === 0 &&
  before.condition === null &&
  OF_PLAY.includes(before.subject) &&
  before.actions.length === 1 &&
  before.actions.every(isSizedAggression);

export const ownPlay = (action: ActionKind, size: CoachQuestion['size'] = null): Condition => ({
  by: 'player',
  action,
  size,
  raise: null,
  street: null,
  isInstead: false,
  seat: null,
  after: null,
  isTold: false,
});

/** "How often must he fold to a 15bb bet?" "And does he?" */
const betNeeded = ({ subject, size, actions }: CoachQuestion): Condition | null =>
  subject === 'neededFolds' && size ? ownPlay(actions[0] ?? 'bet', size) : null;

/** "Can't I just shove?" "Why doesn't he fold a ten there?" */
const betAsked = ({ subject, actions, isAboutOpponent, streets }: CoachQuestion): Condition | null =>
  OF_PLAY.includes(subject) && !isAboutOpponent && actions.join() === 'all-in' && !streets.includes('preflop')
    ? ownPlay('all-in')
    : null;

/** "How often does he fold if I bet half pot?" "Is that enough?" "And what calls there?" It is still the same bet. */
function withSameBet(question: CoachQuestion, earlier: CoachQuestion): CoachQuestion {
  if (isFoldsToBet(question, earlier)) return { ...question, actions: earlier.actions, size: earlier.size };
  const { subject, size, condition, streets, actions } = question;
  // "If I bet and he shoves?" "Why would he shove there?"
  const his =
    earlier.condition?.by === 'opponent' && actions.includes(earlier.condition.action) ? earlier.condition : null;
  const before =
    subject === 'hisReason' && his?.after
      ? { ...ownPlay(his.after.action, his.after.size), ...his.after }
      : (earlier.condition ?? betNeeded(earlier) ?? betAsked(earlier));
  if (before?.by !== 'player' || !isSizedAggression(before.action)) return question;
  if (condition)
    return condition.by === 'player' && condition.action === before.action && condition.size === null
      ? { ...question, condition: { ...condition, size: before.size } }
      : question;
  // "36% fold? Why not bet, then?"
  const isOfSame = subject === 'comparison' && size === null && streets.length === 0 && actions.includes(before.action);
  if (isOfSame) return { ...question, size: before.size };
  // "And how many for the jam?" is another one.
  const isSameBet = actions.every(type => type === before.action);
  if (subject === 'neededFolds' && size === null && isSameBet)
    return { ...question, actions: [before.action], size: before.size };
  const isAnswer = actions.length > 0 && actions.every(type => type !== 'bet' && type !== 'check');
  const isOfIt =
    isAnswer &&
    OF_HIS_ANSWER.includes(subject) &&
    streets.length === 0 &&
    !(before.action === 'all-in' && actions.some(isSizedAggression));
  return isOfIt ? { ...question, condition: before } : question;
}

const OF_HIS_ANSWER: readonly AskedSubject[] = ['reply', 'replyHands', 'standing', 'hisReason'];

/** "What if a spade comes?" "How often does it come?" What nobody has named yet is the card that he needs. */
const withSameCard = (question: CoachQuestion, before?: CoachQuestion): CoachQuestion =>
  question.card === 'same' ? { ...question, card: before?.card ?? 'helping' } : question;

/** "Should I 4-bet?" "And if he jams?" He does so over the 4-bet. */
function behindOwnBet(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const { condition, card, streets } = question;
  // "If I check and he bets?" "No, all in!"
  const line = before.condition?.by === 'opponent' ? before.condition.after : null;
  const isOfLine = condition?.by === 'opponent' && !condition.after && !condition.isTold && !condition.isInstead;
  const isHere = card === null && streets.length === 0;
  if (line && isOfLine && isHere && (condition.action !== 'bet' || !isSizedAggression(line.action)))
    return { ...question, condition: { ...condition, after: line } };
  // "If I bet and he raises all-in, do I give up?" "On the river, after the 16bb bet."
  const isOwnBet = condition?.by === 'player' && isSizedAggression(condition.action) && !condition.isInstead;
  const isOfAnswer = question.actions.length > 0 && question.actions.every(type => type === 'call' || type === 'fold');
  if (line && isSizedAggression(line.action) && isOwnBet && isOfAnswer && !question.isAboutOpponent)
    return { ...question, condition: { ...before.condition!, after: condition } };
  // "If I bet 18, how often does he call?" "33% shove? Do I call then?"
  const supposed = before.condition?.by === 'player' && before.condition.size ? before.condition : null;
  const isOver = condition?.by === 'opponent' && ['raise', 'all-in'].includes(condition.action) && !condition.isTold;
  const isOfSupposed = !condition?.after || (!condition.after.size && condition.after.action === supposed?.action);
  if (supposed && isOver && isOfSupposed && isHere)
    return { ...question, condition: { ...condition, after: supposed } };
  // "Should I bet the turn again?" "And then the river, if he calls that, too?"
  const isOfSpoken = !condition?.after || (condition.after.action === 'bet' && !condition.after.street);
  const isCalled = condition?.by === 'opponent' && condition.action === 'call' && isOfSpoken && !condition.isTold;
  if (isCalled && before.actions.includes('bet') && OF_PLAY.includes(before.subject) && !before.isAboutOpponent)
    return {
      ...question,
      condition: {
        ...condition,
        after: { ...OPEN_BET, size: condition.after?.size ?? before.size, street: before.streets[0] ?? null },
      },
    };
  // "Was my open too small?" "I mean on the flop, against the jam." Nobody answers the open there.
  if (streets.length > 0 && streets.join() !== before.streets.join()) return question;
  // "What about checking the turn?" "And if he then bets?"
  const isCheck = OF_PLAY.includes(before.subject) && before.actions.join() === 'check' && !before.condition;
  if (isCheck && isOfLine && condition.action !== 'raise' && card === null && isSizedAggression(condition.action))
    return {
      ...question,
      streets: before.streets,
      condition: {
        ...condition,
        after: { ...OPEN_BET, action: 'check', size: null, street: before.streets[0] ?? null },
      },
    };
  // Over an all-in he can do nothing more, so it was a smaller bet in the end.
  const own =
    before.subject === 'sizing' && before.actions.length === 0 ? 'bet' : before.actions.find(isSizedAggression);
  const bet = before.isAboutOpponent || before.condition ? undefined : own === 'all-in' ? 'bet' : own;
  if (!bet || condition?.by !== 'opponent' || condition.after || condition.isTold || condition.isInstead)
    return question;
  // A bet answers none.
  if (!isSizedAggression(condition.action) || condition.action === 'bet') return question;
  const raise = before.preflop?.raises == null ? null : before.preflop.raises + 1;
  // "Why not 4-bet?" "And if he 3-bets to 15bb?" That comes before it.
  if (raise !== null && condition.raise !== null && condition.raise <= raise) return question;
  // "Why not bigger?" "And if he check-raises?" He does so over the bet that was made, or advised.
  const size = before.size && 'than' in before.size ? null : before.size;
  return {
    ...question,
    streets: before.streets.length === 1 ? before.streets : streets,
    condition: { ...condition, after: { action: bet, raise, size, street: null, isInstead: false } },
  };
}

const OPEN_BET = { action: 'bet', raise: null, isInstead: false } as const;

/** "Am I ahead?" "Why?" The hands of the other one tell. */
const TOLD_BY_HANDS: Partial<Record<AskedSubject, AskedSubject>> = {
  equity: 'standing',
  bettingRange: 'rangeAdvantage',
  reply: 'hisReason',
  replyHands: 'hisReason',
};

function reasonFor(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const subject = TOLD_BY_HANDS[before.subject] ?? (before.isAboutOpponent ? before.subject : null);
  if (subject) return { ...before, subject };
  return { ...takenUp(question, { ...before, actions: [], size: null }), subject: 'comparison' };
}

/** "Why?" is about what was answered last, "Why so small?" about a size. */
const isBareReason = ({ subject, deeds, streets, size, hasHands, given }: SaidQuestion) =>
  subject === 'comparison' && size === undefined && deeds.length + streets.length + given.length === 0 && !hasHands;
