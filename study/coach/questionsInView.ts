import { cardsOn } from '../../handHistory/board';
import type { HandRecord } from '../../handHistory/handRecord';
import { isSizedAggression } from '../../poker/actionCodes';
import { heroDecisions } from '../heroDecisions';
import { raisersBefore } from '../preflop/table';
import { normalizePositionName } from '../seatLabels';
import { isSuch } from './askable';
import { withCardsKnown } from './cards/cardsKnown';
import type { AskedDecision } from './decisionSpot';
import { BEFORE } from './decisionsAsked';
import type { AskedSubject, CoachQuestion, Condition } from './question/coachQuestion';
import { asPocketPair, isKind } from './question/holdings';

/** What a question means to who looks at this decision: cards and streets that it leaves open, it takes from there. */
export function questionsInView(question: CoachQuestion, hand: HandRecord, inView: AskedDecision): CoachQuestion[] {
  const steps = [
    ...[
      withDepthPlayed,
      asOtherPlayer,
      asHisAnswer,
      againstOpener,
      afterSupposedBet,
      againstNamedBet,
      asLaterRange,
      asRaise,
      overHisThreeBet,
      ofCardThatCame,
      ofFlop,
      ofNow,
      ofWhatWaits,
    ],
  ];
  return withCardsKnown(question, hand, inView).map(known =>
    steps.reduce((one, step) => step(one, inView, hand), ofBettor(ofPocketPairs(known, hand, inView), hand)),
  );
}

/** "Same spot with 40bb?" "And A5 here?" After the flop nobody can tell the first, and the next one is about the hand again. */
function withDepthPlayed(question: CoachQuestion, { street, input }: AskedDecision): CoachQuestion {
  const { depthBb, follows, figures, preflop } = question;
  const isOfBefore = depthBb !== null && follows?.depthBb === depthBb && !figures.includes(`${depthBb}`);
  // Beside an all-in another stack is another price.
  const isAllIn = input.potOdds.isFacingBet && input.stack_bb === 0;
  return isOfBefore && street !== 'preflop' && !preflop && !isAllIn ? { ...question, depthBb: null } : question;
}

/** "What if he folds half the time?" supposes another player, whatever else it may ask. The charts know none. */
const asOtherPlayer = (question: CoachQuestion, { street }: AskedDecision): CoachQuestion =>
  (question.hisWay?.bets || question.hisWay?.folds != null) &&
  street !== 'preflop' &&
  question.streets[0] !== 'preflop' &&
  OF_HIS_WAY.includes(question.subject)
    ? { ...question, subject: 'unknown', isAboutOpponent: false, actions: [], condition: ownBet(question.condition) }
    : question;
const ownBet = (condition: Condition | null) => (condition?.by === 'player' ? condition : null);
const OF_HIS_WAY: readonly AskedSubject[] = [
  ...(['choice', 'reply', 'replyHands', 'neededFolds', 'neededBluffs', 'callWorth'] as const),
];

/** "Do I open nines?" "Does he fold jacks?" Where a jack lies there, most of these have only one more. */
function ofPocketPairs(question: CoachQuestion, { board }: HandRecord, { street }: AskedDecision): CoachQuestion {
  const isBeforeFlop = question.preflop || (question.streets[0] ?? street) === 'preflop';
  // "What if I had aces?" is about two of them.
  const isOwnHand = !question.isAboutOpponent && [...OF_PLAY, 'callWorth', 'verdict'].includes(question.subject);
  const lies = (rank: string) => cardsOn(board).some(card => card.startsWith(rank));
  return {
    ...question,
    holdings: question.holdings.map(holding => {
      const pocketPair = asPocketPair(holding);
      return isBeforeFlop || (isOwnHand && holding.startsWith('a ')) || !lies(pocketPair[0]!) ? pocketPair : holding;
    }),
  };
}

/** "Which hands even bluff jam there?" It is about whoever has done so. */
function ofBettor(question: CoachQuestion, { actionScript, info }: HandRecord): CoachQuestion {
  const { subject, actions, isAboutOpponent, condition, isPast } = question;
  const isOfBets = subject === 'bluffs' || subject === 'valueBets' || subject === 'bettingRange';
  if (
    isAboutOpponent ||
    condition ||
    isPast ||
    !isOfBets ||
    !actions.some(type => type === 'all-in' || type === 'raise')
  )
    return question;
  const hasDone = (isHero: boolean) =>
    actionScript.some(
      entry =>
        !entry.isNewStreet &&
        entry.street !== 'preflop' &&
        (entry.playerIndex === info.heroSeatIndex) === isHero &&
        // Who calls an all-in hasn't made it, and a bet is no raise.
        (entry.action.type === 'raise' || (entry.action.type === 'bet' && actions.includes('all-in'))) &&
        actions.some(type => isSuch(type, entry.action)),
    );
  return hasDone(false) && !hasDone(true)
    ? { ...question, isAboutOpponent: true, subject: subject === 'bettingRange' ? 'replyHands' : subject }
    : question;
}

