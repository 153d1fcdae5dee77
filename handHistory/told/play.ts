import {
  type Betting,
  type Bettor,
  type Choice,
  endStreet,
  move,
  type Post,
  startBetting,
} from '../../betting/betting';
import { potSize, uncalledBet } from '../../betting/pots';
import { roundTo } from '../../figures/rounding';
import { capitalized } from '../../words/forms';
import type { BettingStreet, PositionLabel } from '../handRecord';
import { seatName } from '../positions';
import { type Stakes, sizeInBb } from './amounts';
import type { Assume } from './assumptions';
import { STREETS } from './readSteps';
import type { Seating } from './seating';
import type { ToldHand, ToldPlayer, ToldStep } from './toldHand';
import type { PlayedMove, PlayedSeat } from './writeTold';

/** A hand that could have been played so, from the first action to the last. Amounts are in big blinds. */
export type PlayedTold = {
  seats: PlayedSeat[];
  /** Absent where nobody straddled. */
  straddle?: { position: PositionLabel; addedBb: number };
  moves: PlayedMove[];
  /** What can be won: a bet that nobody matched goes back. */
  potBb: number;
  /** The last street that was dealt. */
  lastStreet: BettingStreet;
  /** The hero's decision with which the description ends. */
  openStreet: BettingStreet | null;
  /** More than the assumed stacks hold: a told bet was larger. */
  neededBb: number | null;
  /** What somebody had who went all in for a told amount. */
  allInStackBb: number | null;
  /** What is told, but can't have happened so. */
  misfits: ToldStep[];
};
type Setting = {
  told: ToldHand;
  seating: Seating;
  stakes: Stakes;
  /** Null for a player whose stack is the default one. */
  stackOf: (position: PositionLabel) => number | null;
  defaultStackBb: number;
  assume: Assume;
};

/** Plays a told hand through and fills in what the text skips: folds before the flop, checks, calls, sizes. */
export function playTold(setting: Setting): PlayedTold {
  const table = seatTable(setting);
  const { told, seating } = setting;
  const lastStreet = STREETS.findLast(
    street => street === 'preflop' || told.streets[street] || told.steps.some(step => step.street === street),
  )!;
  for (const street of STREETS.slice(0, STREETS.indexOf(lastStreet) + 1)) {
    if (street !== 'preflop') table.betting = endStreet(table.betting).betting;
    table.street = street;
    const steps = told.steps.filter(step => step.street === street);
    const all = street === 'preflop' && steps.length === 0 ? usualOpening(table) : steps;
    if (street === 'preflop' && seating.straddler === 'BU' && all[0]) letBlindsWait(table, all[0]);
    for (const [place, step] of all.entries()) {
      table.coming = all.slice(place);
      if (!takeStep(table, step)) table.misfits.push(step);
    }
    // When the text ends with a bet, players whom it named on this street may still answer.
    table.coming = street === lastStreet ? all : [];
    if (street === lastStreet) endHand(table);
    else while (nextSeat(table)) passTurn(table);
  }
  const { seats, betting, straddle, moves, openStreet, neededBb, allInStackBb, misfits } = table;
  const { players } = betting;
  return {
    seats: seats.map(({ position, stackBb }, i) => ({ position, stackBb, hasFolded: players[i]!.hasFolded })),
    straddle,
    moves,
    potBb: toBb(potSize(players) - (uncalledBet(players)?.amount ?? 0)),
    lastStreet,
    openStreet,
    neededBb,
    allInStackBb,
    misfits,
  };
}

/** `isFixed`: his stack is told, not that of everybody. */
type Seat = { place: number; position: PositionLabel; stackBb: number; isFixed: boolean };
type Table = Pick<PlayedTold, 'straddle' | 'moves' | 'openStreet' | 'neededBb' | 'allInStackBb' | 'misfits'> & {
  setting: Setting;
  /** In the order of the betting. */
  seats: Seat[];
  betting: Betting;
  street: BettingStreet;
  /** What is told of this street and still to be played. */
  coming: readonly ToldStep[];
};

/** The betting counts whole chips. With so many to a big blind, $20 are $20 at $1/$3, too. */
const CHIPS_PER_BB = 6000;
const toChips = (bb: number) => Math.round(bb * CHIPS_PER_BB);
const toBb = (chips: number) => chips / CHIPS_PER_BB;

