import { sumOf } from '../../figures/sums';
import { type ActionKind, actionKindOf, actionSizeOf, inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { BIG_BLIND_CHIPS, type StreetNode } from '../../solver/street';
import { inBb } from '../commentRules';
import { findCombo } from '../nodePolicy';
import type { NoGrade } from '../noGrade';
import { codeWords } from '../playWords';
import { isAnswerOfPrice } from '../price/facedPrice';
import { type PotOdds, potOddsOf } from '../price/potOdds';
import { isRareLine } from '../rareLine';
import type { DecisionSpot } from './decisionSpot';
import { codesOf, mixOfCombo, mostPlayed, PRACTICALLY_NEVER } from './mix';
import type { Condition, Deed } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** A decision of the opponent, and how the hand comes there in words: "After your bet of 3bb". Null for where it came by itself. */
export type OpponentPlace = { node: StreetNode; cause: string | null };

/** Where the opponent answers the player's own play, the sizes of which are all meant unless one is named. */
function placesAfter(
  { node, nodeAfter }: DecisionSpot,
  codes: readonly (string | null)[],
  size: AskedSize | null = null,
): OpponentPlace[] {
  return codes.flatMap(code => {
    const next = code && nodeAfter(code, node);
    const isOther = code && isOtherSize(node, code, size);
    // His 20bb are no 21.8bb to him, though the solve has only these.
    const isSame = code && !isOther && size && 'bb' in size && actionKindOf(code) !== 'all-in';
    const own = isSame
      ? `${actionKindOf(code) === 'raise' ? 'raise to' : 'bet of'} ${inBb(size.bb)}`
      : code && nameOf(code);
    return next ? { node: next, cause: `After your ${own}${isOther ? ', the nearest that the solve has' : ''}` } : [];
  });
}

/** Where he answers what the question has the player do. */
export function placesAfterOwn(spot: DecisionSpot, { action, size }: Deed): OpponentPlace[] {
  if (size) return placesAfter(spot, [codeFor(spot.node, action, size)], size);
  const codes = codesMeant(spot.node.menu, action);
  // What was really played first, or else what he is told to play
  const played = playedCode(spot);
  const own = played && codes.includes(played) ? played : likelyBet(spot);
  return placesAfter(spot, [...codes.filter(code => code === own), ...codes.filter(code => code !== own)]);
}

const SOMETIMES = 0.1;

/** Far more than any bet that the solve has. */
const ALL_IN: AskedSize = { bb: 10_000 };

/** An all-in has no size to choose. */
const isChosen = (code: string) => actionKindOf(code) !== 'all-in';

/** Whether a size is asked for that the solve doesn't have, so that its nearest stands for it. */
export function isOtherSize(node: StreetNode, code: string, size: AskedSize | null): boolean {
  if (!size || !isSizedAggression(code)) return false;
  if ('than' in size) return codesMeant(node.menu, actionKindOf(code)).filter(isChosen).length === 1;
  return Math.abs(Math.log(sizeOf(code, node) / wantedBb(size, node))) > 0.1;
}

/** What the player did here, as the solve has it. Null before he has chosen. */
function playedCode({ node, decision: { row, action } }: DecisionSpot): string | null {
  const isBet = row.played !== '' && isSizedAggression(action.type) && action.amountBB;
  return row.playedActionId ?? (isBet ? codeFor(node, 'bet', { bb: action.amountBB! }) : null);
}

/** All that he may answer, the player's own bet first. */
function placesAfterAny(spot: DecisionSpot): OpponentPlace[] {
  const { action, row } = spot.decision;
  const size = row.played && isSizedAggression(action.type) && action.amountBB ? { bb: action.amountBB } : null;
  const own = playedCode(spot) ?? likelyBet(spot);
  // Who has checked and asks about a bet has that one in mind which he was told of.
  const advised = likelyBet(spot);
  const others = spot.node.menu
    .filter(code => code !== own)
    .toSorted((a, b) => Number(b === advised) - Number(a === advised));
  return [...(own ? placesAfter(spot, [own], size) : []), ...placesAfter(spot, others)];
}

/** "Does he fold if I bet?" Before the player has chosen a size, it is the one that he is told to take. */
function advisedBet({ node, combo }: DecisionSpot): string | undefined {
  const bets = mixOfCombo(node, combo)?.filter(({ code }) => isSizedAggression(code)) ?? [];
  const best = bets.length > 0 ? mostPlayed(bets) : undefined;
  return best && best.share >= PRACTICALLY_NEVER ? best.code : undefined;
}

/** "Would KT even call?" after a check. The bet with which that is compared is meant, and no all-in that the solver hardly ever makes. */
function likelyBet(spot: DecisionSpot): string | undefined {
  const bets = mixOfCombo(spot.node, spot.combo)?.filter(({ code }) => isSizedAggression(code)) ?? [];
  if (sumOf(bets, ({ share }) => share) >= SOMETIMES) return advisedBet(spot);
  return bets.filter(({ code }) => isChosen(code)).toSorted((a, b) => (b.evBb ?? 0) - (a.evBb ?? 0))[0]?.code;
}

/** Where he chooses what is asked: what he did before this decision, or else what he may do after it. */
export function opponentPlaceFor(
  spot: DecisionSpot,
  actions: readonly ActionKind[],
  condition: Condition | null,
): OpponentPlace | null {
  if (condition?.by === 'player') {
    const { size } = condition;
    // "If I raise" where nobody has bet is a bet.
    const isBet = condition.action === 'raise' && !spot.node.menu.includes('F');
    const action = isBet ? 'bet' : condition.action;
    // "What worse hands call my bet?" beside the raise that answered it
    const isAnswered =
      action === 'bet' && !size && spot.before?.node.menu.includes('F') && spot.node.menu.includes('F');
    if (isAnswered) return { node: spot.before!.node, cause: null };
    const { playedActionId = '' } = spot.decision.row;
    // "Would he have called a bet?" where he checked, and "What would he fold to that?" beside another one that was advised
    const isOther = condition.isInstead && !size;
    const own =
      isSizedAggression(playedActionId) && !isOther ? playedActionId : size ? advisedBet(spot) : likelyBet(spot);
    // "That huge bet" is the largest, where none is larger.
    const code = codeFor(spot.node, action, size, own) ?? codeFor(spot.node, action, size);
    // "If I shove?" where that would be more than the solve has: its largest bet says at least as much.
    const largest = spot.node.menu.findLast(isSizedAggression);
    if (!code && action === 'all-in' && largest) return placesAfter(spot, [largest], ALL_IN)[0] ?? null;
    const { action: played, row } = spot.decision;
    const isPlayed = !size && code === row.playedActionId && played.amountBB;
    return placesAfter(spot, [code], isPlayed ? { bb: played.amountBB! } : size)[0] ?? null;
  }
  const places: OpponentPlace[] = [
    ...(spot.before ? [{ node: spot.before.node, cause: null }] : []),
    ...placesAfterAny(spot),
  ];
  const offers = ({ node }: OpponentPlace) => actions.some(type => codeFor(node, type, null) !== null);
  const hasDoneSo = spot.before && actions.includes(actionKindOf(spot.before.code));
  if (hasDoneSo) return places[0]!;
  const coming = places.filter(({ cause }) => cause !== null);
  if (actions.length > 0) return coming.find(offers) ?? places.find(offers) ?? null;
  // "What else does he do here?" Who has bet is asked about that.
  return (spot.node.menu.includes('F') ? places[0] : coming[0]) ?? places[0] ?? null;
}

/**
 * The player's decision after something that the opponent might have done, and that in words; or why the solve has none. What could
 * stand in place of his last play stands there, and else he answers the player. `isOfPrice`: the price of his bet can be the answer.
 */
export function spotIf(
  spot: DecisionSpot,
  condition: Condition,
  isOfPrice: boolean,
): { spot: DecisionSpot; words: string } | string {
  const { action, size, after } = condition;
  const { before, opponent } = spot;
  // "If I check and he bets 10?" beside the bet that came after his check is about another size of it.
  const isPlayed = after?.action === 'check' && spot.node.menu.includes('F') && spot.node.history.at(-2) === 'X';
  if (isPlayed) return spotIf(spot, { ...condition, after: null }, isOfPrice);
  // "If I call and he checks, do I bluff the river?" Beside his river bet that call was made on the turn.
  const isOfTurn = after?.action === 'call' && spot.node.board.length === 5 && before !== null;
  if (isOfTurn) return spotIf(spot, { ...condition, after: null, isInstead: true }, isOfPrice);
  const offering = nearestFirst(
    placesFor(spot, condition, isOfPrice).filter(({ node }) => codesMeant(node.menu, action).length > 0),
    condition,
  );
  if (offering.length === 0 && action === 'all-in') return `${NO_ALL_IN} So it has no answer to one.`;
  for (const { node, cause } of offering) {
    const played = cause === null ? before!.code : undefined;
    // What the solver practically never bets may have no answer in the solve.
    const answered = { ...node, menu: node.menu.filter(one => !isSizedAggression(one) || spot.nodeAfter(one, node)) };
    const code = codeFor(answered, action, size, played);
    const next = code && spot.nodeAfter(code, node);
    // "And if he bets less?" is no other bet where he has only one.
    if (!next || (size && 'than' in size && code === played)) continue;
    const isOther = size && !('than' in size) && isOtherSize(node, code, size);
    if (isOther && condition.isTold) return NOT_PLAYED;
    const deedOf = (played: string) => `${cause ? `${cause}, when` : 'If'} ${opponent} ${thirdPerson(played)}`;
    const at = cause === null ? asExpected(spot.at(next), spot) : spot.at(next);
    if (!isOther) return { spot: at, words: deedOf(code) };
    // His other bet meets the one that the player has really made.
    const facedBet = cause === null ? spot.decision.input.potOdds : at.decision.input.potOdds;
    const askedBb = raisedTo(wantedBb(size, node), facedBet);
    const priced = isOfPrice ? askedOfPrice(at, code, askedBb, facedBet) : null;
    const chips = Math.round(askedBb * BIG_BLIND_CHIPS);
    return priced
      ? { spot: priced, words: deedOf(`${node.menu.includes('F') ? 'R' : 'B'} ${chips}`) }
      : { spot: at, words: `${deedOf(code)}, the nearest that the solve has` };
  }
  // "What if he checks the turn, do I bet?" His check ends it.
  if (action === 'check' && !after && spot.node.board.length < 5)
    return `If ${opponent} checks, the next card comes, and you decide anew on the next street.`;
  return size && 'than' in size && offering.length > 0
    ? `The solve has no ${size.than === 'larger' ? 'larger' : 'smaller'} ${action} of ${opponent}'s there, so I can't answer that.`
    : "After that you have nothing to decide on this street, so the solve can't tell.";
}

const LITTLE_KNOWN: readonly (NoGrade | undefined)[] = ['rare', 'line', 'question'];
/** Whether the solver knows too little of a bet for its figures to be told. */
export const isOfLittleKnown = (noGrade: NoGrade | undefined) => LITTLE_KNOWN.includes(noGrade);

/** Who hardly ever raises so with one size doesn't with another, and the solver knows as little of either. */
const asExpected = (at: DecisionSpot, { decision: { noGrade }, before }: DecisionSpot): DecisionSpot =>
  isOfLittleKnown(noGrade) && before && actionKindOf(before.code) === actionKindOf(at.before?.code ?? '')
    ? { ...at, decision: { ...at.decision, noGrade } }
    : at;

/** "What if he makes it 8bb?" He does so over a small bet rather than over a large one. */
function nearestFirst(places: OpponentPlace[], { action, size, after }: Condition): OpponentPlace[] {
  if (!size || 'than' in size || after) return places;
  const distance = ({ node }: OpponentPlace) =>
    Math.abs(Math.log(sizeOf(codeFor(node, action, size)!, node) / wantedBb(size, node)));
  return places.toSorted((a, b) => distance(a) - distance(b));
}

/**
 * Where he may do what is supposed: in place of his last play, or else behind the player's. That one is the play that was made, as long
 * as the solve or the price of an all-in can answer it.
 */
export function placesFor(spot: DecisionSpot, condition: Condition, isOfPrice: boolean): OpponentPlace[] {
  const { before, node } = spot;
  const { action, after } = condition;
  if (!after && before && isInPlaceOf(spot, before, condition)) return [{ node: before.node, cause: null }];
  // Who is bet into has checked.
  if (!after && action === 'bet' && node.menu.includes('X')) return placesAfter(spot, ['X']);
  const places = after ? placesAfterOwn(spot, after) : placesAfterAny(spot);
  const own = playedCode(spot);
  const played = places.find(one => one.node.history.at(-1) === own);
  const isKnown = played && ((action === 'all-in' && isOfPrice) || codesMeant(played.node.menu, action).length > 0);
  return isKnown ? [played] : places;
}

/** Who has checked goes all-in only against a bet, unless he "had shoved instead", or the player has checked or gone all-in himself. */
const isInPlaceOf = (
  { decision }: DecisionSpot,
  { node, code }: NonNullable<DecisionSpot['before']>,
  { action, isInstead }: Condition,
) =>
  action === 'all-in'
    ? isInstead || code !== 'X' || decision.row.playedActionId === 'X' || decision.action.allin
    : codesMeant(node.menu, action).length > 0;

/** "Does he bluff when he bets?" supposes what he has done, or what he may still do in some size. */
export const isWhatHeDoes = ({ before, node }: DecisionSpot, { action, size }: Condition) =>
  before && node.menu.includes('F')
    ? codeFor(before.node, action, size, before.code) === before.code
    : size === null && action !== 'all-in';

/** A bet that is so many times as large, or as small, has another price and meets another range. */
const FAR_OFF = { bet: 1.3, raise: 1.9 };

/** The decision at its own price, where the bet that is asked about would turn the solve's answer around. Null for any other. */
function askedOfPrice(spot: DecisionSpot, code: string, totalBb: number, potOdds: PotOdds): DecisionSpot | null {
  const solved = findCombo(spot.node, spot.combo);
  const faced = { code, isNearest: true, chips: totalBb * BIG_BLIND_CHIPS };
  const times = faced.chips / actionSizeOf(code);
  const isRare = isRareLine(spot.node) || isOfLittleKnown(spot.decision.noGrade);
  const isFar =
    Math.abs(Math.log(times)) > Math.log(potOdds.isFacingBet && potOdds.isFacingRaise ? FAR_OFF.raise : FAR_OFF.bet);
  const isElse =
    isFar || isTurned(spot, faced.chips - actionSizeOf(code)) || (solved && isAnswerOfPrice(faced, spot.node, solved));
  if (!potOdds.isFacingBet || !(isRare || (solved && isElse))) return null;
  const { potBB, betAmountBB, potBeforeBetBB, raiseToBB } = potOdds;
  const moreBb = totalBb - (raiseToBB ?? betAmountBB);
  if (betAmountBB + moreBb <= 0) return null;
  const asked = potOddsOf(potBB + moreBb, {
    toCallBb: betAmountBB + moreBb,
    addedBb: potBB - potBeforeBetBB + moreBb,
    raiseToBb: raiseToBB === undefined ? null : totalBb,
  });
  return {
    ...spot,
    decision: {
      ...spot.decision,
      noGrade: isRare ? 'rare' : 'price',
      input: { ...spot.decision.input, potOdds: asked },
    },
  };
}

/** Nobody can raise by less than the bet that he answers: "And if he makes it 25?" over a bet of 14bb is a raise to 28bb. */
function raisedTo(askedBb: number, potOdds: PotOdds): number {
  if (!potOdds.isFacingBet || potOdds.raiseToBB === undefined) return askedBb;
  const ownBb = potOdds.raiseToBB - potOdds.betAmountBB;
  return askedBb > ownBb ? Math.max(askedBb, 2 * ownBb) : askedBb;
}

/** "And if he bets only 10?" beside the 18 that the solver folds to: what a call wins there, with so much less to pay. */
function isTurned({ node, combo, block }: DecisionSpot, moreChips: number): boolean {
  const calls = mixOfCombo(node, combo)?.find(({ type }) => type === 'call');
  const equityPct = block().handFeatures?.equityVsRange;
  if (calls?.evBb == null || equityPct == null) return false;
  return calls.evBb * (calls.evBb + chipsToBb(moreChips) * (equityPct / 50 - 1)) < 0;
}

export const NOT_PLAYED = "That isn't how this hand went, so I can't answer that.";

/** Where nobody can choose one. */
export const NO_ALL_IN = 'The solve has no all-in here, since it would be more than twice the pot.';

/** The action of a menu that is meant. An all-in is a bet and a raise too. Null where nobody can do so. */
export function codeFor(
  { menu, pot }: StreetNode,
  action: ActionKind,
  size: AskedSize | null,
  played?: string,
): string | null {
  const codes = codesMeant(menu, action);
  if (codes.length < 2 || action === 'all-in') return codes.at(-1) ?? null;
  if (!size) return codes.find(code => code === played) ?? codes[0]!;
  if ('than' in size) {
    // "A small bet" is the smallest, where there is none to measure it by.
    // An all-in is called so.
    if (size.isMost || !played || !codes.includes(played))
      return (size.than === 'larger' ? codes.findLast(isChosen) : codes[0]) ?? codes.at(-1)!;
    const from = actionSizeOf(played);
    const others = codes.filter(code =>
      size.than === 'larger' ? actionSizeOf(code) > from : actionSizeOf(code) < from,
    );
    return (size.than === 'larger' ? others[0] : others.at(-1)) ?? null;
  }
  const distance = (code: string) => Math.abs(Math.log(sizeOf(code, { pot }) / wantedBb(size, { pot })));
  return codes.toSorted((a, b) => distance(a) - distance(b))[0]!;
}

/** Who bets against a bet raises. */
export const codesMeant = (menu: readonly string[], action: ActionKind) =>
  codesOf(menu, action === 'bet' && menu.includes('F') ? 'raise' : action);

const sizeOf = (code: string, { pot }: Pick<StreetNode, 'pot'>) => chipsToBb(Math.min(actionSizeOf(code), pot * 100));
const wantedBb = (size: Exclude<AskedSize, { than: string }>, { pot }: Pick<StreetNode, 'pot'>) =>
  'bb' in size ? size.bb : size.potShare * chipsToBb(pot);

/** "bet of 3bb" */
export const nameOf = (code: string) =>
  codeWords(code)
    .replace(/^bet /, 'bet of ')
    .replace(/^raise /, 'raise to ');

/** "bets 3bb", "raises to 9bb" */
export const thirdPerson = (code: string) => inThirdPerson(codeWords(code)).replace(/^raises /, 'raises to ');
