import hotspots from './data/hotspots.json';

/**
 * How often the pool folds where a bet pays most, one row for each pot, line, street and kind of bet. The line says who bet on
 * earlier streets: "PFR>cbet>xx". Rates are fractions.
 */
export type PoolHotspot = {
  pot_type: PotType;
  /** Where the pool folds less than a bluff needs, the bettor gets paid instead. */
  card_type: 'attack' | 'get_paid';
  line_key: string;
  pressure_family: string;
  street: PostflopStreet;
  facing: Facing;
  fold: number;
  break_even: number;
  size: SizeToken;
  size_label: string;
  n: number;
  sizes: { size: SizeToken; fold: number }[];
  /** Parts of the row, each list with the highest fold rate first. */
  scopes: Partial<Record<'runout' | 'board' | 'suit' | 'paired' | 'matchup', { val: string; fold: number }[]>>;
};

export type PotType = 'SRP' | '3BP' | '4BP' | '5BP' | 'limped';
export type PostflopStreet = 'flop' | 'turn' | 'river';
export type Facing = 'vs_cbet' | 'vs_barrel_turn' | 'vs_barrel_river' | 'vs_donk' | 'vs_checkraise';
export type SizeToken = '33' | '50' | '75' | '100' | 'overbet';

export const POOL_HOTSPOTS = hotspots as PoolHotspot[];
