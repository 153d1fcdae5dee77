import { bySign } from '../../../figures/rounding';

/** The colour of a result in big blinds, which is shown with one decimal. */
export const signedToneOf = (bb: number) =>
  bySign(bb, 1, ['var(--color-bad)', 'var(--color-text-2)', 'var(--color-good)']);
