import type { BettingStreet, PositionLabel } from '../handRecord';
import { seatName } from '../positions';
import type { Assume } from './assumptions';
import { STREETS } from './readSteps';
import type { Seating } from './seating';
import type { ToldHand, ToldPlayer, ToldSize, ToldStep } from './toldHand';

/** A hand that could have been played so, from the first action to the last. Amounts are in big blinds. */
export type PlayedTold = {
  seats: PlayedSeat[];
  moves: PlayedMove[];
  /** The last street that was dealt. */
  lastStreet: BettingStreet;
  /** The hero's decision with which the description ends. */
  openStreet: BettingStreet | null;
  /** More than the assumed stacks hold: a told bet was larger. */
  neededBb: number | null;
  /** What somebody had who went all in for a told amount. */
  allInStackBb: number | null;
};
export type PlayedSeat = {
  position: PositionLabel;
  stackBb: number;
  /** With the ante, which is no part of a bet. */
  putBb: number;
  anteBb: number;
  hasFolded: boolean;
};
export type PlayedMove = {
  street: BettingStreet;
  position: PositionLabel;
  action: 'fold' | 'check' | 'call' | 'bet' | 'raise';
  addedBb: number;
  isAllIn: boolean;
};

export type Stakes = { sbBb: number; anteBb: number; bigBlind: number; speaksMoney: boolean };
type Setting = {
  told: ToldHand;
  seating: Seating;
  stakes: Stakes;
  /** Null for who has what everybody has. */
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
    beginStreet(table, street);
    const steps = told.steps.filter(step => step.street === street);
    const all = street === 'preflop' && steps.length === 0 ? usualOpening(told, seating) : steps;
    for (const step of all) takeStep(table, step);
    if (street === lastStreet) endHand(table);
    else endStreet(table);
  }
  const { seats, moves, openStreet, neededBb, allInStackBb } = table;
  return {
    seats: seats.map(({ position, stackBb, putBb, anteBb, hasFolded }) => ({
      position,
      stackBb,
      putBb,
      anteBb,
      hasFolded,
    })),
    moves,
    lastStreet,
    openStreet,
    neededBb,
    allInStackBb,
  };
}

type Seat = PlayedSeat & { frontBb: number; isFixed: boolean };
type Table = Pick<PlayedTold, 'moves' | 'openStreet' | 'neededBb' | 'allInStackBb'> & {
  setting: Setting;
  /** In the order in which they act after the flop. */
  seats: Seat[];
  street: BettingStreet;
  /** Who still has to act, the next one first. */
  queue: Seat[];
  highestBb: number;
  raises: number;
};

function seatTable(setting: Setting): Table {
  const { seating, stakes, stackOf, defaultStackBb } = setting;
  const { positions } = seating;
  const seats = positions.map((position): Seat => {
    const own = stackOf(position);
    const stackBb = own ?? defaultStackBb;
    const blind = position === 'BB' ? 1 : position === 'SB' ? stakes.sbBb : 0;
    const frontBb = Math.min(blind, stackBb);
    const anteBb = position === 'BB' ? Math.min(stakes.anteBb, stackBb - frontBb) : 0;
    return {
      position,
      stackBb,
      frontBb,
      putBb: round(frontBb + anteBb),
      anteBb,
      hasFolded: false,
      isFixed: own !== null,
    };
  });
  return {
    setting,
    seats,
    moves: [],
    openStreet: null,
    neededBb: null,
    allInStackBb: null,
    street: 'preflop',
    queue: [],
    highestBb: 1,
    raises: 0,
  };
}

function beginStreet(table: Table, street: BettingStreet) {
  table.street = street;
  table.raises = 0;
  if (street !== 'preflop') {
    table.highestBb = 0;
    for (const seat of table.seats) seat.frontBb = 0;
  }
  const order = street === 'preflop' ? preflopOrder(table.seats) : table.seats;
  const canAct = order.filter(canStillAct);
  table.queue = canAct.length > 1 || (street === 'preflop' && canAct.length > 0) ? canAct : [];
}

/** Before the flop the blinds act last. Between two, the small blind is the button. */
function preflopOrder<Item>(seats: readonly Item[]): Item[] {
  const blinds = seats.length === 2 ? 1 : 2;
  return [...seats.slice(blinds), ...seats.slice(0, blinds)];
}

