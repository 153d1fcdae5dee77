/**
 * `result` gives height and colour, `text` says what it is. Results that aren't added up can't be compared with the others either:
 * their bars have one height.
 */
export type ResultBar = {
  id: string;
  result: number;
  isCounted: boolean;
  text: string;
  title: string;
  hands: string;
  when: string;
};

/** Where the zero line lies, from above, and how high each bar is. Roots keep small results visible beside large ones. */
export function scaleResultBars(
  bars: Pick<ResultBar, 'result' | 'isCounted'>[],
  height: number,
): { zero: number; heights: number[] } {
  const most = (sign: 1 | -1) => Math.max(0, ...bars.map(({ result, isCounted }) => (isCounted ? result * sign : 0)));
  const hasOthers = (sign: 1 | -1) => bars.some(({ result, isCounted }) => !isCounted && result * sign > 0);
  // Where only such bars lie on a side, it has as much room as the other.
  const roomOf = (sign: 1 | -1) => most(sign) || (hasOthers(sign) ? most(sign === 1 ? -1 : 1) || 1 : 0);
  const top = Math.sqrt(roomOf(1));
  const bottom = Math.sqrt(roomOf(-1));
  const unit = top + bottom === 0 ? 0 : height / (top + bottom);
  const heightOf = ({ result, isCounted }: (typeof bars)[number]) =>
    isCounted ? Math.sqrt(Math.abs(result)) * unit : ((result > 0 ? top : bottom) * unit) / 2;
  return { zero: top * unit, heights: bars.map(bar => (bar.result === 0 ? 0 : Math.max(3, heightOf(bar)))) };
}
