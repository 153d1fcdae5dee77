import type { BettingStreet } from '../../handRecord';
import type { LineDeed } from '../line';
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
import type { DeedEvent } from './lineToPlay';
import { toldSizeBb, usualSize } from './sizes';
import { type Candidate, callHim, whoMayBe } from './whoMayBe';

/** One way to go on, and what it costs more than the hand so far. It may open into several, and null is a dead end. */
export type Way = { cost: number; go: () => HandState | readonly Way[] | null };

/** All ways to read the next event of the line. */
export function waysToPlay(state: HandState): Way[] {
  const event = state.setting.events[state.at]!;
  if (event.type === 'street') return waysToStreet(state, event.street);
  if (event.type === 'end') return waysToEnd(state);
  const plain = waysOfDeed(state, event, whoMayBe(state, event.deed.player));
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
    return {
      cost: before + bend,
      go: () => {
        const there = comeTo(state, place);
        const done = there && doDeed(callHim(there, event.deed.player, place), event);
        return done && passed(misfit ? withMisfit(done, event, misfit) : done);
      },
    };
  });
}

const withMisfit = (state: HandState, { street, place }: DeedEvent, why: Misfit['why']): HandState => ({
  ...state,
  misfits: [...state.misfits, { street, deed: place, why }],
});

/** What it costs to let him do it now. */
function bendOf(state: HandState, place: number, { action }: LineDeed): { bend: number; misfit?: Misfit['why'] } {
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
  if (action === 'check' || action === 'call') return act(state, 'call', player);
  return action === 'all-in' ? goAllIn(state, deed) : raise(state, deed);
}

function raise(state: HandState, { player, size }: LineDeed): HandState {
  const { setting, betting, hero } = state;
  const { line, events, table } = setting;
  const place = betting.toAct[0]!;
  const now = onTable(state, place);
  const told = size ?? sizeOfCall(events.slice(state.at + 1));
  const usual = told ? undefined : usualSize(now);
  const fixed = usual && Number(line.fixes.get(usual.field));
  const bb = told ? toldSizeBb(told, line.bigBlind, now) : fixed || usual!.bb;
  // "Raises 10 more"
  const totalBb = bb > now.betBb ? bb : now.betBb + bb;
  const { inFront, chips, staked, dead } = betting.players[place]!;
  const isOpen = line.stackBbOf(place, table.players, hero) === null;
  const neededBb = isOpen ? toBb(staked + dead - inFront + toChips(totalBb)) : 0;
  const done = act(state, toChips(totalBb), player, usual && { ...usual, bb: totalBb });
  return toChips(totalBb) > inFront + chips ? { ...done, neededBb: Math.max(neededBb, state.neededBb) } : done;
}

/** "He raises, I call 12": the call tells the size. */
function sizeOfCall(events: HandState['setting']['events']): LineDeed['size'] {
  for (const event of events) {
    if (event.type !== 'deed' || !['call', 'fold'].includes(event.deed.action)) return null;
    const { size } = event.deed;
    if (size?.unit === 'bb' || size?.unit === 'money') return size;
  }
  return null;
}

/** All that he has. Where nobody told his stack, a told amount says how much that is. */
function goAllIn(state: HandState, { player, size }: LineDeed): HandState {
  const { setting, betting, hero } = state;
  const { line, table } = setting;
  const place = betting.toAct[0]!;
  const own = betting.players[place]!;
  const isOpen = line.stackBbOf(place, table.players, hero) === null;
  if (!size || !isOpen) return act(state, own.inFront + own.chips, player);
  const total = toChips(toldSizeBb(size, line.bigBlind, onTable(state, place)));
  const players = betting.players.with(place, { ...own, chips: Math.max(1, total - own.inFront) });
  return act({ ...state, betting: { ...betting, players } }, Math.max(total, own.inFront + 1), player);
}

function bentWays(state: HandState, event: DeedEvent): Way[] {
  const { betting, hero, setting } = state;
  const { deed, street } = event;
  const candidates = whoMayBe(state, deed.player);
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
function hasJust({ lastStep, street }: HandState, place: number, action: LineDeed['action']): boolean {
  for (let one = lastStep; one?.step.street === street; one = one.before) {
    const { step } = one;
    if (step.place === place) return step.type === action || (action === 'all-in' && step.isAllIn);
  }
  return false;
}

/** Somebody answers a bet, or raises back, and the line leaves out what he answers. */
function waysToImpliedBet(state: HandState, { deed, street }: DeedEvent, candidates: readonly Candidate[]): Way[] {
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
        return there && { ...raise(there, { player: 'somebody', action: 'bet', size }), hasImplied: true };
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
  const asked = question ? whoMayBe(state, 'hero').filter(({ place }) => betting.toAct.includes(place)) : [];
  // Whom nobody asks has nothing more to do in this hand.
  const over = { ...state, setting: { ...setting, heroUntil: -1 } };
  return [
    ...asked.map(({ place, cost }) => ({
      cost: cost + silenceCost(state, place),
      go: () => {
        const there = comeTo(state, place);
        return there && { ...seatHero(there, place), end: { openStreet: street } };
      },
    })),
    {
      cost: silenceCost(over, null) + (question ? COST.noDecision : 0),
      go: () => {
        const done = passUntil(over, null);
        const place = hero ?? whoMayBe(done, 'hero')[0]?.place;
        if (place === undefined) return null;
        const misfits = question ? [...done.misfits, { street, deed: null, why: 'noDecision' as const }] : done.misfits;
        return { ...seatHero(done, place), misfits, end: { openStreet: null } };
      },
    },
  ];
}