const canStillAct = ({ hasFolded, stackBb, putBb }: Seat) => !hasFolded && stackBb - putBb > DUST;
const liveSeats = ({ seats }: Table) => seats.filter(({ hasFolded }) => !hasFolded);
/** Less than any chip. */
const DUST = 0.001;
const round = (bb: number) => Math.round(bb * 100) / 100;

/** "In a 3-bet pot ..." and nothing else about it: the blinds answer, the others open. */
function usualOpening({ game, cards, streets, steps }: ToldHand, { hero, villain, positions }: Seating): ToldStep[] {
  if (steps.length === 0 && Object.keys(streets).length === 0 && cards.size <= 1) return [];
  const order = preflopOrder(positions);
  const [opener, other] = order.indexOf(hero) < order.indexOf(villain) ? ['hero', 'villain'] : ['villain', 'hero'];
  const step = (player: string, action: 'raise' | 'call'): ToldStep => ({
    street: 'preflop',
    player: player as ToldPlayer,
    action,
    isAllIn: false,
    size: null,
    isMentioned: false,
  });
  const raises = game.raises ?? 1;
  const raised = Array.from({ length: raises }, (_, i) => step(i % 2 === 0 ? opener! : other!, 'raise'));
  return [...raised, step(raises % 2 === 1 ? other! : opener!, 'call')];
}

function takeStep(table: Table, step: ToldStep) {
  if (liveSeats(table).length < 2) return;
  if (step.player === 'both') {
    const { action } = step;
    const { hero } = table.setting.seating;
    while (table.queue.length > 0 && table.highestBb === 0 && action === 'check') move(table, 'check');
    // "Both call": the two others.
    if (action === 'call' || action === 'fold') {
      while (table.queue[0] && table.queue[0].position !== hero) {
        move(table, isInvolved(table, table.queue[0]) ? action : 'fold');
      }
    }
    return;
  }
  const seat = seatOf(table, step);
  if (!seat || (step.isMentioned && hasDone(table, seat, step))) return;
  const isAnswer = ['call', 'fold'].includes(step.action) || (step.action === 'raise' && step.size?.of === 'bet');
  const hasBet = table.street === 'preflop' ? table.raises > 0 || hasLimper(table) : table.highestBb > 0;
  if (isAnswer && !hasBet) impliedBet(table, seat, step);
  // "He bets, he jams": in between somebody has raised him.
  const [next] = table.queue;
  const isAggressive = ['bet', 'raise', 'jam'].includes(step.action);
  if (next && !table.queue.includes(seat) && isAggressive && hasBet && table.queue.length === 1) {
    act(table, next, { ...IMPLIED, action: 'raise', street: table.street });
  }
  if (comesTo(table, seat)) act(table, seat, step);
}

/** Lets the others act until it is his turn. False when it never is. */
function comesTo(table: Table, seat: Seat): boolean {
  while (table.queue.includes(seat) && table.queue[0] !== seat) passTurn(table);
  return table.queue[0] === seat;
}

/** Somebody calls, and the text didn't tell the bet. */
function impliedBet(table: Table, answering: Seat, { action }: ToldStep) {
  // "Everybody folds to me": nobody needs a bet for that before the flop.
  if (table.street === 'preflop' && (action === 'fold' || action === 'raise')) return;
  const { seating } = table.setting;
  const hero = table.seats.find(({ position }) => position === seating.hero)!;
  const bettor = answering === hero ? otherSeat(table) : hero;
  if (bettor && comesTo(table, bettor)) act(table, bettor, { ...IMPLIED, street: table.street });
}

const IMPLIED: Omit<ToldStep, 'street'> = {
  player: null,
  action: 'bet',
  isAllIn: false,
  size: null,
  isMentioned: false,
};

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
    const isOwn = table.street === 'preflop' && table.queue.includes(at(hero)) && action !== 'fold';
    return isOwn && !isInvolved(table, table.queue[0]!) ? at(hero) : table.queue[0];
  }
  const named = player === 'villain' ? at(villain) : player === 'both' ? undefined : at(positionOf(player));
  return named?.hasFolded && named.position !== hero ? otherSeat(table) : named;
}

/** What is only named may have been told before: "he bets, I call the bet". */
function hasDone({ moves, street }: Table, { position }: Seat, { action }: ToldStep): boolean {
  const own = moves.filter(move => move.street === street && move.position === position);
  if (action === 'check') return own.length > 0;
  const isAggressive = ['bet', 'raise', 'jam'].includes(action);
  return own.some(move => (isAggressive ? ['bet', 'raise'].includes(move.action) : move.action === action));
}

