import { type Betting, type Choice, endStreet, move, type Post, startBetting } from '../../../betting/betting';
import { potSize } from '../../../betting/pots';
import type { BettingStreet } from '../../handRecord';
import type { LineDeed, LinePlayer } from '../line';
import type { ToldSeat } from '../toldHand';
import { placesOf } from './seatPlaces';
import { totalBb, type UsualSize, usualSize } from './sizes';

/** What a line of play comes to, with all that it leaves open. Players are known by their place in the order after the flop. */
export type LineToPlay = {
  /** How many may sit there, likeliest first. */
  tables: { players: number; cost: number }[];
  hero: ToldSeat | null;
  streets: { street: BettingStreet; deeds: readonly LineDeed[] }[];
  question: BettingStreet | null;
  sbBb: number;
  anteBb: number;
  /** In money or chips. */
  bigBlind: number;
  /** Null for a player whose stack is the default one. */
  stackBbOf: (place: number, players: number, hero: number | null) => number | null;
  defaultStackBb: number;
  /** Sizes that the player has set, by the name of their assumption. */
  fixedSizes: ReadonlyMap<string, number | string>;
  /** Where the player has seated somebody whom the text doesn't. */
  fixedSeat: ToldSeat | null;
};

export type PlayedStep = {
  street: BettingStreet;
  place: number;
  type: 'fold' | 'check' | 'call' | 'bet' | 'raise';
  addedBb: number;
  isAllIn: boolean;
  /** The size, where it was guessed. */
  guessed: UsualSize | null;
  /** Who is told to have done it, null for what the line leaves out. */
  toldAs: LinePlayer | null;
};

/** A deed that can't have been done so. */
export type Misfit = {
  street: BettingStreet;
  /** Which deed of that street, from 0. */
  deed: number;
  why: 'hasFolded' | 'isAllIn' | 'isOver' | 'isNotHisTurn' | 'facesBet' | 'noBet' | 'noSuchSeat';
};

export type FoundPlay = {
  players: number;
  hero: number;
  steps: PlayedStep[];
  betting: Betting;
  lastStreet: BettingStreet;
  openStreet: BettingStreet | null;
  misfits: Misfit[];
  cost: number;
  /** More than the assumed stacks hold: a told bet was larger. */
  neededBb: number | null;
};

type Event =
  | { type: 'deed'; street: BettingStreet; place: number; deed: LineDeed }
  | { type: 'street'; street: BettingStreet }
  | { type: 'end' };

/** A line of play at a table of so many players. */
type Setting = {
  line: LineToPlay;
  events: readonly Event[];
  players: number;
  /** Up to which event the line goes on to name him by his seat: by place, -1 for who has no deed of that name. */
  namedUntil: readonly number[];
  heroUntil: number;
  /** No deed is the hero's by name, so any of them may be. */
  isHeroUnnamed: boolean;
};

/** A place in the hand: the first `at` events are played. */
type State = {
  setting: Setting;
  betting: Betting;
  at: number;
  hero: number | null;
  /** Who is called "EP" and "MP". */
  vague: readonly (readonly [seat: LinePlayer, place: number])[];
  street: BettingStreet;
  /** Bit by bit, who has done anything of his own will. */
  entered: number;
  raises: number;
  limpers: number;
  last: { before: State['last']; step: PlayedStep } | null;
  misfits: readonly Misfit[];
  neededBb: number | null;
  /** A bet was put in before the next event. */
  hasImplied: boolean;
  openStreet: BettingStreet | null;
  cost: number;
  isDone: boolean;
};

type Way = { cost: number; take: () => State | null };

const CHIPS_PER_BB = 6000;
const toChips = (bb: number) => Math.round(bb * CHIPS_PER_BB);
const toBb = (chips: number) => chips / CHIPS_PER_BB;

