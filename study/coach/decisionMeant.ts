import { sumOf } from '../../figures/sums';
import { type ActionKind, actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { type Card, countBySuit } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import type { AskedDecision } from './decisionSpot';
import { isCardNamed } from './question/cardNamed';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { JUDGED } from './question/coachQuestion';
import { isKind, startingKindOf } from './question/holdings';
import type { AskedSize } from './question/sizes';

type Talk = {
  question: CoachQuestion;
  /** The decision that was spoken of last, or else the one that the player looks at. */
  before: AskedDecision | undefined;
  /** The one that the player looks at, or the last of the hand. */
  inView: AskedDecision;
};
/** With the largest bet, which the hand hangs on. Null for who looks back at an earlier decision: he asks about that one. */
type TalkOfHand = Talk & { largestBb: number | null };

/** What speaks for a decision, and how much. All that holds is added up. */
const SIGNS: readonly { weight: number; holds: (decision: AskedDecision, talk: TalkOfHand) => boolean }[] = [
  // "How many outs do I have?" After the river no card comes.
  { weight: 13, holds: ({ street }, { question }) => question.subject === 'nextCards' && street !== 'river' },
  // "Should I have shoved?" It can be done there, or could have been.
  { weight: 9, holds: (one, { question }) => canBePlayed(question, one) },
  // "Should I have bet again on that 5?"
  { weight: 9, holds: (one, { question, inView }) => isOfPlayedCard(question, inView) && hasBrought(question, one) },
  // "Is 8bb right as a 3-bet?"
  { weight: 9, holds: ({ raises }, { question: { preflop } }) => preflop?.raises != null && raises === preflop.raises },
  // "His 7bb bet, what hands is that?"
  { weight: 8, holds: (one, { question }) => hasSize(question, one) },
  // "Does he have the flush?"
  { weight: 6, holds: ({ input }, { question }) => isOfBoard(question) && isPossibleOn(input.board, question) },
  // "What's the chance he had a jack?" Before anybody has raised, nobody is known to be in.
  {
    weight: 6,
    holds: ({ raises }, { question }) => question.preflop === null && isOfHisHands(question) && raises !== 0,
  },
  // "Was my bet right?" beside the raise that came over it
  { weight: 6, holds: (one, { question }) => isOfPlayed(question) && wasPlayed(question, one) },
  // "And aces, do they fold, too?" "What if one of my queens was a heart?" Whatever was touched in between, the hand hangs on the largest bet.
  { weight: 6, holds: (one, { question, largestBb }) => isOfAnswer(question) && stakeBb(one) === largestBb },
  // "14bb with one pair??"
  { weight: 5, holds: (one, { question }) => hasFigure(question, one) },
  // "Does it help me that I have no club?" It does so where he has a bet to answer.
  {
    weight: 5,
    holds: (one, { question }) => question.subject === 'ownCards' && one.street !== 'preflop' && isFacing(one),
  },
  // "Which hands call that shove?" There was one.
  { weight: 5, holds: (one, { question }) => hasMet(question, one) },
  // "If I bet and he calls?" That is still to come.
  { weight: 5, holds: (one, { question }) => isOpen(question, one) && question.condition?.isTold === false },
  // "Call or fold?"
  { weight: 4, holds: (one, { question }) => isOpen(question, one) && OF_NOW.includes(question.subject) },
  { weight: 3, holds: (one, { question }) => isOpen(question, one) },
  // "And why?" The talk stays at a decision, or at least on its street.
  { weight: 4, holds: (one, { before }) => one === before },
  { weight: 4, holds: ({ street }, { before }) => street === before?.street },
  { weight: 3, holds: (one, { inView }) => one === inView },
];
/** For each decision before it. Where nothing else tells, the last one counts. */
const LATER = 0.6;

/** The decision that a question means: the one that most speaks for. */
export function decisionMeant(decisions: readonly AskedDecision[], talk: Talk): AskedDecision | undefined {
  const largestBb = decisions.at(-1) === talk.inView ? Math.max(...decisions.map(stakeBb)) : null;
  const ofHand = { ...talk, largestBb };
  const scores = decisions.map(
    (one, place) => place * LATER + sumOf(SIGNS, ({ weight, holds }) => (holds(one, ofHand) ? weight : 0)),
  );
  return decisions[scores.indexOf(Math.max(...scores))];
}

const OF_NOW: readonly AskedSubject[] = [
  ...(['choice', 'callWorth', 'odds', 'review', 'opponentRange', 'equity', 'standing', 'bluffs', 'ownCards'] as const),
];
/** Their figures are shares and hands, and no bets. */
const OF_CARDS: readonly AskedSubject[] = [
  ...(['nextCards', 'board', 'blockers', 'ownCards', 'equity', 'unknown'] as const),
  ...(['standing', 'opponentRange', 'rangeAdvantage', 'rangeDuel'] as const),
];
/** What they are about where no play is named. */
const IMPLIED: Partial<Record<AskedSubject, ActionKind>> = {
  ...{ bluffs: 'bet', valueBets: 'bet', sizing: 'bet', neededFolds: 'bet' },
  ...{ odds: 'call', callWorth: 'call', neededBluffs: 'call', defence: 'call' },
};
/** To these, a bet over a bet is a raise. */
const OF_ANY_BET: readonly AskedSubject[] = ['bluffs', 'valueBets', 'sizing', 'neededFolds', 'bettingRange'];

const isFacing = ({ input }: AskedDecision) => input.potOdds.isFacingBet;
const isFacingAllIn = (one: AskedDecision) => isFacing(one) && one.input.stack_bb === 0;
const isFacingRaise = ({ input: { potOdds } }: AskedDecision) => potOdds.isFacingBet && Boolean(potOdds.isFacingRaise);
const isWaiting = ({ row }: AskedDecision) => row.played === '';

/** Which hands call or fold, and what his own cards change: it is asked of a bet that he has to answer. */
const isOfAnswer = ({ subject, actions, condition, isAboutOpponent }: CoachQuestion) =>
  subject === 'ownCards' ||
  subject === 'blockers' ||
  (actions.length > 0 && actions.every(type => type === 'call' || type === 'fold') && !condition && !isAboutOpponent);
const stakeBb = (one: AskedDecision) => Math.max(facedBb(one), one.action.amountBB ?? 0);

const isOfPast = ({ isPast, condition }: CoachQuestion) => isPast || Boolean(condition?.isInstead);
/** "Should I have bet?" was left undone, but "My shove" was made. */
const isOfPlayed = (question: CoachQuestion) =>
  JUDGED.includes(question.subject) ||
  (question.isPast && question.subject !== 'choice') ||
  playsNamed(question).own.includes('all-in');

function isOpen(question: CoachQuestion, decision: AskedDecision): boolean {
  const { own, his } = playsNamed(question);
  const isPossible = own.length + his.length === 0 || canBePlayed(question, decision);
  return isWaiting(decision) && !isOfPast(question) && isPossible;
}

/** The plays that a question speaks of: the player's, and those of the other one. */
function playsNamed(question: CoachQuestion): { own: ActionKind[]; his: ActionKind[] } {
  const { subject, actions, condition, isAboutOpponent } = question;
  // "Up to which bet can I call?"
  if (subject === 'sizing' && isAboutOpponent) return { own: ['call'], his: [] };
  // "Did he get the right price?" He answers a bet of the player's.
  if (subject === 'odds' && isAboutOpponent && !condition) return { own: ['bet'], his: ['call'] };
  const implied = condition ? undefined : IMPLIED[subject];
  const asked = actions.length > 0 || !implied ? actions : [implied];
  // "If he raises, do I call?" The call only answers what is supposed.
  const isAnswer = condition?.by === 'opponent' && !condition.isTold && isSizedAggression(condition.action);
  return {
    own: [
      ...(isAboutOpponent || isAnswer ? [] : asked),
      ...(condition?.by === 'player' ? [condition.action] : []),
      ...(condition?.after ? [condition.after.action] : []),
    ],
    his: [...(isAboutOpponent ? asked : []), ...(condition?.by === 'opponent' ? [condition.action] : [])],
  };
}

/** Whether all that a question speaks of can happen there, or could have. */
function canBePlayed(question: CoachQuestion, decision: AskedDecision): boolean {
  const { subject, condition } = question;
  const { own, his } = playsNamed(question);
  const isPast = isOfPast(question);
  const isSupposed = isWaiting(decision) && condition !== null;
  const canPlay = (type: ActionKind) => {
    if (type === 'check') return !isFacing(decision);
    if (type === 'call' || type === 'fold') return isFacing(decision);
    // "Should I go all-in?" against an all-in means a call.
    if (isFacingAllIn(decision)) return type === 'all-in' && !isPast;
    const isOverBet = type === 'bet' && isFacing(decision) && decision.street !== 'preflop';
    return !isOverBet || (!isPast && (isSupposed || OF_ANY_BET.includes(subject)));
  };
  const isAnswer = condition?.by === 'player' || Boolean(condition?.after) || own.some(isSizedAggression);
  const canAnswer = (type: ActionKind) => {
    if (isAnswer) return true;
    // "If he had shoved instead of checking?"
    const isForCheck = condition?.isInstead && decision.input.next_to_act === 'ip' && decision.street !== 'preflop';
    if (isSizedAggression(type)) return isFacing(decision) || isSupposed || isForCheck;
    if (type === 'check') return !isFacing(decision);
    return isPast && !isWaiting(decision) ? isSizedAggression(decision.action.type) : !isFacingAllIn(decision);
  };
  const isNamed = own.length + his.length > 0;
  return isNamed && (hasMet(question, decision) || (own.every(canPlay) && his.every(canAnswer)));
}

/** Whether all of it has happened there. */
function wasPlayed(question: CoachQuestion, decision: AskedDecision): boolean {
  const { own, his } = playsNamed(question);
  const { action } = decision;
  const isBet = isSizedAggression(action.type);
  const hasPlayed = (type: ActionKind) =>
    type === 'all-in' ? action.allin && isBet : type === action.type || (isSizedAggression(type) && isBet);
  const hasAnswered = (type: ActionKind) => {
    if (isSizedAggression(type)) return hasBet(type, decision);
    return type === 'check' ? !isFacing(decision) : isBet;
  };
  const isNamed = own.length + his.length > 0;
  return isNamed && !isWaiting(decision) && own.every(hasPlayed) && his.every(hasAnswered);
}

/** Whether the player has such a bet of the other one's to answer. */
const hasBet = (type: ActionKind, decision: AskedDecision) =>
  type === 'all-in' ? isFacingAllIn(decision) : type === 'raise' ? isFacingRaise(decision) : isFacing(decision);

/** Whether the bet that is supposed was made. */
function hasMet({ condition }: CoachQuestion, decision: AskedDecision): boolean {
  if (condition?.by !== 'opponent' || !isSizedAggression(condition.action)) return false;
  if (condition.action === 'bet' && decision.street === 'preflop') return false;
  const isOverBet = condition.after !== null && isSizedAggression(condition.after.action);
  return hasBet(condition.action === 'all-in' ? 'all-in' : 'bet', decision) && (!isOverBet || isFacingRaise(decision));
}

function hasSize({ size, condition, isAboutOpponent }: CoachQuestion, decision: AskedDecision): boolean {
  const bb = bbOf(condition?.size ?? size);
  const isHis = condition ? condition.by === 'opponent' : isAboutOpponent;
  return (isHis ? [facedBb(decision)] : ownSizesBb(decision)).some(one => isSame(one, bb));
}
const bbOf = (size: AskedSize | null) => (size && 'bb' in size && (!size.unit || size.unit === 'open') ? size.bb : 0);

/** "27.3 and 27.9 is the same thing, how can that cost me 8bb?" names the price of a call. */
function hasFigure({ figures, subject }: CoachQuestion, decision: AskedDecision): boolean {
  const { potOdds } = decision.input;
  const isPrice = subject === 'source' && potOdds.isFacingBet && figures.includes(`${potOdds.impliedOddsPercentage}`);
  const sizesBb = OF_CARDS.includes(subject) ? [] : [facedBb(decision), ...ownSizesBb(decision)];
  return isPrice || figures.some(figure => sizesBb.some(one => isSame(one, Number(figure))));
}

const facedBb = ({ input: { potOdds } }: AskedDecision) =>
  potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : 0;
const ownSizesBb = ({ action, row }: AskedDecision) => [
  action.amountBB ?? 0,
  ...(row.actions ?? []).map(({ actionId }) => chipsToBb(actionSizeOf(actionId))),
];
const isSame = (oneBb: number, otherBb: number) =>
  oneBb > 0 && otherBb > 0 && Math.abs(Math.log(oneBb / otherBb)) < SAME_SIZE;
const SAME_SIZE = 0.04;

/** "And when the heart comes?" As long as the hand goes on, a card is one to come. */
const isOfPlayedCard = (question: CoachQuestion, inView: AskedDecision) =>
  !isWaiting(inView) || isOfPast(question) || OF_CARDS.includes(question.subject);

/** Whether the card that is named came with this street. */
export function hasBrought({ card, subject }: CoachQuestion, { street, input: { board } }: AskedDecision): boolean {
  if (!card || card === 'some' || subject === 'nextCards' || subject === 'ownCards') return false;
  const newest = street === 'flop' ? board : board.slice(-1);
  return newest.some(one => isCardNamed(one, card, board.slice(0, -newest.length)));
}

const isOfHisHands = ({ subject, isAboutOpponent, streets }: CoachQuestion) =>
  (isAboutOpponent || subject === 'opponentRange' || subject === 'replyHands') && !streets.includes('preflop');

/** What his cards block is only known of the ranges behind the flop. */
const isOfBoard = ({ subject, holdings }: CoachQuestion) =>
  subject === 'blockers' ||
  (subject === 'ownCards' && holdings.length === 0) ||
  subject === 'board' ||
  holdings.some(one => isKind(one) && !startingKindOf(one));
const isPossibleOn = (board: readonly Card[], { holdings }: CoachQuestion) =>
  board.length > 0 && (!holdings.includes('a flush') || Object.values(countBySuit(board)).some(count => count >= 3));
