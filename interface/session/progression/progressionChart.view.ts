import { seatName } from '../../../handHistory/positions';
import { countOf } from '../../../words/forms';
import { areaPath, drawnPlaces, linePoints, monotoneCurvePath } from '../../charts/lines';
import { type PlaceScale, placeScale, valueScale } from '../../charts/scales';
import { niceStep, niceTicks } from '../../charts/ticks';
import { formatNumber, formatSignedDelta } from '../../kit/figures';
import type { SessionMilestone } from '../../replay/replayState';
import type { SessionHand } from '../sessionHand';

const PLOT = { top: 20, left: 52, bottom: 230 };
const RIGHT_MARGIN = 20;
/** The strip of single results, and below it the numbers of the hands. */
const STRIP = { top: PLOT.bottom + 18, height: 44, tallestBar: 20 };
const STRIP_BOTTOM = STRIP.top + STRIP.height;
export const CHART_HEIGHT = STRIP_BOTTOM + 26;

/** The big blinds of a tournament rise, so that its hands add up in chips alone. */
export type ResultUnit = 'BB' | 'chips';

export type ProgressionChart = ReturnType<typeof progressionChartView>;

/** "+25", "0", "−2.5" */
export const formatTick = (value: number) =>
  value === 0 ? '0' : formatSignedDelta(value, Number.isInteger(value) ? 0 : 1);

/** The running result: the start, then one value after each hand. */
export function runningResult(results: number[]): number[] {
  let total = 0;
  return [0, ...results.map(result => (total += result))];
}

/** Where everything lies in a chart of this width. */
export function progressionChartView(values: number[], widthPx: number, unit: ResultUnit = 'BB') {
  const hands = values.length - 1;
  const plot = { ...PLOT, right: widthPx - RIGHT_MARGIN };
  const [highest, lowest] = [values.reduce((a, b) => Math.max(a, b)), values.reduce((a, b) => Math.min(a, b))];
  const room = (highest - lowest || 1) * 0.12;
  const ticks = niceTicks(lowest < 0 ? lowest - room : lowest, highest > 0 ? highest + room : highest);
  const places = placeScale(plot, hands);
  const scale = valueScale(plot, ticks);
  const curve = monotoneCurvePath(linePoints(values, plot, places, scale));
  return {
    values,
    hands,
    plot,
    places,
    scale,
    strip: { middle: STRIP.top + STRIP.height / 2, bottom: STRIP_BOTTOM },
    curve,
    area: areaPath(curve, plot, scale),
    bars: barsOf(values, plot.right - plot.left, places),
    extremes: [
      highest > 0 && extremeLabel('PEAK', values.indexOf(highest)),
      lowest < 0 && extremeLabel('LOW', values.indexOf(lowest)),
    ].filter(label => label !== false && label !== null),
    named: handAxisTicks(hands).map(hand => ({ place: hand, text: hand.toLocaleString() })),
  };

  /** The first and the last hand need no label. */
  function extremeLabel(word: 'PEAK' | 'LOW', hand: number) {
    if (hand === 0 || hand === hands) return null;
    const pointY = scale.yOf(values[hand]!);
    const isAbove = word === 'PEAK' ? pointY - 14 >= PLOT.top - 6 : pointY + 22 > PLOT.bottom;
    return {
      word,
      x: Math.min(plot.right - 34, Math.max(plot.left + 34, places.xOf(hand))),
      y: pointY + (isAbove ? -12 : 22),
      value: formatDelta(values[hand]!, unit),
    };
  }
}

/** The hands that are numbered below the chart, between its ends: 10, 20 and 30 of 37. */
export function handAxisTicks(hands: number): number[] {
  if (hands < 4) return [];
  const step = Math.max(1, niceStep(hands, 4));
  const ticks: number[] = [];
  for (let hand = step; hand < hands - 0.45 * step; hand += step) ticks.push(Math.round(hand));
  return ticks;
}

/** Chips have no parts. */
const formatDelta = (value: number, unit: ResultUnit, decimals = 1) =>
  formatSignedDelta(value, unit === 'BB' ? decimals : 0);