/** What it costs to read a line otherwise than it stands. */
const COST = {
  silentCheck: 80,
  silentOption: 30,
  silentCall: 150,
  silentFoldOfHero: 200,
  silentFoldAfterDeed: 15,
  heroAsSomebody: 150,
  seatedAsSomebody: 50,
  newcomer: 20,
  secondOfSeat: 40,
  anotherPlayer: 300,
  betIsRaise: 70,
  raiseIsBet: 50,
  callIsCheck: 150,
  checkIsCall: 300,
  foldIsCheck: 200,
  raiseIsCall: 100,
  impliedBet: 200,
  repeated: 100,
  askedDeed: 150,
  leftOut: 500,
  noDecision: 300,
};

const MOST_STATES = 3000;
export const counts = { states: 0 };

export function searchPlay(line: LineToPlay): FoundPlay | null {
  const events = eventsOf(line);
  const open: Way[][] = [];
  const push = (way: Way) => {
    const own = open[way.cost];
    if (own) own.push(way);
    else open[way.cost] = [way];
  };
  for (const { players, cost } of line.tables.toReversed()) push({ cost, take: () => startState(settingOf(line, events, players)) });
  const seen = new Set<string>();
  let states = 0;
  for (let cost = 0; cost < open.length; cost++) {
    const ways = open[cost];
    while (ways && ways.length > 0) {
      const state = ways.pop()!.take();
      if (!state) continue;
      state.cost = cost;
      if (state.isDone) {
        counts.states += states;
        return foundPlay(state);
      }
      const key = keyOf(state);
      if (seen.has(key)) continue;
      seen.add(key);
      if (++states > MOST_STATES) {
        counts.states += states;
        return null;
      }
      for (const way of waysOn(state).toReversed()) push({ ...way, cost: cost + way.cost });
    }
  }
  counts.states += states;
  return null;
}

function eventsOf({ streets }: LineToPlay): Event[] {
  return [
    ...streets.flatMap(({ street, deeds }): Event[] => [
      ...(street === 'preflop' ? [] : [{ type: 'street' as const, street }]),
      ...deeds.map((deed, place): Event => ({ type: 'deed', street, place, deed })),
    ]),
    { type: 'end' },
  ];
}

const keyOf = ({ at, hero, betting, hasImplied, vague, isDone }: State) =>
  `${at}|${hero}|${hasImplied}|${isDone}|${betting.bet}|${betting.toAct.join()}|${vague.join()}|${betting.players
    .map(({ hasFolded, chips }) => (hasFolded ? 'f' : chips))
    .join()}`;

function settingOf(line: LineToPlay, events: readonly Event[], players: number): Setting {
  const namedUntil = Array.from({ length: players }, () => -1);
  let heroUntil = line.question ? events.length : -1;
  for (const [at, event] of events.entries()) {
    if (event.type !== 'deed') continue;
    const { player } = event.deed;
    if (player === 'hero') heroUntil = Math.max(heroUntil, at);
    if (player === 'hero' || player === 'somebody' || player === 'EP' || player === 'MP') continue;
    for (const place of placesOf(player, players)) namedUntil[place] = at;
  }
  const isHeroUnnamed = !events.some(event => event.type === 'deed' && event.deed.player === 'hero');
  return { line, events, players, namedUntil, heroUntil, isHeroUnnamed };
}

function startState(setting: Setting): State | null {
  const { line, players } = setting;
  const { hero: seat, sbBb, anteBb, defaultStackBb } = line;
  const places = seat ? placesOf(seat, players) : [];
  if (seat && places.length === 0) return null;
  const hero = places.length === 1 ? places[0]! : null;
  const [smallBlind, bigBlind] = players === 2 ? [1, 0] : [0, 1];
  const owed: Post[] = [
    { player: smallBlind, type: 'sb', amount: toChips(sbBb) },
    { player: bigBlind, type: 'bb', amount: toChips(1) },
    { player: bigBlind, type: 'dead', amount: toChips(anteBb) }, // one ante for the whole table
  ];
  const { betting } = startBetting({
    stacks: Array.from({ length: players }, (_, place) =>
      toChips(line.stackBbOf(place, players, hero) ?? defaultStackBb),
    ),
    bigBlind: toChips(1),
    posts: owed,
  });
  return {
    setting,
    betting,
    at: 0,
    hero,
    vague: [],
    street: 'preflop',
    entered: 0,
    raises: 0,
    limpers: 0,
    last: null,
    misfits: [],
    neededBb: null,
    hasImplied: false,
    openStreet: null,
    cost: 0,
    isDone: false,
  };
}

