import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { signedRate } from '../../caseFiles';

export type ProfileFigure = { label: string; value: string; suffix?: string; trend: string; tone?: 'good' | 'bad' };

const RELIABLE_HANDS = 200;

/** The five figures below the name. The words compare with players in general, and a missing figure has none. */
export function profileFigures(player: PlayerStatsRow, headToHead: HeadToHeadResults | null): ProfileFigure[] {
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet, total_hands: hands } = player;
  const rate = player.bb_per_100 ?? 0;
  const percent = (label: string, pct: number | null, trend: string): ProfileFigure => ({
    label,
    value: pct === null ? '—' : pct.toFixed(0),
    trend,
    suffix: pct === null ? undefined : '%',
  });
  return [
    percent('VPIP', vpip, vpip === null ? 'vs avg 24' : `vs avg 24 · ${vpipWord(vpip)}`),
    percent('PFR', pfr, pfr === null ? 'vs avg 18' : `vs avg 18 · ${pfr < 14 ? 'passive' : 'active'}`),
    percent('3-Bet', threeBet, threeBet === null ? '' : `${threeBet < 5 ? 'narrow' : 'wide'} range`),
    {
      label: 'BB/100',
      value: signedRate(rate),
      tone: rate >= 0 ? 'good' : 'bad',
      trend: `sample ${hands.toLocaleString()} · ${hands < RELIABLE_HANDS ? 'noisy' : 'reliable'}`,
    },
    yourResult(headToHead),
  ];
}

function vpipWord(pct: number): string {
  if (pct > 28) return 'loose';
  return pct < 18 ? 'tight' : 'normal';
}

function yourResult(headToHead: HeadToHeadResults | null): ProfileFigure {
  const label = 'Your Result';
  if (!headToHead || headToHead.hands_played === 0) return { label, value: '—', trend: 'no h2h data' };
  const resultBb = headToHead.hero_result_bb_x100 / 100;
  const isAhead = resultBb >= 0;
  return {
    label,
    value: (isAhead ? '+' : '') + resultBb.toFixed(0),
    suffix: 'bb',
    tone: isAhead ? 'good' : 'bad',
    trend: `${headToHead.hands_played}h · ${isAhead ? 'winning' : 'losing'}`,
  };
}
