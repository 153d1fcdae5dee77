import { sum } from '../../figures/sums';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import type { AskedDecision } from './decisionSpot';
import type { CoachQuestion, Deed } from './question/coachQuestion';
import { ownPlay } from './question/inTalk';

/** "If he had come over the top?" Where the player has bet, a raise of the other one's is one over that bet. */
export function overOwnBet(question: CoachQuestion, decision: AskedDecision): CoachQuestion {
  const { condition } = question;
  const isRaise = condition?.by === 'opponent' && (condition.action === 'raise' || condition.action === 'all-in');
  const after = betMade(decision);
  if (!condition || !isRaise || condition.after || !after || decision.action.allin || decision.street === 'preflop')
    return question;
  return { ...question, condition: { ...condition, isInstead: false, after } };
}

/** "Is the raise too committing?" It is about the stacks behind that raise. */
export function afterOwnBet(question: CoachQuestion): CoachQuestion {
  const { subject, actions, condition, isOfCount, size } = question;
  const [deed, ...more] = actions;
  return subject === 'commitment' && !condition && !isOfCount && deed && isSizedAggression(deed) && more.length === 0
    ? { ...question, actions: [], size: null, condition: { ...ownPlay(deed), size } }
    : question;
}

/** The bet or raise that the player has made there. Null for any other play. */
export function betMade({ action, row }: AskedDecision): Deed | null {
  const isBet = row.played !== '' && (action.type === 'bet' || action.type === 'raise');
  // Without a size it is the one that was made.
  return isBet ? { action: action.type as ActionKind, size: null, raise: null, street: null, isInstead: false } : null;
}

type OwnBet = {
  /** What the player puts in. */
  paidBb: number;
  /** What the other one has to call. */
  toCallBb: number;
  /** With the bet. */
  potBb: number;
};

/** A bet or raise of the player's. Null where its size is open. */
export function ownBetAt(decision: AskedDecision, own: Deed, hand: HandRecord): OwnBet | null {
  const { potOdds } = decision.input;
  const { potBB: potBb, betAmountBB: callBb } = potOdds;
  const blindBb = decision.street === 'preflop' ? 1 : 0;
  // What both have in front of them.
  const hisBb = potOdds.isFacingBet ? (potOdds.raiseToBB ?? callBb) : blindBb;
  const ownBb = potOdds.isFacingBet ? hisBb - callBb : blindOf(hand, decision);
  const mostBb = allInBb(hand, decision);
  const toBb = own.action === 'all-in' ? ownBb + mostBb : sizeOf(own, decision, hisBb);
  if (toBb === null || toBb <= hisBb) return null;
  const paidBb = Math.min(mostBb, toBb - ownBb);
  return { paidBb, toCallBb: ownBb + paidBb - hisBb, potBb: potBb + paidBb };
}

/** What he bets or raises to. Where he names none, it is the size that he has played. */
function sizeOf({ action, size }: Deed, { input, row, action: played }: AskedDecision, hisBb: number): number | null {
  if (!size) return row.played !== '' && isSizedAggression(action) && played.type === action ? played.amountBB : null;
  if ('than' in size) return null;
  const { potBB, betAmountBB } = input.potOdds;
  return 'bb' in size ? size.bb : hisBb + size.potShare * (potBB + betAmountBB);
}

/** What an all-in adds, as far as somebody can call it. */
export function allInBb(hand: HandRecord, decision: AskedDecision): number {
  const { potOdds, stack_bb } = decision.input;
  const isUnraised = decision.street === 'preflop' && !potOdds.isFacingBet;
  const toMatchBb = isUnraised ? 1 - blindOf(hand, decision) : potOdds.betAmountBB;
  return Math.min(stackIn(hand, decision), stack_bb + toMatchBb);
}

/** What the player has in front of him before anybody raises. */
export function blindOf({ posts, info, header }: HandRecord, { street }: AskedDecision): number {
  const own = posts.filter(({ playerIndex, type }) => playerIndex === info.heroSeatIndex && /^(?:sb|bb)$/.test(type));
  return street === 'preflop' ? sum(own.map(({ amount }) => amount)) / header.bb : 0;
}

/** What the player himself has left. */
export const stackIn = ({ actionScript, header }: HandRecord, { actionIndex }: AskedDecision) =>
  (actionScript[actionIndex] as ScriptAction).action.chips / header.bb;
