import type { HandRecord } from '../../handHistory/handRecord';
import { POSITIONS, seatName } from '../../handHistory/positions';
import { readShortHand } from '../shortHand';

/** A decision before the flop, with equal stacks. */
export type PreflopSpot = {
  players: number;
  hero: string;
  /** What was done until his turn: "CO r2.5, BTN c". "rX" is the raise to `raiseBb`. Who isn't named has folded. */
  played: string;
  /** Who hasn't so much is all-in. */
  raiseBb: number;
  stackBb: number;
  /** That the big blind pays for everybody. */
  anteBb: number;
};

/** The record of such a hand, and the place of the decision in its script. The others fold or check behind him. */
export function handOf(spot: PreflopSpot): { hand: HandRecord; turn: number } {
  const { players, hero, stackBb, anteBb } = spot;
  const seats = seatsOf(players);
  const hand = readShortHand({
    seats,
    hero,
    cards: 'AhKd',
    preflop: turnsOf(spot, seats).join(', '),
    stacks: Object.fromEntries(seats.map((seat, place) => [seat, stackBb + (place === players - 1 ? anteBb : 0)])),
    anteBb,
  });
  const turn = hand.actionScript.findLastIndex(
    entry =>
      !entry.isNewStreet && entry.playerIndex === hand.info.heroSeatIndex && /fold|check|call/.test(entry.action.type),
  );
  return { hand, turn };
}

/** The smallest table that has all these seats, but for that between two players. */
export const fewestPlayers = ({ hero, played }: Pick<PreflopSpot, 'hero' | 'played'>): number =>
  [3, 4, 5, 6].find(players =>
    [hero, ...played.split(', ').filter(Boolean)].every(step => seatsOf(players).includes(step.split(' ')[0]!)),
  )!;

/** In the order of play before the flop. */
function seatsOf(players: number): string[] {
  const [first = '', second = '', ...others] = POSITIONS[players]!.map(seatName);
  return players === 2 ? [second, first] : [...others, first, second];
}

/** All that is done before the flop, with every fold: "UTG f", "CO r2.5". */
function turnsOf({ hero, played, raiseBb, stackBb }: PreflopSpot, seats: string[]): string[] {
  const inFront = new Map(seats.map((seat, place) => [seat, [1, 0.5][seats.length - 1 - place] ?? 0]));
  const waiting = new Set(seats);
  const left = played ? played.split(', ') : [];
  const turns: string[] = [];
  let isHisTurnOver = false;
  for (let place = 0; waiting.size > 0 && inFront.size > 1; place++) {
    const seat = seats[place % seats.length]!;
    if (!waiting.delete(seat)) continue;
    const mostBb = Math.max(...inFront.values());
    const [next, code = ''] = left[0]?.split(' ') ?? [];
    const isHisTurn: boolean = left.length === 0 && seat === hero && !isHisTurnOver;
    isHisTurnOver ||= isHisTurn;
    if (next === seat) left.shift();
    if (next === seat && code !== 'c') {
      const toBb = Math.min(stackBb, code === 'rX' ? raiseBb : Number(code.slice(1)));
      inFront.set(seat, toBb);
      for (const [other, bb] of inFront) if (other !== seat && bb < stackBb) waiting.add(other);
      turns.push(`${seat} r${toBb}`);
    } else if (inFront.get(seat) === mostBb) {
      turns.push(`${seat} x`);
    } else if (next === seat || (isHisTurn && mostBb === 1)) {
      // Without a call nobody but the big blind would be left, and there would be no hand.
      inFront.set(seat, mostBb);
      turns.push(`${seat} c`);
    } else {
      inFront.delete(seat);
      turns.push(`${seat} f`);
    }
  }
  if (!isHisTurnOver) throw new Error(`${hero} has no turn after "${played}" with ${seats.length} players`);
  return turns;
}

/** "CO opens to 2.5bb, BTN calls". Without the size of the last raise where that is what changes. */
export function playedWords({ played, raiseBb, stackBb }: PreflopSpot, isWithSize = true): string {
  if (!played) return 'folded to him';
  const isLimped = /^\S+ c/.test(played);
  let raises = 0;
  const words = played.split(', ').map(step => {
    const [seat, code = ''] = step.split(' ');
    if (code === 'c') return `${seat} ${raises === 0 ? 'limps' : 'calls'}`;
    const verb = [isLimped ? 'raises' : 'opens', '3-bets', '4-bets'][raises] ?? 'raises';
    raises += 1;
    if (code !== 'rX') return `${seat} ${verb} to ${code.slice(1)}bb`;
    if (!isWithSize) return `${seat} ${verb}`;
    return raiseBb >= stackBb ? `${seat} goes all-in` : `${seat} ${verb} to ${raiseBb}bb`;
  });
  return words.join(', ');
}