const hasLimper = ({ moves }: Table) => moves.some(({ street, action }) => street === 'preflop' && action === 'call');

/** He is named in the text, on this street or a later one. */
function isInvolved({ setting, street }: Table, { position }: Seat): boolean {
  const { told, seating } = setting;
  const { hero, villain, positionOf } = seating;
  if (position === hero) return true;
  const isLater = (step: ToldStep) => STREETS.indexOf(step.street) >= STREETS.indexOf(street);
  const isHim = (player: ToldStep['player']) =>
    player === 'villain' || player === 'both'
      ? position === villain
      : player !== null && player !== 'hero' && positionOf(player) === position;
  return told.steps.some(step => isLater(step) && isHim(step.player)) || (street !== 'preflop' && position === villain);
}

/** The next player does what the text has left out: the least that keeps him in a hand in which he still plays. */
function passTurn(table: Table) {
  const [seat] = table.queue as [Seat];
  const isFacing = table.highestBb - seat.frontBb > DUST;
  if (!isFacing) return move(table, 'check');
  const stays = isInvolved(table, seat) && (table.street !== 'preflop' || table.raises > 0 || hasLaterStreet(table));
  move(table, stays || (table.street !== 'preflop' && liveSeats(table).length === 2) ? 'call' : 'fold');
}

const hasLaterStreet = ({ setting: { told }, street }: Table) =>
  told.steps.some(step => STREETS.indexOf(step.street) > STREETS.indexOf(street));

function act(table: Table, seat: Seat, step: ToldStep) {
  const isFacing = table.highestBb - seat.frontBb > DUST;
  const { action, isAllIn } = step;
  if (action === 'fold') return isFacing || table.street === 'preflop' ? move(table, 'fold') : move(table, 'check');
  if (action === 'check') return isFacing ? undefined : move(table, 'check');
  if ((action === 'call' || action === 'limp') && !isAllIn) return move(table, isFacing ? 'call' : 'check');
  const totalBb = isAllIn ? allInTotal(table, seat, step) : totalOf(table, seat, step);
  if (totalBb <= table.highestBb + DUST) return move(table, 'call');
  raiseTo(table, seat, totalBb);
}

/** All that he has. A told amount says how much that is, unless the player has set his stack. */
function allInTotal(table: Table, seat: Seat, { size }: ToldStep): number {
  const { assume, stakes } = table.setting;
  const isCorrected = assume.fixes.stacks.has(seatLabel(seat.position)) || assume.fixes.values.has('effStackBB');
  if (size?.of === 'chips' && !isCorrected) {
    const amount = inBb(size, stakes, table.highestBb);
    const isOnTop = size.isMore || amount <= table.highestBb;
    const totalBb = round(isOnTop ? table.highestBb + amount : amount);
    seat.stackBb = round(seat.putBb - seat.frontBb + totalBb);
    table.allInStackBb = Math.max(table.allInStackBb ?? 0, seat.stackBb);
  }
  return round(seat.frontBb + seat.stackBb - seat.putBb);
}

/** "BTN" */
export const seatLabel = seatName;

function totalOf(table: Table, seat: Seat, { size }: ToldStep): number {
  const { highestBb, street, setting } = table;
  const potBb = table.seats.reduce((sum, { putBb }) => sum + putBb, 0);
  const leastBb = highestBb === 0 ? 0 : highestBb;
  const usual = () => {
    const { field, label, bb } = usualSize(table, seat, potBb);
    return setting.assume.number(field, round(bb), label, 'You named no size, so it is a usual one.');
  };
  if (!size) return usual();
  let totalBb: number;
  if (size.of === 'pot') totalBb = highestBb + size.share * (potBb + highestBb - seat.frontBb);
  else if (size.of === 'bet') totalBb = highestBb === 0 ? potBb / 2 : size.times * highestBb;
  else {
    const amount = inBb(size, setting.stakes, leastBb);
    totalBb = size.isMore || amount <= leastBb ? highestBb + amount : amount;
  }
  if (street === 'preflop' && size.of === 'pot' && table.raises === 0 && size.isVague) return usual();
  return round(totalBb);
}