/** "What does he call with?" "So KT calls always?" Where nobody has bet, it is he who calls the player's bet. */
function asHisAnswer(question: CoachQuestion, { street, input }: AskedDecision): CoachQuestion {
  const { subject, actions, condition, follows, streets } = question;
  const isAnswer = actions.length > 0 && actions.every(type => type === 'call' || type === 'fold');
  const isOpen = !condition && !input.potOdds.isFacingBet && street !== 'preflop' && streets.length === 0;
  return isAnswer && isOpen && follows?.isAboutOpponent && OF_ONE_HAND.includes(subject)
    ? { ...question, subject: 'reply', isAboutOpponent: true, condition: follows.condition }
    : question;
}
const OF_ONE_HAND: readonly AskedSubject[] = ['choice', 'frequency'];

/** "Is calling 55 from UTG worth it?" beside the raise from there means that raise. */
function againstOpener(question: CoachQuestion, { actionIndex }: AskedDecision, hand: HandRecord): CoachQuestion {
  const { preflop, actions, condition, isAboutOpponent } = question;
  const isCall = actions.length === 1 && actions[0] === 'call' && !condition && !isAboutOpponent;
  const raisers = raisersBefore(hand, actionIndex).filter(player => player !== hand.info.heroSeatIndex);
  const isOpener = raisers.some(player => preflop?.seat === normalizePositionName(hand.playerChips[player]!.pos));
  return isCall && preflop && isOpener && preflop.raises === null && preflop.versus === null
    ? { ...question, seat: null, preflop: { ...preflop, seat: null, versus: preflop.seat } }
    : question;
}

/** "If I check and he bets big?" "Just call, then?" Where nobody has bet, a call answers the bet that was supposed. */
function afterSupposedBet(question: CoachQuestion, { street, input }: AskedDecision): CoachQuestion {
  const { subject, actions, condition, preflop, streets, follows, isPast } = question;
  const before = follows?.condition;
  const isAnswer = actions.length > 0 && actions.every(type => type === 'call' || type === 'fold' || type === 'raise');
  const isOpen = !condition && !preflop && streets.length === 0 && !isPast && street !== 'preflop';
  const isSupposed = before?.by === 'opponent' && isSizedAggression(before.action) && !before.isTold;
  return isOpen && isAnswer && isSupposed && OF_PLAY.includes(subject) && !input.potOdds.isFacingBet
    ? { ...question, condition: before }
    : question;
}
const OF_PLAY: readonly AskedSubject[] = ['choice', 'comparison'];

/** "So I call 10, yes?" The size of a call is that of the bet. */
function againstNamedBet(question: CoachQuestion, { street }: AskedDecision): CoachQuestion {
  const { subject, actions, condition, preflop, streets, size, isPast, isAboutOpponent } = question;
  const isAnswer = actions.length > 0 && actions.every(type => type === 'call' || type === 'fold');
  const isHere = street !== 'preflop' && !streets.includes('preflop') && !preflop;
  const isMeant = isHere && isAnswer && subject === 'choice' && !isPast && !isAboutOpponent;
  if (!isMeant || !size || 'than' in size || condition?.by === 'player') return question;
  const bet = { raise: null, street: null, isInstead: false, seat: null, after: null, isTold: false };
  return { ...question, size: null, condition: { ...bet, by: 'opponent', action: 'bet', ...condition, size } };
}

/** "Should I 3-bet?" or "bump it up?" against a bet after the flop means a raise there. */
function asRaise(question: CoachQuestion, { street, input }: AskedDecision, hand: HandRecord): CoachQuestion {
  const { preflop, isPast, isAboutOpponent, condition, holdings, subject } = question;
  // "What if he makes it 3bb instead?" beside his bet is about that bet.
  const isOfBet = condition?.isInstead && condition.raise === 1 && condition.size && !preflop?.isStreetNamed;
  if (isOfBet && !condition.seat && street !== 'preflop' && input.potOdds.isFacingBet)
    return { ...question, streets: [], preflop: null, condition: { ...condition, action: 'bet', raise: null } };
  // Over one bet nobody makes a 4-bet.
  const isLaterRaise = (preflop?.raises ?? 0) > 1;
  const isBefore =
    !preflop ||
    isLaterRaise ||
    // "Is 11bb the right amount for the 3-bet?" He has made one.
    (subject === 'sizing' && hasRaised(hand, preflop.raises)) ||
    preflop.isStreetNamed ||
    preflop.seat ||
    preflop.versus ||
    isPast ||
    isAboutOpponent ||
    condition;
  const isHere = street !== 'preflop' && input.potOdds.isFacingBet && subject !== 'preflopRange';
  return !isBefore && isHere && holdings.every(isKind) ? { ...question, streets: [], preflop: null } : question;
}

