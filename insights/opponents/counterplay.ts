import type { Side } from '../findings/difference';
import { type ArchetypeStats, classifyArchetype, type PlayerArchetype } from './archetype';
import { type JudgedStats, type Population, type PopulationStat, sideOfPlayer } from './population';

/**
 * Here it is decided what may be advised against an opponent. Whoever gives advice about him asks this file, so that nothing in his
 * file contradicts the rest.
 */

export type Counterplay =
  /** Opens that want everybody to fold before the flop. */
  | 'steal'
  /** 3-bets and later raises that want the same. */
  | 'reraise'
  /** Bets and raises after it that want him to fold. */
  | 'bluff'
  /** C-bets with any hand. */
  | 'cbet'
  /** Bets that weaker hands should call. */
  | 'thinValue'
  /** Calls that want to take the pot away on a later street. */
  | 'float'
  /** Calls with hands that beat a bluff alone. */
  | 'callDown'
  /** Raises with less than a strong hand, since his bets mean little. */
  | 'raise'
  /** Folds of all but strong hands to his raises, since they mean one. */
  | 'respect';
export type Counterplays = ReadonlySet<Counterplay>;

/** What doesn't pay against a kind of player. */
const NOT_AGAINST: Record<PlayerArchetype, Counterplay[]> = {
  Fish: ['steal', 'reraise', 'bluff', 'cbet', 'float', 'callDown', 'raise'],
  'Calling Station': ['steal', 'reraise', 'bluff', 'cbet', 'float', 'callDown', 'raise'],
  Maniac: ['float', 'raise', 'respect'],
  LAG: ['float', 'respect'],
  Shark: ['float', 'callDown'],
  TAG: [],
  Rock: ['thinValue', 'float', 'callDown', 'raise'],
  Nit: ['thinValue', 'float', 'callDown', 'raise'],
};

type Figure = [stat: PopulationStat, side: Side];
const CALLS_DOWN: Figure = ['wtsd_pct', 'high'];
const GIVES_UP: Figure[] = [
  ['fold_to_cbet_pct', 'high'],
  ['wtsd_pct', 'low'],
];
const IS_PASSIVE: Figure = ['aggression_factor', 'low'];

/**
 * A figure of his own that lies outside of what is usual says more than his kind: some who limp everything fold to every bet. One
 * that speaks against a play says more than one for it.
 */
const FIGURES: Record<Counterplay, { for?: Figure[]; against: Figure[] }> = {
  steal: { for: [['fold_to_steal_pct', 'high']], against: [['fold_to_steal_pct', 'low']] },
  reraise: { for: [['fold_to_3bet_pct', 'high']], against: [['fold_to_3bet_pct', 'low']] },
  bluff: { for: GIVES_UP, against: [CALLS_DOWN] },
  // Who calls the flop with anything may still fold later.
  cbet: { for: [['fold_to_cbet_pct', 'high']], against: [['fold_to_cbet_pct', 'low']] },
  thinValue: { for: [CALLS_DOWN], against: GIVES_UP },
  float: { against: [IS_PASSIVE] },
  callDown: { against: [IS_PASSIVE] },
  raise: { against: [IS_PASSIVE] },
  respect: {
    against: [
      ['pfr_pct', 'high'],
      ['three_bet_pct', 'high'],
      ['aggression_factor', 'high'],
    ],
  },
};
export const COUNTERPLAYS = Object.keys(FIGURES) as Counterplay[];

/** Against a kind of player of whom nothing else is known. Null is any kind. */
export const counterplaysAgainst = (archetype: PlayerArchetype | null): Counterplays =>
  new Set(COUNTERPLAYS.filter(play => !archetype || !NOT_AGAINST[archetype].includes(play)));

/** Against one opponent. */
export function findCounterplays(player: JudgedStats & ArchetypeStats, population: Population): Counterplays {
  const ofKind = counterplaysAgainst(classifyArchetype(player, population).archetype);
  const holds = ([stat, side]: Figure) => sideOfPlayer(player, stat, population) === side;
  return new Set(
    COUNTERPLAYS.filter(play => {
      const figures = FIGURES[play];
      return !figures.against.some(holds) && (ofKind.has(play) || figures.for?.some(holds));
    }),
  );
}

/** Whether a sentence that advises all of this may be told. */
export const mayAdvise = (advised: readonly Counterplay[], against: Counterplays) =>
  advised.every(play => against.has(play));
