import { bySign, roundTo, shownSign } from '../../figures/rounding';

/** "54.3%" */
export const formatSpotPct = (value: number | null | undefined, decimals = 1) =>
  Number.isFinite(value) ? `${value!.toFixed(decimals)}%` : '—';

/** "+12.5BB", "0.00BB" */
export const formatSpotBb = (value: number | null | undefined, decimals = 2) =>
  Number.isFinite(value)
    ? `${shownSign(value!, decimals) > 0 ? '+' : ''}${roundTo(value!, decimals).toFixed(decimals)}BB`
    : '—';

/** With as many decimals as the figure beside it. */
export const toneOfResult = (value: number, decimals = 2) =>
  bySign(value, decimals, ['text-[#E8503B]', 'text-text', 'text-good']);
