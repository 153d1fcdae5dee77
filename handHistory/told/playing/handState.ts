import { type Betting, type Choice, endStreet, move, startBetting } from '../../../betting/betting';
import { potSize } from '../../../betting/pots';
import type { BettingStreet } from '../../handRecord';
import { COST } from './costs';
import type { PlayerToFind, Setting } from './lineToPlay';
import { placesOf } from './seatPlaces';
import type { OnTable, UsualSize } from './sizes';

/** How far a line is played, and with which readings of what it leaves open. */
export type HandState = {
  setting: Setting;
  /** So many events of the line are played. */
  at: number;
  betting: Betting;
  street: BettingStreet;
  hero: number | null;
  /** Who is called "EP" and "MP". */
  known: readonly (readonly [name: PlayerToFind, place: number])[];
  /** Bit by bit, who has done more than to fold. */
  entered: number;
  /** On this street. Bets count, too. */
  raises: number;
  limpers: number;
  lastStep: Steps | null;
  misfits: readonly Misfit[];
  /** What somebody would have needed whose stack nobody told. */
  neededBb: number;
  /** What the last deed costs on top, as it turned out. */
  toll: number;
  /** A bet that the line leaves out was put in before the next event. */
  hasImplied: boolean;
  /** The hand is played to its end, or to the decision of the hero on this street. */
  end: { openStreet: BettingStreet | null } | null;
};

type Steps = { step: PlayedStep; before: Steps | null };

export type PlayedStep = {
  street: BettingStreet;
  place: number;
  type: 'fold' | 'check' | 'call' | 'bet' | 'raise';
  addedBb: number;
  isAllIn: boolean;
  /** Absent where the size was told. */
  usual?: UsualSize;
  /** Who has done it in the words of the line, null for what it leaves out. */
  toldAs: PlayerToFind | null;
};

/** What can't have been so. */
export type Misfit = {
  street: BettingStreet;
  /** Which deed of the street, from 0. Null for what isn't there: a call, or the decision with which the line ends. */
  deed: number | null;
  why:
    | 'noSuchSeat'
    | 'hasFolded'
    | 'isAllIn'
    | 'isOver'
    | 'hasActed'
    | 'facesBet'
    | 'noBet'
    | 'noDecision'
    | 'callIsMissing';
};

/** The betting counts whole chips. With so many to a big blind, $20 are $20 at $1/$3, too. */
const CHIPS_PER_BB = 6000;
export const toChips = (bb: number) => Math.round(bb * CHIPS_PER_BB);
export const toBb = (chips: number) => chips / CHIPS_PER_BB;

export function startHand(setting: Setting): HandState | null {
  const { line, table } = setting;
  const { players, straddle, anteBb } = table;
  const places = table.hero ? placesOf(table.hero, players) : [];
  if (table.hero && places.length === 0) return null;
  const hero = places.length === 1 ? places[0]! : null;
  const [smallBlind, bigBlind] = players === 2 ? [1, 0] : [0, 1];
  const usualBb = (place: number) =>
    line.defaultStackBb + (line.isDepthBehindAnte && place === bigBlind ? table.anteBb : 0);
  const stacks = Array.from({ length: players }, (_, place) => line.stackBbOf(place, players, hero) ?? usualBb(place));
  if (straddle && stacks[straddle.place]! <= straddle.bb) return null;
  const { betting: opened } = startBetting({
    stacks: stacks.map(toChips),
    bigBlind: toChips(1),
    posts: [
      { player: smallBlind, type: 'sb', amount: toChips(line.sbBb) },
      { player: bigBlind, type: 'bb', amount: toChips(1) },
      { player: bigBlind, type: 'dead', amount: toChips(anteBb) }, // one ante for the whole table
      ...(straddle ? [{ player: straddle.place, type: 'straddle' as const, amount: toChips(straddle.addedBb) }] : []),
    ],
  });
  const turnOf = (place: number) => (place === straddle?.place ? 2 : place < 2 ? 1 : 0);
  const betting = straddle?.doBlindsWait
    ? { ...opened, toAct: opened.toAct.toSorted((one, other) => turnOf(one) - turnOf(other)) }
    : opened;
  return {
    setting,
    at: 0,
    betting,
    street: 'preflop',
    hero,
    known: [],
    entered: 0,
    raises: 0,
    limpers: 0,
    lastStep: null,
    misfits: [],
    neededBb: 0,
    toll: 0,
    hasImplied: false,
    end: null,
  };
}