function waysOn(state: State): Way[] {
  const event = state.setting.events[state.at]!;
  if (event.type === 'street') return waysToStreet(state, event.street);
  if (event.type === 'end') return waysToEnd(state);
  return waysOfDeed(state, event);
}

const isFacing = ({ players, bet }: Betting, place: number) => players[place]!.inFront < bet;
const isLive = ({ players }: Betting, place: number) => !players[place]!.hasFolded;
const liveCount = ({ players }: Betting) => players.filter(({ hasFolded }) => !hasFolded).length;

/** Whether the line goes on to tell of that player by his own name. */
const isNeeded = ({ setting, hero, at }: State, place: number) =>
  setting.namedUntil[place]! >= at || (place === hero && setting.heroUntil >= at);

/** What the next player does without a word. */
function silent(
  state: State,
  place: number,
): { choice: Choice; cost: number } {
  const { betting, street, hero, entered } = state;
  if (!isFacing(betting, place)) {
    return { choice: 'call', cost: street === 'preflop' ? COST.silentOption : COST.silentCheck };
  }
  if (isNeeded(state, place)) return { choice: 'call', cost: COST.silentCall };
  if (place === hero) return { choice: 'fold', cost: COST.silentFoldOfHero };
  return { choice: 'fold', cost: entered & (1 << place) ? COST.silentFoldAfterDeed : 0 };
}

/** The others act without a word until it is his turn. */
function comeTo(state: State, place: number): State | null {
  let now = state;
  while (now.betting.toAct.length > 0 && now.betting.toAct[0] !== place) {
    const next = now.betting.toAct[0]!;
    now = play(now, next, silent(now, next).choice, null);
  }
  return now.betting.toAct[0] === place ? now : null;
}

function costBefore(state: State, place: number): number {
  let cost = 0;
  for (const other of state.betting.toAct) {
    if (other === place) break;
    cost += silent(state, other).cost;
  }
  return cost;
}

function play(
  state: State,
  place: number,
  choice: Choice,
  toldAs: LinePlayer | null,
  guessed: UsualSize | null = null,
): State {
  // What he told counts, even where a raise should have been larger.
  const { betting, action } = move({ ...state.betting, minRaise: 0 }, choice);
  const isRaise = action.type === 'bet' || action.type === 'raise';
  const step: PlayedStep = {
    street: state.street,
    place,
    type: action.type,
    addedBb: toBb(action.amount),
    isAllIn: action.isAllIn,
    guessed: isRaise ? guessed : null,
    toldAs,
  };
  const isLimp = state.street === 'preflop' && state.raises === 0 && action.type === 'call';
  return {
    ...state,
    betting,
    entered: action.type === 'fold' ? state.entered : state.entered | (1 << place),
    raises: state.raises + (isRaise ? 1 : 0),
    limpers: state.limpers + (isLimp ? 1 : 0),
    last: { before: state.last, step },
  };
}

type DeedEvent = Extract<Event, { type: 'deed' }>;

