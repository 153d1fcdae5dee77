import { type ActionKind, actionKindOf, actionSizeOf, inThirdPerson } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { BIG_BLIND_CHIPS, type StreetNode } from '../../solver/street';
import { isAnswerOfPrice } from '../facedPrice';
import { findCombo } from '../nodePolicy';
import { codeWords } from '../playWords';
import type { AskedSize, Condition } from './conditions';
import type { DecisionSpot } from './decisionSpot';
import { codesOf } from './mix';

/** A decision of the opponent, and how the hand comes there in words: "After your bet of 3bb". Null for where it came by itself. */
export type OpponentPlace = { node: StreetNode; cause: string | null };

/** The opponent's decisions around a spot, those that the hand really had first. */
function opponentPlaces({ before, decision, node, nodeAfter }: DecisionSpot): OpponentPlace[] {
  const played = decision.row.playedActionId;
  const codes = [...new Set([...(played ? [played] : []), ...node.menu])];
  const after = codes.flatMap(code => {
    const next = nodeAfter(code);
    return next ? { node: next, cause: `After your ${nameOf(code)}` } : [];
  });
  return [...(before ? [{ node: before.node, cause: null }] : []), ...after];
}

/** Where he chooses what is asked: what he did before this decision, or else what he may do after it. */
export function opponentPlaceFor(
  spot: DecisionSpot,
  actions: readonly ActionKind[],
  condition: Condition | null,
): OpponentPlace | null {
  if (condition?.by === 'player') {
    const code = codeFor(spot.node, condition.action, condition.size);
    const node = code && spot.nodeAfter(code);
    return node ? { node, cause: `After your ${nameOf(code)}` } : null;
  }
  const places = opponentPlaces(spot);
  const offers = ({ node }: OpponentPlace) => actions.some(type => codeFor(node, type, null) !== null);
  const hasDoneSo = spot.before && actions.includes(actionKindOf(spot.before.code));
  if (hasDoneSo) return places[0]!;
  const coming = places.filter(({ cause }) => cause !== null);
  return coming.find(offers) ?? places.find(offers) ?? (actions.length === 0 ? (coming[0] ?? null) : null);
}

/** The player's decision after something that the opponent might have done, and that in words. */
export function spotIf(spot: DecisionSpot, { action, size }: Condition): { spot: DecisionSpot; words: string } | null {
  for (const { node, cause } of opponentPlaces(spot)) {
    const played = cause === null ? spot.before!.code : undefined;
    const code = codeFor(node, action, size, played);
    const next = code && spot.nodeAfter(code, node);
    if (!next) continue;
    const isOther = size && !('than' in size) && Math.abs(Math.log(sizeOf(code, node) / wantedBb(size, node))) > 0.1;
    const deed = `${cause ? `${cause}, when` : 'If'} ${spot.opponent} ${thirdPerson(code)}`;
    const words = `${deed}${isOther ? ', the nearest that the solve has' : ''}`;
    return { spot: isOther ? askedOfPrice(spot.at(next), code, wantedBb(size, node)) : spot.at(next), words };
  }
  return null;
}

/** Without an answer where the bet that is asked about would turn the solve's around. */
function askedOfPrice(spot: DecisionSpot, code: string, totalBb: number): DecisionSpot {
  const solved = findCombo(spot.node, spot.combo);
  const faced = { code, isNearest: true, chips: totalBb * BIG_BLIND_CHIPS };
  if (!solved || !isAnswerOfPrice(faced, spot.node, solved)) return spot;
  return { ...spot, decision: { ...spot.decision, noGrade: 'price' } };
}

/** Where nobody can choose one. */
export const NO_ALL_IN = 'The solve has no all-in here, since it would be more than twice the pot.';

/** The action of a menu that is meant. An all-in is a bet and a raise too. Null where nobody can do so. */
export function codeFor(
  { menu, pot }: StreetNode,
  action: ActionKind,
  size: AskedSize | null,
  played?: string,
): string | null {
  // Who bets against a bet raises.
  const codes = codesOf(menu, action === 'bet' && menu.includes('F') ? 'raise' : action);
  if (codes.length < 2 || action === 'all-in') return codes.at(-1) ?? null;
  if (!size) return codes.find(code => code === played) ?? codes[0]!;
  if ('than' in size) {
    const from = actionSizeOf(played ?? codes[0]!);
    const others = codes.filter(code =>
      size.than === 'larger' ? actionSizeOf(code) > from : actionSizeOf(code) < from,
    );
    return (size.than === 'larger' ? others[0] : others.at(-1)) ?? null;
  }
  const distance = (code: string) => Math.abs(Math.log(sizeOf(code, { pot }) / wantedBb(size, { pot })));
  return codes.toSorted((a, b) => distance(a) - distance(b))[0]!;
}

const sizeOf = (code: string, { pot }: Pick<StreetNode, 'pot'>) => chipsToBb(Math.min(actionSizeOf(code), pot * 100));
const wantedBb = (size: Exclude<AskedSize, { than: string }>, { pot }: Pick<StreetNode, 'pot'>) =>
  'bb' in size ? size.bb : size.potShare * chipsToBb(pot);

/** "bet of 3bb" */
const nameOf = (code: string) =>
  codeWords(code)
    .replace(/^bet /, 'bet of ')
    .replace(/^raise /, 'raise to ');

/** "bets 3bb", "raises to 9bb" */
export const thirdPerson = (code: string) => inThirdPerson(codeWords(code)).replace(/^raises /, 'raises to ');
