import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { CHART_SETTING } from '../../poker/preflopCharts';
import type { ClassWeights } from '../../poker/rangeText';
import { HEADS_UP_OPEN } from './chartHeadsUp';
import { chartsKnow, depthFactor, OTHER_GAME, ROUGH_FROM_FACTOR } from './chartLimits';
import {
  CHART_FAMILIES,
  type ChartFamily,
  type ChartName,
  type ChartPlay,
  type ChartReading,
  type ChartSpot,
  rangeOf,
  readCharts,
} from './chartReading';
import { chartSpotOf, type TableSeat } from './chartSpot';
import { decisionsBefore, depthBbOf, preflopTable, raisersBefore, raisesBbBefore } from './table';

/** What the charts say at a decision of a played hand. */
export type PlayedChart = ChartReading & {
  /** As the table calls him, also where the charts have another name. */
  seat: string;
  /** Whose raise he answers. */
  versus: string | null;
  /** That some of it comes from the charts of another seat, for the player to know. */
  note: string | null;
  /** What can be played there, each with its hands. He folds the rest. */
  plays: { play: PreflopPlay; weights: ClassWeights }[];
};
export type PreflopPlay = 'raise' | 'call' | '3-bet' | '4-bet' | '5-bet';

const RAISE_NAMES: Record<ChartFamily, PreflopPlay> = { rfi: 'raise', open: '3-bet', '3bet': '4-bet', '4bet': '5-bet' };
const playName = ({ family }: ChartSpot, play: ChartPlay) => (play === 'call' ? 'call' : RAISE_NAMES[family]);

/** At an action before the flop, for whoever takes it. Null for a line without charts. */
export function playedChartAt(hand: HandRecord, actionIndex: number): PlayedChart | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  if (isCalledBefore(hand, actionIndex)) return null;
  const stackBb = depthBbOf(preflopTable(hand, actionIndex), playerIndex);
  const raisers = raisersBefore(hand, actionIndex);
  const isHeadsUpOpen = hand.playerChips.length === 2 && raisers.length === 0 && chartsKnow({ family: 'rfi', stackBb });
  if (!isHeadsUpOpen && !areChartsFor(hand, actionIndex)) return null;
  const chart = isHeadsUpOpen
    ? asPlayed(hand, HEADS_UP_OPEN, raisers, playerIndex)
    : playedChartOf(hand, raisers, playerIndex);
  return chart && depthFactor(stackBb) > ROUGH_FROM_FACTOR
    ? { ...chart, note: [chart.note, ROUGH_NOTE].filter(Boolean).join(' ') }
    : chart;
}
const ROUGH_NOTE = `The charts are for ${CHART_SETTING.stackBb}bb, so read this as a rough guide.`;

/** Whether stacks, raises and the size of the table are what the charts were made for. */
export function areChartsFor(hand: HandRecord, actionIndex: number): boolean {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const raisesBb = raisesBbBefore(hand, actionIndex);
  const family = CHART_FAMILIES[raisesBb.length];
  const stackBb = depthBbOf(preflopTable(hand, actionIndex), playerIndex);
  return family !== undefined && chartsKnow({ family, players: hand.playerChips.length, stackBb, raisesBb });
}

/** Why no chart knows a decision. */
export function whyUncharted(hand: HandRecord, actionIndex: number): string {
  if (!areChartsFor(hand, actionIndex)) return OTHER_GAME;
  return `There is no chart for this line: ${isCalledBefore(hand, actionIndex) ? 'somebody had called before you' : 'several players had raised'}.`;
}

const isCalledBefore = (hand: HandRecord, actionIndex: number) =>
  decisionsBefore(hand, actionIndex).some(({ action }) => action.type === 'call');

/** For a player who comes to act after these raises. */
export function playedChartOf(hand: HandRecord, raisers: readonly number[], player: number): PlayedChart | null {
  const spot = playedSpot(hand, raisers, player);
  const reading = spot && readCharts(spot);
  return reading && asPlayed(hand, reading, raisers, player);
}

function asPlayed(hand: HandRecord, reading: ChartReading, raisers: readonly number[], player: number): PlayedChart {
  const raiser = raisers.findLast(index => index !== player);
  const nameOf = (index: number) => seatName(hand.playerChips[index]!.pos);
  const [seat, versus] = [nameOf(player), raiser === undefined ? null : nameOf(raiser)];
  const plays = (['call', 'raise'] as const)
    .filter(play => play === 'raise' || reading.charts.call)
    .map(play => ({ play: playName(reading.spot, play), weights: rangeOf(reading, play) }));
  const notes = Object.values(reading.charts).map(chart => borrowedChartNote(chart, seat, versus));
  return { ...reading, seat, versus, note: notes.find(note => note !== null) ?? null, plays };
}

/** The decision as charts know it. Null where a third player has raised too. */
export function playedSpot(hand: HandRecord, raisers: readonly number[], player: number): ChartSpot | null {
  const family = CHART_FAMILIES[raisers.length];
  const others = new Set(raisers.filter(raiser => raiser !== player));
  const hasOwnRaises = raisers.filter(raiser => raiser === player).length === Math.floor(raisers.length / 2);
  if (!family || !hasOwnRaises || others.size > 1) return null;
  const seatOf = (index: number): TableSeat => ({
    pos: hand.playerChips[index]!.pos,
    fromButton: hand.playerChips.length - 1 - index,
  });
  const [raiser] = others;
  return chartSpotOf(family, seatOf(player), raiser === undefined ? null : seatOf(raiser));
}

/** How often one hand is played in each way, in percent, the most frequent first. */
export function preflopMix({ spot, hands }: ChartReading, handClass: string): { play: string; percent: number }[] {
  const { raise, call } = hands[handClass]!;
  const [raisePercent, callPercent] = [Math.round(raise * 100), Math.round(call * 100)];
  return [
    { play: 'call', percent: callPercent },
    { play: playName(spot, 'raise'), percent: raisePercent },
    { play: 'fold', percent: 100 - raisePercent - callPercent },
  ]
    .filter(({ percent }) => percent > 0)
    .sort((a, b) => b.percent - a.percent);
}

/** Says so when a chart is that of another seat. Null when it is the player's own. */
export function borrowedChartNote(
  { scenario, seat, versus }: ChartName,
  own: string,
  others: string | null,
): string | null {
  if (scenario === 'FLAT_VS_OPEN' && seat === 'BTN' && own !== 'BTN') {
    return 'There is no chart for a call from this seat, so the range is that of a call on the button.';
  }
  const isButtonForSmallBlind = (seat === 'BTN' && own === 'SB') || (versus === 'BTN' && others === 'SB');
  return isButtonForSmallBlind
    ? 'There are no charts for a 3-bet between the blinds, so the ranges are those of an open on the button.'
    : null;
}