function waysOfDeed(state: State, event: DeedEvent): Way[] {
  const { deed } = event;
  const { betting, setting } = state;
  const { line, events } = setting;
  const ways: Way[] = [];
  const next = (now: State): State => ({ ...now, at: state.at + 1, hasImplied: false });

  const candidates = whoMayBe(state, deed.player);
  const acting = candidates.filter(({ place }) => betting.toAct.includes(place));
  for (const { place, cost } of acting) {
    const before = costBefore(state, place);
    for (const { cost: bend, choose } of choicesOf(state, place, event)) {
      ways.push({
        cost: cost + before + bend,
        take: () => {
          const there = comeTo(state, place);
          if (!there) return null;
          const named = named_(there, deed.player, place);
          const done = choose(named);
          return done && next(done);
        },
      });
    }
  }
  // He folds who was taken to have folded already.
  if (deed.action === 'fold' && candidates.some(({ place }) => !isLive(betting, place) && place !== state.hero)) {
    ways.push({ cost: 5, take: () => next(state) });
  }
  if (!state.hasImplied && ['call', 'fold', 'raise', 'all-in'].includes(deed.action)) {
    ways.push(...waysToImpliedBet(state, event, candidates));
  }
  const isAsked = line.question === event.street && deed.player === 'hero' && events[state.at + 1]!.type === 'end';
  if (isAsked) ways.push({ cost: COST.askedDeed, take: () => next(state) });
  if (acting.length === 0 || ways.length === 0) {
    const isRepeated = candidates.some(({ place }) => hasJust(state, place, deed.action));
    if (isRepeated) ways.push({ cost: COST.repeated, take: () => next(state) });
    for (const place of deed.player === 'hero' ? [] : betting.toAct) {
      if (place === state.hero) continue;
      ways.push({
        cost: COST.anotherPlayer + costBefore(state, place),
        take: () => {
          const there = comeTo(state, place);
          const done = there && choicesOf(there, place, event)[0]?.choose(there);
          return done ? next({ ...done, misfits: [...state.misfits, misfitOf(state, event, candidates)] }) : null;
        },
      });
    }
    ways.push({
      cost: COST.leftOut,
      take: () => next({ ...state, misfits: [...state.misfits, misfitOf(state, event, candidates)] }),
    });
  }
  return ways;
}

function misfitOf({ betting }: State, { street, place: deed }: DeedEvent, candidates: { place: number }[]): Misfit {
  const [first] = candidates;
  const player = first && betting.players[first.place]!;
  const why = !player
    ? 'noSuchSeat'
    : player.hasFolded
      ? 'hasFolded'
      : player.chips === 0
        ? 'isAllIn'
        : betting.toAct.length === 0
          ? 'isOver'
          : 'isNotHisTurn';
  return { street, deed, why };
}

function hasJust({ last, street }: State, place: number, action: LineDeed['action']): boolean {
  for (let one = last; one && one.step.street === street; one = one.before) {
    if (one.step.place === place) return one.step.type === action || (action === 'all-in' && one.step.isAllIn);
  }
  return false;
}

/** From now on, he is known by that name. */
function named_(state: State, player: LinePlayer, place: number): State {
  if (player === 'hero' && state.hero === null) return { ...state, hero: place };
  const isNew =
    (player === 'EP' || player === 'MP') && !state.vague.some(([seat, own]) => seat === player && own === place);
  return isNew ? { ...state, vague: [...state.vague, [player, place]] } : state;
}

type Candidate = { place: number; cost: number };

function whoMayBe(state: State, player: LinePlayer): Candidate[] {
  const { setting, betting, hero, vague, entered } = state;
  const { line, players } = setting;
  const isTakenByName = (place: number) => setting.namedUntil[place]! >= 0;
  const rank = (place: number) => rankOf(state, place);
  if (player === 'hero') {
    if (hero !== null) return [{ place: hero, cost: 0 }];
    const places = line.hero ? placesOf(line.hero, players) : betting.players.map((_, place) => place);
    return places
      .filter(place => setting.isHeroUnnamed || !(entered & (1 << place)))
      .filter(place => !betting.players[place]!.hasFolded)
      .map((place, i) => ({
        place,
        cost: (isTakenByName(place) ? COST.seatedAsSomebody : 0) + (line.hero ? i : rank(place)),
      }))
      .toSorted((a, b) => a.cost - b.cost);
  }
  if (player === 'somebody') {
    return betting.players
      .map((_, place) => ({
        place,
        cost:
          place === hero
            ? COST.heroAsSomebody
            : entered & (1 << place)
              ? 0
              : rank(place) + COST.newcomer + (isTakenByName(place) ? COST.seatedAsSomebody : 0),
      }))
      .filter(({ place }) => !betting.players[place]!.hasFolded)
      .toSorted((a, b) => a.cost - b.cost);
  }
  const places = placesOf(player, players);
  if (player !== 'EP' && player !== 'MP') return places.map(place => ({ place, cost: 0 }));
  const known = vague.filter(([seat]) => seat === player).map(([, place]) => place);
  return places
    .filter(place => place !== hero)
    .map((place, i) => ({
      place,
      cost: known.includes(place)
        ? 0
        : i + (known.length > 0 ? COST.secondOfSeat : 0) + (isTakenByName(place) ? 50 : 0),
    }));
}