function seatTable(setting: Setting): Table {
  const { seating, stakes, stackOf, defaultStackBb } = setting;
  const seats = seating.positions.map((position, place): Seat => {
    const own = stackOf(position);
    return { place, position, stackBb: own ?? defaultStackBb, isFixed: own !== null };
  });
  const [smallBlind, bigBlind] = [seating.positions.indexOf('SB'), seating.positions.indexOf('BB')];
  const owed: Post[] = [
    { player: smallBlind, type: 'sb', amount: toChips(stakes.sbBb) },
    { player: bigBlind, type: 'bb', amount: toChips(1) },
    { player: bigBlind, type: 'dead', amount: toChips(stakes.anteBb) }, // one ante for the whole table
  ];
  if (seating.straddler) {
    const player = seating.positions.indexOf(seating.straddler);
    // Who has posted a blind only adds the rest.
    const posted = owed.find(post => post.player === player)?.amount ?? 0;
    owed.push({ player, type: 'straddle', amount: toChips(stakes.straddleBb) - posted });
  }
  const { betting, posts } = startBetting({
    stacks: seats.map(({ stackBb }) => toChips(stackBb)),
    bigBlind: toChips(1),
    posts: owed,
  });
  const straddle = posts.find(({ type }) => type === 'straddle');
  return {
    setting,
    seats,
    betting,
    ...(straddle && { straddle: { position: seats[straddle.player]!.position, addedBb: toBb(straddle.amount) } }),
    moves: [],
    openStreet: null,
    neededBb: null,
    allInStackBb: null,
    misfits: [],
    coming: [],
    street: 'preflop',
  };
}

const nextSeat = ({ seats, betting }: Table): Seat | undefined => seats[betting.toAct[0]!];
const hasToAct = ({ betting }: Table, { place }: Seat) => betting.toAct.includes(place);
const bettorAt = ({ betting }: Table, { place }: Seat): Bettor => betting.players[place]!;
const liveSeats = (table: Table) => table.seats.filter(seat => !bettorAt(table, seat).hasFolded);
const isFacingBet = (table: Table, seat: Seat) => bettorAt(table, seat).inFront < table.betting.bet;
/** Bets count, too. */
const raisesOn = ({ moves, street }: Table) =>
  moves.filter(move => move.street === street && (move.action === 'bet' || move.action === 'raise')).length;

/**
 * Behind a straddle on the button the small blind begins. In some houses the blinds wait for all but the straddler: there somebody
 * else is told to act first.
 */
function letBlindsWait(table: Table, first: ToldStep) {
  const { betting, seats } = table;
  const begins = seatOf(table, first);
  if (!begins || begins.place < 2) return;
  const turnOf = (place: number) => (place === seats.length - 1 ? 2 : place < 2 ? 1 : 0);
  table.betting = { ...betting, toAct: betting.toAct.toSorted((one, other) => turnOf(one) - turnOf(other)) };
}

/** "In a 3-bet pot ..." and nothing else about it: the blinds answer, the others open. */
function usualOpening({ setting: { told, seating }, seats, betting }: Table): ToldStep[] {
  const { game, cards, streets, steps } = told;
  const { hero, villain } = seating;
  const order = betting.toAct.map(place => seats[place]!.position);
  const [opener, other] = order.indexOf(hero) < order.indexOf(villain) ? ['hero', 'villain'] : ['villain', 'hero'];
  const step = (player: string, action: 'raise' | 'call'): ToldStep => ({
    street: 'preflop',
    player: player as ToldPlayer,
    action,
    isAllIn: false,
    size: null,
    isMentioned: false,
  });
  if (steps.length === 0 && Object.keys(streets).length === 0 && cards.size <= 1) {
    // "A5s in the SB vs BTN": he has opened, and it is the hero's turn.
    return told.seats.villain && opener === 'villain' ? [step('villain', 'raise')] : [];
  }
  const raises = game.raises ?? 1;
  const raised = Array.from({ length: raises }, (_, i) => step(i % 2 === 0 ? opener! : other!, 'raise'));
  return [...raised, step(raises % 2 === 1 ? other! : opener!, 'call')];
}

