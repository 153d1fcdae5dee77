import { roundTo } from '../../../figures/rounding';
import type { BettingStreet } from '../../handRecord';
import { COST } from './costs';
import {
  act,
  comeTo,
  dealStreet,
  type HandState,
  isFacingBet,
  isLive,
  type Misfit,
  onTable,
  passUntil,
  seatHero,
  silenceCost,
  toBb,
  toChips,
} from './handState';
import type { DeedEvent, DeedToPlay, LineEvent, LineToPlay } from './lineToPlay';
import { placesOf } from './seatPlaces';
import { toldSizeBb, usualSize } from './sizes';
import { type Candidate, callHim, whoMayBe } from './whoMayBe';

/** One way to go on, and what it costs more than the hand so far. It may open into several, and null is a dead end. */
export type Way = { cost: number; go: () => HandState | readonly Way[] | null };

/** All ways to read the next event of the line. */
export function waysToPlay(state: HandState): Way[] {
  const event = state.setting.events[state.at]!;
  if (event.type === 'street') return waysToStreet(state, event.street);
  if (event.type === 'end') return waysToEnd(state);
  const plain = waysOfDeed(state, event, whoMayBe(state, event.deed.player, event.deed.action));
  return [...plain, { cost: LEAST_BEND, go: () => bentWays(state, event) }];
}

/** The readings that bend a deed cost more than this, and are seldom looked at. */
const LEAST_BEND = COST.isRepeated;

const passed = (state: HandState): HandState => ({ ...state, at: state.at + 1, hasImplied: false });

function waysOfDeed(state: HandState, event: DeedEvent, candidates: readonly Candidate[]): Way[] {
  const { toAct } = state.betting;
  return candidates.flatMap(({ place, cost }) => {
    if (!toAct.includes(place)) return [];
    const before = cost + silenceCost(state, place);
    const { bend, misfit } = bendOf(state, place, event.deed);
    const way = (more: number, arrive: (there: HandState) => HandState): Way => ({
      cost: before + bend + more,
      go: () => {
        const there = comeTo(state, place);
        const done = there && doDeed(arrive(callHim(there, event.deed.player, place)), event);
        return done && passed(misfit ? withMisfit(done, event, misfit) : done);
      },
    });
    const plain = way(0, there => there);
    const mayBeShort = event.deed.action === 'all-in' && !event.deed.size && isStackOpen(state, place);
    return mayBeShort ? [plain, way(COST.isShort, shortened)] : plain;
  });
}

/** Who goes all-in and is raised had less than the others: as much as a usual raise. */
function shortened(state: HandState): HandState {
  const place = state.betting.toAct[0]!;
  const { chips, inFront } = state.betting.players[place]!;
  return withChips(state, Math.min(chips, toChips(usualSize(onTable(state, place)).bb) - inFront));
}

const withMisfit = (state: HandState, { street, place }: DeedEvent, why: Misfit['why']): HandState => ({
  ...state,
  misfits: [...state.misfits, { street, deed: place, why }],
});

/** What it costs to let him do it now. */
function bendOf(state: HandState, place: number, { action }: DeedToPlay): { bend: number; misfit?: Misfit['why'] } {
  const { street, raises, betting } = state;
  const isPreflop = street === 'preflop';
  const isFacing = isFacingBet(state, place);
  if (action === 'check' && isFacing) {
    return isPreflop && raises === 0 ? { bend: COST.silentOption } : { bend: COST.checkIsCall, misfit: 'facesBet' };
  }
  if (action === 'call' && !isFacing && !isPreflop) return { bend: COST.callIsCheck, misfit: 'noBet' };
  if (action === 'fold' && !isFacing) return { bend: COST.foldIsCheck, misfit: 'noBet' };
  if (action === 'bet' && (isPreflop ? raises > 0 : betting.bet > 0)) return { bend: COST.betIsRaise };
  if (action === 'raise' && betting.bet === 0) return { bend: COST.raiseIsBet };
  return { bend: 0 };
}

function doDeed(state: HandState, { deed }: DeedEvent): HandState {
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
  const { inFront, chips } = betting.players[place]!;
  const isShort = betting.bet > inFront + chips;
  const done = isShort ? deeper(act(state, 'call', player), state, betting.bet) : act(state, 'call', player);
  if (!size || isShort) return done;
  // Some tell what they add.
  const toldBb = toldSizeBb(size, setting.line.bigBlind, onTable(state, place));
  const isBet = [betting.bet, betting.bet - inFront].some(amount => isNear(toldBb, toBb(amount)));
  return isBet ? done : withToll(done, COST.otherSize);
}

const isNear = (toldBb: number, bb: number) => Math.abs(toldBb - bb) <= Math.max(0.15 * bb, 0.5);
const withToll = (state: HandState, toll: number): HandState => ({ ...state, toll: state.toll + toll });

/** Notes how deep the player would have to be to have that much in front of him. */
function deeper(done: HandState, state: HandState, total: number): HandState {
  const place = state.betting.toAct[0]!;
  if (!isStackOpen(state, place)) return done;
  const { staked, dead, inFront } = state.betting.players[place]!;
  return { ...done, neededBb: Math.max(state.neededBb, toBb(staked + dead - inFront + total)) };
}

const isStackOpen = ({ setting, hero }: HandState, place: number) =>
  setting.line.stackBbOf(place, setting.table.players, hero) === null;

function raise(state: HandState, { player, size }: DeedToPlay): HandState {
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
  const there = isOdd ? withToll(done, COST.oddSize) : done;
  return isOver ? deeper(there, state, total) : there;
}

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
    return act(withChips(state, total - inFront), total, player);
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