/** Where somebody most likely sits who is given no seat: openers late, callers in the big blind. */
function rankOf({ betting, raises }: State, place: number): number {
  const button = betting.players.length - 1;
  if (place === 1 || button === 1) return raises > 0 ? 0 : 9;
  if (place === 0) return raises > 0 ? 3 : 8;
  return 1 + button - place;
}

type Bend = { cost: number; choose: (state: State) => State | null };

function choicesOf(state: State, place: number, event: DeedEvent): Bend[] {
  const { deed, street } = event;
  const { betting, raises } = state;
  const isPreflop = street === 'preflop';
  const facing = isFacing(betting, place);
  const hasBet = betting.bet > 0;
  const plain = (choice: Choice) => (now: State) => play(now, place, choice, deed.player);
  const raise = (now: State) => raiseTo(now, place, event);
  switch (deed.action) {
    case 'fold':
      return [{ cost: facing ? 0 : COST.foldIsCheck, choose: plain(facing ? 'fold' : 'call') }];
    case 'check':
      if (!facing) return [{ cost: 0, choose: plain('call') }];
      return [{ cost: isPreflop && raises === 0 ? COST.silentOption : COST.checkIsCall, choose: plain('call') }];
    case 'call':
      return [{ cost: facing || isPreflop ? 0 : COST.callIsCheck, choose: plain('call') }];
    case 'bet':
      return [{ cost: hasBet && !(isPreflop && raises === 0) ? COST.betIsRaise : 0, choose: raise }];
    case 'raise':
      return [{ cost: hasBet ? 0 : COST.raiseIsBet, choose: raise }];
    case 'all-in':
      return [{ cost: 0, choose: now => goAllIn(now, place, event) }];
  }
}

const tableOf = ({ betting, street, raises, limpers }: State, place: number) => ({
  street,
  betBb: toBb(betting.bet),
  potBb: toBb(potSize(betting.players)),
  inFrontBb: toBb(betting.players[place]!.inFront),
  isBlind: place < 2,
  raises,
  limpers,
});

function raiseTo(
  state: State,
  place: number,
  event: DeedEvent,
): State | null {
  const { betting, setting } = state;
  const { line, events } = setting;
  const table = tableOf(state, place);
  const size = event.deed.size ?? sizeOfCall(state.at, events);
  const usual = size ? null : usualSize(table);
  const fixed = usual && Number(line.fixedSizes.get(usual.field));
  let total = size ? totalBb(size, line.bigBlind, table) : fixed || usual!.bb;
  // "Raises 10 more"
  if (total <= table.betBb) total += table.betBb;
  const player = betting.players[place]!;
  const isKnown = line.stackBbOf(place, betting.players.length, state.hero) !== null;
  const missing = toChips(total) - player.inFront - player.chips;
  const needed = missing > 0 && !isKnown ? toBb(player.staked + player.dead + player.chips + missing) : 0;
  const done = play(state, place, toChips(total), event.deed.player, usual && { ...usual, bb: total });
  return needed > 0 ? { ...done, neededBb: Math.max(needed, state.neededBb ?? 0) } : done;
}

/** "He raises, I call 12": the call tells the size. */
function sizeOfCall(at: number, events: readonly Event[]): LineDeed['size'] {
  for (const event of events.slice(at + 1)) {
    if (event.type !== 'deed' || !['call', 'fold'].includes(event.deed.action)) return null;
    if (event.deed.size && ['bb', 'money'].includes(event.deed.size.unit)) return event.deed.size;
  }
  return null;
}

/** All that he has. A told amount says how much that is, unless his stack is known. */
function goAllIn(state: State, place: number, { deed }: DeedEvent): State | null {
  const { betting } = state;
  const { line } = state.setting;
  const player = betting.players[place]!;
  let from = state;
  if (deed.size && line.stackBbOf(place, betting.players.length, state.hero) === null) {
    const total = toChips(totalBb(deed.size, line.bigBlind, tableOf(state, place)));
    const chips = Math.max(1, total - player.inFront);
    from = { ...state, betting: { ...betting, players: betting.players.with(place, { ...player, chips }) } };
  }
  const own = from.betting.players[place]!;
  return play(from, place, own.inFront + own.chips, deed.player);
}

