import type { BettingStreet } from '../../handRecord';
import { COST } from './costs';
import {
  callUntold,
  comeTo,
  dealStreet,
  type HandState,
  isFacingBet,
  isLive,
  type Misfit,
  passUntil,
  seatHero,
  silenceCost,
} from './handState';
import type { DeedEvent, DeedToPlay } from './lineToPlay';
import { isStackOpen, playDeed, raise, shortened } from './playDeed';
import { placesOf } from './seatPlaces';
import { type Candidate, callHim, whoMayBe } from './whoMayBe';

/** One way to go on, and what it costs more than the hand so far. It may open into several, and null is a dead end. */
export type Way = { cost: number; go: () => HandState | readonly Way[] | null };

/** All ways to read the next event of the line. */
export function waysToPlay(state: HandState): Way[] {
  const event = state.setting.events[state.at]!;
  if (event.type === 'street') return waysToStreet(state, event.street);
  if (event.type === 'end') return waysToEnd(state);
  const plain = waysOfDeed(state, event, whoMayBe(state, event.deed.player, event.deed.action));
  return [...plain, ...foldsAnotherTime(state, event), { cost: LEAST_BEND, go: () => bentWays(state, event) }];
}

/** Who is told to fold may have done so before, without a word, or will when it is his turn. */
function foldsAnotherTime(state: HandState, { deed }: DeedEvent): Way[] {
  if (deed.action !== 'fold' || deed.player === 'hero') return [];
  const hasFolded = whoMayBe(state, deed.player).some(({ place }) => !isLive(state, place));
  return [{ cost: hasFolded ? COST.silentFoldAfterDeed : COST.foldsLater, go: () => passed(state) }];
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
        const done = there && playDeed(arrive(callHim(there, event.deed.player, place)), event.deed);
        return done && passed(misfit ? withMisfit(done, event, misfit) : done);
      },
    });
    const plain = way(0, there => there);
    const mayBeShort = event.deed.action === 'all-in' && !event.deed.size && isStackOpen(state, place);
    return mayBeShort ? [plain, way(COST.isShort, shortened)] : plain;
  });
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

function bentWays(state: HandState, event: DeedEvent): Way[] {
  const { betting, hero, setting } = state;
  const { deed, street } = event;
  const candidates = whoMayBe(state, deed.player, deed.action);
  const others = betting.toAct.filter(place => place !== hero && !candidates.some(one => one.place === place));
  const why = whyNot(state, candidates);
  const isAsked =
    deed.player === 'hero' && setting.line.question === street && setting.events[state.at + 1]!.type === 'end';
  const isTold = candidates.some(({ place }) => hasJust(state, place, deed.action));
  const leaveOut = (cost: number): Way => ({ cost, go: () => passed(state) });
  return [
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
        return there && dealt(callUntold(there));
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