/** False for what can't happen now. */
function takeStep(table: Table, step: ToldStep): boolean {
  if (liveSeats(table).length < 2) return step.isMentioned;
  if (step.player === 'both') {
    const { action } = step;
    const { seating } = table.setting;
    while (nextSeat(table) && table.betting.bet === 0 && action === 'check') play(table, 'call');
    if (action === 'call' || action === 'fold' || action === 'limp') {
      for (let seat = nextSeat(table); seat && seat.position !== seating.hero; seat = nextSeat(table)) {
        // "Everybody limps", "both call": the two others.
        const isMeant = action === 'limp' || isInvolved(table, seat) || seating.limpers.includes(seat.position);
        play(table, isMeant && action !== 'fold' ? 'call' : 'fold');
      }
    }
    return true;
  }
  const seat = seatOf(table, step);
  if (!seat || (step.isMentioned && hasDone(table, seat, step))) return true;
  const { bet } = table.betting;
  // Who calls a straddle needs no raise.
  const hasBet = table.street === 'preflop' ? bet > toChips(1) || hasLimper(table) : bet > 0;
  // Who has checked and then raises was bet into.
  const isRaise = step.action === 'raise' && (step.size?.of === 'bet' || !hasToAct(table, seat));
  const isAnswer = ['call', 'fold'].includes(step.action) || isRaise;
  if (step.level && table.street === 'preflop') impliedRaises(table, seat, step.level - 1);
  else if (isAnswer && !hasBet) impliedBet(table, seat, step);
  // "He bets, he jams": in between somebody has raised him.
  const isAggressive = ['bet', 'raise', 'jam'].includes(step.action);
  if (isAggressive && hasBet && !hasToAct(table, seat) && table.betting.toAct.length === 1) {
    act(table, nextSeat(table)!, { ...IMPLIED, action: 'raise', street: table.street });
  }
  return comesTo(table, seat) && act(table, seat, step);
}

/** Lets the others act until it is his turn. False when it never is. */
function comesTo(table: Table, seat: Seat): boolean {
  while (hasToAct(table, seat) && nextSeat(table) !== seat) passTurn(table);
  return nextSeat(table) === seat;
}

/** "I called a 3-bet": before it, the two have raised in turn. */
function impliedRaises(table: Table, seat: Seat, wanted: number) {
  for (let missing = wanted - raisesOn(table); missing > 0; missing--) {
    const raiser = missing % 2 === 0 ? seat : opponentOf(table, seat);
    if (!raiser || !comesTo(table, raiser)) return;
    act(table, raiser, { ...IMPLIED, action: 'raise', street: table.street });
  }
}

/** Somebody calls, and the text didn't tell the bet. */
function impliedBet(table: Table, answering: Seat, { action, size }: ToldStep) {
  // "Everybody folds to me": nobody needs a bet for that before the flop.
  if (table.street === 'preflop' && (action === 'fold' || action === 'raise')) return;
  const bettor = opponentOf(table, answering);
  // "SB calls, I have K9s in the BB": nobody can have raised before him, so he limps.
  const turnOf = ({ place }: Seat) => table.betting.toAct.indexOf(place);
  const isFirst = bettor && hasToAct(table, answering) && turnOf(answering) < turnOf(bettor);
  if (table.street === 'preflop' && isFirst) return;
  if (bettor && comesTo(table, bettor))
    act(table, bettor, { ...IMPLIED, size: action === 'call' ? size : null, street: table.street });
}

const IMPLIED: Omit<ToldStep, 'street'> = {
  player: null,
  action: 'bet',
  isAllIn: false,
  size: null,
  isMentioned: false,
};

/** Whoever plays against him. */
function opponentOf(table: Table, seat: Seat): Seat | undefined {
  const { hero } = table.setting.seating;
  return seat.position === hero ? otherSeat(table) : table.seats.find(({ position }) => position === hero);
}

function otherSeat(table: Table): Seat | undefined {
  const { hero, villain } = table.setting.seating;
  const others = liveSeats(table).filter(({ position }) => position !== hero);
  return others.find(({ position }) => position === villain) ?? others[0];
}

function seatOf(table: Table, { player, action }: ToldStep): Seat | undefined {
  const { hero, villain, positionOf } = table.setting.seating;
  const at = (position: PositionLabel) => table.seats.find(seat => seat.position === position)!;
  if (player === 'hero') return at(hero);
  if (player === null) {
    // Who skips the "I" before the flop means himself.
    const isOwn = table.street === 'preflop' && hasToAct(table, at(hero)) && action !== 'fold';
    if (isOwn && !isInvolved(table, nextSeat(table)!)) return at(hero);
    return opensAsAggressor(table, action) ? at(hero) : nextSeat(table);
  }
  const named = player === 'villain' ? at(villain) : player === 'both' ? undefined : at(positionOf(player));
  return named && named.position !== hero && bettorAt(table, named).hasFolded ? otherSeat(table) : named;
}

/** "I raise, he calls. Flop: bet, fold." Who raised last goes on, and the others have checked, unless the text tells checks, too. */
function opensAsAggressor({ moves, street, setting }: Table, action: ToldStep['action']): boolean {
  const isFirst = !moves.some(move => move.street === street);
  const tellsChecks = setting.told.steps.some(step => step.player === null && step.action === 'check');
  const aggressor = moves.findLast(move => move.action === 'bet' || move.action === 'raise')?.position;
  return (
    isFirst &&
    !tellsChecks &&
    street !== 'preflop' &&
    ['bet', 'jam'].includes(action) &&
    aggressor === setting.seating.hero
  );
}