/** Somebody answers a bet that the line leaves out. */
function waysToImpliedBet(
  state: State,
  { deed }: DeedEvent,
  candidates: Candidate[],
): Way[] {
  const { betting, street } = state;
  const answering = candidates.find(({ place }) => isLive(betting, place));
  if (!answering) return [];
  const isWaiting = betting.toAct.includes(answering.place);
  if (isWaiting && (street === 'preflop' || betting.bet > 0)) return [];
  return betting.toAct
    .filter(place => place !== answering.place)
    .map(place => ({
      cost: COST.impliedBet + costBefore(state, place) + (place === state.hero ? 50 : 0),
      take: () => {
        const there = comeTo(state, place);
        if (!there) return null;
        const size = deed.action === 'call' ? deed.size : null;
        const bet: DeedEvent = {
          type: 'deed',
          street,
          place: 0,
          deed: { player: 'somebody', action: 'bet', size },
        };
        const done = raiseTo(there, place, bet);
        return done && { ...done, hasImplied: true };
      },
    }));
}

/** All who still have to act do it without a word, and the next cards come. */
function waysToStreet(state: State, street: BettingStreet): Way[] {
  const goOn = (from: State): State | null => {
    if (liveCount(from.betting) < 2) return null;
    const { betting } = endStreet(from.betting);
    return { ...from, betting, street, raises: 0, limpers: 0, at: state.at + 1, hasImplied: false };
  };
  const { toAct } = state.betting;
  const cost = toAct.reduce((sum, place) => sum + silent(state, place).cost, 0);
  const ways: Way[] = [{ cost, take: () => goOn(finish(state)) }];
  // Somebody must have stayed in.
  for (const place of toAct.filter(one => isFacing(state.betting, one))) {
    ways.push({
      cost: cost + COST.silentCall + rankOf(state, place),
      take: () => {
        const there = comeTo(state, place);
        return there && goOn(finish(play(there, place, 'call', null)));
      },
    });
  }
  // Nobody can play on: the hand was over before.
  ways.push({ cost: 1000, take: () => ({ ...state, at: state.setting.events.length - 1 }) });
  return ways;
}

function finish(state: State): State {
  let now = state;
  while (now.betting.toAct.length > 0) {
    const next = now.betting.toAct[0]!;
    now = play(now, next, silent(now, next).choice, null);
  }
  return now;
}

function waysToEnd(state: State): Way[] {
  const { betting, hero, setting } = state;
  const { question } = setting.line;
  const { toAct } = betting;
  // Who isn't asked has no more to say.
  const over = question ? { ...state, setting: { ...setting, heroUntil: -1 } } : state;
  const isOver: Way = {
    cost: (question ? COST.noDecision : 0) + toAct.reduce((sum, place) => sum + silent(over, place).cost, 0),
    take: () => {
      const done = finish(over);
      const seat = hero ?? whoMayBe(done, 'hero')[0]?.place ?? null;
      return seat === null ? null : { ...done, hero: seat, isDone: true };
    },
  };
  if (!question) return [isOver];
  const asked = whoMayBe(state, 'hero').filter(({ place }) => toAct.includes(place));
  return [
    ...asked.map(({ place, cost }) => ({
      cost: cost + costBefore(state, place),
      take: () => {
        const there = comeTo(state, place);
        return there && { ...there, hero: place, openStreet: state.street, isDone: true };
      },
    })),
    isOver,
  ];
}

function foundPlay(state: State): FoundPlay {
  const steps: PlayedStep[] = [];
  for (let one = state.last; one; one = one.before) steps.unshift(one.step);
  const { betting, hero, street, openStreet, misfits, cost, neededBb } = state;
  return {
    players: betting.players.length,
    hero: hero!,
    steps,
    betting,
    lastStreet: street,
    openStreet,
    misfits: [...misfits],
    cost,
    neededBb,
  };
}
