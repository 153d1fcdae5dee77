import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import type { AskedDecision } from './decisionSpot';
import type { AskedSubject, CoachQuestion, Condition } from './question/coachQuestion';

/** These are about a bet that the player faces. */
export const OF_PRICE: readonly AskedSubject[] = ['odds', 'callWorth', 'neededBluffs', 'defence'];

type Talk = {
  question: CoachQuestion;
  /** The decision that was spoken of. */
  before: AskedDecision;
  decisions: readonly AskedDecision[];
  /** Those after the flop that answer a bet. */
  withBet: readonly AskedDecision[];
};
type Rule = (talk: Talk) => AskedDecision | false | null | undefined;

const isFacingAllIn = ({ input }: AskedDecision) => input.stack_bb === 0;
const isFacing = ({ input }: AskedDecision) => input.potOdds.isFacingBet;
const hasShoved = ({ action }: AskedDecision) => action.allin && isSizedAggression(action.type);
const canShove = ({ row }: AskedDecision) => (row.actions ?? []).some(({ actionId }) => actionId === 'A');
const isAlone = (actions: readonly ActionKind[], type: ActionKind) =>
  actions.length > 0 && actions.every(one => one === type);

/** The first that fits counts. */
const RULES: readonly Rule[] = [
  // "How often does he fold to the shove?" There was one.
  ({ question: { condition }, before, decisions }) =>
    condition?.by === 'player' && condition.action === 'all-in' && !before.action.allin && decisions.find(hasShoved),
  // "Which hands should I shove there?" They are those of the street where that could be done.
  ({ question: { isAboutOpponent, condition, actions }, before, decisions }) =>
    !isAboutOpponent &&
    !condition &&
    isAlone(actions, 'all-in') &&
    !canShove(before) &&
    (decisions.findLast(hasShoved) ?? (before.row.actions && decisions.findLast(canShove))),
  // "And if he had bet only 5?" is about a bet that he made.
  ({ question: { condition }, before, withBet }) =>
    condition?.by === 'opponent' &&
    condition.isInstead &&
    isSizedAggression(condition.action) &&
    before.street !== 'preflop' &&
    !isFacing(before) &&
    (withBet.findLast(({ street }) => street === before.street) ?? withBet.at(-1)),
  // "What else bets 5 there?" behind a question about the street before
  ({ question: { isAboutOpponent, condition, actions, figures }, withBet }) =>
    isAboutOpponent &&
    !condition &&
    isAlone(actions, 'bet') &&
    withBet.findLast(({ input }) => figures.includes(`${input.potOdds.betAmountBB}`)),
  // "What does he bet there that's worse?" behind a question about the player's own bet, which nobody bets against.
  ({ question: { isAboutOpponent, condition, actions }, before, withBet }) =>
    isAboutOpponent &&
    !condition &&
    isAlone(actions, 'bet') &&
    before.action.type === 'bet' &&
    !isFacing(before) &&
    withBet.findLast(({ input: { potOdds } }) => potOdds.isFacingBet && !potOdds.isFacingRaise),
  // "And if he had bet 14 instead of 7?" behind a question about the opening: nobody bets there.
  ({ question: { condition, figures }, before, withBet }) =>
    condition?.by === 'opponent' &&
    condition.action === 'bet' &&
    !condition.after &&
    before.street === 'preflop' &&
    (withBet.find(({ input }) => figures.includes(`${input.potOdds.betAmountBB}`)) ?? withBet.at(-1)),
  // "And if he jams for 30 instead of 15?"
  ({ question: { condition }, before, withBet }) =>
    condition?.by === 'opponent' &&
    condition.action === 'all-in' &&
    condition.size &&
    !condition.after &&
    before.street === 'preflop' &&
    withBet.find(isFacingAllIn),
  // "Which hands call that shove?" There was one.
  ({ question: { condition, subject }, withBet }) =>
    condition?.by === 'opponent' &&
    condition.action === 'all-in' &&
    subject === 'bettingRange' &&
    withBet.find(isFacingAllIn),
  // "He bets 18, is that a fold?" So he did.
  ({ question: { condition }, before, withBet }) =>
    condition?.by === 'opponent' &&
    !isFacing(before) &&
    withBet.find(
      ({ input: { potOdds } }) => potOdds.isFacingBet && isOfSize(condition, potOdds.raiseToBB ?? potOdds.betAmountBB),
    ),
  // "So I folded the best hand?"
  ({ question: { subject, actions, isPast }, decisions }) =>
    isPast &&
    isAlone(actions, 'fold') &&
    (subject === 'equity' || subject === 'standing') &&
    decisions.findLast(({ action }) => action.type === 'fold'),
  // "How often must he bluff there?" He bet later on, though the talk was about the check before it.
  ({ question, before, decisions }) =>
    isOfFacedBet(question, before) &&
    decisions.find(
      one =>
        one.street === before.street &&
        isFacing(one) &&
        (question.condition?.action !== 'all-in' || isFacingAllIn(one)),
    ),
  // Or on a later street.
  ({ question: { subject, condition }, before, withBet }) =>
    OF_PRICE.includes(subject) && !condition && !isFacing(before) && withBet.at(-1),
];

/** Who speaks of a bet that the decision spoken of doesn't have means the one that has it. */
export function decisionOfBet(
  question: CoachQuestion,
  before: AskedDecision,
  decisions: readonly AskedDecision[],
): AskedDecision | undefined {
  const withBet = decisions.filter(one => one.street !== 'preflop' && isFacing(one));
  for (const rule of RULES) {
    const found = rule({ question, before, decisions, withBet });
    if (found) return found;
  }
  return undefined;
}

const isOfSize = ({ action, size, after }: Condition, bb: number) =>
  isSizedAggression(action) &&
  size !== null &&
  'bb' in size &&
  Math.abs(size.bb / bb - 1) < SAME_SIZE &&
  (!after || after.action === 'check');
const SAME_SIZE = 0.04;

/** "How often must he bluff there?" "Which hands fold to that shove?" */
function isOfFacedBet(question: CoachQuestion, { input, action }: AskedDecision): boolean {
  const { subject, condition } = question;
  if (input.potOdds.isFacingBet || condition?.by === 'player') return false;
  // "How often is he bluffing?" behind a question about the check before his bet
  const isOfHisBluffs = subject === 'bluffs' && question.isAboutOpponent && condition === null;
  if (OF_PRICE.includes(subject) || isOfHisBluffs || isOfLargestCall(question)) return true;
  const isAsPlayed =
    !condition?.after || isSizedAggression(condition.after.action) === isSizedAggression(action.type as ActionKind);
  return (
    condition !== null &&
    isSizedAggression(condition.action) &&
    (!condition.size || condition.isTold) &&
    !condition.isInstead &&
    isAsPlayed
  );
}

/** "Up to which bet can I call?" */
export const isOfLargestCall = ({ subject, isAboutOpponent }: CoachQuestion) => subject === 'sizing' && isAboutOpponent;
