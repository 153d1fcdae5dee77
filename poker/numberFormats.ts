export const SOLVER_CHIPS_PER_BB = 10;

export const clamp01 = (value: number) => Math.min(1, Math.max(0, value));

/** 0.456 is "46%". Null for what is no number. */
export const formatPct = (fraction: number | null | undefined, { digits = 0 }: { digits?: number } = {}) =>
  Number.isFinite(fraction) ? `${(fraction! * 100).toFixed(digits)}%` : null;

/** Below 10% with one decimal: "7.5%", "42%". */
export function formatPctShort(fraction: number): string {
  const pct = fraction * 100;
  return `${pct.toFixed(pct >= 10 ? 0 : 1)}%`;
}

/** From 10 on without decimals: "2.5bb", "12bb". Null for what is no number. */
export function formatBbShort(bb: number | null | undefined, digits = 1): string | null {
  if (!Number.isFinite(bb)) return null;
  const figure = bb!.toFixed(Math.abs(bb!) >= 10 ? 0 : digits);
  return `${figure.replace(/\.0+$/, '')}bb`;
}

export const chipsToBb = (chips: number) => chips / SOLVER_CHIPS_PER_BB;

/** "1.5bb", "0.46bb", "100bb" */
export const formatStudyBb = (bb: number, digits = 2) => `${Number(bb.toFixed(digits))}bb`;

/** Solver chips as "3.3bb". */
export const formatSolverBb = (chips: number, digits = 2) => formatStudyBb(chipsToBb(chips), digits);
