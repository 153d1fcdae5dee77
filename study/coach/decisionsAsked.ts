import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { CLEAR_SHARE } from '../bestPlay';
import { heroDecisions } from '../heroDecisions';
import { asOpen } from '../openDecision';
import { raisesBefore } from '../preflop/table';
import type { HandAnalysis } from '../studyRecords';
import { unsolvedDecision } from '../studyStreet';
import { decisionMeant, hasBrought } from './decisionMeant';
import type { AskedDecision } from './decisionSpot';
import type { CoachQuestion } from './question/coachQuestion';
import { JUDGED } from './question/coachQuestion';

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
 * The decisions that a question is about: one of each street that it names, or else the one that fits best to all that it says. A street
 * on which he had nothing to decide is missing.
 */
export function decisionsAsked(
  question: CoachQuestion,
  decisions: readonly AskedDecision[],
  focusIndex: number | null,
): AskedDecision[] {
  const { subject, actions, size, explained, follows } = question;
  // Where a figure came from is told of the decision that it was told of.
  if (explained) return decisionsAsked({ ...question, subject: explained, explained: null }, decisions, focusIndex);
  const inView = decisions[focusIndex ?? -1] ?? decisions.at(-1);
  if (!inView) return [];
  if (isLesson(question)) return [decisionOfLesson(question, decisions)];
  const spoken = isTakenUp(question) ? decisionsAsked(follows!, decisions, focusIndex) : [];
  if (isOfAll(question, focusIndex, inView)) {
    const waiting = decisions.filter(({ row }) => row.played === '');
    const judged = dearestOf(decisions) ?? decisions.findLast(({ row }) => row.played !== '');
    // "What's the lesson here?" What waits is most of it.
    return judged ? [judged, ...waiting] : waiting;
  }
  if (subject === 'preflopRange') return decisions.filter(({ street }) => street === 'preflop').slice(-1);
  // Once another one was spoken of, what the player still looks at tells nothing.
  const viewed = focusIndex === null ? undefined : decisions[focusIndex];
  const looksAt = spoken.length === 0 || spoken.includes(viewed!) ? viewed : undefined;
  const streets = streetsMeant(question, decisions, inView);
  if (streets.length === 0) return [decisionMeant(decisions, question, looksAt)!];
  // "Did I play the turn well?" "Was slowplaying the flop and the turn right?" All of it is judged.
  const isJudged = JUDGED.includes(subject) || subject === 'review';
  const isOfStreet = isJudged && (actions.length === 0 || streets.length > 1) && !size;
  const found = streets.flatMap(street => {
    const there = fromCheck(
      question,
      decisions.filter(decision => decision.street === street),
    );
    const judged = there.filter(({ action }) => actions.length === 0 || actions.includes(action.type as ActionKind));
    if (isOfStreet && judged.length > 0) return judged;
    return decisionMeant(there, question, looksAt) ?? [];
  });
  // What the river can bring is asked on the flop, too, and what the flop can before it.
  const isToCome = subject === 'nextCards' && (inView.street === 'flop' || question.streets.includes('flop'));
  return found.length === 0 && isToCome ? [inView] : found;
}

/** The decision that the answer to these is about, by its place in the hand. Null where it is about several, or none. */
export function decisionSpokenOf(
  questions: readonly CoachQuestion[],
  hand: HandRecord,
  analysis: HandAnalysis,
  focusIndex: number | null,
): number | null {
  const last = questions.findLast(({ talk }) => !talk);
  const [decision, ...others] = last ? decisionsAsked(last, askedDecisions(hand, analysis), focusIndex) : [];
  return decision && others.length === 0 ? decision.snapshotIndex : null;
}

/** "If I check the turn and he bets?" Where the player bet himself, that begins with his first choice. */
const fromCheck = ({ condition }: CoachQuestion, there: AskedDecision[]): AskedDecision[] =>
  condition?.after?.action === 'check' && there[0] && isSizedAggression(there[0].action.type) ? [there[0]] : there;

/** Whether the talk before it may tell what a question is about. */
function isTakenUp({ subject, actions, follows }: CoachQuestion): boolean {
  // "Did I make mistakes?" asks for all of them, and "How bad?" for the one that was spoken of.
  const isNew = (subject === 'mistakes' || subject === 'review') && actions.length === 0;
  return follows !== null && subject !== 'unknown' && (!isNew || JUDGED.includes(follows.subject));
}

