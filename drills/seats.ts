import type { DrillSpot } from './drillSpot';

/** In the order of play before the flop. "UTG1" is another way to write "UTG+1". */
const PREFLOP_ORDER = ['UTG', 'UTG+1', 'UTG1', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB'];

const POSTFLOP_ORDER = [...PREFLOP_ORDER.slice(-2), ...PREFLOP_ORDER.slice(0, -2)];

/** The seats of the table at which these two sit, in the order of play before the flop. */
export function tableSeatsFor(hero = 'BTN', villain: string | null = 'BB'): string[] {
  const pair = [hero, villain ?? ''];
  const isEightHanded = pair.some(seat => ['LJ', 'UTG+1', 'UTG1'].includes(seat));
  if (!isEightHanded) return ['UTG', 'HJ', 'CO', 'BTN', 'SB', 'BB'];
  return ['UTG', pair.includes('UTG1') ? 'UTG1' : 'UTG+1', 'LJ', 'HJ', 'CO', 'BTN', 'SB', 'BB'];
}

/** Who of the two opened the pot. The other one called him, or raised again. */
export function preflopOpenerOf(hero: string, villain: string): string {
  const [heroPlace, villainPlace] = [hero, villain].map(seat => PREFLOP_ORDER.indexOf(seat)) as [number, number];
  return heroPlace >= 0 && heroPlace < villainPlace ? hero : villain;
}

/** Both players after the flop. The blinds act first there. */
export function postflopSeatsOf(hero: string, villain: string) {
  const placeOf = (seat: string) => POSTFLOP_ORDER.indexOf(seat.toUpperCase());
  const heroIsIP = placeOf(hero) > placeOf(villain);
  return heroIsIP ? { ipPos: hero, oopPos: villain, heroIsIP } : { ipPos: villain, oopPos: hero, heroIsIP };
}

/** Stacks are those before the hand. */
export const startStackOf = ({ effectiveStackBB, stackBB }: DrillSpot) => effectiveStackBB ?? stackBB ?? 100;

/** Older spots don't say it, but only cash games are played with a hundred big blinds. */
export const isTournamentSpot = (spot: DrillSpot) =>
  spot.gameType ? spot.gameType.toLowerCase() === 'mtt' : startStackOf(spot) < 100;
