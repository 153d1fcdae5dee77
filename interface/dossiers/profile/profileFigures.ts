/*
 * Turns an opponent's statistics and the results against him into five labelled figures ready to
 * be shown. The three percentages share one helper, while the win rate and the result against the
 * user bring their own tone.
 */
import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { shownSign } from '../../../figures/rounding';
import { playsUsualTables } from '../../../insights/opponents/population';
import { isWinning, signedRate } from '../../caseFiles';
import { formatSignedNumber } from '../../kit/figures';
import { RELIABLE_HANDS } from '../case/keyStats.view';

export type ProfileFigure = { label: string; value: string; suffix?: string; trend: string; tone?: 'good' | 'bad' };

/** The five figures below the name. The words compare with players in general, and a missing figure has none. */
export function profileFigures(player: PlayerStatsRow, headToHead: HeadToHeadResults | null): ProfileFigure[] {
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet, total_hands: hands } = player;
  const rate = player.bb_per_100 ?? 0;
  // With two or three players nearly everybody is loose and aggressive.
  const isJudged = playsUsualTables(player);
  // A null percentage becomes a dash without a percent sign, while a real 0 is still shown as 0%.
  const percent = (label: string, pct: number | null, trend: string): ProfileFigure => ({
    label,
    value: pct === null ? '—' : pct.toFixed(0),
    trend,
    suffix: pct === null ? undefined : '%',
  });
  return [
    percent('VPIP', vpip, `vs avg 24${isJudged && vpip !== null ? ` · ${vpipWord(vpip)}` : ''}`),
    percent('PFR', pfr, `vs avg 18${isJudged && pfr !== null ? ` · ${pfr < 14 ? 'passive' : 'active'}` : ''}`),
    percent('3-Bet', threeBet, isJudged && threeBet !== null ? `${threeBet < 5 ? 'narrow' : 'wide'} range` : ''),
    {
      label: 'BB/100',
      value: signedRate(rate),
      tone: isWinning(rate) ? 'good' : 'bad',
      trend: `sample ${hands.toLocaleString()} · ${hands < RELIABLE_HANDS ? 'noisy' : 'reliable'}`,
    },
    yourResult(headToHead),
  ];
}

/**
 * The unrounded value is judged: 28.4 is shown as 28 but is loose. Exactly 18 and exactly 28 are
 * both normal.
 */
function vpipWord(pct: number): string {
  if (pct > 28) return 'loose';
  return pct < 18 ? 'tight' : 'normal';
}

function yourResult(headToHead: HeadToHeadResults | null): ProfileFigure {
  const label = 'Your Result';
  if (!headToHead || headToHead.hands_played === 0) return { label, value: '—', trend: 'no h2h data' };
  // The result comes in hundredths of a big blind, so 1250 stands for 12.5.
  const resultBb = headToHead.hero_result_bb_x100 / 100;
  // A sign of zero counts as ahead, so such a result is good and winning.
  const isAhead = shownSign(resultBb, 0) >= 0;
  return {
    label,
    value: formatSignedNumber(resultBb, 0),
    suffix: 'bb',
    tone: isAhead ? 'good' : 'bad',
    trend: `${headToHead.hands_played}h · ${isAhead ? 'winning' : 'losing'}`,
  };
}
