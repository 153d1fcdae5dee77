import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { type ActionKind, actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { type Card, countBySuit } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { CLEAR_SHARE } from '../bestPlay';
import { heroDecisions } from '../heroDecisions';
import { asOpen } from '../openDecision';
import { raisesBefore } from '../preflop/table';
import type { HandAnalysis } from '../studyRecords';
import { unsolvedDecision } from '../studyStreet';
import { decisionOfBet, isOfLargestCall, OF_PRICE } from './decisionOfBet';
import type { AskedDecision } from './decisionSpot';
import { isCardNamed } from './question/cardNamed';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { isKind, startingKindOf } from './question/holdings';

/** Each decision of the player's, with what the study says of it. */
export const askedDecisions = (hand: HandRecord, { snapshots, studyDecisions, sizeSubstitutions }: HandAnalysis) =>
  heroDecisions(hand).map(
    (decision, place): AskedDecision => ({
      ...decision,
      row: studyDecisions[place] ?? asOpen(unsolvedDecision(decision)).row,
      raises: decision.street === 'preflop' ? raisesBefore(hand, decision.actionIndex).length : null,
      ref: snapshots[place]?.solverRef ?? null,
      noGrade: snapshots[place]?.noGrade,
      isNearest: sizeSubstitutions.some(({ snapshotIndex }) => snapshotIndex === place),
    }),
  );

/** What a card of a street changes was decided on the one before. */
export const BEFORE: Partial<Record<BettingStreet, BettingStreet>> = { turn: 'flop', river: 'turn' };

/**
 * The decisions that a question is about: those of the streets it names, or else the one that the player looks at. A street on
 * which he had nothing to decide is missing.
 */
export function decisionsAsked(
  question: CoachQuestion,
  decisions: readonly AskedDecision[],
  focusIndex: number | null,
): AskedDecision[] {
  const { subject, streets, isPast, explained, condition, actions } = question;
  // Where a figure came from is told of the decision that it was told of.
  if (explained) return decisionsAsked({ ...question, subject: explained, explained: null }, decisions, focusIndex);
  const focused = decisions[focusIndex ?? -1] ?? decisions.at(-1);
  if (!focused) return [];
  if (isLesson(question)) return [decisionOfLesson(question, decisions)];
  const only =
    ofLyingCard(question, decisions) ??
    decisionKept(question, decisions, focusIndex) ??
    decisionNamed(question, decisions, focused);
  if (only) return [only];
  // What still waits can't be wrong.
  const played = decisions.findLast(({ row }) => row.played !== '');
  // "Was that ok?" Nobody looks at a certain decision.
  const isJudged = JUDGED.includes(subject) || (subject === 'review' && played === decisions.at(-1));
  // "Did I mess up?" beside what waits asks for what has been played.
  const isSoFar = focused.row.played === '' && played && isPast && isOfNoCase(question);
  const isOfAll = (focusIndex === null || isSoFar) && isJudged && streets.length + actions.length === 0;
  if (isOfAll || (subject === 'mistakes' && isWholeHand(question))) {
    const dearest = dearestOf(decisions);
    // "What's the lesson here?" What waits is most of it.
    const waiting = decisions.at(-1)!;
    const judged = dearest ?? played;
    return waiting.row.played === '' ? [...(judged ? [judged] : []), waiting] : [judged ?? focused];
  }
  if (subject === 'preflopRange') return decisions.filter(({ street }) => street === 'preflop').slice(-1);
  const isMeant = (decision: AskedDecision) => isAboutPlay(question, decision);
  // "Should I have bet the river myself?" was decided before the other one bet.
  const isBetInstead = condition?.action === 'bet' || (condition?.action === 'all-in' && focused.input.stack_bb === 0);
  const isInstead = condition?.by === 'player' && condition.isInstead && isBetInstead;
  // "What do I bluff there?" beside an all-in, over which nothing can be bet
  const isOfBets = OF_OWN_BETS.includes(subject) && !question.isAboutOpponent && focused.input.stack_bb === 0;
  const isOwnBet = (isInstead || isOfBets || (isPast && actions.includes('bet'))) && focused.input.potOdds.isFacingBet;
  const street = streets.length === 0 ? focused.street : streets.length === 1 ? streets[0] : null;
  const couldBet = decisions.findLast(one => one.street === street && !one.input.potOdds.isFacingBet);
  if (isOwnBet && couldBet && street !== 'preflop') return [couldBet];
  const isOver = decisions.at(-1)?.row.played !== '';
  const wanted = subject === 'nextCards' ? streets.map(street => BEFORE[street] ?? street) : streets;
  if (wanted.length === 0) {
    // "He called with 22?" beside his raise
    const isOfHisPast = isOver && question.isAboutOpponent && actions.length > 0 && !condition;
    // "Should I be barreling here, or is a check fine?" Nobody can check the bet that he folded to.
    const isOfOwnCheck = isOver && actions.includes('check') && !question.isAboutOpponent && !condition;
    if (!(isPast || isOfHisPast || isOfOwnCheck) || isMeant(focused)) return [focused];
    // "Was my bet right?" beside the raise that came over it
    const onStreet = decisions.filter(({ street }) => street === focused.street);
    const before = decisions.filter(({ snapshotIndex }) => snapshotIndex < focused.snapshotIndex);
    return [onStreet.findLast(isMeant) ?? before.findLast(isMeant) ?? focused];
  }
  const found = wanted.flatMap(street => {
    const there = decisions.filter(decision => decision.street === street);
    if (OF_THE_MOMENT.includes(subject) && !there.includes(focused)) return there.slice(-1);
    const fitting = there.filter(isMeant);
    // "Should I have shoved the flop?" The last chance counts.
    if (isPast && subject === 'choice' && fitting.length > 0) return fitting.slice(-1);
    if (street === focused.street && (fitting.length === 0 || fitting.includes(focused))) return [focused];
    // "How bad was my call?" where he folded
    const possible = there.filter(decision => isAboutPlay({ ...question, subject: 'choice' }, decision));
    return [fitting, possible, there].find(some => some.length > 0) ?? [];
  });
  // What the river can bring is asked on the flop, too, and what the flop can before it.
  const isToCome = subject === 'nextCards' && (focused.street === 'flop' || streets.includes('flop'));
  return found.length === 0 && isToCome ? [focused] : found;
}

/** The one that a question names by a raise, a card, a bet or the outs that were left. Null where it could be any. */
function decisionNamed(question: CoachQuestion, decisions: readonly AskedDecision[], focused: AskedDecision) {
  const { isPast, isAboutOpponent, preflop } = question;
  // "Is 8bb right as a 3-bet?" beside the 4-bet that answered it
  const isOfOwn = preflop?.raises != null && !preflop.seat && !preflop.versus && !isAboutOpponent;
  const ofRaise =
    isOfOwn && (isPast || focused.street !== 'preflop')
      ? decisions.findLast(({ raises }) => raises === preflop.raises)
      : null;
  const { subject, figures, condition } = question;
  // "What if he had shoved over my 4-bet?"
  const ownRaise = condition?.after?.raise ?? (condition?.by === 'player' ? condition.raise : null);
  const ofOwnRaise = ownRaise ? decisions.findLast(({ raises }) => raises === ownRaise - 1) : null;
  // "27.3 and 27.9 is the same thing, how can that cost me 8bb?"
  const priceOf = ({ input: { potOdds } }: AskedDecision) =>
    potOdds.isFacingBet ? `${potOdds.impliedOddsPercentage}` : '';
  const ofPrice = subject === 'source' ? decisions.findLast(one => figures.includes(priceOf(one))) : undefined;
  return ofRaise ?? ofOwnRaise ?? ofPrice ?? ofNamedSize(question, decisions) ?? ofOuts(question, decisions, focused);
}

/** "My outs on the turn", asked there or after the hand, are the cards that come after it. And on the river none does any more. */
function ofOuts(
  { subject, streets, card, isPast }: CoachQuestion,
  decisions: readonly AskedDecision[],
  focused: AskedDecision,
): AskedDecision | null {
  if (subject !== 'nextCards') return null;
  const isOver = decisions.at(-1)?.row.played !== '';
  const there = decisions.findLast(
    ({ street }) => street !== 'river' && streets.includes(street) && (isOver || focused.street !== BEFORE[street]),
  );
  if (!card && !isPast && there) return there;
  const isAfterAll = streets.length === 0 && focused.street === 'river' && (isPast || isOver);
  return (isAfterAll && decisions.findLast(({ street }) => street === 'turn')) || null;
}

/** "Should I have bet again on that 5?" The street that it came with is meant. */
export function ofLyingCard(question: CoachQuestion, decisions: readonly AskedDecision[]) {
  const { subject, card, streets, isPast, condition } = question;
  // "Does that queen help him or me?"
  const isOfBoard = subject === 'rangeAdvantage' || subject === 'board';
  // "So the 8 was the worst card. Does that change what I do against his bet?" After the hand it is the one that came.
  const isOfBet = decisions.at(-1)?.row.played !== '' && condition?.by === 'opponent' && !condition.after;
  const isOfPlay = isOfBet && subject === 'choice' && /^[2-9TJQKA]/.test(card ?? '');
  if (!card || card === 'some' || subject === 'nextCards' || streets.length > 0 || !(isPast || isOfBoard || isOfPlay))
    return undefined;
  const found = decisions.filter(({ input: { board, potOdds }, street }) => {
    if (isOfPlay && !(isPast || isOfBoard) && (street === 'flop' || !potOdds.isFacingBet)) return false;
    const newest = street === 'flop' ? board : board.slice(-1);
    return newest.some(one => isCardNamed(one, card, board.slice(0, -newest.length)));
  });
  // "Was it right to call when the queen came?" It was after his check.
  return found.find(one => one.street === found[0]!.street && isAboutPlay(question, one)) ?? found[0];
}

/** "20!! Won't that frighten him off?" Null where no decision has such a bet, or several do. */
function ofNamedSize(
  { subject, size, condition, streets, figures, follows, preflop, isAboutOpponent }: CoachQuestion,
  decisions: readonly AskedDecision[],
): AskedDecision | null {
  const named = condition ? condition.by === 'player' && condition.size : size;
  const isSize = named && 'bb' in named && (!named.unit || named.unit === 'open');
  // "14bb with one pair??" is the first that he says to what he was advised.
  const isFirst = !(follows || condition || size || preflop);
  const isOfBet = isFirst && !OF_THE_MOMENT.includes(subject) && !OF_PRICE.includes(subject);
  const sizesBb = isSize ? [named.bb] : isOfBet ? figures.map(Number).filter(bb => bb > 0) : [];
  if (streets.length > 0) return null;
  // "His 7bb bet, what hands is that?"
  const sizesOf = ({ action, row, input: { potOdds } }: AskedDecision) =>
    isAboutOpponent && !condition
      ? [potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : null]
      : [action.amountBB, ...(row.actions ?? []).map(({ actionId }) => chipsToBb(actionSizeOf(actionId)))];
  const hasSize = (decision: AskedDecision) =>
    sizesOf(decision).some(bb => bb && sizesBb.some(one => Math.abs(Math.log(one / bb)) < SAME_SIZE));
  const [only, ...others] = decisions.filter(hasSize);
  return only && others.length === 0 ? only : null;
}
const SAME_SIZE = 0.04;

/**
 * "Was my flop bet good?" "What worse hands call there?" The talk stays at a decision as long as it can be about it.
 */
function decisionKept(
  question: CoachQuestion,
  decisions: readonly AskedDecision[],
  focusIndex: number | null,
): AskedDecision | undefined {
  const { subject, streets, follows, actions, condition, isPast, isAboutOpponent } = question;
  // "Call or fold?" and "If I check now and he bets?" are asked of what waits.
  const waiting = decisions.at(-1);
  // "Was my open good?" "Why do I fold, then?"
  const isReason =
    subject === 'comparison' &&
    follows?.isPast &&
    actions.length > 0 &&
    actions.every(type => OF_ANSWER.includes(type));
  // "Which worse hands would pay that?" is about a bet of the player's, as long as one was spoken of.
  const isOfOwnBet = subject === 'standing' && actions.length > 0;
  const isOfNow =
    waiting?.row.played === '' &&
    // "What's the chance he had a jack?" He has not shown it yet.
    (!isPast || (isAboutOpponent && OF_THE_MOMENT.includes(subject))) &&
    !condition?.isInstead &&
    ((OF_NOW.includes(subject) && !isOfOwnBet) ||
      isOfHisBet(question, waiting) ||
      (isReason && isAboutPlay(question, waiting)));
  // "Was my call on the turn ok?" "Are you sure?"
  const isElsewhere = streets.length > 0 && (streets.join() !== follows?.streets.join() || subject !== 'comparison');
  if (!follows || isElsewhere || isOfNow || subject === 'preflopRange' || subject === 'unknown') return undefined;
  // "Did I make mistakes?" asks for all of them, and "How bad?" for the one that was spoken of.
  const isOfAll = (subject === 'mistakes' || subject === 'review') && actions.length === 0;
  if (isOfAll && !JUDGED.includes(follows.subject)) return undefined;
  // Who has heard of the whole hand is back at the decision in view, if he looks at one.
  if (isWholeHand(follows) && focusIndex !== null) return undefined;
  const [before, ...others] = decisionsAsked(follows, decisions, focusIndex);
  if (streets.length > 0 && before?.street !== streets[0]) return undefined;
  // "Why does he risk it all with a draw?" There is none before the flop.
  const isOfBoard = question.holdings.some(one => isKind(one) && !startingKindOf(one));
  // And what his cards block is only known of the ranges behind it. Nor does anybody bet there: he raises.
  const isOfBet = isAboutOpponent && actions.includes('bet');
  if ((isOfBoard || isOfBet || subject === 'blockers') && before?.street === 'preflop') return undefined;
  // "How often does he have the flush when he bets like that?" Nor is there a flush on two hearts.
  const isFlushLater = question.holdings.includes('a flush') && before && !isFlushPossible(before.input.board);
  if (isFlushLater) return undefined;
  // No card comes after the river.
  if (!before || others.length > 0 || (subject === 'nextCards' && before.street === 'river')) return undefined;
  // "What does he have when he calls my flop bet?" "And if I bet and he goes all-in?" The flop is bet already, so the next bet is meant.
  const own = condition?.by === 'player' ? condition : condition?.after;
  const isNextPlay = own && !own.size && !own.isInstead && !condition?.isTold && !follows.isPast;
  if (waiting?.row.played === '' && before !== waiting && isNextPlay && own.action === before.action.type)
    return undefined;
  // "Does KQ 3-bet me before the flop?" "If I shove, what calls?" He can do that now.
  const isBack = before.street === 'preflop' && waiting?.street !== 'preflop' && !question.preflop;
  if (waiting?.row.played === '' && isBack && own && !own.isInstead && !condition?.isTold) return undefined;
  const ofBet = decisionOfBet(question, before, decisions);
  if (ofBet) return ofBet;
  // "Was my fold against his 18bb ok?" was decided after the check that was spoken of.
  const isOfHis = condition?.by === 'opponent' && (!condition.isTold || actions.length === 0);
  const isPossible = (decision: AskedDecision) =>
    (actions.length === 0 && !condition) || isOfHis || isAboutPlay(question, decision);
  // "Was my check ok?" "What worse hands would have called?" He answers a bet that could have been made.
  return isPossible(before) || (isAboutOpponent && !condition)
    ? before
    : decisions.findLast(decision => decision.street === before.street && isPossible(decision));
}

const isFlushPossible = (board: readonly Card[]) => Object.values(countBySuit(board)).some(count => count >= 3);

/** "What is he betting with here?" */
const isOfHisBet = ({ subject, actions, condition }: CoachQuestion, { input }: AskedDecision) =>
  subject === 'replyHands' && !condition && input.potOdds.isFacingBet && actions.every(isSizedAggression);

const OF_ANSWER: readonly ActionKind[] = ['call', 'fold'];
const OF_NOW: readonly AskedSubject[] = [
  ...(['choice', 'callWorth', 'odds', 'review', 'opponentRange', 'equity', 'standing', 'bluffs'] as const),
];

export const isWholeHand = ({ streets }: Pick<CoachQuestion, 'streets'>) => streets.length === 4;

/** Where most was given up. What else was, the answer tells beside it. */
const dearestOf = (decisions: readonly AskedDecision[]) =>
  decisions
    .filter(({ row }) => (row.evLossBb ?? 0) > 0 && row.label !== 'correct')
    .toSorted((a, b) => b.row.evLossBb! - a.row.evLossBb!)[0];

/**
 * What waits is most to learn from, then the dearest play, and else the last one: most hangs on it. A check or a fold that is a matter of
 * course teaches little.
 */
function decisionOfLesson(question: CoachQuestion, decisions: readonly AskedDecision[]): AskedDecision {
  const isOfDraw = question.holdings.some(one => /draw|gutshot|open-end/.test(one));
  // On the river nobody draws any more.
  const isMeant = ({ street }: AskedDecision) => question.streets.includes(street) && !(isOfDraw && street === 'river');
  const there = decisions.filter(isMeant);
  const some = there.length > 0 ? there : decisions;
  const last = some.at(-1)!;
  if (last.row.played === '') return last;
  const isOfCourse = ({ action, input, row: { actions = [] } }: AskedDecision) => {
    const isClear = actions.some(
      one => one.actionId === (action.type === 'check' ? 'X' : 'F') && one.frequency >= CLEAR_SHARE,
    );
    const callLossBb = actions.find(one => one.actionId === 'C')?.lossBb ?? 0;
    return (
      isClear && (action.type === 'check' || (action.type === 'fold' && callLossBb > input.potOdds.potBB * HOPELESS))
    );
  };
  const solved = some.filter(({ ref }) => ref);
  return dearestOf(some) ?? solved.findLast(one => !isOfCourse(one)) ?? solved.at(-1) ?? last;
}

/** A call that gives up so much of the pot was none to think about. */
const HOPELESS = 0.15;

export const isLesson = ({ subject }: CoachQuestion) => subject === 'lesson' || subject === 'boardLesson';

const isOfNoCase = ({ holdings, condition, size }: CoachQuestion) => holdings.length === 0 && !condition && !size;

const OF_OWN_BETS: readonly AskedSubject[] = ['bluffs', 'valueBets'];

/** What the cards and ranges tell, all decisions of a street would tell alike. The last one knows most. */
const OF_THE_MOMENT: readonly AskedSubject[] = [
  ...([
    'nextCards',
    'board',
    'blockers',
    'equity',
    'standing',
    'opponentRange',
    'rangeAdvantage',
    'rangeDuel',
  ] as const),
];

/** Only what was played can be right or wrong. */
const JUDGED: readonly AskedSubject[] = ['verdict', 'mistakes'];

/** Whether the player could do there what he speaks of, or did so where he speaks of his own bet. */
function isAboutPlay(question: CoachQuestion, decision: AskedDecision): boolean {
  const { subject, actions, condition, isAboutOpponent, isPast } = question;
  const { action, input, row } = decision;
  if (isOfLargestCall(question)) return input.potOdds.isFacingBet;
  const own = condition?.by === 'player' ? [condition.action] : [];
  if (isAboutOpponent && own.length === 0) {
    const his = condition ? [condition.action] : actions;
    return his.some(type => isHisPlay(type, decision));
  }
  // A size is that of a bet.
  const implied = subject === 'sizing' ? (['bet'] as const) : OF_PRICE.includes(subject) ? (['call'] as const) : [];
  const spoken = actions.length > 0 ? actions : implied;
  const named: ActionKind[] = isAboutOpponent ? own : [...spoken, ...own];
  const isPlayed = (type: ActionKind) =>
    type === 'all-in'
      ? action.allin
      : type === action.type || (isSizedAggression(type) && isSizedAggression(action.type));
  // "Was calling his raise ok?"
  const isOfRaise = condition?.isTold && condition.by === 'opponent' && condition.action === 'raise';
  const isFaced = !isOfRaise || (input.potOdds.isFacingBet && input.potOdds.isFacingRaise);
  if (JUDGED.includes(subject)) return row.played !== '' && named.some(isPlayed) && isFaced;
  const { isFacingBet } = input.potOdds;
  // "Should I have shoved myself?" beside his all-in
  if (isPast && named.includes('all-in') && isFacingBet && input.stack_bb === 0) return false;
  // Over an all-in nothing can be bet.
  const isAllInFaced = isFacingBet && input.stack_bb === 0;
  // "Would he have folded if I had gone all-in first?"
  if (isAllInFaced && isAboutOpponent && own.some(isSizedAggression)) return false;
  if (isAllInFaced && named.length > 0 && named.every(type => type === 'bet' || type === 'raise')) return false;
  // "Bet or check?" has been asked where nobody had bet.
  if (named.includes('check') && named.length > 1) return !isFacingBet;
  // Who is still to decide and speaks of a bet against a bet means a raise.
  return named.some(type =>
    isFacingBet
      ? type !== 'check' && (type !== 'bet' || (row.played === '' && !isPast))
      : !['call', 'fold', 'raise'].includes(type) || (type === 'raise' && decision.street === 'preflop'),
  );
}

/** Whether the other one has done so before this decision, or could after it. */
function isHisPlay(type: ActionKind, { action, input, row }: AskedDecision): boolean {
  const { isFacingBet } = input.potOdds;
  if (isSizedAggression(type)) return isFacingBet;
  return type === 'check' ? !isFacingBet : row.played === '' || isSizedAggression(action.type);
}
