import { sumOf } from '../../figures/sums';
import { type ActionKind, actionSizeOf } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { isSuch } from './askable';
import type { AskedDecision } from './decisionSpot';
import { isCardNamed } from './question/cardNamed';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { JUDGED } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** What the reader of the message hardly sees, and how much it speaks for a decision: as logarithms of chances, which add up. */
const SIGNS: readonly { weight: number; holds: (question: CoachQuestion, decision: AskedDecision) => boolean }[] = [
  // "Was it a mistake not to 4-bet?" That answers a 3-bet.
  { weight: 4, holds: ({ preflop }, { raises }) => preflop?.raises != null && raises === preflop.raises },
  // "14bb with one pair??"
  { weight: 2.4, holds: hasFigure },
  // "His 7bb bet, what hands is that?"
  { weight: 1.5, holds: hasSize },
  // "Should I have bet again on that 5?"
  { weight: 1.2, holds: hasBrought },
  // "Was it time to let go when the queen came?"
  { weight: 3, holds: (question, one) => question.isPast && !question.condition && hasBrought(question, one) },
  // "And why did I fold?" That is done once.
  { weight: 3, holds: (question, one) => one.action.type === 'fold' && wasPlayed(question, one) },
  // "Was my bet right?" beside the raise that came over it
  { weight: 1.1, holds: wasPlayed },
];
/** For the decision that the player looks at, or else for another one of its street: "How often do I call?" beside a check. */
const LOOKED_AT = 4;
/** No decision is less likely, however the message reads. */
const LEAST_CHANCE = 0.03;

/** The decision that a question means. */
export function decisionMeant(
  decisions: readonly AskedDecision[],
  question: CoachQuestion,
  looksAt: AskedDecision | undefined,
): AskedDecision | undefined {
  const isAskedThere = looksAt !== undefined && canBeAsked(question, looksAt);
  const isLookedAt = (one: AskedDecision) =>
    isAskedThere ? one === looksAt : one.street === looksAt?.street && canBeAsked(question, one);
  const scores = decisions.map(
    one =>
      Math.log(Math.max(LEAST_CHANCE, question.chancesAt?.[one.snapshotIndex] ?? 0)) +
      (isLookedAt(one) ? LOOKED_AT : 0) +
      sumOf(SIGNS, ({ weight, holds }) => (holds(question, one) ? weight : 0)),
  );
  // Where nothing else tells, the last one counts.
  return decisions[scores.lastIndexOf(Math.max(...scores))];
}

/** Their figures are shares and hands, and no bets. */
const OF_CARDS: readonly AskedSubject[] = [
  ...(['nextCards', 'board', 'blockers', 'ownCards', 'equity', 'unknown'] as const),
  ...(['standing', 'opponentRange', 'rangeAdvantage', 'rangeDuel'] as const),
];

/** "27.3 and 27.9 is the same thing, how can that cost me 8bb?" names the price of a call. */
function hasFigure({ figures, subject }: CoachQuestion, decision: AskedDecision): boolean {
  const { potOdds } = decision.input;
  const isPrice = subject === 'source' && potOdds.isFacingBet && figures.includes(`${potOdds.impliedOddsPercentage}`);
  const sizesBb = OF_CARDS.includes(subject) ? [] : [facedBb(decision), ...ownSizesBb(decision)];
  return isPrice || figures.some(figure => sizesBb.some(one => isSame(one, Number(figure))));
}

function hasSize({ size, condition, isAboutOpponent }: CoachQuestion, decision: AskedDecision): boolean {
  const bb = bbOf(condition?.size ?? size);
  const isHis = condition ? condition.by === 'opponent' : isAboutOpponent;
  return (isHis ? [facedBb(decision)] : ownSizesBb(decision)).some(one => isSame(one, bb));
}
const bbOf = (size: AskedSize | null) => (size && 'bb' in size && (!size.unit || size.unit === 'open') ? size.bb : 0);

const facedBb = ({ input: { potOdds } }: AskedDecision) =>
  potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : 0;
const ownSizesBb = ({ action, row }: AskedDecision) => [
  action.amountBB ?? 0,
  ...(row.actions ?? []).map(({ actionId }) => chipsToBb(actionSizeOf(actionId))),
];
const isSame = (oneBb: number, otherBb: number) =>
  oneBb > 0 && otherBb > 0 && Math.abs(Math.log(oneBb / otherBb)) < SAME_SIZE;
const SAME_SIZE = 0.04;

/** Whether the card that is named came with this street. */
export function hasBrought({ card, subject }: CoachQuestion, { street, input: { board } }: AskedDecision): boolean {
  if (!card || card === 'some' || subject === 'nextCards' || subject === 'ownCards') return false;
  const newest = street === 'flop' ? board : board.slice(-1);
  return newest.some(one => isCardNamed(one, card, board.slice(0, -newest.length)));
}

/** "Should I have bet?" was left undone. */
const isOfPlayed = ({ subject, isPast }: CoachQuestion) => JUDGED.includes(subject) || (isPast && subject !== 'choice');

function wasPlayed(question: CoachQuestion, { row, action }: AskedDecision): boolean {
  const { actions, isAboutOpponent } = question;
  const isNamed = isOfPlayed(question) && actions.length > 0 && !isAboutOpponent;
  return isNamed && row.played !== '' && actions.every(type => isSuch(type, action));
}

/** "Was the fold right?" beside a check or a call is about another decision. */
function canBeAsked(question: CoachQuestion, decision: AskedDecision): boolean {
  const { subject, actions, isAboutOpponent, condition, preflop } = question;
  if (preflop?.raises != null) return decision.raises === preflop.raises;
  if (JUDGED.includes(subject) && actions.length > 0) return wasPlayed(question, decision);
  // "If I check the river, and he does, too?"
  const supposed = condition?.by === 'player' ? condition : condition?.action === 'check' ? condition.after : null;
  const own = supposed ? [supposed.action] : condition || isAboutOpponent || subject === 'sizing' ? [] : actions;
  const { isFacingBet } = decision.input.potOdds;
  // Who still has to answer a bet means a raise: "And if I bet the pot?"
  const isWaiting = decision.row.played === '';
  const isPossible = (type: ActionKind) => {
    if (type === 'call' || type === 'fold') return isFacingBet;
    return type === 'raise' || type === 'all-in' || !isFacingBet || (type === 'bet' && isWaiting);
  };
  return own.length === 0 || own.some(isPossible);
}
