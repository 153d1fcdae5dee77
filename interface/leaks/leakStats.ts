import type { DashboardHeadlines, HeroPlayerStats } from '../../bridge/requests';
import type { Population } from '../../insights/opponents/population';
import { rateTrust } from '../../insights/sessions/rateRange';
import { isWinning, signedRate } from '../caseFiles';
import type { KeyStat } from '../dossiers/case/keyStats.view';
import { comparisons } from '../dossiers/comparisons';
import { ratedText } from '../sessions/counted';

/** The hero's five figures in the chosen time. Without a hand in it there is no player. */
export function leakStats(
  player: HeroPlayerStats | null,
  best: DashboardHeadlines['biggestWin'] | null,
  population: Population,
): KeyStat[] {
  const hands = player?.total_hands ?? 0;
  const rate = player?.bb_per_100 ?? null;
  const percent = (label: string, pct: number | null | undefined, trend?: string): KeyStat => ({
    label,
    value: pct?.toFixed(0) ?? '—',
    suffix: '%',
    trend,
  });
  const trends = player && comparisons(player, population);
  return [
    percent('VPIP', player?.vpip_pct, trends?.vpip),
    percent('PFR', player?.pfr_pct, trends?.pfr),
    percent('3-Bet', player?.three_bet_pct, trends?.threeBet),
    {
      label: 'BB / 100',
      value: rate === null ? '—' : signedRate(rate),
      ...(rate !== null && player?.rated_game === 'cash' && { tone: isWinning(rate) ? 'good' : 'bad' }),
      trend: player
        ? [ratedText(player), rate !== null && rateTrust(rate, player.rated_hands)].filter(Boolean).join(' · ')
        : undefined,
    },
    best
      ? {
          label: 'Best Spot',
          value: signedRate(best.resultBb),
          suffix: 'bb',
          tone: isWinning(best.resultBb) ? 'good' : 'bad',
          trend: best.spotDisplayName.toLowerCase(),
        }
      : { label: 'Hands', value: hands > 0 ? hands.toLocaleString() : '—', trend: 'total observed' },
  ];
}
