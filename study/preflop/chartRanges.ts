/*
 * Finds the chart ranges with which players of a recorded hand reach the flop, and tells where the
 * charts fit that hand badly. `seatChartsOf` looks up the last preflop decision of each player at
 * the price he faced and gives a map by player index, or null. `chartAssumptions` needs that map
 * with both of its players in it. It gathers the facts of the hand into one setting and holds it
 * against the `GAPS` table, where each gap that applies gives one message, in table order.
 */
import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { CHART_SETTING } from '../../poker/preflopCharts';
import type { ClassWeights } from '../../poker/rangeText';
import { actionsOn } from '../handActions';
import { theSeat } from '../seatLabels';
import { borrowedChartNote, chartPriceAt, playedSpot } from './chartAtTable';
import { areNearRaises, areUsualRaises, depthFactor, ROUGH_FROM_FACTOR } from './chartLimits';
import { atPrice, readingAfter, whyOffCharts } from './chartPrice';
import { type ChartName, rangeOf, shareOfDeals } from './chartReading';
import { seatOf } from './chartSpot';
import { HEADS_UP_OPEN } from './chartTables';
import { decisionsBefore, raisersBefore, raisesBbBefore } from './table';

/** The chart that a range comes from. */
export type RangeChart = ChartName & { players: number; game_type: string; stack_bb: number };

/** Where a solve differs from the hand, for the player to know. */
export type Assumption = {
  sourceCode: string;
  code: string;
  message: string;
  used?: number;
  actual?: number;
};

export const assumption = (code: string, message: string): Assumption => ({ sourceCode: code, code, message });

/** The range that each of some players brings to the flop. Null when one of them has no chart, and after far larger raises than usual. */
export function seatChartsOf(hand: HandRecord, players: readonly number[]) {
  // The limit is twice the usual size: 8bb for an open, 28bb for a 3-bet, 60bb for a 4-bet. A
  // fourth raise has no usual size, so its limit is 0 and the answer is null.
  if (!areNearRaises(raisesBbBefore(hand, hand.actionScript.length))) return null;
  const charts = players.map(player => [player, seatChart(hand, player)] as const);
  return charts.every((entry): entry is [number, SeatChart] => entry[1] !== null) ? new Map(charts) : null;
}

type SeatChart = {
  chart: RangeChart;
  range: ClassWeights;
};

/** What he did last before the flop, with the hands that do so. */
function seatChart(hand: HandRecord, player: number): SeatChart | null {
  // Only the last decision counts, because its reading already carries the earlier ones in
  // `reach`. Who opened and then called a 3-bet is read at that call, among the hands that he
  // opens.
  const last = decisionsBefore(hand, hand.actionScript.length).findLast(({ playerIndex }) => playerIndex === player);
  if (!last) return null;
  // Anything but a raise is looked up as a call. Where nobody has raised, the charts have no call,
  // so the result is null.
  const play = last.action.type === 'raise' ? 'raise' : 'call';
  const spot = playedSpot(hand, raisersBefore(hand, last.index), player);
  const own = seatOf(hand, player);
  const price = chartPriceAt(hand, last.index);
  const reading = spot && readingAfter(spot, play, { own, players: hand.playerChips.length, price });
  const name = reading?.charts[play];
  if (!name) return null;
  const { gameType, stackBb } = CHART_SETTING;
  const players = reading === HEADS_UP_OPEN ? 2 : CHART_SETTING.players;
  // The name is that of the chart that served, which may have other seats than the hand. `rangeOf`
  // multiplies by `reach`: a hand that comes here half the time and then calls half the time
  // weighs 0.25.
  return {
    chart: { ...name, players, game_type: gameType, stack_bb: stackBb },
    range: rangeOf(reading, play),
  };
}

/** The words in which a gap is called wide. */
const ROUGH = 'Read the ranges as a rough guide.';

/**
 * What the gaps look at, gathered once for a hand. An undefined text means that there is nothing
 * to tell.
 */
type Setting = {
  stackBb: number;
  dealt: number;
  isTournament: boolean;
  hasDeadCaller: boolean;
  raisesBb: number[];
  borrowed: string | undefined;
  /** Where the charts don't know the price of the last call. */
  otherPrice: string | undefined;
};
/**
 * `tell` is called only where `when` held, so it may take for granted what that one checked.
 */
type Gap = { when: (setting: Setting) => boolean; tell: (setting: Setting) => Omit<Assumption, 'sourceCode'> };

const { stackBb: CHART_BB, players: CHART_PLAYERS } = CHART_SETTING;

/**
 * Several gaps can apply at once, and some share a code, so a code alone doesn't tell which
 * message it is.
 */
