import { roundTo } from '../../../figures/rounding';
import type { LineSize } from '../line';
import { COST } from './costs';
import { act, type HandState, isFacingBet, onTable, toBb, toChips } from './handState';
import type { DeedToPlay, LineEvent, LineToPlay } from './lineToPlay';
import { oddity, stackOddity, toldSizeBb, usualSize } from './sizes';

/** The next player does what the line says, as far as he can. */
export function playDeed(state: HandState, deed: DeedToPlay): HandState {
  const { action, player } = deed;
  const place = state.betting.toAct[0]!;
  if (action === 'fold') return act(state, isFacingBet(state, place) ? 'fold' : 'call', player);
  if (action === 'check' || action === 'call') return call(state, deed);
  return action === 'all-in' ? goAllIn(state, deed) : raise(state, deed);
}

/** Who calls has enough for it, unless his stack is told. */
function call(state: HandState, { player, size }: DeedToPlay): HandState {
  const { betting, setting } = state;
  const place = betting.toAct[0]!;
  const { inFront, chips, dead } = betting.players[place]!;
  // Where all have 12bb, only his ante may be missing.
  const isShort = betting.bet > inFront + chips + dead;
  const done = isShort ? deeper(act(state, 'call', player), state, betting.bet) : act(state, 'call', player);
  if (!size || isShort) return done;
  // Some tell what they add.
  const toldBb = toldSizeBb(size, setting.line.bigBlind, onTable(state, place));
  const isBet = [betting.bet, betting.bet - inFront].some(amount => isNear(toldBb, toBb(amount)));
  return isBet ? done : withToll(done, COST.otherSize);
}

const isNear = (toldBb: number, bb: number) => Math.abs(toldBb - bb) <= Math.max(0.15 * bb, 0.5);
const withToll = (state: HandState, toll: number): HandState => ({ ...state, toll: state.toll + Math.round(toll) });

/** Notes how deep the player would have to be to have that much in front of him. */
function deeper(done: HandState, state: HandState, total: number): HandState {
  const place = state.betting.toAct[0]!;
  if (!isStackOpen(state, place)) return done;
  const { staked, dead, inFront } = state.betting.players[place]!;
  return { ...done, neededBb: Math.max(state.neededBb, toBb(staked + dead - inFront + total)) };
}

export const isStackOpen = ({ setting, hero }: HandState, place: number) =>
  setting.line.stackBbOf(place, setting.table.players, hero) === null;

export function raise(state: HandState, { player, size }: DeedToPlay): HandState {
  const { setting, betting } = state;
  const { line, events } = setting;
  const place = betting.toAct[0]!;
  const now = onTable(state, place);
  const later = events.slice(state.at + 1);
  const told = size ?? sizeOfCall(later);
  const usual = told ? undefined : usualSize(now);
  const fixedBb = usual && Number(line.fixes.get(usual.field));
  const { inFront, chips } = betting.players[place]!;
  const allBb = toBb(inFront + chips);
  const bb = told ? toldSizeBb(told, line.bigBlind, now) : fixedBb || roomyBb(usual!.bb, now.betBb, allBb, later, line);
  // "Raises 10 more"
  const isMore = bb <= now.betBb;
  const totalBb = isMore ? now.betBb + bb : bb;
  const total = toChips(totalBb);
  const done = act(state, total, player, usual && { ...usual, bb: totalBb });
  const isOver = total > inFront + chips;
  if (done.raises === state.raises) return withToll(done, COST.raiseIsCall);
  const isOdd = isMore || (isOver && !isNear(totalBb, allBb) && !isStackOpen(state, place));
  const there = withToll(
    done,
    (isOdd ? COST.oddSize : 0) + (told && !isPlain(told) ? oddity(now, totalBb) * COST.doubledSize : 0),
  );
  return isOver ? deeper(there, state, total) : there;
}

/** A share of the pot and a multiple can't be taken for another unit, nor can "17bb". */
const isPlain = (size: LineSize) => size.unit === 'pot' || size.unit === 'times' || size.isPlain;

/** "He raises, I call 12": the call tells the size. */
function sizeOfCall(later: readonly LineEvent[]): DeedToPlay['size'] {
  for (const event of later) {
    if (event.type !== 'deed' || !['call', 'fold'].includes(event.deed.action)) return null;
    const { size } = event.deed;
    if (size?.unit === 'bb' || size?.unit === 'money') return size;
  }
  return null;
}

/** A size that nobody told leaves room for the next raise, and isn't all that he has: that would have been said. */
function roomyBb(
  usualBb: number,
  betBb: number,
  allBb: number,
  later: readonly LineEvent[],
  { bigBlind }: LineToPlay,
): number {
  const next = later.find(event => event.type !== 'deed' || RAISES.includes(event.deed.action));
  const size = next?.type === 'deed' ? next.deed.size : null;
  const nextBb = size?.unit === 'bb' ? size.amount : size?.unit === 'money' ? size.amount / bigBlind : allBb;
  const mostBb = Math.min(allBb, nextBb > betBb ? nextBb : allBb);
  return mostBb > usualBb || mostBb <= betBb ? usualBb : roundTo((betBb + mostBb) / 2, 2);
}

const RAISES: DeedToPlay['action'][] = ['bet', 'raise', 'all-in'];

/** All that he has. Where nobody told his stack, a told amount says how much that is. */
function goAllIn(state: HandState, { player, size }: DeedToPlay): HandState {
  const { setting, betting } = state;
  const place = betting.toAct[0]!;
  const { inFront, chips } = betting.players[place]!;
  const all = inFront + chips;
  const now = onTable(state, place);
  const toldBb = size && toldSizeBb(size, setting.line.bigBlind, now);
  if (toldBb && isStackOpen(state, place)) {
    const total = toChips(toldBb);
    return withToll(act(withChips(state, total - inFront), total, player), stackOddity(toldBb) * COST.doubledSize);
  }
  const done = act(state, all, player);
  // Some tell what they add.
  return !toldBb || isNear(toldBb, toBb(all)) || isNear(toldBb, toBb(chips)) ? done : withToll(done, COST.otherSize);
}

/** He has so much left. */
function withChips(state: HandState, chips: number): HandState {
  const { betting } = state;
  const place = betting.toAct[0]!;
  const players = betting.players.with(place, { ...betting.players[place]!, chips: Math.max(1, chips) });
  return { ...state, betting: { ...betting, players } };
}

/** Who goes all-in and is raised had less than the others: as much as a usual raise. */
export function shortened(state: HandState): HandState {
  const place = state.betting.toAct[0]!;
  const { chips, inFront } = state.betting.players[place]!;
  return withChips(state, Math.min(chips, toChips(usualSize(onTable(state, place)).bb) - inFront));
}
