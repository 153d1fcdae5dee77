import type { PlayerArchetype } from './archetype';

/** What may be advised against an opponent. */

/** These want him to fold, at once or on a later street. */
const BLUFFS = [
  /** Opens that want everybody to fold before the flop. */
  'steal',
  /** 3-bets and later raises that want the same. */
  'reraise',
  /** Bets and raises after it that want him to fold. */
  'bluff',
  /** C-bets with any hand. */
  'cbet',
  /** Calls that want to take the pot away on a later street. */
  'float',
  /** Raises with less than a strong hand, since his bets mean little. */
  'raise',
] as const;

export const COUNTERPLAYS = [
  ...BLUFFS,
  /** Bets that weaker hands should call. */
  'thinValue',
  /** Calls with hands that beat a bluff alone. */
  'callDown',
  /** Folds of all but strong hands to his raises, since they mean one. */
  'respect',
] as const;
export type Counterplay = (typeof COUNTERPLAYS)[number];
export type Counterplays = ReadonlySet<Counterplay>;

/** What loses money: to bluff who calls everything, and to fold to who raises with anything. */
const NOT_AGAINST = new Map<PlayerArchetype | null, readonly Counterplay[]>([
  ['Fish', BLUFFS],
  ['Calling Station', BLUFFS],
  ['Maniac', ['respect']],
]);

/** Against a kind of player. Null is any kind. */
export const counterplaysAgainst = (archetype: PlayerArchetype | null): Counterplays =>
  new Set(COUNTERPLAYS.filter(play => !NOT_AGAINST.get(archetype)?.includes(play)));

/** The same where he folds so often that every bluff pays, whoever he is. */
export const withBluffs = (counterplays: Counterplays): Counterplays => new Set([...counterplays, ...BLUFFS]);

/** Whether a sentence that advises all of this may be told. */
export const mayAdvise = (advised: readonly Counterplay[], against: Counterplays) =>
  advised.every(play => against.has(play));
