/** How a colour of a range is drawn: a CSS image, and the colour of the letters on it. */
export type RangeColor = { paint: string; ink: string };

const DARK = '#15140f';
const plain = (color: string, ink: string): RangeColor => ({ paint: `linear-gradient(${color}, ${color})`, ink });

/** By the names under which notes store them. */
const RANGE_COLORS: ReadonlyMap<string, RangeColor> = new Map([
  ['bg-success', plain('#4caf50', DARK)],
  ['bg-primary', plain('#ee7b30', DARK)],
  ['bg-dark-highlight', plain('#43484e', '#fff')],
  ['bg-info', plain('#0dcaf0', DARK)],
  ['bg-danger', plain('#dc3545', '#fff')],
  ['bg-warning', plain('#ffc107', DARK)],
  ['bg-purple', plain('#6f42c1', '#fff')],
  ['bg-gradient-mixed', { paint: 'linear-gradient(135deg, #4caf50, #ee7b30)', ink: DARK }],
]);

/** The first name that has a colour. Notes may hold any text. */
export const rangeColor = (...names: (string | undefined)[]): RangeColor =>
  names.map(name => RANGE_COLORS.get(name ?? '')).find(Boolean) ?? RANGE_COLORS.get('bg-primary')!;
