/** `look` is for text, `color` for rings, bars and grounds. */
export type ScoreBand = { label: string; look: string; color: string };

export const SCORE_BANDS = {
  great: { label: 'Great', look: 'text-good', color: 'var(--color-good)' },
  solid: { label: 'Solid', look: 'text-text', color: 'rgb(255 255 255 / 72%)' },
  marginal: { label: 'Marginal', look: 'text-caution', color: 'var(--color-caution)' },
  leak: { label: 'Leak', look: 'text-bad', color: 'var(--color-bad)' },
  unscored: { label: 'Played', look: 'text-text-2', color: 'rgb(255 255 255 / 22%)' },
} satisfies Record<string, ScoreBand>;

/** What the score of a hand, from 0 to 100, is called, and how it looks on every screen. */
export function scoreBandOf(score: number | null | undefined): ScoreBand {
  if (score == null || !Number.isFinite(score)) return SCORE_BANDS.unscored;
  if (score >= 85) return SCORE_BANDS.great;
  if (score >= 70) return SCORE_BANDS.solid;
  return score >= 50 ? SCORE_BANDS.marginal : SCORE_BANDS.leak;
}