/** "The real mistake was not reraising before the flop." Who has opened himself would raise the 3-bet. */
function overHisThreeBet(question: CoachQuestion, _: AskedDecision, hand: HandRecord): CoachQuestion {
  const { preflop, actions, condition, isPast, isAboutOpponent } = question;
  const raisers = raisersBefore(hand, hand.actionScript.length);
  const isFacing = raisers.length === 2 && raisers[0] === hand.info.heroSeatIndex;
  const isOwn = isPast && !isAboutOpponent && !condition && actions.join() === 'raise';
  return isFacing && isOwn && preflop?.raises === 1 && !preflop.seat && !preflop.versus
    ? { ...question, preflop: { ...preflop, raises: 2 } }
    : question;
}

const hasRaised = (hand: HandRecord, raises: number | null) =>
  raises !== null && raisersBefore(hand, hand.actionScript.length)[raises] === hand.info.heroSeatIndex;

/** "What else do I jam here?" Who looks at the river and names nothing before the flop asks about the river. */
export function asLaterRange(question: CoachQuestion, inView: AskedDecision): CoachQuestion {
  const follows = question.follows && asLaterRange(question.follows, inView);
  const isLater =
    question.subject === 'preflopRange' &&
    !isOfPreflop(follows) &&
    inView.street !== 'preflop' &&
    !question.preflop &&
    question.streets.length === 0 &&
    question.depthBb === null;
  return { ...question, follows, ...(isLater && { subject: 'bettingRange' }) };
}

/** "Was my open fine?" "What's the worst ace that I jam there?" */
const isOfPreflop = (before: CoachQuestion | null) =>
  before !== null && (before.subject === 'preflopRange' || before.streets.join() === 'preflop');

/** "If I call and an ace flops, am I done?" Before the flop only the chance of such a card is known. */
const ofFlop = (question: CoachQuestion, { street }: AskedDecision): CoachQuestion =>
  question.card &&
  question.card !== 'some' &&
  street === 'preflop' &&
  !question.streets.some(named => BEFORE[named]) &&
  !question.isPast &&
  question.subject !== 'unknown'
    ? { ...question, subject: 'nextCards', holdings: [] }
    : question;

/** "Did the king kill my hand?", "Does the queen help him or me?" What lies there is told of the street on which it came. */
function ofCardThatCame(question: CoachQuestion, _: AskedDecision, hand: HandRecord): CoachQuestion {
  const { subject, card, isPast, streets, condition } = question;
  const isOfHand = subject === 'nextCards' && isPast;
  if (!card || condition || !(isOfHand || subject === 'rangeAdvantage' || subject === 'board')) return question;
  const { board } = hand;
  const isMeant = (lying?: string) =>
    lying && (card === 'came' || (/^[2-9TJQKA]/.test(card) && lying.startsWith(card)));
  const later = [['turn', board.card4] as const, ['river', board.card5] as const];
  const [street, came] =
    later.findLast(([street, lying]) => isMeant(lying) && (streets.length === 0 || streets.includes(street))) ?? [];
  // After an all-in nothing is decided there any more, and the street before tells.
  const hasDecided = heroDecisions(hand).some(decision => decision.street === street);
  if (street && hasDecided)
    return { ...question, subject: isOfHand ? 'cardForHand' : 'cardForRanges', card: null, streets: [street] };
  if (!isOfHand) return question;
  if (street && came) return { ...question, card: came, streets: [street] };
  // Before the flop there is no street to measure it by.
  const isOfFlop = [board.card1, board.card2, board.card3].some(isMeant);
  if (isOfFlop && card !== 'came' && streets.length === 0)
    return { ...question, subject: 'rangeAdvantage', card: null, streets: ['flop'] };
  return card === 'came' ? { ...question, card: 'some' } : question;
}

/** "You said call, and now it's a raise. Which is it?" Nothing is to be judged yet. */
const ofWhatWaits = (question: CoachQuestion, { row }: AskedDecision): CoachQuestion =>
  question.subject === 'verdict' && question.actions.length > 2 && row.played === ''
    ? { ...question, subject: 'choice', actions: [], isPast: false }
    : question;

/** "How big is the pot on the turn if he calls?" is counted before the turn, and "if it bricks and he bets" there means the river. */
function ofNow(question: CoachQuestion, { street, row }: AskedDecision): CoachQuestion {
  const { subject, condition, streets, card, isPast } = question;
  if (!condition || row.played !== '') return question;
  const isCounted = (subject === 'pot' || subject === 'commitment') && BEFORE[streets[0]!] === street;
  const isToCome = card === 'blank' && streets[0] === street && !isPast && !condition.isTold;
  return isCounted || isToCome ? { ...question, streets: [] } : question;
}
