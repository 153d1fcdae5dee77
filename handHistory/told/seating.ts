import type { PositionLabel } from '../handRecord';
import { POSITIONS, seatName } from '../positions';
import type { Assume } from './assumptions';
import { assumedStraddler } from './straddle';
import type { ToldAction, ToldHand, ToldPlayer, ToldSeat } from './toldHand';

export type Seating = {
  /** In the order in which they act after the flop. */
  positions: PositionLabel[];
  hero: PositionLabel;
  /** The seat of the player whom the text only calls "he". */
  villain: PositionLabel;
  positionOf: (seat: ToldSeat) => PositionLabel;
  straddler: PositionLabel | null;
  /** Callers and limpers of whom the text only says how many there were. */
  callers: PositionLabel[];
  limpers: PositionLabel[];
};

/** In the order in which they act before the flop. */
const SEATS: readonly ToldSeat[] = [
  ...(['UTG', 'EP', 'UTG+1', 'UTG+2', 'UTG+3', 'MP1', 'MP', 'MP2', 'LJ', 'MP3', 'HJ'] as const),
  ...(['CO', 'BU', 'SB', 'BB'] as const),
];

/** Finds a table that has every seat of the description, and a seat for everybody who was given none. */
export function seatPlayers(told: ToldHand, assume: Assume): Seating {
  const named = new Set<ToldSeat>([...told.steps.map(({ player }) => player), ...told.cards.keys()].filter(isSeat));
  const opener = told.steps.find(
    ({ action, street }) => street === 'preflop' && ['raise', 'limp', 'jam'].includes(action),
  );
  const hasHeroOpened = opener
    ? ['hero', null].includes(opener.player)
    : told.seats.hero !== 'BB' && told.seats.hero !== 'SB';

  let { hero } = told.seats;
  if (told.game.players === 2 && (!hero || !told.seats.villain)) {
    hero ??= hasHeroOpened || named.has('BB') ? 'BU' : 'BB';
    told.seats.villain = hero === 'BB' ? 'BU' : 'BB';
  }
  const { straddle } = told.game;
  if (straddle?.player === 'hero') hero ??= 'UTG';
  if (hero) named.delete(hero);
  // "He" is most likely the player whom the text names last, since he is still in the hand.
  // Whoever limped before he raised sits before him: "4 limpers, I raise, BB calls".
  const hasLimped = told.steps.some(({ player, action }) => player === 'villain' && action === 'limp');
  const hasOwnDeed = (seat: ToldSeat) =>
    ['limp', 'raise', 'jam'].includes(told.steps.find(({ player }) => player === seat)?.action ?? '');
  const candidates = [...named].filter(seat => !hasLimped || (isBefore(seat, hero ?? 'SB') && !hasOwnDeed(seat)));
  const last = told.steps.findLast(
    ({ player, action }) => candidates.includes(player as ToldSeat) && action !== 'fold',
  );
  let villain = told.seats.villain ?? (last?.player as ToldSeat | undefined) ?? candidates[0];
  const { heroActs } = told.game;
  if (!hero && !villain && heroActs) [hero, villain] = heroActs === 'first' ? ['BB', 'BU'] : ['BU', 'BB'];
  if (!hero) {
    const free = (hasHeroOpened ? BEFORE : BEHIND).filter(seat => !named.has(seat) && seat !== villain);
    const fits = free.find(seat => !villain || isBefore(seat, villain) === hasHeroOpened) ?? free[0]!;
    hero = seatFrom(assume.choice('heroPos', seatName(fits), OPTIONS, 'Your seat', "You didn't say where you sat."));
  }
  if (!villain) {
    const free = (hasHeroOpened ? BEHIND : BEFORE).filter(seat => seat !== hero && !(hasLimped && named.has(seat)));
    const fits = free.find(seat => isBefore(hero, seat) === hasHeroOpened) ?? free[0]!;
    const isNeeded = told.steps.some(({ player }) => player === 'villain' || player === 'both' || player === null);
    villain = isNeeded
      ? seatFrom(
          assume.choice('villainPos', seatName(fits), OPTIONS, "Your opponent's seat", "You didn't say where he sat."),
        )
      : fits;
    if (villain === hero) villain = fits;
  }

  const { players } = told.game;
  const straddler = straddle?.player === 'hero' ? hero : straddle?.player;
  // Between two, the small blind is the button.
  const seats =
    players === 2 ? [hero, villain] : [...new Set([hero, villain, ...named, ...(straddler ? [straddler] : [])])];
  const wanted = players ?? Number(assume.fixes.values.get('players') ?? (told.game.isTournament ? 8 : 6));
  const isCounted = players !== null;
  const least = Math.min(10, Math.max(2, Math.round(wanted) || 6));
  const { callers, limpers } = told.unnamed;
  // "UTG raised, 3 callers, I ..."
  const acting = Math.max(limpers, !hasHeroOpened && callers > 0 ? callers + 1 : 0);
  // Who has straddled sits before them.
  const before = acting > 0 && straddle ? acting + 1 : acting;
  const count = tableFor(seats, least, isCounted, straddler === hero ? 0 : before);
  if (players === null || count !== players) {
    const reason =
      count > wanted
        ? 'With fewer players, no seat has the name that you gave.'
        : "You didn't say how many were at the table.";
    assume.number('players', count, 'Players at the table', reason);
  }
  const positionOf = (seat: ToldSeat) => positionAt(seat, count, isCounted)!;
  const positions = POSITIONS[count]!;
  const seated = { positions, hero: positionOf(hero), villain: positionOf(villain), positionOf };
  const straddled = straddler ? positionOf(straddler) : straddle && assumedStraddler(told, seated, assume);
  /** The first free seats of an order, beside the hero and whoever else is told of. */
  const free = (order: ToldSeat[], others: ToldSeat[], wanted: number) => {
    const taken = [straddled, ...[hero, ...others].map(positionOf)];
    const positions = [...new Set(order)].flatMap(seat => positionOf(seat) ?? []);
    return positions.filter(position => !taken.includes(position)).slice(0, Math.max(0, wanted));
  };
  // "UTG raised, 2 callers, I ...": they sit between the two.
  const isBetween = (seat: ToldSeat) => isBefore(villain, seat) && isBefore(seat, hero);
  const raiser = told.steps.find(
    ({ player, action, street }) => street === 'preflop' && named.has(player as ToldSeat) && RAISES.includes(action),
  );
  const isCalling = (seat: ToldSeat) => seat !== raiser?.player && (hasHeroOpened || isBetween(seat));
  // "I open, 2 callers, SB jams": they sit between the two.
  const isInTime = (seat: ToldSeat) =>
    !hasHeroOpened || !raiser || (isBefore(hero, seat) && isBefore(seat, raiser.player as ToldSeat));
  const between = hasHeroOpened ? [] : BEFORE.filter(isBetween);
  const known = [...named, ...(told.seats.villain || !hasHeroOpened ? [villain] : [])];
  const limping = free(
    BEFORE.filter(seat => isBefore(seat, hero)),
    [...named, villain],
    limpers - 1,
  );
  const unnamed = {
    // "3 limpers, I raise, two call": two of the limpers.
    callers:
      limpers > 0
        ? [positionOf(villain), ...limping].slice(0, callers)
        : free([...between, ...BEHIND].filter(isInTime), known, callers - new Set(known.filter(isCalling)).size),
    limpers: limping,
  };
  const others = [...new Set([...unnamed.callers, ...unnamed.limpers])].map(seatName).join(', ');
  if (others) assume.fact('otherSeats', others, `Also in the pot: ${others}`, "You didn't say where they sat.");
  return { ...seated, straddler: straddled, ...unnamed };
}