function bentWays(state: HandState, event: DeedEvent): Way[] {
  const { betting, hero, setting } = state;
  const { deed, street } = event;
  const candidates = whoMayBe(state, deed.player, deed.action);
  const others = betting.toAct.filter(place => place !== hero && !candidates.some(one => one.place === place));
  const why = whyNot(state, candidates);
  const isAsked =
    deed.player === 'hero' && setting.line.question === street && setting.events[state.at + 1]!.type === 'end';
  const isTold = candidates.some(({ place }) => hasJust(state, place, deed.action));
  // Who folds was taken to have done so before.
  const isOut = deed.action === 'fold' && candidates.some(({ place }) => !isLive(state, place) && place !== hero);
  const leaveOut = (cost: number): Way => ({ cost, go: () => passed(state) });
  return [
    ...(isOut ? [leaveOut(LEAST_BEND)] : []),
    ...(isTold ? [leaveOut(COST.isRepeated)] : []),
    ...(isAsked ? [leaveOut(COST.isAsked)] : []),
    ...waysToImpliedBet(state, event, candidates),
    ...(deed.player === 'hero'
      ? []
      : waysOfDeed(
          withMisfit(state, event, why),
          event,
          others.map(place => ({ place, cost: COST.anotherPlayer })),
        )),
    { cost: COST.leftOut, go: () => passed(withMisfit(state, event, why)) },
  ];
}

function whyNot({ betting }: HandState, [meant]: readonly Candidate[]): Misfit['why'] {
  const player = meant && betting.players[meant.place]!;
  if (!player) return 'noSuchSeat';
  if (player.hasFolded) return 'hasFolded';
  if (player.chips === 0) return 'isAllIn';
  return betting.toAct.length === 0 ? 'isOver' : 'hasActed';
}

/** "I called his bet" may tell once more what was told before. */
function hasJust({ lastStep, street }: HandState, place: number, action: DeedToPlay['action']): boolean {
  for (let one = lastStep; one?.step.street === street; one = one.before) {
    const { step } = one;
    if (step.place === place) return step.type === action || (action === 'all-in' && step.isAllIn);
  }
  return false;
}

/** Somebody answers a bet, or raises back, and the line leaves out what he answers. */
function waysToImpliedBet(state: HandState, event: DeedEvent, candidates: readonly Candidate[]): Way[] {
  const { deed, street } = event;
  const { betting, hero } = state;
  const answering = candidates.find(({ place }) => isLive(state, place));
  if (!answering || state.hasImplied || deed.action === 'check' || deed.action === 'bet') return [];
  const isWaiting = betting.toAct.includes(answering.place);
  if (isWaiting && (street === 'preflop' || betting.bet > 0)) return [];
  const size = deed.action === 'call' ? deed.size : null;
  return betting.toAct
    .filter(place => place !== answering.place)
    .map(place => ({
      cost: COST.impliedBet + silenceCost(state, place) + (place === hero ? COST.somebodyIsSeated : 0),
      go: () => {
        const there = comeTo(state, place);
        if (!there) return null;
        const bet = raise(there, { player: 'somebody', action: 'bet', size });
        return { ...withMisfit(bet, event, 'noBet'), hasImplied: true };
      },
    }));
}

/** All who still have to act do it without a word, and the next cards come. */
function waysToStreet(state: HandState, street: BettingStreet): Way[] {
  const dealt = (from: HandState) => {
    const next = dealStreet(passUntil(from, null), street);
    return next && passed(next);
  };
  const cost = silenceCost(state, null);
  // Somebody must have stayed in of whom the line doesn't tell.
  const callers = state.betting.toAct.filter(place => isFacingBet(state, place));
  return [
    { cost, go: () => dealt(state) },
    ...callers.map((place, rank) => ({
      cost: cost + COST.silentCall + rank,
      go: () => {
        const there = comeTo(state, place);
        return there && dealt(act(there, 'call', null));
      },
    })),
    // Nobody can have seen these cards.
    { cost: COST.handWasOver, go: () => ({ ...state, at: state.setting.events.length - 1 }) },
  ];
}

function waysToEnd(state: HandState): Way[] {
  const { betting, hero, setting, street } = state;
  const { question } = setting.line;
  // Who doesn't tell what he did asks for it.
  const mayAsk = question !== null || (hero !== null && isFacingBet(state, hero));
  const asked = mayAsk ? whoMayBe(state, 'hero').filter(({ place }) => betting.toAct.includes(place)) : [];
  // Whom nobody asks has nothing more to do in this hand.
  const over = { ...state, setting: { ...setting, heroUntil: -1 } };
  return [
    ...asked.map(({ place, cost }) => ({
      cost: cost + silenceCost(state, place) + (question ? 0 : COST.untoldQuestion),
      go: () => {
        const there = comeTo(state, place);
        return there && { ...seatHero(there, place), end: { openStreet: street } };
      },
    })),
    {
      cost: silenceCost(over, null) + (question ? COST.noDecision : 0),
      go: () => {
        const done = passUntil(over, null);
        // Who was never heard of may have folded.
        const [folded = 0] = setting.table.hero ? placesOf(setting.table.hero, setting.table.players) : [];
        const place = hero ?? whoMayBe(done, 'hero')[0]?.place ?? folded;
        const misfits = question ? [...done.misfits, { street, deed: null, why: 'noDecision' as const }] : done.misfits;
        return { ...seatHero(done, place), misfits, end: { openStreet: null } };
      },
    },
  ];
}
