import { type ActionKind, actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { handClassOfCombo } from '../../poker/startingHands';
import { allOf } from '../../words/forms';
import { inBb } from '../commentRules';
import { type CommentFacts, decisionComment } from '../decisionComment';
import { NO_GRADE_REASONS, unansweredReason } from '../noGrade';
import { codeWords } from '../playWords';
import { neededEquity, potOddsOf } from '../price/potOdds';
import { answerByPrice, isDear, solvedBettors } from '../price/priceAnswer';
import { isRareLine } from '../rareLine';
import { slowPlayWords } from '../slowPlay';
import { otherStacksWords } from './beforeFlop/otherStacks';
import { mostLikely } from './byEquity';
import { cardForHandWords } from './cards/cardThatCame';
import { checkedThrough } from './checkedThrough';
import { type DecisionSpot, onArrival } from './decisionSpot';
import { withExamples } from './examples';
import { boardLessonWords, lessonOfPrice, lessonWords } from './lesson';
import { mixOf, mixOfCombo, mixOfHolding, mixWords, PRACTICALLY_NEVER, percent, shareOfType } from './mix';
import { sameWorthWords } from './onlySize';
import { answeredSizes } from './opponent/answeredSizes';
import { hisPurposeWords } from './opponent/hisPurpose';
import { hisReason } from './opponent/hisReason';
import { hisVerdict } from './opponent/hisVerdict';
import { mostBluffed, OPPONENT_ANSWERS, standingAgainst } from './opponent/opponentAnswers';
import { otherPlayerWords } from './opponent/otherPlayer';
import { isOfLittleKnown, isWhatHeDoes, NOT_PLAYED, placesFor, spotIf, thirdPerson } from './otherLines';
import { ownCardsWords } from './ownCards';
import { isOfWholeRange } from './placeInRange';
import { laterWords, PLAY_ANSWERS } from './playAnswers';
import { besidePlayed } from './playsApart';
import { leastDefence, type PRICE_ANSWERS } from './priceAnswers';
import { betterApart } from './question/betterHands';
import type { AskedSubject, CoachQuestion, Condition } from './question/coachQuestion';
import { asPocketPair, type Holding, holdingsOn, isHolding, isKind, startingKindOf } from './question/holdings';
import { ownPlay } from './question/inTalk';
import { RANGE_ANSWERS } from './rangeAnswers';
import { answerByCards, handsOfBettor, inAnswer, onlyForOwnHand, playByPrice, rangeByPrice } from './rareAnswers';
import { isRareSpot } from './rareSpot';
import { priceSource, sourceWords } from './source/sourceAnswer';
import { combosHeld, combosOf, strangeHandWords } from './strangeHand';
import { turningWords } from './turningPoint';

/** What only the solve can tell. */
export type SolveSubject = Exclude<
  AskedSubject,
  keyof typeof PRICE_ANSWERS | 'mistakes' | 'verdict' | 'preflopRange' | 'talk'
>;

const SOLVE_ANSWERS: Record<SolveSubject, (spot: DecisionSpot, question: CoachQuestion) => string> = {
  ...PLAY_ANSWERS,
  ...RANGE_ANSWERS,
  ...OPPONENT_ANSWERS,
  // "And a smaller raise, like to 60, so he calls more?"
  reply: (spot, question) => {
    const { condition, holdings } = question;
    const isOfOwn = condition?.by === 'player' && holdings.length === 0;
    const told = [isOfOwn && sameWorthWords(spot, condition.size), OPPONENT_ANSWERS.reply(spot, question)];
    const isOfOther = condition?.isInstead || question.isPast;
    return [told.filter(Boolean).join(' '), isOfOther && besidePlayed(spot, condition)].filter(Boolean).join('\n\n');
  },
  // "How much must I bet to get KT to fold?" Without a table of it, one bet tells.
  sizing: (spot, question) => {
    const isOfAnswer = question.holdings.length > 0 && !question.isAboutOpponent && question.actions.some(isAnswer);
    if (!isOfAnswer) return PLAY_ANSWERS.sizing(spot, question);
    const reply = { ...question, isAboutOpponent: true, condition: ownPlay('bet') };
    return answeredSizes(spot, question) ?? OPPONENT_ANSWERS.reply(spot, reply);
  },
  // "Was his bet with KJ a bluff?" "What bluffs has he, like T9?" is about all of them.
  bluffs: (spot, question) => {
    const isOfHand = question.holdings.length > 0 && !question.holdings.includes('nothing');
    return (question.isAboutOpponent && isOfHand ? hisPurposeWords : OPPONENT_ANSWERS.bluffs)(spot, question);
  },
  hisReason,
  hisVerdict,
  turningPoint: turningWords,
  ownCards: ownCardsWords,
  lesson: lessonWords,
  boardLesson: boardLessonWords,
  source: sourceWords,
  // "Is the king bad for me, should I slow down?"
  cardForHand: (spot, question) =>
    [cardForHandWords(spot), question.actions.length > 0 && PLAY_ANSWERS.choice(spot, { ...question, isPast: false })]
      .filter(Boolean)
      .join('\n\n'),
  unknown: otherPlayerWords,
  valueBets: (spot, question) =>
    (question.isAboutOpponent ? OPPONENT_ANSWERS.replyHands : RANGE_ANSWERS.valueBets)(spot, question),
  review: (spot, question) => {
    const { decision, grade, block, node, before } = spot;
    const { row, input, isNearest, noGrade = 'line' } = decision;
    // What is still to be decided has no grade, but all the rest.
    if (row.played === '') {
      return [
        PLAY_ANSWERS.choice(spot, question),
        RANGE_ANSWERS.equity(spot, question),
        RANGE_ANSWERS.rangeAdvantage(spot, { ...question, holdings: [], actions: [] }),
      ].join('\n\n');
    }
    const faced = before?.code;
    if (grade) return decisionComment({ row, grade, input, isNearest, faced, block: block() } satisfies CommentFacts);
    if (noGrade === 'price') return NO_GRADE_REASONS.price;
    return `${NO_GRADE_REASONS[noGrade]} With your whole range it plays ${mixWords(mixOf(node)!)}.`;
  },
};

const isAnswer = (type: ActionKind) => type === 'call' || type === 'fold';

/** These say what one play wins more than another. */
const COMPARING = new Set<SolveSubject>(['choice', 'comparison', 'options', 'asGood']);

/** These are worked out for the player's own hand alone. */
const OF_OWN_HAND: readonly SolveSubject[] = ['equity', 'standing', 'commitment', 'impliedOdds', 'nextCards'];

/** "If he calls, am I ahead?" is about the hands that call. */
const OF_CALLERS: Partial<Record<SolveSubject, SolveSubject>> = {
  equity: 'calledEquity',
  standing: 'standing',
  opponentRange: 'replyHands',
};

/** Null for a bet that he names only by its call. Undefined where nobody calls. */
function betBefore(condition: Condition): Condition | null | undefined {
  const { by, action, after } = condition;
  if (by === 'player') return isSizedAggression(action) ? condition : undefined;
  if (action !== 'call') return undefined;
  return after && { ...after, by: 'player', seat: null, after: null, isTold: false };
}

const OF_COMING: readonly AskedSubject[] = ['commitment', 'impliedOdds'];

/** What follows from the price alone says how these stand, too. */
const BY_PRICE: readonly SolveSubject[] = ['equity', 'review', 'commitment', 'source', 'turningPoint'];

const isOfHisPlay = (subject: AskedSubject) =>
  subject in OPPONENT_ANSWERS || subject === 'hisReason' || subject === 'hisVerdict';

export type SolveQuestion = CoachQuestion & { subject: SolveSubject };

const OPEN_DEED = { raise: null, street: null, isInstead: true, seat: null, after: null, isTold: false };

/** The question that has the answer to this one. Null where it has its own. */
function inOtherWords(spot: DecisionSpot, asked: SolveQuestion): SolveQuestion | null {
  const { node } = spot;
  const { subject, condition, holdings, isAboutOpponent } = asked;
  const isFacingBet = node.menu.includes('F');
  // "Why bluff if he just calls?"
  if (
    subject === 'comparison' &&
    condition?.by === 'opponent' &&
    condition.action === 'call' &&
    asked.actions.length > 0
  )
    return { ...asked, condition: null };
  // "What does he bet there after I checked?" So it was.
  if (isFacingBet && condition?.by === 'player' && condition.action === 'check') return { ...asked, condition: null };
  // "Should I have check-raised?" beside the bet that came after his check
  const isAfterCheck =
    condition?.by === 'opponent' && condition.action === 'bet' && condition.after?.action === 'check';
  if (isAfterCheck && !condition.size && !condition.isInstead && isFacingBet && node.history.at(-2) === 'X')
    return { ...asked, condition: null };
  // "So with 17% I call 10, yes?" names another bet of his.
  const isOfCall = asked.actions.length > 0 && asked.actions.every(type => type === 'call' || type === 'fold');
  const { potOdds } = spot.decision.input;
  if (
    isFacingBet &&
    potOdds.isFacingBet &&
    isOfCall &&
    asked.size &&
    !('than' in asked.size) &&
    !condition &&
    !isAboutOpponent
  ) {
    const { size } = asked;
    const facedBb = [potOdds.betAmountBB, potOdds.raiseToBB ?? 0];
    const isPlayed = 'bb' in size && facedBb.some(bb => Math.abs(size.bb - bb) < 0.5);
    const bet = { by: 'opponent', action: potOdds.isFacingRaise ? 'raise' : 'bet', size, ...OPEN_DEED } as const;
    return { ...asked, size: null, condition: isPlayed ? null : bet };
  }
  // "If he makes it 40?" beside his bet of 14 is a larger bet, where it is too little to be a raise over the player's own.
  const isHisRaise = condition?.by === 'opponent' && condition.action === 'raise' && !condition.after;
  const leastRaise = node.menu.find(isSizedAggression);
  const canBe = condition?.size && 'bb' in condition.size && leastRaise;
  if (isHisRaise && canBe && potOdds.isFacingBet && !potOdds.isFacingRaise) {
    const isTooLittle =
      (condition.size as { bb: number }).bb < 2 * chipsToBb(actionSizeOf(leastRaise!)) - potOdds.betAmountBB;
    if (isTooLittle) return { ...asked, condition: { ...condition, action: 'bet' } };
  }
  // "What does it depend on?" Where nobody has bet, on the player who answers.
  if (subject === 'turningPoint' && !asked.actions.some(isSizedAggression) && (!isFacingBet || holdings.length > 0))
    return { ...asked, subject: 'frequency' };
  // "With A8, do I still call the jam?" He has gone all-in, over whatever bet.
  const isFacingAllIn = isFacingBet && spot.decision.input.stack_bb === 0;
  // "How often do I win when the money goes in?" The player puts it in with his call.
  const isOfPlayed = condition?.action === 'all-in' && !condition.size;
  if (isFacingAllIn && isOfPlayed && !(condition.isInstead || condition.after?.isInstead))
    return { ...asked, condition: null };
  // "Why not just give up?" Where nobody has bet that is a check.
  if (subject === 'comparison' && !isFacingBet && asked.actions.includes('fold'))
    return { ...asked, actions: asked.actions.map(type => (type === 'fold' ? 'check' : type)) };
  // "If he calls, which turns do I bet?" The cards come whoever has called.
  if (subject === 'nextCards' && condition?.action === 'call') return { ...asked, condition: null };
  // "Does a worse hand pay me?" On the river only those that call now do.
  if (subject === 'impliedOdds' && node.board.length === 5 && !isFacingBet)
    return { ...asked, subject: 'standing', actions: ['call'], condition: null };
  // "Is that a bluff?" beside his bet is about that.
  if (
    subject === 'valueBets' &&
    holdings[0] === spot.combo &&
    isFacingBet &&
    !isSizedAggression(spot.decision.row.playedActionId ?? '')
  )
    return { ...asked, subject: 'bluffs', isAboutOpponent: true, holdings: [] };
  // "Was that a bluff what I did? I had nothing."
  const isOfOwnBluff =
    subject === 'bluffs' && asked.isPast && !isAboutOpponent && holdings.every(one => one === 'nothing');
  if (isOfOwnBluff && isOwnBet(spot)) return { ...asked, subject: 'valueBets', holdings: [spot.combo] };
  // "Check-raise instead of leading out?" Who has bet and would rather raise has to check first.
  const isOfRaise = ['comparison', 'choice', 'asGood'].includes(subject) && asked.actions.join() === 'raise';
  if (isOfRaise && !isFacingBet && node.actor === 'oop' && !asked.size && !condition && isOwnBet(spot))
    return { ...asked, actions: ['check'] };
  // "Does the Kd matter, or would KsKc be better to call with?"
  if (subject === 'blockers' && holdings.some(one => one.length === 4 && !isKind(one) && one !== spot.combo))
    return { ...asked, subject: 'ownCards', card: null };
  // "Which hands make better bluffs?" "Why are those better, they're all just air?"
  const isOfBluffs = subject === 'comparison' && asked.follows?.subject === 'bluffs' && !asked.follows.isAboutOpponent;
  if (isOfBluffs && !isAboutOpponent && !condition && holdings.every(one => one === 'nothing')) {
    const bluff = mostBluffed(spot);
    if (bluff)
      return { ...asked, follows: null, actions: [isFacingBet ? 'raise' : 'bet'], holdings: [bluff, spot.combo] };
  }
  // "Who has more straights here?" Where the solver never plays so, only what the other one came with is known.
  if (subject === 'rangeAdvantage' && holdings.length > 0 && (isRareSpot(spot) || isRarelyBet(spot)))
    return { ...asked, subject: 'opponentRange' };
  // "Where do you draw the line, is K5 a fold?" Where the solver never sees the bet, the price tells of each hand.
  const isOfOwnPlace = isOfWholeRange(asked, spot);
  if (subject === 'bettingRange' && isRareSpot(spot) && holdings.length > 0 && !holdings.some(isKind) && !isOfOwnPlace)
    return { ...asked, subject: 'choice' };
  // "What does he even bluff, all the draws are like 86?"
  if (asked.isGuess && (subject === 'bluffs' || subject === 'valueBets'))
    return { ...asked, holdings: [], isGuess: false };
  // "How often does he have the better flush draw?"
  if (subject === 'standing' && asked.actions.length === 0 && holdings.some(one => betterApart(one).own))
    return { ...asked, subject: 'opponentRange' };
  // "He bets worse for value, like AQ?"
  if (subject === 'standing' && !asked.isGuess && asked.actions.length > 0 && otherHoldings(asked, spot).length > 0)
    return { ...asked, subject: asked.isOfCount ? 'replyHands' : 'reply' };
  // "Couldn't I have QJ, too?"
  if (subject === 'bettingRange' && holdings.length > 0 && asked.actions.length === 0 && !isOfOwnPlace)
    return { ...asked, subject: 'opponentRange' };
  // "But a hand like KQ never calls this?" Where the player has no bet to call, the other one has.
  const isOfHisCall = isOfCall && !isFacingBet && !condition && subject === 'frequency';
  if (isOfHisCall && holdings.some(one => !isHolding(one, spot.combo, node.board)))
    return { ...asked, subject: 'reply', isAboutOpponent: true };
  // "Does he bluff with a flush draw?"
  const isOfOwnHand = holdings.every(holding => isHolding(holding, spot.combo, node.board));
  if (subject !== 'bluffs' || holdings.length === 0 || holdings.includes('nothing')) return null;
  // "Which missed draws are better to shove than AKo?"
  if (!isAboutOpponent && holdings.some(isKind) && !holdings.every(isKind) && asked.actions.length > 0)
    return { ...asked, subject: 'comparison' };
  // "Does he bluff so much that ace high is good?"
  if (isAboutOpponent && isOfOwnHand) return { ...asked, holdings: [] };
  if (isAboutOpponent && !holdings.every(isKind)) return null;
  return isAboutOpponent
    ? { ...asked, subject: 'replyHands', actions: ['bet', 'raise'] }
    : { ...asked, subject: 'frequency', actions: [isFacingBet ? 'raise' : 'bet'] };
}

const isOwnBet = ({ decision: { row } }: DecisionSpot) => isSizedAggression(row.playedActionId ?? '');

/** "45? Who pays me that?" speaks of a bet that the solve has. */
function ofNamedBet({ node: { menu } }: DecisionSpot, asked: SolveQuestion): SolveQuestion | null {
  const { subject, condition, figures } = asked;
  const isOfAnswer = subject === 'reply' || subject === 'replyHands' || subject === 'standing';
  // "So 11 is fine, and if he then goes all-in?"
  const after = condition?.by === 'opponent' && condition.after?.size === null ? condition.after : null;
  if (figures.length === 0 || !(after || (isOfAnswer && !condition))) return null;
  const named = menu
    .filter(isSizedAggression)
    .map(code => chipsToBb(actionSizeOf(code)))
    .find(bb => figures.some(figure => [Math.round(bb), Math.floor(bb), bb].includes(Number(figure))));
  if (!named) return null;
  if (after) return { ...asked, condition: { ...condition!, after: { ...after, size: { bb: named } } } };
  const bet = { raise: null, street: null, isInstead: false, seat: null, after: null, isTold: false };
  const action = menu.includes('F') ? ('raise' as const) : ('bet' as const);
  return { ...asked, condition: { ...bet, by: 'player', action, size: { bb: named } } };
}

/** "And if he had jammed for 20bb?" where only 10bb were left. Null for what can be bet. */
function ofMostChips({ before, node, decision: { input } }: DecisionSpot, asked: SolveQuestion) {
  const { condition } = asked;
  const { potOdds, stack_bb: leftBb } = input;
  const size = condition?.by === 'opponent' && !condition.after && !condition.isTold ? condition.size : null;
  if (!size || !('bb' in size) || size.unit || !before || !potOdds.isFacingBet) return null;
  const mostBb = (potOdds.raiseToBB ?? potOdds.betAmountBB) + leftBb;
  if (size.bb <= mostBb + 0.5) return null;
  const allIn =
    node.history.at(-1) === 'A' || leftBb === 0 ? null : { ...condition!, action: 'all-in' as const, size: null };
  return {
    words: `Nobody can lose more than he has, so ${inBb(size.bb)} is no more than an all-in ${potOdds.raiseToBB ? 'to' : 'of'} ${inBb(mostBb)}.`,
    question: { ...asked, condition: allIn },
  };
}

/** What the solve says to a question about one decision. */
export function answerFromSolve(spot: DecisionSpot, asked: SolveQuestion): string {
  const isLying = (one: Holding) => one.length === 4 && spot.node.board.some(card => one.includes(card));
  const lying = spot.node.board.find(card => asked.holdings.some(one => one.length === 4 && one.includes(card)));
  if (lying) {
    const isOwnHand = (asked.subject in PLAY_ANSWERS || asked.subject === 'ownCards') && !asked.isAboutOpponent;
    if (!isOwnHand) return `The ${lying} lies on the board, so nobody can hold it.`;
    // "Say I had 98 of hearts here?" In another suit he can.
    const holdings = asked.holdings.map(one => (isLying(one) ? handClassOfCombo(one) : one));
    const answer = answerFromSolve(spot, { ...asked, holdings });
    return `${answer}\n\nThe ${lying} lies on the board, so that is for ${allOf(asked.holdings.filter(isLying).map(handClassOfCombo))} in other suits.`;
  }
  if (asked.subject === 'unknown') return highCardFirst(otherPlayerWords(spot, asked), spot);
  if (asked.depthBb !== null) return highCardFirst(otherStacksWords(spot, asked.depthBb), spot);
  const same = inOtherWords(spot, asked) ?? ofNamedBet(spot, asked);
  if (same) return answerFromSolve(spot, same);
  // Where the solve has no rule for such hands, the price has one.
  const { noGrade, input } = spot.decision;
  if (asked.subject === 'lesson' && (noGrade || isDear(input) || isRareSpot(spot)))
    return lessonOfPrice(spot, answerFromSolve(spot, { ...asked, subject: 'choice', isPast: false }));
  // "Is my kicker good?" Where the solver never plays so, the hands that beat his tell.
  if (asked.subject === 'ownCards' && !asked.card && asked.holdings.length === 0 && isRareSpot(spot))
    return answerFromSolve(spot, { ...asked, subject: 'standing', actions: [] });
  const most = ofMostChips(spot, asked);
  if (most) return `${most.words} ${answerFromSolve(spot, most.question)}`;
  const question = { ...asked, holdings: otherHoldings(asked, spot) };
  const { subject, condition } = question;
  if (question.isOfArrival && subject === 'opponentRange')
    return highCardFirst(RANGE_ANSWERS.opponentRange(onArrival(spot), question), spot, question.holdings);
  const isOwnPlay = subject in PLAY_ANSWERS && question.holdings.length === 0;
  const answerAt = (at: DecisionSpot) => {
    const slowPlay = COMPARING.has(subject) && isOwnPlay && at.slowPlay();
    const answer = SOLVE_ANSWERS[subject](at, question);
    const told = slowPlay ? `${answer}\n\n${slowPlayWords(codeWords(slowPlay))}` : answer;
    const isUnexpected = isOwnPlay && at.decision.noGrade === 'hand';
    return (
      withCaution(highCardFirst(told, at, holdings), at, subject) + (isUnexpected ? `\n\n${NO_GRADE_REASONS.hand}` : '')
    );
  };
  const { holdings } = question;
  // "What are my chances to hit the flush?" names what his own hand may become.
  const isOfOther =
    isOfHisHand(question) ||
    holdings.some(
      holding => !isHolding(holding, spot.combo, spot.node.board) && !(subject === 'nextCards' && isKind(holding)),
    );
  const isOfMatch = subject === 'equity' || (subject === 'standing' && question.actions.length === 0);
  // "If he calls me with an ace, what's my percent?"
  const isCalled = condition?.by === 'opponent' && condition.action === 'call';
  if (isOfMatch && isOfOther && (!condition || isCalled) && !question.isGuess) {
    const price = isCalled ? null : neededEquity(spot.decision.input.potOdds);
    return highCardFirst(
      [standingAgainst(spot, holdings, question.isOfCount), price].filter(Boolean).join(' '),
      spot,
      holdings,
    );
  }
  // "How many outs did the ace ten of hearts have?" Whoever has no such hand asks for the other one's.
  if (subject === 'nextCards' && isOfOther && !asked.isAboutOpponent)
    return answerFromSolve(spot, { ...asked, isAboutOpponent: true });
  if (OF_OWN_HAND.includes(subject) && isOfOther && subject !== 'nextCards' && !question.isGuess)
    return onlyForOwnHand(spot, holdings);
  const ofCallers = question.actions.length === 0 ? OF_CALLERS[subject] : undefined;
  const bet = condition && ofCallers ? betBefore(condition) : undefined;
  if (ofCallers && bet !== undefined)
    return answerFromSolve(spot, { ...asked, subject: ofCallers, actions: ['call'], condition: bet });
  const ofBettor = !condition && isRarelyBet(spot) ? handsOfBettor(spot, question) : null;
  if (ofBettor) return highCardFirst(ofBettor, spot);
  // What led to it is known all the same.
  if (isOfHisPlay(subject)) {
    return condition?.by === 'opponent' && !isWhatHeDoes(spot, condition)
      ? withExamples(`I can't answer that for another play of ${spot.opponent}'s.`, spot.decision)
      : answerAt(spot);
  }
  const answerIfKnown = (at: DecisionSpot) => {
    const { noGrade, input } = at.decision;
    if (subject === 'impliedOdds' && input.potOdds.isFacingBet && input.stack_bb === 0) return NOTHING_LATER;
    const isOfPlay = subject in PLAY_ANSWERS || BY_PRICE.includes(subject);
    // An all-in is answered by its price, but the solve knows who makes it.
    const isByPrice = noGrade === 'allIn' || isDear(input);
    if (isOfWholeRange(question, at)) return answerAt(at);
    const isOfRange = (subject === 'bettingRange' || subject === 'defence') && holdings.every(isKind);
    const range = isOfRange && (isByPrice || isRareSpot(at)) && rangeByPrice(at, holdings);
    // "If I always fold there, does he run me over?"
    const least = subject === 'defence' && input.potOdds.isFacingBet && leastDefence(input.potOdds, at.opponent);
    if (range) return [least, range].filter(Boolean).join(' ');
    // The price and the cards tell whether another hand would be better, too.
    const isOfCards = subject === 'ownCards' || (subject === 'comparison' && isOfOther && !holdings.some(isKind));
    if (isOfCards && (isRareSpot(at) || isByPrice)) return highCardFirst(ownCardsWords(at, question), at, holdings);
    if (isRareSpot(at) || (isOfPlay && isByPrice)) {
      if (subject === 'board' || subject === 'cardForRanges' || subject === 'cardForHand') return answerAt(at);
      if (subject === 'source') return highCardFirst(priceSource(at), at);
      const told = answerByCards(at, question) ?? (isOfPlay ? playByPrice(at, question, isOfOther) : null);
      return told ? highCardFirst(told, at) : withExamples(NO_GRADE_REASONS.rare, spot.decision);
    }
    if (subject === 'source' && isOfLittleKnown(noGrade) && input.potOdds.isFacingBet)
      return highCardFirst(priceSource(at), at);
    // Only his own hand is one that nobody expects.
    const isAsked =
      noGrade === 'hand'
        ? isOwnPlay
        : subject in PLAY_ANSWERS || (subject === 'turningPoint' && isOfLittleKnown(noGrade));
    const reason = isAsked && unansweredReason(noGrade, input);
    if (!reason) return answerAt(at);
    const byPrice = (isOfLittleKnown(noGrade) || noGrade === 'hand') && playByPrice(at, question, isOfOther);
    if (byPrice) return highCardFirst(byPrice, at, holdings);
    const told = (isOfOther ? holdings : [null]).flatMap(one => ofOtherSize(at, one) ?? []);
    if (noGrade === 'price' && told.length > 0) return highCardFirst(told.join('\n\n'), at, holdings);
    return withExamples(reason.replace(NOT_GRADED, ''), spot.decision);
  };
  // After his call nothing is to decide, but the chips can be counted.
  const isOfChips = subject === 'commitment' && condition?.action === 'call';
  if (condition?.by !== 'opponent' || isOfChips) return answerIfKnown(spot);
  const ofShowdown = subject === 'comparison' && checkedThrough(spot, condition, question.actions);
  if (ofShowdown) return highCardFirst(ofShowdown, spot);
  const isByPrice = subject in PLAY_ANSWERS || BY_PRICE.includes(subject);
  const other = spotIf(spot, condition, isByPrice);
  if (typeof other !== 'string') {
    const answer = answerIfKnown(other.spot);
    return `${other.words}:${answer.startsWith('|') ? '\n\n' : ' '}${answer}`;
  }
  // "If he bets less, is it a call?" Where the solve has no such bet, the price says up to which one.
  const isOfLess = condition.size && 'than' in condition.size && !condition.after && spot.node.menu.includes('F');
  if (isOfLess && isOwnPlay && !isOfOther)
    return answerFromSolve(spot, { ...asked, subject: 'sizing', isAboutOpponent: true, condition: null, size: null });
  // "And with KJ, if he shoves?" One of them stands for all.
  const [held] = isOfOther ? holdings.flatMap(one => combosOf(one, spot.node)) : [spot.combo];
  const allIn = isByPrice && held && answerOtherAllIn({ ...spot, combo: held }, condition);
  if (allIn) return allIn;
  // "If he checks behind, do I ever win?"
  const isShown = condition.action === 'check' || condition.action === 'call';
  if (subject === 'equity' && isShown) return answerIfKnown(spot);
  return withExamples(condition.isTold ? NOT_PLAYED : other, spot.decision);
}

/** Whether the solver would hardly ever have done what the other one did just before. */
const isRarelyBet = ({ node, before }: DecisionSpot): boolean =>
  isRareLine(node) ||
  (before !== null &&
    node.menu.includes('F') &&
    before.node.aggregate[before.node.menu.indexOf(before.code)]! < PRACTICALLY_NEVER);

const isOfHisHand = ({
  subject,
  isAboutOpponent,
  holdings,
}: Pick<CoachQuestion, 'subject' | 'isAboutOpponent' | 'holdings'>) =>
  subject === 'equity' && isAboutOpponent && holdings.length > 0;

/** "I have KJ, do I call?" is about the player's own hand, and "I have KJ, can he have a set?" about a set. */
function otherHoldings({ subject, ...question }: CoachQuestion, { combo, node }: DecisionSpot): Holding[] {
  // "What if he has jacks?" Who has a pair of them himself means the two that beat it.
  const isOfMatch = subject === 'equity' || subject === 'standing';
  const named = holdingsOn(question.holdings, node.board).map(holding =>
    isOfMatch && isHolding(holding, combo, node.board) ? asPocketPair(holding) : holding,
  );
  // "Do I get paid when the straight comes?" names another hand than the player's.
  if (subject === 'nextCards' || subject === 'boardLesson') return named;
  if (subject === 'blockers') return named.filter(holding => isKind(holding) || !isHolding(holding, combo, node.board));
  // "And if he has a flush draw, too?"
  if (isOfHisHand({ subject, ...question }))
    return named.filter(one => isKind(one) || !isHolding(one, combo, node.board));
  const holdings = OF_COMING.includes(subject) ? named.filter(holding => !isKind(holding)) : named;
  const others = holdings.filter(holding => !isHolding(holding, combo, node.board));
  // "Does he do this with pairs alone, or with draws like me?"
  if (subject === 'replyHands' && holdings.every(isKind)) return holdings;
  // "Would he do that with a queen, or only with a nine?" is about both, whatever the player holds.
  const isOfRanks = holdings.every(one => startingKindOf(one));
  if (isOfHisPlay(subject) || subject === 'opponentRange' || subject === 'rangeAdvantage')
    return others.length > 0 && !isOfRanks ? others : holdings;
  const isOfEach = OF_EACH_HAND.includes(subject);
  // "Why only call with my set, when there are flush draws?"
  const isOfHighCards = holdings.every(holding => holding.endsWith(' high'));
  if (!isOfEach && !isOfHighCards && others.length < holdings.length && holdings.every(isKind)) return [];
  // "What if he has an eight, with my kings?"
  return subject === 'equity' ? others : others.length > 0 || isOfEach ? holdings : [];
}

/** "How often do I call with JJ?", "Am I overfolding if I fold T9?" The player's own hand is one of those that he names. */
const OF_EACH_HAND: readonly AskedSubject[] = ['frequency', 'bettingRange', 'valueBets', 'defence'];

const NOTHING_LATER = 'Nothing is left to bet after this call, so what you see is all that it can win.';

/** Says nothing to somebody who asks for a play. */
const NOT_GRADED = ' So this decision is not graded.';

/**
 * What to do against a bet of which the solve has only another size, with the player's own hand or another one. What is folded to a
 * smaller bet is folded to a larger one, and what goes on against a larger one goes on against a smaller one.
 */
function ofOtherSize(spot: DecisionSpot, holding: Holding | null): string | null {
  const { decision, node, combo, block, before, opponent } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  if (!potOdds.isFacingBet || !before) return neededEquity(potOdds);
  const solvedBb = chipsToBb(actionSizeOf(before.code));
  const isLarger = (potOdds.raiseToBB ?? potOdds.betAmountBB) > solvedBb;
  const mix = holding ? mixOfHolding(node, holding) : mixOfCombo(node, combo);
  const folds = mix && shareOfType(mix, 'fold');
  const price = neededEquity(potOdds)!;
  const equity = holding ? null : block().handFeatures?.equityVsRange;
  const lead = equity == null ? null : mostLikely(equity, potOdds, node.board.length, leftBb);
  const nearest = `${opponent} ${thirdPerson(before.code)}, the nearest that the solve has`;
  const own = equity == null ? '' : ` ${combo} has ${equity}% against the hands with which ${nearest}.`;
  if (folds !== null && (isLarger ? folds >= MOSTLY : folds <= 1 - MOSTLY)) {
    const goesOn = isLarger ? `folds ${percent(folds)}` : `goes on ${percent(1 - folds)}`;
    const play = isLarger ? '**Fold.**' : lead === '**Raise.**' ? lead : '**Call.**';
    const later = node.board.length < 5 && own ? laterWords(spot, mix!) : '';
    const already = own
      ? `${isLarger ? 'Already to that bet' : 'Even against that bet'} the solver ${goesOn} of the time.`
      : `With ${holding ?? combo} the solver ${goesOn} of the time already when ${nearest}.`;
    return `${play} ${price}${own}${later} ${already}`;
  }
  const strange = holding && strangeHandWords(spot, holding, isKind(holding) ? combosHeld(holding, node) : undefined);
  // On the river nothing comes after the call, and who bets more has no weaker hands for it.
  const isEnough = equity != null && equity > potOdds.impliedOddsPercentage;
  const isSure = node.board.length === 5 && isEnough !== isLarger;
  const isRaise = lead === '**Raise.**' && (!isLarger || equity! >= RAISED_ANYWAY);
  const verdict = isRaise ? lead : isSure || lead === '**Raise.**' ? `**${isEnough ? 'Call' : 'Fold'}.**` : lead;
  return holding && !strange
    ? null
    : `${strange ?? [verdict, price].filter(Boolean).join(' ') + own}${own ? '' : ' The solve has no bet of this size here, so only the price can tell.'}`;
}
/** In percent. Who bets more than the solver has fewer hands that pay a raise. */
const RAISED_ANYWAY = 97;
const MOSTLY = 0.6;

/** An all-in in place of the opponent's play, which the solver never makes: only its price is known, and what he came with. */
function answerOtherAllIn(spot: DecisionSpot, condition: Condition): string | null {
  const { decision, node, combo, opponent } = spot;
  if (condition.action !== 'all-in') return null;
  // Over the player's own all-in nobody goes all-in.
  const place = placesFor(spot, condition, true).find(({ node: his }) => his[`stack_${node.actor}`] > 0);
  if (!place || place.node.actor === node.actor) return null;
  const { node: his, cause } = place;
  // The solve may have only nearly the bet that the player has made.
  const { action, isNearest, row } = decision;
  const isPlayed = cause !== null && his.history.at(-1) === row.playedActionId;
  const nearestBb = isPlayed && isNearest ? chipsToBb(actionSizeOf(row.playedActionId!)) : null;
  const beyondBb = nearestBb === null ? 0 : nearestBb - action.amountBB!;
  const after = nearestBb === null ? cause : cause?.replace(inBb(nearestBb), inBb(action.amountBB!));
  const toCallBb = chipsToBb(his[`stack_${node.actor}`]) + beyondBb;
  const addedBb = chipsToBb(his[`stack_${his.actor}`]);
  const raiseToBb = his.menu.includes('F') ? addedBb : null;
  const potOdds = potOddsOf(chipsToBb(his.pot) - beyondBb + addedBb, { toCallBb, addedBb, raiseToBb });
  const doneSo = `${after ? `${after}, when` : 'If'} ${opponent} goes all-in:`;
  // Who puts all in has no weaker hands than for the bet that he has made, or for the largest that the solver has there.
  const largest = his.menu.findLast(isSizedAggression);
  const raised = cause !== null && largest ? spot.nodeAfter(largest, his) : null;
  const isOfBet = cause === null && node.board.length === 5 && node.menu.includes('F');
  const known = raised ?? (isOfBet ? node : null);
  const equity = known && comboEquityVsRange(combo, solvedBettors(known), node.board)?.equity;
  if (equity != null && potOdds.isFacingBet && equity < potOdds.requiredEquity) {
    const bet = raised ? `${opponent} ${thirdPerson(largest!)}` : 'he made his bet';
    return highCardFirst(
      `${doneSo} **Fold.** A call needs ${potOdds.impliedOddsPercentage}% equity, and already against the hands with which ${bet} ${combo} has no more than ${percent(equity)}.`,
      spot,
    );
  }
  const faced = { ...his, actor: node.actor, history: [...his.history, 'A'] };
  const answer = inAnswer(answerByPrice(faced, combo, { ...decision.input, stack_bb: 0, potOdds }, []));
  return answer && `${doneSo} ${answer}`;
}

/** "AcKd", as everywhere else. Solves have the lower card first. */
const highCardFirst = (text: string, { combo }: DecisionSpot, holdings: readonly Holding[] = []) =>
  [combo, ...holdings.filter(one => one.length === 4 && /\d|[TJQKA]/.test(one[2]!))].reduce(
    (told, one) => told.replaceAll(one, one.slice(2) + one.slice(0, 2)),
    text,
  );

/** These are worked out from what the other one can hold. */
const OF_HIS_RANGE: readonly SolveSubject[] = [
  ...([
    'equity',
    'standing',
    'calledEquity',
    'opponentRange',
    'replyHands',
    'bluffs',
    'rangeAdvantage',
    'rangeDuel',
  ] as const),
];

/** What is practically never played has a value in the solve, and hands, but none to rely on. */
function withCaution(text: string, { lineShare }: DecisionSpot, subject: SolveSubject): string {
  if (lineShare < PRACTICALLY_NEVER && (OF_HIS_RANGE.includes(subject) || /\b(?:wins|loses) |% equity/.test(text))) {
    return `${text}\n\nIn the solve this line is practically never played, so take its figures as rough.`;
  }
  return text.includes('roughly')
    ? `${text}\n\n"Roughly" stands where the solver practically never plays so, and its value is not certain.`
    : text;
}