/** Where somebody most likely sits who opens, and who answers an open. */
const BEFORE: ToldSeat[] = ['BU', 'CO', 'UTG+1', 'UTG', 'SB', 'HJ', 'LJ', 'UTG+2'];
const BEHIND: ToldSeat[] = ['BB', 'SB', 'BU', 'CO', 'UTG+1', 'UTG', 'HJ', 'LJ'];
const RAISES: ToldAction[] = ['raise', 'jam'];
const OPTIONS = ['UTG', 'UTG+1', 'CO', 'BTN', 'SB', 'BB'];

const seatFrom = (name: string) => (name === 'BTN' ? 'BU' : name) as ToldSeat;

const isBefore = (seat: ToldSeat, other: ToldSeat) => SEATS.indexOf(seat) < SEATS.indexOf(other);
const isSeat = (player: ToldPlayer | 'both' | null): player is ToldSeat => SEATS.includes(player as ToldSeat);

/** The smallest table from the given size on that has a seat of its own for each of them, and for as many others before the first. */
function tableFor(seats: ToldSeat[], players: number, isCounted: boolean, others: number): number {
  for (let count = players; count < 10; count++) {
    const positions = seats.map(seat => positionAt(seat, count, isCounted));
    const before = POSITIONS[count]!.slice(2);
    const hero = before.indexOf(positions[0]!);
    const hasRoom = isCounted || (hero < 0 ? before.length : hero) >= others;
    if (hasRoom && !positions.includes(undefined) && new Set(positions).size === seats.length) return count;
  }
  return 10;
}

function positionAt(seat: ToldSeat, players: number, isCounted: boolean): PositionLabel | undefined {
  const positions = POSITIONS[players]!;
  if (players === 2 && seat === 'BU') return 'SB';
  const name = seat === 'EP' ? 'UTG' : seat === 'MP' ? middlePosition(players) : seat;
  const own = positions.find(position => position === name);
  if (own) return own;
  const behindBlinds = positions.slice(2);
  // MP1 to MP3 lie before the cutoff. Fewer players have fewer of them.
  const middle = ['MP1', 'MP2', 'MP3'].indexOf(seat);
  const middleSeats = players >= 9 ? 3 : players >= 7 ? 2 : 1;
  if (middle >= 0) return middle < middleSeats ? behindBlinds.at(middle - middleSeats - 2) : undefined;
  if (seat === 'UTG+3' && players >= 8) return behindBlinds[3];
  if (seat === 'UTG+2' && players === 8 && isCounted) return 'LJ';
  // "6-max, HJ opens": rooms have other names for him there.
  const beforeButton = { HJ: -3, LJ: -4 }[seat as string];
  return isCounted && beforeButton ? behindBlinds.at(beforeButton) : undefined;
}

/** The seat that players call "MP", which is not always the one that rooms call so. With six players, it is the second. */
const middlePosition = (players: number): PositionLabel =>
  players <= 5 ? 'UTG' : players <= 7 ? 'UTG+1' : players <= 9 ? 'LJ' : 'MP';