export type ChartMoment = { hand: number; title: string };

/** The key moments by the hands that they are about. Start and end of the session are none. */
export function chartMoments(moments: readonly SessionMilestone[], hands: readonly SessionHand[]): ChartMoment[] {
  const placesById = new Map(hands.flatMap(({ remote_id }, place) => (remote_id ? [[remote_id, place] as const] : [])));
  const placesByIndex = new Map(hands.map(({ index_in_session }, place) => [index_in_session, place]));
  return moments
    .filter(({ type, handIndex }) => type !== 'start' && type !== 'end' && handIndex != null && handIndex >= 0)
    .flatMap(({ handId, handIndex, title = '' }) => {
      const place = placesById.get(String(handId)) ?? placesByIndex.get(handIndex!);
      return place === undefined ? [] : { hand: place + 1, title };
    });
}

const deltaAt = (values: number[], hand: number) => (hand === 0 ? 0 : values[hand]! - values[hand - 1]!);

/** Gains stand on the middle line, losses hang from it. Their heights grow with the root, so that small ones are seen. */
function barsOf(values: number[], widthPx: number, { xOf }: PlaceScale) {
  const deltas = values.map((_, hand) => deltaAt(values, hand));
  const largest = deltas.reduce((most, delta) => Math.max(most, Math.abs(delta)), 0);
  const middle = STRIP.top + STRIP.height / 2;
  const barOf = (hand: number) => {
    const height = Math.max(1.5, Math.sqrt(Math.abs(deltas[hand]!) / largest) * STRIP.tallestBar);
    return `M${xOf(hand).toFixed(2)} ${middle}v${(-Math.sign(deltas[hand]!) * height).toFixed(2)}`;
  };
  const drawn = drawnPlaces(deltas, widthPx);
  const path = (sign: 1 | -1) =>
    drawn
      .filter(hand => deltas[hand]! * sign > 0)
      .map(barOf)
      .join('');
  return {
    widthPx: Math.max(1.5, Math.min(10, (widthPx / (values.length - 1)) * 0.62)),
    gains: path(1),
    losses: path(-1),
    barOf,
  };
}

/** What stands above the chart: the whole session, or the hand below the pointer. Its row may not have been read yet. */
export function readoutView(
  values: number[],
  rows: SessionHand[],
  hand: number | null,
  moments: readonly ChartMoment[] = [],
  unit: ResultUnit = 'BB',
) {
  const hands = values.length - 1;
  const value = values[hand ?? hands]!;
  const figure = { text: formatDelta(value, unit, 2), isLoss: value < 0 };
  if (hand === null) {
    const swing = values.reduce((a, b) => Math.max(a, b)) - values.reduce((a, b) => Math.min(a, b));
    const parts = [countOf(hands, 'hand'), `${formatNumber(swing, unit === 'BB' ? 1 : 0)} ${unit} swing`];
    if (moments.length > 0) parts.push(countOf(moments.length, 'key moment'));
    return { figure, caption: 'Result', summary: parts.join(' · ') };
  }
  if (hand === 0) return { figure, caption: 'Start', summary: 'Start of the session' };
  const { hero_cards, hero_position } = rows[hand - 1] ?? {};
  const delta = deltaAt(values, hand);
  return {
    figure,
    caption: `After hand ${hand}`,
    played: {
      cards: hero_cards?.match(/../g) ?? [],
      position: hero_position && seatName(hero_position),
      result: `${formatDelta(delta, unit)} this hand`,
      sign: Math.sign(delta),
      moment: moments.find(moment => moment.hand === hand)?.title,
    },
  };
}

/** What stands above the chart, for those who hear it: "After hand 3: +12.50 BB, −1.5 this hand". */
export function readoutText(values: number[], rows: SessionHand[], hand: number, unit: ResultUnit = 'BB'): string {
  const { figure, caption, played } = readoutView(values, rows, hand, [], unit);
  return [`${caption}: ${figure.text} ${unit}`, played?.result].filter(Boolean).join(', ');
}
