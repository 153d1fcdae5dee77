import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import { CHART_SEATS, CHART_SETTING, type ChartScenario, type ChartSeat, chartWeights } from '../poker/preflopCharts';
import { actionsOn } from './handActions';

/** The chart that a range comes from. */
export type RangeChart = {
  scenario: ChartScenario;
  seat: ChartSeat;
  versus: ChartSeat | null;
  players: number;
  game_type: string;
  stack_bb: number;
};

/** Where a solve differs from the hand, for the player to know. */
export type Assumption = {
  sourceCode: string;
  code: string;
  message: string;
  used?: number;
  actual?: number;
};

export const assumption = (code: string, message: string): Assumption => ({ sourceCode: code, code, message });

/** What opener and caller, or the two raisers, did last before the flop, by the number of raises. */
const SCENARIOS: Record<number, { opener: ChartScenario; other: ChartScenario }> = {
  1: { opener: 'RFI', other: 'FLAT_VS_OPEN' },
  2: { opener: 'FLAT_VS_3BET', other: '3BET_VS_OPEN' },
  3: { opener: '4BET_VS_3BET', other: 'FLAT_VS_4BET' },
};

/**
 * The range that each of two players brings to the flop. The button's charts are the nearest for a small blind who was 3-bet. Null
 * when a third player raised too.
 */
export function seatChartsOf(hand: HandRecord, players: [number, number]) {
  const raisers = actionsOn(hand, 'preflop').flatMap(({ action, playerIndex }) =>
    action.type === 'raise' ? [playerIndex] : [],
  );
  const opener = raisers[0]!;
  const other = players.find(player => player !== opener)!;
  const scenarios = SCENARIOS[raisers.length];
  const isBetweenThem = raisers.every((raiser, i) => raiser === (i % 2 === 0 ? opener : other));
  if (!scenarios || !players.includes(opener) || !isBetweenThem) return null;

  const seats = chartSeats(hand, opener, other);
  if (scenarios.other === '3BET_VS_OPEN') seats.opener = openerWhoWas3Bet(seats.opener);
  const openersVersus = scenarios.opener === 'RFI' ? null : seats.other;
  const openers = seatChart(scenarios.opener, seats.opener, openersVersus);
  const others = answerChart(scenarios.other, seats.other, seats.opener);
  return (
    openers &&
    others &&
    new Map([
      [opener, openers],
      [other, others],
    ])
  );
}

/** Says so when a chart is that of another seat. Null when it is the player's own. */
export function borrowedChartNote({ scenario, seat, versus }: RangeChart, own: string, others: string): string | null {
  if (scenario === 'FLAT_VS_OPEN' && seat === 'BTN' && own !== 'BTN') {
    return 'There is no chart for a call from this seat, so the range is that of a call on the button.';
  }
  const isButtonForSmallBlind = (seat === 'BTN' && own === 'SB') || (versus === 'BTN' && others === 'SB');
  return isButtonForSmallBlind
    ? 'There are no charts for a 3-bet between the blinds, so the ranges are those of an open on the button.'
    : null;
}

/** Between the blinds there are no charts for a 3-bet. */
export const openerWhoWas3Bet = (opener: ChartSeat) => (opener === 'SB' ? 'BTN' : opener);

/**
 * For who answers an open or a 4-bet. Of those who call an open, the charts know the blind and the button: the button's calls are
 * the nearest for all others.
 */
export const answerChart = (scenario: ChartScenario, seat: ChartSeat, opener: ChartSeat) =>
  seatChart(scenario, seat, opener) ?? seatChart(scenario, 'BTN', opener === 'BTN' ? 'CO' : opener);

export function seatChart(scenario: ChartScenario, seat: ChartSeat, versus: ChartSeat | null) {
  const range = chartWeights(scenario, seat, versus);
  const { players, gameType, stackBb } = CHART_SETTING;
  const chart: RangeChart = { scenario, seat, versus, players, game_type: gameType, stack_bb: stackBb };
  return range && { chart, range };
}

/** A place at the table. Only the blinds are known by their names. */
export type TableSeat = { pos: string; fromButton: number };

export function chartSeats({ playerChips }: HandRecord, opener: number, other: number) {
  const seatOf = (index: number): TableSeat => ({
    pos: playerChips[index]!.pos,
    fromButton: playerChips.length - 1 - index,
  });
  return chartSeatPair(seatOf(opener), seatOf(other));
}

/** Seats are alike when as many players still act behind them, whatever the size of the table. */
export function chartSeatPair(opener: TableSeat, other: TableSeat): { opener: ChartSeat; other: ChartSeat } {
  const chartSeatOf = ({ pos, fromButton }: TableSeat): ChartSeat =>
    pos === 'SB' || pos === 'BB' ? pos : CHART_SEATS[Math.max(0, CHART_SEATS.indexOf('BTN') - fromButton)]!;
  const seats = { opener: chartSeatOf(opener), other: chartSeatOf(other) };
  // At a full table several seats share the first chart, but nobody answers his own open.
  if (seats.opener === seats.other) seats.other = CHART_SEATS[CHART_SEATS.indexOf(seats.other) + 1]!;
  return seats;
}

/** The words in which a gap is called wide. */
const ROUGH = 'Read the ranges as a rough guide.';

type Setting = {
  stackBb: number;
  dealt: number;
  isTournament: boolean;
  hasDeadCaller: boolean;
  borrowed: string | undefined;
};
type Gap = { when: (setting: Setting) => boolean; tell: (setting: Setting) => Omit<Assumption, 'sourceCode'> };

const { stackBb: CHART_BB, players: CHART_PLAYERS } = CHART_SETTING;
const depthFactor = ({ stackBb }: Setting) => Math.max(stackBb / CHART_BB, CHART_BB / stackBb);

const GAPS: Gap[] = [
  {
    when: setting => depthFactor(setting) > 1.1,
    tell: setting => ({
      code: 'CHART_DEPTH_APPROXIMATION',
      message: `The charts are for ${CHART_BB}bb.${depthFactor(setting) > 1.7 ? ` ${ROUGH}` : ''}`,
      used: CHART_BB,
      actual: setting.stackBb,
    }),
  },
  {
    // With fewer players it is as if the first ones had folded. Only between two the button posts the small blind.
    when: ({ dealt }) => dealt > CHART_PLAYERS || dealt === 2,
    tell: ({ dealt }) => ({
      code: 'CHART_TABLE_SIZE_APPROXIMATION',
      message: `The charts are for ${CHART_PLAYERS} players.`,
      used: CHART_PLAYERS,
      actual: dealt,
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
    when: ({ borrowed }) => borrowed !== undefined,
    tell: ({ borrowed }) => ({ code: 'RANGE_SUBSTITUTED', message: borrowed! }),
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
  const setting = {
    stackBb: startStackBb(hand, players),
    dealt: playerChips.length,
    isTournament: header.gametype !== 'cashgame',
    hasDeadCaller: actionsOn(hand, 'preflop').some(
      ({ action, playerIndex }) => action.type === 'call' && !players.includes(playerIndex),
    ),
    borrowed: noteOf(oop, ip) ?? noteOf(ip, oop) ?? undefined,
  };
  return GAPS.filter(({ when }) => when(setting))
    .map(({ tell }) => tell(setting))
    .map(gap => ({ sourceCode: gap.code, ...gap }));
}
