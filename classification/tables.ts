/** The kinds of tables at which people play alike: the fewer are dealt in, the more hands everybody plays. */
export const TABLES = ['headsUp', 'threeHanded', 'sixMax', 'fullRing'] as const;
export type Tables = (typeof TABLES)[number];

/** By how many are dealt in. */
export function tablesWith(players: number): Tables {
  if (players <= 2) return 'headsUp';
  if (players === 3) return 'threeHanded';
  return players <= 6 ? 'sixMax' : 'fullRing';
}

/** In which column a player's statistics count his hands there. All others are six-max hands. */
export const HANDS_AT = {
  headsUp: 'hands_heads_up',
  threeHanded: 'hands_three_handed',
  fullRing: 'hands_full_ring',
} as const satisfies Partial<Record<Tables, string>>;
export type HandsAt = (typeof HANDS_AT)[keyof typeof HANDS_AT];
