import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { Population } from '../../insights/opponents/population';
import { sideOfPlayer, type ThresholdStats } from '../../insights/opponents/statThresholds';

const WORDS = {
  vpip_pct: { high: 'loose', normal: 'normal', low: 'tight' },
  pfr_pct: { high: 'aggro', normal: 'normal', low: 'passive' },
  three_bet_pct: { high: 'wide range', normal: 'normal range', low: 'narrow range' },
};

type Compared = ThresholdStats & Pick<PlayerStatsRow, keyof typeof WORDS>;

/** The words below his main figures: "vs avg 26 · loose". A figure that is not known has none. */
export function comparisons(player: Compared, population: Population) {
  const wordOf = (stat: keyof typeof WORDS) =>
    player[stat] === null ? null : WORDS[stat][sideOfPlayer(player, stat, population)];
  const against = (stat: 'vpip_pct' | 'pfr_pct') =>
    [`vs avg ${population.stats[stat].avg.toFixed(0)}`, wordOf(stat)].filter(Boolean).join(' · ');
  return { vpip: against('vpip_pct'), pfr: against('pfr_pct'), threeBet: wordOf('three_bet_pct') ?? '' };
}