/** What is only named may have been told before: "he bets, I call the bet". */
function hasDone({ moves, street }: Table, { position }: Seat, { action }: ToldStep): boolean {
  const own = moves.filter(move => move.street === street && move.position === position);
  if (action === 'check') return own.length > 0;
  const isAggressive = ['bet', 'raise', 'jam'].includes(action);
  return own.some(move => (isAggressive ? ['bet', 'raise'].includes(move.action) : move.action === action));
}

const hasLimper = ({ moves }: Table) => moves.some(({ street, action }) => street === 'preflop' && action === 'call');

const UNNAMED: ToldStep['player'][] = ['hero', 'villain', 'both'];

/** The text goes on to name him, on this street or a later one. */
function isInvolved({ setting, street, coming }: Table, { position }: Seat): boolean {
  const { told, seating } = setting;
  const { hero, villain, positionOf } = seating;
  if (position === hero) return true;
  const later = told.steps.filter(step => STREETS.indexOf(step.street) > STREETS.indexOf(street));
  const isHim = (player: ToldStep['player']) =>
    player === 'villain' || player === 'both'
      ? position === villain
      : player !== null && player !== 'hero' && positionOf(player) === position;
  const players = [...[...coming, ...later].map(({ player }) => player), ...told.cards.keys()];
  // "One caller", who is then called by his seat, is nobody else.
  const isLeftOpen = street !== 'preflop' && !players.some(player => player && !UNNAMED.includes(player));
  return players.some(isHim) || (isLeftOpen && position === villain);
}

/** The next player does what the text has left out: the least that keeps him in a hand in which he still plays. */
function passTurn(table: Table) {
  const seat = nextSeat(table)!;
  const isPreflop = table.street === 'preflop';
  const isRaised = raisesOn(table) > 0;
  const stays =
    isCounted(table, seat) || (isInvolved(table, seat) && (!isPreflop || isRaised || hasLaterStreet(table)));
  const isLast = !isPreflop && liveSeats(table).length === 2;
  play(table, stays || isLast || !isFacingBet(table, seat) ? 'call' : 'fold');
}

/** One of the "three callers" whom the text doesn't name. Each of them calls one raise, or limps once. */
function isCounted({ street, moves, setting }: Table, { position }: Seat): boolean {
  const { callers, limpers } = setting.seating;
  const firstRaise = moves.findIndex(({ action }) => action === 'raise');
  const hasCalled = moves
    .slice(Math.max(0, firstRaise))
    .some(move => move.position === position && move.action === 'call');
  return street === 'preflop' && !hasCalled && (firstRaise < 0 ? limpers : callers).includes(position);
}

const hasLaterStreet = ({ setting: { told }, street }: Table) =>
  told.steps.some(step => STREETS.indexOf(step.street) > STREETS.indexOf(street));

/** False for what he can't do now. */
function act(table: Table, seat: Seat, step: ToldStep): boolean {
  const isFacing = isFacingBet(table, seat);
  const { action, isAllIn } = step;
  if (action === 'check' && isFacing) return false;
  if (action === 'fold') play(table, isFacing || table.street === 'preflop' ? 'fold' : 'call');
  else if (action === 'check' || ((action === 'call' || action === 'limp') && !isAllIn)) play(table, 'call');
  else if (isAllIn) raiseTo(table, seat, allInTotal(table, seat, step));
  else return raiseTo(table, seat, totalOf(table, seat, step));
  return true;
}

/** All that he has. A told amount says how much that is, unless the player has set his stack. */
function allInTotal(table: Table, seat: Seat, { size }: ToldStep): number {
  const { assume, stakes } = table.setting;
  const isCorrected = assume.fixes.stacks.has(seatName(seat.position)) || assume.fixes.values.has('effStackBB');
  if (size?.of === 'chips' && !isCorrected) {
    const betBb = toBb(table.betting.bet);
    const amount = sizeInBb(size, stakes, betBb);
    const total = toChips(size.isMore || amount <= betBb ? betBb + amount : amount);
    const player = bettorAt(table, seat);
    const players = table.betting.players.with(seat.place, { ...player, chips: total - player.inFront });
    table.betting = { ...table.betting, players };
    seat.stackBb = toBb(total - player.inFront + potSize([player]));
    table.allInStackBb = Math.max(table.allInStackBb ?? 0, seat.stackBb);
  }
  const { chips, inFront } = bettorAt(table, seat);
  return toBb(inFront + chips);
}

