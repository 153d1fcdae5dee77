import type { DashboardHeadlines, HeroPlayerStats } from '../../bridge/requests';
import { playsUsualTables } from '../../insights/opponents/population';
import { isWinning, signedRate } from '../caseFiles';
import type { DossierPopulation } from '../dossiers/case/dossierPopulation';
import { type KeyStat, RELIABLE_HANDS } from '../dossiers/case/keyStats.view';
import { ratedText } from '../sessions/counted';

/** In points. Who lies nearer to the average plays like the others. */
const FAR = 4;

/** What he did in the chosen time. */
export type InWindow = {
  /** Such as "30d". Null for all time. */
  name: string | null;
  hands: number;
  best: DashboardHeadlines['biggestWin'];
};

/** Four figures of all time, and beside them the best spot of the chosen time, or else its hands. */
export function leakStats(
  player: HeroPlayerStats | null,
  { hands, best, name }: InWindow,
  { stats }: DossierPopulation,
): KeyStat[] {
  const inWindow = (text: string) => (name ? `${text} · ${name}` : text);
  const rate = player?.bb_per_100 ?? null;
  const percent = (label: string, pct: number | null | undefined, trend?: string): KeyStat => ({
    label,
    value: pct?.toFixed(0) ?? '—',
    suffix: '%',
    trend,
  });
  const against = (stat: 'vpip_pct' | 'pfr_pct', [low, normal, high]: [string, string, string]) => {
    const pct = player?.[stat];
    if (!player || typeof pct !== 'number') return undefined;
    const { avg } = stats[stat];
    const word = pct < avg - FAR ? low : pct > avg + FAR ? high : normal;
    // With two or three players nearly everybody is loose and aggressive.
    return `vs avg ${avg.toFixed(0)}${playsUsualTables(player) ? ` · ${word}` : ''}`;
  };
  return [
    percent('VPIP', player?.vpip_pct, against('vpip_pct', ['tight', 'normal', 'loose'])),
    percent('PFR', player?.pfr_pct, against('pfr_pct', ['passive', 'active', 'aggro'])),
    percent('3-Bet', player?.three_bet_pct),
    {
      label: 'BB / 100',
      value: rate === null ? '—' : signedRate(rate),
      ...(rate !== null && player?.rated_game === 'cash' && { tone: isWinning(rate) ? 'good' : 'bad' }),
      trend: player
        ? `${ratedText(player)} · ${player.rated_hands < RELIABLE_HANDS ? 'noisy sample' : 'reliable'}`
        : '0 hands · noisy sample',
    },
    best
      ? {
          label: 'Best Spot',
          value: signedRate(best.resultBb),
          suffix: 'bb',
          tone: isWinning(best.resultBb) ? 'good' : 'bad',
          trend: inWindow(best.spotDisplayName.toLowerCase()),
        }
      : { label: 'Hands', value: hands > 0 ? hands.toLocaleString() : '—', trend: inWindow('total observed') },
  ];
}
