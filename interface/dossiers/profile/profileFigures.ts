import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { shownSign } from '../../../figures/rounding';
import type { Population } from '../../../insights/opponents/population';
import { rateTrust } from '../../../insights/sessions/rateRange';
import { formatSignedNumber } from '../../../interface/kit/figures';
import { countOf } from '../../../words/forms';
import { isWinning, signedRate } from '../../caseFiles';
import { againstHimText, comparisons } from '../comparisons';

export type ProfileFigure = { label: string; value: string; suffix?: string; trend: string; tone?: 'good' | 'bad' };

/** The five figures below the name. */
export function profileFigures(
  player: PlayerStatsRow,
  headToHead: HeadToHeadResults | null,
  population: Population,
): ProfileFigure[] {
  const { total_hands: hands } = player;
  const { vpip, pfr, threeBet } = comparisons(player, population);
  const rate = player.bb_per_100 ?? 0;
  const percent = (label: string, pct: number | null, trend: string): ProfileFigure => ({
    label,
    value: pct === null ? '—' : pct.toFixed(0),
    trend,
    suffix: pct === null ? undefined : '%',
  });
  return [
    percent('VPIP', player.vpip_pct, vpip),
    percent('PFR', player.pfr_pct, pfr),
    percent('3-Bet', player.three_bet_pct, threeBet),
    {
      label: 'BB/100',
      value: signedRate(rate),
      tone: isWinning(rate) ? 'good' : 'bad',
      trend: `${countOf(hands, 'hand')} · ${rateTrust(rate, hands)}`,
    },
    yourResult(headToHead),
  ];
}

function yourResult(headToHead: HeadToHeadResults | null): ProfileFigure {
  const label = 'Your Result';
  if (!headToHead || headToHead.hands_played === 0) return { label, value: '—', trend: 'no h2h data' };
  const resultBb = headToHead.hero_result_bb_x100 / 100;
  return {
    label,
    value: formatSignedNumber(resultBb, 0),
    suffix: 'bb',
    tone: shownSign(resultBb, 0) >= 0 ? 'good' : 'bad',
    trend: againstHimText(headToHead),
  };
}