/** "Was that ok?" Nobody looks at a certain decision. */
function isOfAll(question: CoachQuestion, focusIndex: number | null, inView: AskedDecision): boolean {
  const { subject, streets, actions, holdings, condition, size, card, isPast } = question;
  const isOpen = streets.length + actions.length === 0 && !size && !card;
  // "Did I mess up so far?" What waits can't be wrong.
  const isSoFar = inView.row.played === '' && isPast && holdings.length === 0 && !condition;
  return (
    (subject === 'mistakes' && isWholeHand(question)) ||
    ((focusIndex === null || isSoFar) &&
      isOpen &&
      !isTakenUp(question) &&
      (JUDGED.includes(subject) || subject === 'review'))
  );
}

/** The streets whose decisions tell it. "My outs on the turn" are the cards that come after it, and "a king on the turn" comes on the flop. */
function streetsMeant(
  { subject, streets, card, isPast, actions, condition, isAboutOpponent }: CoachQuestion,
  decisions: readonly AskedDecision[],
  inView: AskedDecision,
): BettingStreet[] {
  // "How much must I win on the river?" is asked of the call before it.
  const isBefore = actions.includes('call') || decisions.every(({ street }) => street !== 'river');
  if (subject === 'impliedOdds' && isBefore) return streets.map(street => (street === 'river' ? 'turn' : street));
  // "If I call, am I stuck with calling the rest on the river?" That call comes before it.
  const called = condition?.by === 'player' ? condition : condition?.after;
  const isCalledBefore = subject === 'commitment' && called?.action === 'call';
  const hasBet = (street: BettingStreet) =>
    decisions.some(one => one.street === street && one.input.potOdds.isFacingBet);
  if (isCalledBefore) return streets.map(street => (hasBet(street) ? street : (BEFORE[street] ?? street)));
  // "Which hands do I bluff with on all three streets?" Who faced a bet on the river had his last one to make before it.
  const isOfBet = actions.join() === 'bet' && (subject === 'bluffs' || subject === 'bettingRange') && !isAboutOpponent;
  const canBet = (street: BettingStreet) =>
    decisions.some(one => one.street === street && !one.input.potOdds.isFacingBet);
  if (isOfBet && !condition) return streets.map(street => (canBet(street) ? street : (BEFORE[street] ?? street)));
  if (subject !== 'nextCards') return streets;
  const isWaiting = decisions.at(-1)?.row.played === '';
  return streets.map(street => {
    const isToCome = street === 'river' || card || isPast || (isWaiting && inView.street === BEFORE[street]);
    return (isToCome && BEFORE[street]) || street;
  });
}

/** "Should I have bet again on that 5?" It has come at one of these, and is no card to come. */
export function isOfLyingCard(question: CoachQuestion, decisions: readonly AskedDecision[]): boolean {
  const { subject, card, streets, isPast, condition } = question;
  // "Why not barrel the 2c?" There is only one.
  if (!condition && card && decisions.some(({ input }) => input.board.includes(card))) return true;
  // "Does that queen help him or me?"
  const isOfBoard = subject === 'rangeAdvantage' || subject === 'board';
  if (isPast || isOfBoard) return streets.length === 0 && decisions.some(one => hasBrought(question, one));
  // "So the 8 was the worst card. Does that change what I do against his bet?" After the hand it is the one that came.
  const isOver = decisions.at(-1)?.row.played !== '';
  const isOfBet = isOver && subject === 'choice' && condition?.by === 'opponent' && !condition.after;
  return (
    isOfBet &&
    streets.length === 0 &&
    /^[2-9TJQKA]/.test(card ?? '') &&
    decisions.some(one => one.street !== 'flop' && one.input.potOdds.isFacingBet && hasBrought(question, one))
  );
}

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
  const isOfCourse = ({ action, input, row: { actions } }: AskedDecision) => {
    const isClear = actions?.some(
      one => one.actionId === (action.type === 'check' ? 'X' : 'F') && one.frequency >= CLEAR_SHARE,
    );
    const callLossBb = actions?.find(one => one.actionId === 'C')?.lossBb ?? 0;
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
