import { actionSizeOf, formatActionCode, isSizedAggression } from './actionCodes';

/** Codes and words alike. A call comes before an all-in, which has its letters. */
const COLORS: [pattern: RegExp, color: string][] = [
  [/^x|check/i, '#5AB966'],
  [/^f|fold/i, '#3D7BB0'],
  [/^c|call/i, '#5AB966'],
  [/^a|all/i, '#8A2434'],
  [/^r|raise/i, '#B8344A'],
  [/^b|bet/i, '#C9405A'],
];
const OTHER = '#A8A39A';
/** The smallest and the largest size of a menu. */
const SIZES = ['#E4694A', '#6B1D2A'] as const;

/** The colour of an action wherever a strategy is drawn. Beside other sizes, a size has a shade of its own. */
export function actionColor(code: string, menu: readonly string[] = []): string {
  const color = COLORS.find(([pattern]) => pattern.test(code))?.[1] ?? OTHER;
  if (!isSizedAggression(code)) return color;
  const sizes = [...new Set(menu.filter(isSizedAggression))].map(actionSizeOf).sort((a, b) => a - b || 0);
  const place = sizes.indexOf(actionSizeOf(code));
  return sizes.length > 1 && place >= 0 ? mixHexColors(...SIZES, place / (sizes.length - 1)) : color;
}

/** One swatch for all sizes of a menu, smallest first. Null when there are not two sizes. */
export function sizingGradient(menu: readonly string[]): { css: string; label: string; sizes: string[] } | null {
  const codes = [...new Set(menu.filter(isSizedAggression))].sort((a, b) => actionSizeOf(a) - actionSizeOf(b) || 0);
  if (codes.length < 2) return null;
  const label = codes.every(code => /^a/i.test(code))
    ? 'All-ins'
    : codes.some(code => /^r/i.test(code))
      ? 'Raises'
      : 'Bets';
  return { css: `linear-gradient(90deg, ${SIZES.join(', ')})`, label, sizes: codes.map(formatActionCode) };
}

/** The colour at a fraction of the way from one to the other. Both are written "#RRGGBB". */
export function mixHexColors(from: string, to: string, fraction: number): string {
  const channels = [1, 3, 5].map(place => {
    const [a, b] = [from, to].map(color => Number.parseInt(color.slice(place, place + 2), 16)) as [number, number];
    return Math.round(a + (b - a) * fraction);
  });
  return `#${channels.map(channel => channel.toString(16).padStart(2, '0')).join('')}`;
}
