import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { DossierPopulation, DossierStat } from './case/dossierPopulation';
import { identikitView } from './case/identikit.view';

const WORDS = {
  vpip: { high: 'loose', normal: 'normal', low: 'tight' },
  pfr: { high: 'aggro', normal: 'normal', low: 'passive' },
  three_bet: { high: 'wide range', normal: 'normal range', low: 'narrow range' },
} satisfies Partial<Record<DossierStat, object>>;

/** The words below his main figures: "vs avg 26 · loose". A figure that is not known has none. */
export function comparisons(player: PlayerStatsRow, { stats }: DossierPopulation) {
  const wordOf = (stat: keyof typeof WORDS) => {
    const { column, ...baseline } = stats[stat];
    const value = player[column];
    return value === null ? null : WORDS[stat][identikitView(value, { ...baseline, isFactor: false }).side];
  };
  const against = (stat: 'vpip' | 'pfr') =>
    [`vs avg ${stats[stat].avg.toFixed(0)}`, wordOf(stat)].filter(Boolean).join(' · ');
  return { vpip: against('vpip'), pfr: against('pfr'), threeBet: wordOf('three_bet') ?? '' };
}
