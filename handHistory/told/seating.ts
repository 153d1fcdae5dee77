import type { PositionLabel } from '../handRecord';
import { POSITIONS, seatName } from '../positions';
import type { Assume } from './assumptions';
import type { ToldHand, ToldPlayer, ToldSeat } from './toldHand';

export type Seating = {
  /** In the order in which they act after the flop. */
  positions: PositionLabel[];
  hero: PositionLabel;
  /** Whoever is only called "he". */
  villain: PositionLabel;
  positionOf: (seat: ToldSeat) => PositionLabel;
};

/** In the order in which they act before the flop. */
const SEATS: readonly ToldSeat[] = ['UTG', 'EP', 'UTG+1', 'UTG+2', 'MP', 'LJ', 'HJ', 'CO', 'BU', 'SB', 'BB'];

/** Finds a table that has every seat of the description, and a seat for everybody who was given none. */
export function seatPlayers(told: ToldHand, assume: Assume): Seating {
  const others = new Set<ToldSeat>([...told.steps.map(({ player }) => player), ...told.cards.keys()].filter(isSeat));
  const opener = told.steps.find(
    ({ action, street }) => street === 'preflop' && ['raise', 'limp', 'jam'].includes(action),
  );
  const hasHeroOpened = opener
    ? ['hero', null].includes(opener.player)
    : told.seats.hero !== 'BB' && told.seats.hero !== 'SB';

  let { hero } = told.seats;
  if (told.game.players === 2 && (!hero || !told.seats.villain)) {
    hero ??= hasHeroOpened ? 'BU' : 'BB';
    told.seats.villain = hero === 'BB' ? 'BU' : 'BB';
  }
  if (hero) others.delete(hero);
  const villains = [...others];
  let villain = told.seats.villain ?? villains[0];
  if (!hero) {
    const free = (hasHeroOpened ? BEFORE : BEHIND).filter(seat => !others.has(seat) && seat !== villain);
    const fits = free.find(seat => !villain || isBefore(seat, villain) === hasHeroOpened) ?? free[0]!;
    hero = seatFrom(assume.choice('heroPos', optionFor(fits), OPTIONS, 'Your seat', "You didn't say where you sat."));
  }
  if (!villain) {
    const free = (hasHeroOpened ? BEHIND : BEFORE).filter(seat => seat !== hero);
    const fits = free.find(seat => isBefore(hero, seat) === hasHeroOpened) ?? free[0]!;
    const isNeeded = told.steps.some(({ player }) => player === 'villain' || player === 'both' || player === null);
    villain = isNeeded
      ? seatFrom(
          assume.choice('villainPos', optionFor(fits), OPTIONS, "Your opponent's seat", "You didn't say where he sat."),
        )
      : fits;
    if (villain === hero) villain = fits;
  }

  const seats = [...new Set([hero, villain, ...others])];
  const { players } = told.game;
  const wanted = players ?? Number(assume.fixes.values.get('players') ?? (told.game.isTournament ? 8 : 6));
  const count = tableFor(seats, Math.min(10, Math.max(2, Math.round(wanted) || 6)));
  if (players === null || count !== players) {
    const reason =
      count > wanted
        ? 'With fewer players, no seat has the name that you gave.'
        : "You didn't say how many were at the table.";
    assume.number('players', count, 'Players at the table', reason);
  }
  const positionOf = (seat: ToldSeat) => positionAt(seat, count)!;
  return { positions: POSITIONS[count]!, hero: positionOf(hero), villain: positionOf(villain), positionOf };
}

/** Where somebody most likely sits who opens, and who answers an open. */
const BEFORE: ToldSeat[] = ['BU', 'CO', 'UTG+1', 'UTG', 'SB'];
const BEHIND: ToldSeat[] = ['BB', 'SB', 'BU', 'CO'];
const OPTIONS = ['UTG', 'MP', 'CO', 'BTN', 'SB', 'BB'];

const optionFor = (seat: ToldSeat) => (seat === 'UTG+1' ? 'MP' : seatName(seat));
const seatFrom = (name: string) => (name === 'BTN' ? 'BU' : name) as ToldSeat;

const isBefore = (seat: ToldSeat, other: ToldSeat) => SEATS.indexOf(seat) < SEATS.indexOf(other);
const isSeat = (player: ToldPlayer | 'both' | null): player is ToldSeat => SEATS.includes(player as ToldSeat);

/** The smallest table from the given size on that has a seat of its own for each of them. */
function tableFor(seats: ToldSeat[], players: number): number {
  for (let count = players; count < 10; count++) {
    const positions = seats.map(seat => positionAt(seat, count));
    if (!positions.includes(undefined) && new Set(positions).size === seats.length) return count;
  }
  return 10;
}

function positionAt(seat: ToldSeat, players: number): PositionLabel | undefined {
  const positions = POSITIONS[players]!;
  if (players === 2 && seat === 'BU') return 'SB';
  const name = seat === 'EP' ? 'UTG' : seat === 'MP' ? middlePosition(players) : seat;
  return positions.find(position => position === name);
}

/** Rooms and players call different seats so. Between six, it is the one behind the first. */
const middlePosition = (players: number): PositionLabel =>
  players <= 5 ? 'UTG' : players <= 7 ? 'UTG+1' : players <= 9 ? 'LJ' : 'MP';
