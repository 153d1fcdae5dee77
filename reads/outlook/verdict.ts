/*
 * Turns the solver's mix for the hand into the headline, the rows of the mix and, where two
 * actions are close, a split between them. The split is reckoned from the finished rows, so
 * actions too rare for a row don't count in it either.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type Play, playOf } from '../../poker/actionCodes';
import { formatPct } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { copyText } from '../copy/copy';
import { betSizeText, mixRowLabel } from '../phrases/actions';
import type { ReadDecision } from '../readDecision';

/** What the solver does with the hand. */
export type Verdict = {
  play: Play;
  /** "Bet 4.5bb" */
  word: string;
  /** "clear", "close", "a lean" */
  marginWord: string;
  mix: MixRow[];
  /** In solver chips. */
  evGap: number | null;
  coin: CoinSplit | null;
};
/**
 * Two sizes of a bet are two rows with the same key, so the key does not identify a row.
 */
export type MixRow = { key: Play; label: string; freq: number; freqLabel: string; fill: string; color: string };
/** Two actions that are both played, as parts of 100. */
export type CoinSplit = { a: number; b: number; aLabel: string; bLabel: string; frac: number };

const FILLS: Record<Play, string> = {
  call: '#4bde80',
  check: '#4bde80',
  bet: 'rgba(255,255,255,0.22)',
  raise: 'rgba(255,255,255,0.22)',
  fold: 'rgba(255,255,255,0.09)',
};
const COLORS: Record<Play, string> = {
  call: '#4bde80',
  check: '#4bde80',
  bet: 'rgba(255,255,255,0.5)',
  raise: 'rgba(255,255,255,0.5)',
  fold: 'rgba(255,255,255,0.3)',
};

export function buildVerdict({ chain, isFacing, played, pots }: ReadDecision): Verdict {
  // Actions under 2% get no row, and the rest are not scaled up, so the rows may add up to less
  // than 1.
  const mix = chain.policy.mix
    .filter(({ freq }) => freq >= 0.02)
    .map(({ label: code, freq }): MixRow => {
      const key = playOf(code, isFacing);
      const label = mixRowLabel(code, isFacing, pots);
      return { key, label, freq, freqLabel: formatPct(freq)!, fill: FILLS[key], color: COLORS[key] };
    });
  // Only a bet carries its size in the headline; a raise stands there as the bare word.
  const size = played.play === 'bet' ? betSizeText(played.code, pots) : null;
  return {
    play: played.play,
    word: [capitalized(played.play), size].filter(Boolean).join(' '),
    marginWord: copyText(`legacy.margin.${played.clearness}`),
    mix,
    evGap: played.gap,
    coin: coinSplit(mix),
  };
}

/** All sizes of a bet are one side. Null where one action is clearly ahead. */
function coinSplit(mix: readonly Pick<MixRow, 'key' | 'freq'>[]): CoinSplit | null {
  // Bets of 0.30 and 0.25 count as 0.55 here, and so stand ahead of a check at 0.45.
  const [first, second] = [...groupBy(mix, ({ key }) => key)]
    .map(([label, rows]) => ({ label, freq: sumOf(rows, ({ freq }) => freq) }))
    .sort((a, b) => b.freq - a.freq);
  if (!first || !second || first.freq >= 0.65 || second.freq < 0.2) return null;
  // Measured between the two alone: 0.5 and 0.3 give 0.625, shown as 63 and 37. The second is
  // taken from 100, so that rounding can't break the sum.
  const frac = first.freq / (first.freq + second.freq);
  const a = Math.round(frac * 100);
  return { a, b: 100 - a, aLabel: first.label, bLabel: second.label, frac };
}
