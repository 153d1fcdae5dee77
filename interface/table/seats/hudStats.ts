/*
 * Prepares player statistics for display at the table. hudStatsByName merges the rows and drops
 * players with too few hands, hudTone colours a single figure, and playerStatsView formats the
 * card that a seat opens.
 */
import { type PlayerStatsRow, playersOverRooms } from '../../../classification/playerStatsRow';
import { classifyArchetype, type PlayerArchetype } from '../../../insights/opponents/archetype';
import { countOf } from '../../../words/forms';

/** Fewer hands say nothing about a player. */
export const HUD_MIN_HANDS = 20;

/** The statistics that the table shows for each name: those of all rooms, as in the file that a seat opens. */
export const hudStatsByName = (rows: PlayerStatsRow[]): Map<string, PlayerStatsRow> =>
  new Map([...playersOverRooms(rows)].filter(([, { total_hands }]) => total_hands >= HUD_MIN_HANDS));

/**
 * Both bounds are inclusive. HudStat is derived from these keys, so a new entry widens the type as
 * well.
 */
const BOUNDS = {
  vpip_pct: { loose: 35, tight: 15 },
  pfr_pct: { loose: 30, tight: 10 },
  three_bet_pct: { loose: 12, tight: 4 },
};
export type HudStat = keyof typeof BOUNDS;
export type HudTone = 'dim' | 'red' | 'green' | 'white';

export function hudTone(value: number | null | undefined, stat: HudStat): HudTone {
  // Must come first: in a comparison null counts as 0 and would turn green.
  if (value === null || value === undefined) return 'dim';
  if (value >= BOUNDS[stat].loose) return 'red';
  return value <= BOUNDS[stat].tight ? 'green' : 'white';
}

/**
 * The satisfies clause makes the compiler demand a colour for every archetype. The names are
 * looked up in the popover's own table.
 */
const ARCHETYPE_COLORS = {
  Shark: 'blue',
  Fish: 'amber',
  'Calling Station': 'amber',
  Maniac: 'red',
  LAG: 'orange',
  TAG: 'emerald',
  Rock: 'grey',
  Nit: 'grey',
} satisfies Record<PlayerArchetype, string>;

export const archetypeColor = (archetype: PlayerArchetype | null) =>
  archetype ? ARCHETYPE_COLORS[archetype] : 'white/50';

/** What the popover of a seat tells about its player. */
export function playerStatsView(stats: PlayerStatsRow) {
  const { archetype } = classifyArchetype(stats);
  return {
    archetype,
    archetypeColor: archetypeColor(archetype),
    hands: countOf(stats.total_hands, 'hand'),
    figures: [
      { label: 'VPIP', value: percent(stats.vpip_pct) },
      { label: 'PFR', value: percent(stats.pfr_pct) },
      { label: '3-Bet', value: percent(stats.three_bet_pct) },
      { label: 'C-Bet', value: percent(stats.cbet_flop_pct) },
      { label: 'Fold to CB', value: percent(stats.fold_to_cbet_pct) },
      { label: 'WTSD', value: percent(stats.wtsd_pct) },
      { label: 'AF', value: stats.aggression_factor?.toFixed(1) ?? '—' },
      { label: 'BB/100', value: stats.bb_per_100?.toFixed(1) ?? '—' },
    ],
  };
}

/**
 * Zero is a figure and reads '0.0%'; null alone gives the dash.
 */
const percent = (value: number | null) => (value === null ? '—' : `${value.toFixed(1)}%`);
