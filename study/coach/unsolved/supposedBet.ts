import type { HandRecord } from '../../../handHistory/handRecord';
import { isSizedAggression } from '../../../poker/actionCodes';
import { inBb } from '../../commentRules';
import { type PotOdds, potOddsOf } from '../../price/potOdds';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { BEFORE } from '../decisionsAsked';
import { allInBb, ownBetAt } from '../ownBet';
import type { CoachQuestion, Condition, Deed } from '../question/coachQuestion';
import type { AskedSize } from '../question/sizes';

/** A decision as a question has it, and what the question supposes in words: "If SB raises to 9bb". */
type Supposed = { decision: AskedDecision; words: string | null };

/** The decision, with the bet that is supposed. Null where it is another one altogether. */
export function withSupposedBet(
  hand: HandRecord,
  decision: AskedDecision,
  { condition, isAboutOpponent }: CoachQuestion,
): Supposed | null {
  const { input, street } = decision;
  const { potOdds } = input;
  const asPlayed: Supposed = { decision, words: null };
  // "Do I bet the river after he bets the turn?" So he did.
  if (!condition || (condition.street && condition.street === BEFORE[street])) return asPlayed;
  const { by, action, size, after } = condition;
  if (by === 'player') {
    // "If I check, what does he bet?"
    const checked = { ...decision, input: { ...input, potOdds: potOddsOf(potBeforeBb(potOdds), null) } };
    if (action === 'check') return isAboutOpponent ? { decision: checked, words: null } : null;
    return isSizedAggression(action) && (isAboutOpponent || !potOdds.isFacingBet) ? asPlayed : null;
  }
  if (!isSizedAggression(action)) return action === 'call' && !after ? asPlayed : null;
  const isOverOwn = after !== null && isSizedAggression(after.action);
  // "If he raises?" Where nobody has bet, the player has to do so first.
  const own = isOverOwn ? after : action === 'raise' && !potOdds.isFacingBet ? OWN_BET : null;
  if (own) return raisedOver(hand, decision, condition, own);
  if (after && after.action !== 'check') return null;
  if (potOdds.isFacingBet && !size && action !== 'all-in') return asPlayed;
  return otherBet(hand, decision, condition);
}
const OWN_BET: Deed = { action: 'bet', size: null, raise: null, street: null, isInstead: false };

export const potBeforeBb = (potOdds: PotOdds) => (potOdds.isFacingBet ? potOdds.potBeforeBetBB : potOdds.potBB);

/** Most raises are to three times the bet. */
const USUAL_RAISE = 3;

/** "If I bet and he raises?" */
export function raisedOver(
  hand: HandRecord,
  decision: AskedDecision,
  { action, size }: Condition,
  own: Deed,
): Supposed | null {
  const { potOdds } = decision.input;
  const facedBb = potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : 0;
  const usual: AskedSize = facedBb > 0 ? { bb: USUAL_RAISE * facedBb } : { potShare: 1 / 2 };
  const bet = ownBetAt(decision, own, hand) ?? ownBetAt(decision, { ...own, size: usual }, hand);
  const leftBb = bet ? allInBb(hand, decision) - bet.paidBb : 0;
  if (!bet || leftBb <= 0) return null;
  const ownToBb = facedBb + bet.toCallBb;
  const raiseToBb =
    action === 'all-in' && !size
      ? Number.POSITIVE_INFINITY
      : sizeInBb(size ?? { bb: USUAL_RAISE * ownToBb }, bet.potBb + bet.toCallBb, ownToBb);
  return raiseToBb && raiseToBb > ownToBb
    ? facing(decision, { potBb: bet.potBb, toBb: raiseToBb, ownToBb, hisBb: facedBb, leftBb })
    : null;
}

/** "If he bets 3bb instead?" "And if he goes all-in?" */
function otherBet(hand: HandRecord, decision: AskedDecision, { action, size }: Condition): Supposed | null {
  const { potOdds, stack_bb } = decision.input;
  const potBb = potBeforeBb(potOdds);
  const leftBb = stack_bb + potOdds.betAmountBB;
  const [ownToBb, hisBb] = potOdds.isFacingBet && potOdds.isFacingRaise ? inFrontBefore(hand, decision) : [0, 0];
  const toBb =
    action === 'all-in' && !size
      ? Number.POSITIVE_INFINITY
      : sizeInBb(size ?? { potShare: 1 / 2 }, potBb + ownToBb - hisBb, ownToBb);
  return toBb && toBb > ownToBb ? facing(decision, { potBb, toBb, ownToBb, hisBb, leftBb }) : null;
}

/** What the player and the other one had in front of them before his last raise. */
function inFrontBefore({ actionScript, info, header }: HandRecord, { street, actionIndex }: AskedDecision) {
  const deeds = actionScript
    .slice(0, actionIndex)
    .flatMap(entry => (entry.isNewStreet || entry.street !== street ? [] : entry));
  const isOwn = (one: (typeof deeds)[number]) => one.playerIndex === info.heroSeatIndex;
  const own = deeds.findLast(isOwn);
  const his = deeds.filter(one => !isOwn(one) && one.action.type !== 'fold').at(-2);
  return [own, his].map(one => (one?.action.chipsInFront ?? 0) / header.bb) as [number, number];
}

type Bet = { potBb: number; toBb: number; ownToBb: number; hisBb: number; leftBb: number };

/** The decision where the other one has bet or raised so. `leftBb`: what the player could still call. */
function facing({ input, ...decision }: AskedDecision, { potBb, toBb, ownToBb, hisBb, leftBb }: Bet): Supposed {
  const toCallBb = Math.min(leftBb, toBb - ownToBb);
  const raiseToBb = ownToBb > 0 ? ownToBb + toCallBb : null;
  const addedBb = ownToBb + toCallBb - hisBb;
  const potOdds = potOddsOf(potBb + addedBb, { toCallBb, addedBb, raiseToBb });
  const to = inBb(raiseToBb ?? toCallBb);
  const deed =
    toCallBb === leftBb
      ? `goes all-in ${raiseToBb ? 'to' : 'for'} ${to}`
      : raiseToBb
        ? `raises to ${to}`
        : `bets ${to}`;
  return {
    decision: {
      ...decision,
      row: { ...decision.row, played: '' },
      input: { ...input, stack_bb: leftBb - toCallBb, potOdds },
    },
    words: `If ${opponentIn(input)} ${deed}`,
  };
}

/** Null for "more" and "less". */
const sizeInBb = (size: AskedSize, potBb: number, ownToBb: number): number | null =>
  'than' in size ? null : 'bb' in size ? size.bb : ownToBb + size.potShare * potBb;
