import type { DashboardHeadlines } from '../../bridge/requests';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { countOf } from '../../words/forms';
import { signedRate } from '../caseFiles';
import type { DossierPopulation } from '../dossiers/case/dossierPopulation';
import type { KeyStat } from '../dossiers/case/keyStats.view';

const RELIABLE_HANDS = 200;
const FAR = 4;

/** The hero's five figures in the chosen time. Without a hand in it there is no player. */
export function leakStats(
  player: PlayerStatsRow | null,
  best: DashboardHeadlines['biggestWin'] | null,
  { stats }: DossierPopulation,
): KeyStat[] {
  const hands = player?.total_hands ?? 0;
  const rate = player?.bb_per_100 ?? null;
  const percent = (label: string, pct: number | null | undefined, trend?: string): KeyStat => ({
    label,
    value: pct?.toFixed(0) ?? '—',
    suffix: '%',
    trend,
  });
  const against = (pct: number | null | undefined, avg: number, [low, normal, high]: [string, string, string]) => {
    if (typeof pct !== 'number') return undefined;
    const word = pct < avg - FAR ? low : pct > avg + FAR ? high : normal;
    return `vs avg ${avg.toFixed(0)} · ${word}`;
  };
  return [
    percent('VPIP', player?.vpip_pct, against(player?.vpip_pct, stats.vpip.avg, ['tight', 'normal', 'loose'])),
    percent('PFR', player?.pfr_pct, against(player?.pfr_pct, stats.pfr.avg, ['passive', 'active', 'aggro'])),
    percent('3-Bet', player?.three_bet_pct),
    {
      label: 'BB / 100',
      value: rate === null ? '—' : signedRate(rate),
      ...(rate !== null && { tone: rate >= 0 ? 'good' : 'bad' }),
      trend: `${countOf(hands, 'hand')} · ${hands < RELIABLE_HANDS ? 'noisy sample' : 'reliable'}`,
    },
    best
      ? {
          label: 'Best Spot',
          value: signedRate(best.resultBb),
          suffix: 'bb',
          tone: 'good',
          trend: best.spotDisplayName.toLowerCase(),
        }
      : { label: 'Hands', value: hands > 0 ? hands.toLocaleString() : '—', trend: 'total observed' },
  ];
}