/** From now on it is known where the hero sits, and with how much. */
export function seatHero(state: HandState, place: number): HandState {
  const { hero, setting, betting } = state;
  if (hero === place) return state;
  const { line, table } = setting;
  const stackBb = line.stackBbOf(place, table.players, place);
  if (stackBb === null) return { ...state, hero: place };
  const player = betting.players[place]!;
  const chips = Math.max(0, toChips(stackBb) - player.staked - player.dead);
  return { ...state, hero: place, betting: { ...betting, players: betting.players.with(place, { ...player, chips }) } };
}

export const isLive = ({ betting }: HandState, place: number) => !betting.players[place]!.hasFolded;
export const hasEntered = ({ entered }: HandState, place: number) => (entered & (1 << place)) !== 0;
export const isFacingBet = ({ betting }: HandState, place: number) => betting.players[place]!.inFront < betting.bet;

export const onTable = ({ betting, street, raises, limpers }: HandState, place: number): OnTable => ({
  street,
  betBb: toBb(betting.bet),
  leastBb: toBb(betting.bet + betting.minRaise),
  potBb: toBb(potSize(betting.players)),
  ownBb: toBb(betting.players[place]!.inFront),
  isBlind: place === 0 || (place === 1 && betting.players.length > 2),
  raises,
  limpers,
});

/** The next player acts. What he told counts, even where a raise should have been larger. */
export function act(state: HandState, choice: Choice, toldAs: PlayerToFind | null, usual?: UsualSize): HandState {
  const place = state.betting.toAct[0]!;
  const { betting, action } = move({ ...state.betting, minRaise: 0 }, choice);
  const { type, amount, isAllIn } = action;
  const isRaise = type === 'bet' || type === 'raise';
  const isLimp = type === 'call' && state.street === 'preflop' && state.raises === 0;
  const { street } = state;
  const step = { street, place, type, addedBb: toBb(amount), isAllIn, toldAs, ...(isRaise && usual && { usual }) };
  return {
    ...state,
    betting: isRaise ? betting : { ...betting, minRaise: state.betting.minRaise },
    entered: type === 'fold' ? state.entered : state.entered | (1 << place),
    raises: state.raises + (isRaise ? 1 : 0),
    limpers: state.limpers + (isLimp ? 1 : 0),
    lastStep: { step, before: state.lastStep },
  };
}

/** What the player does of whom the line says nothing: he checks, or folds unless it goes on to tell of him. */
function silentAct(state: HandState, place: number): { choice: 'call' | 'fold'; cost: number; isMissing?: true } {
  const { setting, street, hero, at } = state;
  if (!isFacingBet(state, place)) {
    return { choice: 'call', cost: street === 'preflop' ? COST.silentOption : COST.silentCheck };
  }
  const isNeeded = setting.neededUntil[place]! >= at || (place === hero && setting.heroUntil >= at);
  if (isNeeded) return { choice: 'call', cost: COST.silentCall, isMissing: true };
  if (place === hero) return { choice: 'fold', cost: COST.silentFoldOfHero };
  const isAnswer = setting.events[at]!.type === 'end' && hasEntered(state, place);
  if (isAnswer && setting.line.fixes.get('ending') === 'calls') return { choice: 'call', cost: 0 };
  return { choice: 'fold', cost: hasEntered(state, place) ? COST.silentFoldAfterDeed : 0 };
}

/** What it costs that all act without a word before it is his turn, or, without a place, to the end of the street. */
export function silenceCost(state: HandState, until: number | null): number {
  let cost = 0;
  for (const place of state.betting.toAct) {
    if (place === until) break;
    cost += silentAct(state, place).cost;
  }
  return cost;
}

/** The next player must have called, and the line leaves it out. */
export function callUntold(state: HandState): HandState {
  const misfit: Misfit = { street: state.street, deed: null, why: 'callIsMissing' };
  return act({ ...state, misfits: [...state.misfits, misfit] }, 'call', null);
}

/** Null where it never is his turn. */
export function comeTo(state: HandState, place: number): HandState | null {
  const there = passUntil(state, place);
  return there.betting.toAct[0] === place ? there : null;
}

export function passUntil(state: HandState, place: number | null): HandState {
  let now = state;
  while (now.betting.toAct.length > 0 && now.betting.toAct[0] !== place) {
    const { choice, isMissing } = silentAct(now, now.betting.toAct[0]!);
    now = isMissing ? callUntold(now) : act(now, choice, null);
  }
  return now;
}

/** Null where only one player is left. */
export function dealStreet(state: HandState, street: BettingStreet): HandState | null {
  const live = state.betting.players.filter(({ hasFolded }) => !hasFolded);
  if (live.length < 2) return null;
  return { ...state, betting: endStreet(state.betting).betting, street, raises: 0, limpers: 0 };
}
