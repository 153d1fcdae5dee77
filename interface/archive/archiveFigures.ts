export type ResultView = { text: string; isWin: boolean };

/** "+1,234.5". A million and more are shortened, so that they keep to their column. */
export function resultView(resultBb: number): ResultView {
  const size = Math.abs(resultBb);
  const figure = (size < 1e6 ? oneDecimal : shortened).format(size);
  return { text: `${resultBb < 0 ? '-' : '+'}${figure}`, isWin: resultBb >= 0 };
}

export const formatCount = (count: number) => (count < 1e6 ? count.toLocaleString() : shortened.format(count));

const oneDecimal = new Intl.NumberFormat('en-US', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
const shortened = new Intl.NumberFormat('en-US', { notation: 'compact', maximumFractionDigits: 1 });
