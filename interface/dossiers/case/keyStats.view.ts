/*
 * Turns a stats row into five labelled texts ready for display. The first three join a percentage
 * with a word for it, and the word is left out when the figure is missing or the player's tables
 * are not the usual ones. The last place goes to the result against the user if they have played
 * hands together, otherwise to the number of hands observed.
 */
import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { shownSign } from '../../../figures/rounding';
import { playsUsualTables } from '../../../insights/opponents/population';
import { countOf } from '../../../words/forms';
import { isWinning, signedRate } from '../../caseFiles';
import { formatSignedNumber } from '../../kit/figures';

export type KeyStat = { label: string; value: string; suffix?: string; trend?: string; tone?: 'good' | 'bad' };

export const RELIABLE_HANDS = 200;
/**
 * Callers may pass a condition joined to a text: false and an empty text both end as no trend.
 */
const wholePct = (label: string, pct: number | null, trend?: string | false): KeyStat => ({
  label,
  value: pct === null ? '—' : pct.toFixed(0),
  suffix: '%',
  trend: trend || undefined,
});

/** The five figures that tell most. The averages are those of players in general. */
export function keyStats(player: PlayerStatsRow, headToHead: HeadToHeadResults | null): KeyStat[] {
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet, bb_per_100: rate, total_hands: hands } = player;
  // With two or three players nearly everybody is loose and aggressive.
  const isJudged = playsUsualTables(player);
  return [
    wholePct('VPIP', vpip, `vs avg 26${isJudged && vpip !== null ? ` · ${vpipWord(vpip)}` : ''}`),
    wholePct('PFR', pfr, `vs avg 19${isJudged && pfr !== null ? ` · ${pfrWord(pfr)}` : ''}`),
    wholePct('3-Bet', threeBet, isJudged && threeBet !== null && `${threeBetWord(threeBet)} range`),
    {
      label: 'BB / 100',
      value: rate === null ? '—' : signedRate(rate),
      tone: isWinning(rate ?? 0) ? 'good' : 'bad',
      trend: `${countOf(hands, 'hand')} · ${hands < RELIABLE_HANDS ? 'noisy sample' : 'reliable'}`,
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
  // The result comes in hundredths of a big blind, so 1250 is 12.5 bb.
  const resultBb = headToHead.hero_result_bb_x100 / 100;
  const isAhead = shownSign(resultBb, 0) >= 0;
  return {
    label: 'Your Result',
    value: formatSignedNumber(resultBb, 0),
    suffix: 'bb',
    tone: isAhead ? 'good' : 'bad',
    trend: `${headToHead.hands_played}h vs you · ${isAhead ? 'winning' : 'losing'}`,
  };
}

/**
 * The bounds themselves fall to the milder word: 30 is loose, 24 and 18 are normal.
 */
function vpipWord(pct: number): string {
  if (pct > 30) return 'very loose';
  if (pct > 24) return 'loose';
  return pct < 18 ? 'tight' : 'normal';
}

/**
 * From 13 up to and including 25 is active.
 */
function pfrWord(pct: number): string {
  if (pct < 13) return 'passive';
  return pct > 25 ? 'aggro' : 'active';
}

/**
 * Both 5 and 10 still count as normal.
 */
function threeBetWord(pct: number): string {
  if (pct < 5) return 'narrow';
  return pct > 10 ? 'wide' : 'normal';
}