/** A bare number is money where the blinds are, as long as it would be a bet at all. */
function inBb({ amount, unit }: Extract<ToldSize, { of: 'chips' }>, stakes: Stakes, leastBb: number): number {
  const asMoney = amount / stakes.bigBlind;
  if (unit === 'money') return asMoney;
  return unit === null && stakes.speaksMoney && asMoney > Math.max(leastBb, 0.9) ? asMoney : amount;
}

function usualSize({ street, raises, highestBb, moves }: Table, { position }: Seat, potBb: number) {
  const isBlind = position === 'SB' || position === 'BB';
  if (street === 'preflop') {
    const limpers = moves.filter(({ action }) => action === 'call').length;
    if (raises === 0) return { field: 'openBB', label: 'First raise to, in bb', bb: (isBlind ? 3 : 2.5) + limpers };
    const name = `${raises + 2}-bet`;
    const times = raises === 1 ? (isBlind ? 4 : 3) : 2.3;
    return { field: `raise${raises + 2}BB`, label: `${name} to, in bb`, bb: times * highestBb };
  }
  const place = street[0]!.toUpperCase() + street.slice(1);
  if (highestBb === 0) return { field: `${street}BetBB`, label: `${place} bet, in bb`, bb: potBb / 2 };
  const again = raises > 1 ? raises : '';
  return { field: `${street}Raise${again}BB`, label: `${place} raise to, in bb`, bb: 3 * highestBb };
}

function raiseTo(table: Table, seat: Seat, totalBb: number) {
  const mostBb = round(seat.frontBb + seat.stackBb - seat.putBb);
  if (totalBb > mostBb + DUST) {
    const neededBb = seat.putBb - seat.frontBb + totalBb;
    if (!seat.isFixed) table.neededBb = Math.max(table.neededBb ?? 0, neededBb);
  }
  const toBb = Math.min(totalBb, mostBb);
  if (toBb <= table.highestBb + DUST) return move(table, 'call');
  const action = table.highestBb === 0 ? 'bet' : 'raise';
  put(table, seat, action, toBb - seat.frontBb);
  table.highestBb = toBb;
  table.raises++;
  const behind = [...table.seats, ...table.seats];
  const place = table.seats.indexOf(seat);
  table.queue = behind.slice(place + 1, place + table.seats.length).filter(canStillAct);
}

/** The next player folds, checks or calls. */
function move(table: Table, action: 'fold' | 'check' | 'call') {
  const seat = table.queue.shift()!;
  if (action === 'fold') seat.hasFolded = true;
  const left = seat.stackBb - seat.putBb;
  put(table, seat, action, action === 'call' ? Math.min(table.highestBb - seat.frontBb, left) : 0);
  if (liveSeats(table).length < 2) table.queue = [];
}

function put({ moves, street }: Table, seat: Seat, action: PlayedMove['action'], bb: number) {
  const addedBb = round(bb);
  seat.frontBb = round(seat.frontBb + addedBb);
  seat.putBb = round(seat.putBb + addedBb);
  const isAllIn = addedBb > 0 && seat.stackBb - seat.putBb <= DUST;
  moves.push({ street, position: seat.position, action, addedBb, isAllIn });
}

function endStreet(table: Table) {
  while (table.queue.length > 0) passTurn(table);
}

/** Where the text ends, the hand may end too, or wait for the hero. */
function endHand(table: Table) {
  const { setting, street, moves } = table;
  const { told, seating, assume } = setting;
  const isShown = told.winner !== null || [...told.cards.keys()].some(player => player !== 'hero');
  while (table.queue.length > 0) {
    const [seat] = table.queue as [Seat];
    const isFacing = table.highestBb - seat.frontBb > DUST;
    const hasStarted = moves.some(move => move.street === street);
    if (seat.position === seating.hero) {
      if (!isShown && (told.hasQuestion || (hasStarted && (street !== 'preflop' || table.raises > 0)))) {
        table.openStreet = street;
        return;
      }
      move(table, isFacing ? 'call' : 'check');
    } else if (!isFacing) move(table, 'check');
    else if (isShown && told.winner !== 'hero' && isInvolved(table, seat)) move(table, 'call');
    else if (street === 'preflop' && !isInvolved(table, seat)) move(table, 'fold');
    else if (isShown && told.cards.size > 1) move(table, 'call');
    else {
      const answer = assume.choice(
        'ending',
        'folds',
        ['folds', 'calls'],
        `${seatLabel(seat.position)} answers the last bet`,
        "You didn't say what he did.",
      );
      move(table, answer === 'calls' ? 'call' : 'fold');
    }
  }
}
