import { shownSign } from '../../figures/rounding';

/** "+1,234.5". A million and more are shortened, so that they keep to their column. */
export function formatResult(resultBb: number): string {
  const size = Math.abs(resultBb);
  return `${shownSign(resultBb, 1) < 0 ? '-' : '+'}${(size < 1e6 ? oneDecimal : shortened).format(size)}`;
}

export const formatCount = (count: number) => (count < 1e6 ? count.toLocaleString() : shortened.format(count));

const oneDecimal = new Intl.NumberFormat('en-US', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
const shortened = new Intl.NumberFormat('en-US', { notation: 'compact', maximumFractionDigits: 1 });