/** Nobody raises to more than this many times the bet before. */
const MOST_TIMES = 6;

function totalOf(table: Table, seat: Seat, { size }: ToldStep): number {
  const { betting, street, setting } = table;
  const betBb = toBb(betting.bet);
  const potBb = toBb(potSize(betting.players));
  const usual = () => {
    const { field, label, bb } = usualSize(table, seat, potBb);
    return setting.assume.number(field, roundTo(bb, 2), label, 'You named no size, so it is a usual one.');
  };
  if (!size) return usual();
  if (street === 'preflop' && size.of === 'pot' && raisesOn(table) === 0 && size.isVague) return usual();
  if (size.of === 'pot') return roundTo(betBb + size.share * (potBb + betBb - toBb(bettorAt(table, seat).inFront)), 2);
  // "3-bets 12x" counts big blinds.
  if (size.of === 'bet' && street === 'preflop' && size.times > MOST_TIMES) return size.times;
  if (size.of === 'bet') return roundTo(betBb === 0 ? potBb / 2 : size.times * betBb, 2);
  const amount = sizeInBb(size, setting.stakes, betBb);
  return size.isMore || amount <= betBb ? betBb + amount : amount;
}

function usualSize(table: Table, { position }: Seat, potBb: number) {
  const { street, moves } = table;
  const betBb = toBb(table.betting.bet);
  const raises = raisesOn(table);
  const isBlind = position === 'SB' || position === 'BB';
  if (street === 'preflop') {
    const limpers = moves.filter(({ action }) => action === 'call').length;
    if (raises === 0)
      return { field: 'openBB', label: 'First raise to, in bb', bb: ((isBlind ? 3 : 2.5) + limpers) * betBb };
    const name = `${raises + 2}-bet`;
    const times = raises === 1 ? (isBlind ? 4 : 3) : 2.3;
    return { field: `raise${raises + 2}BB`, label: `${name} to, in bb`, bb: times * betBb };
  }
  const place = capitalized(street);
  if (betBb === 0) return { field: `${street}BetBB`, label: `${place} bet, in bb`, bb: potBb / 2 };
  const again = raises > 1 ? raises : '';
  return { field: `${street}Raise${again}BB`, label: `${place} raise to, in bb`, bb: 3 * betBb };
}

/** False for less than what was bet before, which is a call. */
function raiseTo(table: Table, seat: Seat, totalBb: number): boolean {
  const total = toChips(totalBb);
  if (total <= table.betting.bet) {
    play(table, 'call');
    return false;
  }
  const player = bettorAt(table, seat);
  if (total > player.inFront + player.chips && !seat.isFixed) {
    table.neededBb = Math.max(table.neededBb ?? 0, toBb(potSize([player]) - player.inFront + total));
  }
  play(table, total);
  return true;
}

/** The next player folds, raises, or calls and checks. What he told counts, even where a raise should have been larger. */
function play(table: Table, choice: Choice) {
  const { position } = nextSeat(table)!;
  const { betting, action } = move({ ...table.betting, minRaise: 0 }, choice);
  table.betting = betting;
  const { type, amount, isAllIn } = action;
  table.moves.push({ street: table.street, position, action: type, addedBb: toBb(amount), isAllIn });
}

/** Where the text ends, the hand may end too, or wait for the hero. */
function endHand(table: Table) {
  const { setting, street } = table;
  const { told, seating, assume } = setting;
  const isShown = told.winner !== null || [...told.cards.keys()].some(player => player !== 'hero');
  for (let seat = nextSeat(table); seat; seat = nextSeat(table)) {
    if (seat.position === seating.hero) {
      // Who doesn't tell what he did asks for it.
      if (!isShown) {
        table.openStreet = street;
        return;
      }
      play(table, 'call');
    } else if (!isFacingBet(table, seat)) play(table, 'call');
    else if (isCounted(table, seat)) play(table, 'call');
    else if (isShown && told.winner !== 'hero' && isInvolved(table, seat)) play(table, 'call');
    else if (street === 'preflop' && !isInvolved(table, seat)) play(table, 'fold');
    else if (isShown && told.cards.size > 1) play(table, 'call');
    else {
      const answer = assume.choice(
        'ending',
        'folds',
        ['folds', 'calls'],
        `${seatName(seat.position)} answers the last bet`,
        "You didn't say what he did.",
      );
      play(table, answer === 'calls' ? 'call' : 'fold');
    }
  }
}
