import { actionKindOf, isSizedAggression } from '../../../poker/actionCodes';
import { swapComboCards } from '../../../poker/startingHands';
import type { StreetNode } from '../../../solver/street';
import { ADVISED_FROM } from '../../bestPlay';
import { codeWords, infinitiveWords } from '../../playWords';
import type { DecisionSpot } from '../decisionSpot';
import { mixOf, mixOfCombo, mostPlayed, PRACTICALLY_NEVER, shareOfType } from '../mix';
import { codeFor, nameOf, placesAfterOwn } from '../otherLines';
import type { Deed } from '../question/coachQuestion';
import type { AskedSize } from '../question/sizes';
import type { NextStreetAsked } from './nextStreetAsked';

/** The action that ends a street, where it is chosen, and in words how the hand comes there: "after your bet of 3bb and BB's call". */
export type Closing = { node: StreetNode; code: string; line: string };

export const ALL_IN_CALLED = 'Then all the chips are in, so nobody has anything left to decide on the next street.';
const NO_SUCH_PLAY = "The solve has no such play here, so it can't tell what follows it.";

/** The action that ends the street: the player's own, or the call or check with which the other one answers it. */
export function closingOf(spot: DecisionSpot, asked: NextStreetAsked): Closing | string {
  const own = asked.own ?? usualDeed(spot, asked);
  if (own.action === 'all-in') return ALL_IN_CALLED;
  const [answered] = placesAfterOwn(spot, own);
  if (answered) {
    const { node, cause } = answered;
    const code = node.menu.includes('F') ? 'C' : 'X';
    return { node, code, line: `${cause!.replace(/^A/, 'a')} and ${spot.opponent}'s ${nameOf(code)}` };
  }
  const afterCheck = own.action === 'call' && !spot.node.menu.includes('F') ? checkCall(spot, own.size) : null;
  if (afterCheck) return afterCheck;
  const code = codeFor(spot.node, own.action, own.size);
  return code === 'C' || code === 'X' ? { node: spot.node, code, line: `after your ${nameOf(code)}` } : NO_SUCH_PLAY;
}

/** "If I check, he bets and I call?" Null where he doesn't bet. */
function checkCall({ node, nodeAfter, opponent }: DecisionSpot, size: AskedSize | null): Closing | null {
  const his = nodeAfter('X', node);
  const bets = (his && mixOf(his)?.filter(({ code }) => isSizedAggression(code))) ?? [];
  const named = size && his && codeFor(his, 'bet', size);
  const [mostly] = bets.toSorted((a, b) => b.share - a.share);
  const bet = bets.find(({ code }) => code === named) ?? mostly;
  const faced = his && bet && bet.type !== 'all-in' && nodeAfter(bet.code, his);
  return faced
    ? { node: faced, code: 'C', line: `after your check, ${opponent}'s ${nameOf(bet.code)} and your call` }
    : null;
}

/** What he has done, or else what the solver does most with his hand. Who asks about a later street doesn't fold. */
function usualDeed({ node, combo, decision }: DecisionSpot, { faced }: NextStreetAsked): Deed {
  const deed = { raise: null, size: null, street: null, isInstead: false };
  const { row, action } = decision;
  const isFacing = node.menu.includes('F');
  if (row.played !== '' && action.type !== 'fold') return { ...deed, action: action.type as Deed['action'] };
  const mix = mixOfCombo(node, combo) ?? [];
  // Who bets again was called. And who thinks of the next street before he answers a bet mostly means to call.
  const isCall = isFacing && (faced !== null || (shareOfType(mix, 'call') ?? 0) >= ADVISED_FROM);
  const { type } = mostPlayed(mix) ?? { type: 'check' };
  // Nor does he go all-in, since nothing would be left to plan.
  if (isCall || (isFacing && (type === 'fold' || type === 'all-in'))) return { ...deed, action: 'call' };
  return { ...deed, action: type === 'all-in' ? 'bet' : type };
}

/** Who plans on a play that the solver doesn't make hears of that first of all. */
export function cautionWords(spot: DecisionSpot, { node, code }: Closing): string | null {
  const isOwn = node.node_index === spot.node.node_index;
  const own = isOwn ? code : node.history[spot.node.history.length]!;
  const mix = mixOfCombo(spot.node, spot.combo);
  const best = mix && mostPlayed(mix);
  if (best && shareOfType(mix, actionKindOf(own))! < ADVISED_FROM)
    return `On the ${spot.decision.street} itself the solver would ${infinitiveWords(codeWords(best.code))} with ${swapComboCards(spot.combo)}.`;
  const ownShare = isOwn ? 1 : spot.node.aggregate[spot.node.menu.indexOf(own)]!;
  const share = Math.min(spot.lineShare, ownShare * node.aggregate[node.menu.indexOf(code)]!);
  return share < PRACTICALLY_NEVER ? 'In the solve this line is practically never played, so take it as rough.' : null;
}