const GAPS: Gap[] = [
  {
    // The factor works both ways. For charts of 100bb, a stack of 95bb gives 1.05 and passes, 90bb
    // gives 1.11 and is told, and 58bb gives 1.72, which adds the warning about rough ranges.
    when: ({ stackBb }) => depthFactor(stackBb) > 1.1,
    tell: setting => ({
      code: 'CHART_DEPTH_APPROXIMATION',
      message: `The charts are for ${CHART_BB}bb.${depthFactor(setting.stackBb) > ROUGH_FROM_FACTOR ? ` ${ROUGH}` : ''}`,
      used: CHART_BB,
      actual: setting.stackBb,
    }),
  },
  {
    // With fewer players it is as if the first ones had folded.
    when: ({ dealt }) => dealt > CHART_PLAYERS,
    tell: ({ dealt }) => ({
      code: 'CHART_TABLE_SIZE_APPROXIMATION',
      message: `The charts are for ${CHART_PLAYERS} players.`,
      used: CHART_PLAYERS,
      actual: dealt,
    }),
  },
  {
    // Only between two the button posts the small blind.
    when: ({ dealt }) => dealt === 2,
    tell: () => ({
      code: 'CHART_TABLE_SIZE_APPROXIMATION',
      message: `Between two players only the open is known. Raises against it come from ${CHART_PLAYERS}-player charts, and calls of it go by their price.`,
    }),
  },
  {
    when: ({ isTournament }) => isTournament,
    tell: () => ({
      code: 'CHART_GAME_TYPE_APPROXIMATION',
      message: 'There are no tournament charts yet, so the ranges come from cash charts.',
    }),
  },
  {
    when: ({ hasDeadCaller }) => hasDeadCaller,
    tell: () => ({
      code: 'CHART_SCENARIO_APPROXIMATION',
      message: 'Somebody else had called before he folded. The charts leave him out, but his chips stay in the pot.',
    }),
  },
  {
    // An open to 6bb ends up here: it is above the usual 4bb, but within the 8bb up to which
    // `seatChartsOf` still gives ranges.
    when: ({ raisesBb }) => !areUsualRaises(raisesBb),
    tell: () => ({
      code: 'CHART_SCENARIO_APPROXIMATION',
      message: `The charts are for raises of the usual size. ${ROUGH}`,
    }),
  },
  {
    when: ({ borrowed }) => borrowed !== undefined,
    tell: ({ borrowed }) => ({ code: 'RANGE_SUBSTITUTED', message: borrowed! }),
  },
  {
    // Between two players the note on the table size already says that calls go by their price.
    when: ({ dealt, otherPrice }) => dealt > 2 && otherPrice !== undefined,
    tell: ({ otherPrice }) => ({ code: 'CHART_SCENARIO_APPROXIMATION', message: otherPrice! }),
  },
];

/** What the smaller of two stacks was before the hand. */
export const startStackBb = ({ playerChips, header }: HandRecord, players: [number, number]) =>
  roundTo(Math.min(...players.map(index => playerChips[index]!.chips)) / header.bb, 2);

export function chartAssumptions(
  hand: HandRecord,
  players: [number, number],
  charts: NonNullable<ReturnType<typeof seatChartsOf>>,
): Assumption[] {
  const { playerChips, header } = hand;
  const [oop, ip] = players;
  const noteOf = (own: number, other: number) =>
    borrowedChartNote(charts.get(own)!.chart, seatName(playerChips[own]!.pos), seatName(playerChips[other]!.pos));
  // Every game type but "cashgame" counts as a tournament. A third player who only raised is no
  // dead caller. Where both players have a borrowed chart, only the note of the first is told.
  const setting = {
    stackBb: startStackBb(hand, players),
    dealt: playerChips.length,
    isTournament: header.gametype !== 'cashgame',
    hasDeadCaller: actionsOn(hand, 'preflop').some(
      ({ action, playerIndex }) => action.type === 'call' && !players.includes(playerIndex),
    ),
    raisesBb: raisesBbBefore(hand, hand.actionScript.length),
    borrowed: noteOf(oop, ip) ?? noteOf(ip, oop) ?? undefined,
    otherPrice: otherPriceNote(hand),
  };
  return GAPS.filter(({ when }) => when(setting))
    .map(({ tell }) => tell(setting))
    .map(gap => ({ sourceCode: gap.code, ...gap }));
}

/**
 * Compares the last call before the flop with and without its price. The assertions need such a
 * call and a chart for it.
 */
function otherPriceNote(hand: HandRecord): string | undefined {
  const { index, playerIndex } = decisionsBefore(hand, hand.actionScript.length).findLast(
    ({ action }) => action.type === 'call',
  )!;
  const spot = playedSpot(hand, raisersBefore(hand, index), playerIndex)!;
  const [price, players] = [chartPriceAt(hand, index), hand.playerChips.length];
  const usual = readingAfter(spot, 'call', { own: seatOf(hand, playerIndex), players, price: null })!;
  const paid = atPrice(usual, price, players);
  // `atPrice` gives back the very same object where no hand changes, and also without a price. So
  // past this line there is a price, and `price!` holds below.
  if (paid === usual) return undefined;
  // Both ranges are measured as parts of all deals, so the direction of the change decides the
  // wording and which reason is taken from `whyOffCharts`.
  const [was, is] = [usual, paid].map(reading => shareOfDeals(rangeOf(reading, 'call'))) as [number, number];
  const seat = theSeat(seatName(hand.playerChips[playerIndex]!.pos));
  const { because } = whyOffCharts(usual, price!)[is < was ? 'less' : 'more'];
  return `${because} ${seat} calls ${is < was ? 'fewer' : 'more'} hands than the charts do.`;
}
