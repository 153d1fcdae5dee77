import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { shownSign } from '../../../figures/rounding';
import type { Population } from '../../../insights/opponents/population';
import { rateTrust } from '../../../insights/sessions/rateRange';
import { formatSignedNumber } from '../../../interface/kit/figures';
import { countOf } from '../../../words/forms';
import { isWinning, signedRate } from '../../caseFiles';
import { againstHimText, comparisons } from '../comparisons';

export type KeyStat = { label: string; value: string; suffix?: string; trend?: string; tone?: 'good' | 'bad' };

const wholePct = (label: string, pct: number | null, trend?: string): KeyStat => ({
  label,
  value: pct === null ? '—' : pct.toFixed(0),
  suffix: '%',
  trend,
});

/** The five figures that tell most. */
export function keyStats(
  player: PlayerStatsRow,
  headToHead: HeadToHeadResults | null,
  population: Population,
): KeyStat[] {
  const { bb_per_100: rate, total_hands: hands } = player;
  const { vpip, pfr, threeBet } = comparisons(player, population);
  return [
    wholePct('VPIP', player.vpip_pct, vpip),
    wholePct('PFR', player.pfr_pct, pfr),
    wholePct('3-Bet', player.three_bet_pct, threeBet),
    {
      label: 'BB / 100',
      value: rate === null ? '—' : signedRate(rate),
      tone: isWinning(rate ?? 0) ? 'good' : 'bad',
      trend: `${countOf(hands, 'hand')} · ${rateTrust(rate ?? 0, hands)}`,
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
  return {
    label: 'Your Result',
    value: formatSignedNumber(resultBb, 0),
    suffix: 'bb',
    tone: shownSign(resultBb, 0) >= 0 ? 'good' : 'bad',
    trend: againstHimText(headToHead),
  };
}
