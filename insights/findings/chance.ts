/** What chance alone may bring where somebody is compared with others. */

/** So many decisions are judged where nothing has a limit of its own. */
export const LEAST_DECISIONS = 10;

/** Of so many figures even the farthest stays within so many standard errors, with a probability of 95%. */
export function errorsOf(figures = 1): number {
  // Abramowitz and Stegun 26.2.23, exact to three digits.
  const t = Math.sqrt(-2 * Math.log(0.025 / figures));
  const above = 2.515517 + 0.802853 * t + 0.010328 * t ** 2;
  return t - above / (1 + 1.432788 * t + 0.189269 * t ** 2 + 0.001308 * t ** 3);
}

/** How far single decisions differ where a share of them, in percent, does something. */
export const varianceOfShare = (pct: number) => pct * (100 - pct);
