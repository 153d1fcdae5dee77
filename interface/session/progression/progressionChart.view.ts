import type { ListedHandRow } from '../../../bridge/rows';
import { formatSignedDelta } from '../../kit/figures';
import { seatName } from '../../table/hand/replayHand';
import { drawnPlaces, handAxisTicks, monotoneCurvePath, niceTicks } from './chartScale';

const PLOT = { top: 20, left: 52, right: 20, height: 210 };
const PLOT_BOTTOM = PLOT.top + PLOT.height;
/** The strip of single results, and below it the numbers of the hands. */
const STRIP = { top: PLOT_BOTTOM + 18, height: 44, tallestBar: 20 };
const STRIP_BOTTOM = STRIP.top + STRIP.height;
export const CHART_HEIGHT = STRIP_BOTTOM + 26;

export type ProgressionChart = ReturnType<typeof progressionChartView>;

/** The running result: the start, then one value after each hand. */
export function runningResult(hands: Pick<ListedHandRow, 'hero_winning_bb'>[]): number[] {
  let total = 0;
  return [0, ...hands.map(({ hero_winning_bb }) => (total += hero_winning_bb ?? 0))];
}

/** Where everything lies in a chart of this width. */
export function progressionChartView(values: number[], widthPx: number) {
  const hands = values.length - 1;
  const innerWidth = widthPx - PLOT.left - PLOT.right;
  const [highest, lowest] = [values.reduce((a, b) => Math.max(a, b)), values.reduce((a, b) => Math.min(a, b))];
  const room = (highest - lowest || 1) * 0.12;
  const ticks = niceTicks(lowest < 0 ? lowest - room : lowest, highest > 0 ? highest + room : highest);
  const [from, to] = [ticks[0]!, ticks.at(-1)!];
  const xOf = (hand: number) => PLOT.left + (hand / hands) * innerWidth;
  const yOf = (value: number) => PLOT.top + (1 - (value - from) / (to - from || 1)) * PLOT.height;

  const points = drawnPlaces(values, innerWidth).map(hand => ({ x: xOf(hand), y: yOf(values[hand]!) }));
  const curve = monotoneCurvePath(points);
  const zeroY = yOf(0);
  return {
    values,
    hands,
    widthPx,
    xOf,
    yOf,
    zeroY,
    plot: { ...PLOT, bottom: PLOT_BOTTOM, innerWidth },
    strip: { middle: STRIP.top + STRIP.height / 2, bottom: STRIP_BOTTOM },
    ticks: ticks.map(value => ({
      value,
      y: yOf(value),
      label: value === 0 ? '0' : formatSignedDelta(value, Number.isInteger(value) ? 0 : 1),
    })),
    curve,
    area: `${curve}V${zeroY}H${PLOT.left}Z`,
    bars: barsOf(values, innerWidth, xOf),
    extremes: [
      highest > 0 && extremeLabel('PEAK', values.indexOf(highest)),
      lowest < 0 && extremeLabel('LOW', values.indexOf(lowest)),
    ].filter(label => label !== false && label !== null),
    axis: handAxisTicks(hands),
  };

  /** The first and the last hand need no label. */
  function extremeLabel(word: 'PEAK' | 'LOW', hand: number) {
    if (hand === 0 || hand === hands) return null;
    const pointY = yOf(values[hand]!);
    const isAbove = word === 'PEAK' ? pointY - 14 >= PLOT.top - 6 : pointY + 22 > PLOT_BOTTOM;
    return {
      word,
      x: Math.min(widthPx - PLOT.right - 34, Math.max(PLOT.left + 34, xOf(hand))),
      y: pointY + (isAbove ? -12 : 22),
      value: formatSignedDelta(values[hand]!),
    };
  }
}

const deltaAt = (values: number[], hand: number) => (hand === 0 ? 0 : values[hand]! - values[hand - 1]!);

/** Gains stand on the middle line, losses hang from it. Their heights grow with the root, so that small ones are seen. */
function barsOf(values: number[], innerWidth: number, xOf: (hand: number) => number) {
  const deltas = values.map((_, hand) => deltaAt(values, hand));
  const largest = deltas.reduce((most, delta) => Math.max(most, Math.abs(delta)), 0);
  const middle = STRIP.top + STRIP.height / 2;
  const barOf = (hand: number) => {
    const height = Math.max(1.5, Math.sqrt(Math.abs(deltas[hand]!) / largest) * STRIP.tallestBar);
    return `M${xOf(hand).toFixed(2)} ${middle}v${(-Math.sign(deltas[hand]!) * height).toFixed(2)}`;
  };
  const drawn = drawnPlaces(deltas, innerWidth);
  const path = (sign: 1 | -1) =>
    drawn
      .filter(hand => deltas[hand]! * sign > 0)
      .map(barOf)
      .join('');
  return {
    widthPx: Math.max(1.5, Math.min(10, (innerWidth / (values.length - 1)) * 0.62)),
    gains: path(1),
    losses: path(-1),
    barOf,
  };
}

/** The hand below the pointer. Null beside the chart. */
export function handAt({ plot, strip, hands }: ProgressionChart, x: number, y: number): number | null {
  const isInside = x >= plot.left - 6 && x <= plot.left + plot.innerWidth + 6 && y >= 0 && y <= strip.bottom + 26;
  if (!isInside) return null;
  return Math.max(0, Math.min(hands, Math.round(((x - plot.left) / plot.innerWidth) * hands)));
}

/** What stands above the chart: the whole session, or the hand below the pointer. */
export function readoutView(values: number[], rows: ListedHandRow[], hand: number | null) {
  const hands = values.length - 1;
  const value = values[hand ?? hands]!;
  const figure = { text: formatSignedDelta(value, 2), isLoss: value < 0 };
  if (hand === null) {
    const swing = values.reduce((a, b) => Math.max(a, b)) - values.reduce((a, b) => Math.min(a, b));
    const summary = `${hands.toLocaleString()} hands · ${swing.toFixed(1)} BB swing`;
    return { figure, caption: 'Result', summary };
  }
  if (hand === 0) return { figure, caption: 'Start', summary: 'Start of the session' };
  const { hero_cards, hero_position } = rows[hand - 1]!;
  const delta = deltaAt(values, hand);
  return {
    figure,
    caption: `After hand ${hand}`,
    played: {
      cards: hero_cards?.match(/../g) ?? [],
      position: hero_position && seatName(hero_position),
      result: `${formatSignedDelta(delta)} this hand`,
      sign: Math.sign(delta),
    },
  };
}
