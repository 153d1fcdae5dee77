import type { Side } from '../findings/difference';
import { type ArchetypeStats, classifyArchetype, type PlayerArchetype } from './archetype';
import { type JudgedStats, type Population, type PopulationStat, sideOfPlayer } from './population';

/**
 * Here it is decided what may be advised against an opponent. Whoever gives advice about him asks this file, so that nothing in his
 * file contradicts the rest.
 */

export type Counterplay =
  /** Opens and 3-bets that want everybody to fold before the flop. */
  | 'steal'
  /** Bets and raises after it that want him to fold. */
  | 'bluff'
  /** Bets that weaker hands should call. */
  | 'thinValue'
  /** Calls that want to take the pot away on a later street. */
  | 'float'
  /** Calls with hands that beat a bluff alone. */
  | 'callDown'
  /** Raises with less than a strong hand, since his bets mean little. */
  | 'raise';
export type Counterplays = ReadonlySet<Counterplay>;

/** What never pays against a kind of player, whatever a single figure of his says. */
const NEVER_AGAINST: Record<PlayerArchetype, Counterplay[]> = {
  Fish: ['steal', 'bluff', 'float', 'callDown', 'raise'],
  'Calling Station': ['steal', 'bluff', 'float', 'callDown', 'raise'],
  Maniac: ['float', 'raise'],
  LAG: ['float'],
  Shark: ['float', 'callDown'],
  TAG: [],
  Rock: ['thinValue', 'float', 'callDown', 'raise'],
  Nit: ['thinValue', 'float', 'callDown', 'raise'],
};

/** The figures that speak against a play when they lie outside of what is usual: for who has no type, and for odd ones of a type. */
const REFUTED_BY: Record<Counterplay, Partial<Record<PopulationStat, Side>>> = {
  steal: {},
  bluff: { wtsd_pct: 'high' },
  thinValue: { wtsd_pct: 'low' },
  float: { aggression_factor: 'low' },
  callDown: { aggression_factor: 'low' },
  raise: { aggression_factor: 'low' },
};
const ALL = Object.keys(REFUTED_BY) as Counterplay[];

/** Against a kind of player of whom nothing else is known. Null is any kind. */
export const counterplaysAgainst = (archetype: PlayerArchetype | null): Counterplays =>
  new Set(ALL.filter(play => !archetype || !NEVER_AGAINST[archetype].includes(play)));

/** Against one opponent. */
export function findCounterplays(player: JudgedStats & ArchetypeStats, population: Population): Counterplays {
  const ofType = counterplaysAgainst(classifyArchetype(player, population).archetype);
  const isRefuted = (play: Counterplay) =>
    Object.entries(REFUTED_BY[play]).some(
      ([stat, side]) => sideOfPlayer(player, stat as PopulationStat, population) === side,
    );
  return new Set([...ofType].filter(play => !isRefuted(play)));
}

/** Whether a sentence that advises all of this may be told. */
export const mayAdvise = (advised: readonly Counterplay[], against: Counterplays) =>
  advised.every(play => against.has(play));
