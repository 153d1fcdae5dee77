/** `result` gives height and colour, `text` says what it is. */
export type ResultBar = { id: string; result: number; text: string; title: string; hands: string; when: string };

/** Where the zero line lies, from above, and how high each bar is. Roots keep small results visible beside large ones. */
export function scaleResultBars(results: number[], height: number): { zero: number; heights: number[] } {
  const top = Math.sqrt(Math.max(0, ...results));
  const bottom = Math.sqrt(Math.max(0, ...results.map(result => -result)));
  const unit = top + bottom === 0 ? 0 : height / (top + bottom);
  return {
    zero: top * unit,
    heights: results.map(result => (result === 0 ? 0 : Math.max(3, Math.sqrt(Math.abs(result)) * unit))),
  };
}
