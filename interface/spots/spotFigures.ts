/** "54.3%" */
export const formatSpotPct = (value: number | null | undefined, decimals = 1) =>
  Number.isFinite(value) ? `${value!.toFixed(decimals)}%` : '—';

/** "+12.5BB", "0.00BB" */
export const formatSpotBb = (value: number | null | undefined, decimals = 2) =>
  Number.isFinite(value) ? `${value! > 0 ? '+' : ''}${value!.toFixed(decimals)}BB` : '—';

export function toneOfResult(value: number): string {
  if (value > 0) return 'text-good';
  return value < 0 ? 'text-[#E8503B]' : 'text-text';
}
