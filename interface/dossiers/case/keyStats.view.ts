import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { signedRate } from '../../caseFiles';
import { signedWhole } from './paper';

export type KeyStat = { label: string; value: string; suffix?: string; trend?: string; tone?: 'good' | 'bad' };

const RELIABLE_HANDS = 200;
const wholePct = (label: string, pct: number | null, trend?: string): KeyStat => ({
  label,
  value: pct === null ? '—' : pct.toFixed(0),
  suffix: '%',
  trend,
});

/** The five figures that tell most. The averages are those of players in general. */
export function keyStats(player: PlayerStatsRow, headToHead: HeadToHeadResults | null): KeyStat[] {
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet, bb_per_100: rate, total_hands: hands } = player;
  return [
    wholePct('VPIP', vpip, `vs avg 26${vpip === null ? '' : ` · ${vpipWord(vpip)}`}`),
    wholePct('PFR', pfr, `vs avg 19${pfr === null ? '' : ` · ${pfrWord(pfr)}`}`),
    wholePct('3-Bet', threeBet, threeBet === null ? undefined : `${threeBetWord(threeBet)} range`),
    {
      label: 'BB / 100',
      value: rate === null ? '—' : signedRate(rate),
      tone: (rate ?? 0) >= 0 ? 'good' : 'bad',
      trend: `${hands.toLocaleString()} hands · ${hands < RELIABLE_HANDS ? 'noisy sample' : 'reliable'}`,
    },
    yourResult(headToHead) ?? {
      label: 'Hands',
      value: hands > 0 ? hands.toLocaleString() : '—',
      trend: 'total observed',
    },
  ];
}

function yourResult(headToHead: HeadToHeadResults | null): KeyStat | null {
  if (!headToHead || headToHead.hands_played === 0) return null;
  const resultBb = headToHead.hero_result_bb_x100 / 100;
  const isAhead = resultBb >= 0;
  return {
    label: 'Your Result',
    value: signedWhole(resultBb),
    suffix: 'bb',
    tone: isAhead ? 'good' : 'bad',
    trend: `${headToHead.hands_played}h vs you · ${isAhead ? 'winning' : 'losing'}`,
  };
}

function vpipWord(pct: number): string {
  if (pct > 30) return 'very loose';
  if (pct > 24) return 'loose';
  return pct < 18 ? 'tight' : 'normal';
}

function pfrWord(pct: number): string {
  if (pct < 13) return 'passive';
  return pct > 25 ? 'aggro' : 'active';
}

function threeBetWord(pct: number): string {
  if (pct < 5) return 'narrow';
  return pct > 10 ? 'wide' : 'normal';
}
