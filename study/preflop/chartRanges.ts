import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { CHART_SETTING } from '../../poker/preflopCharts';
import type { ClassWeights } from '../../poker/rangeText';
import { actionsOn } from '../handActions';
import { borrowedChartNote, playedSpot } from './chartAtTable';
import { areNearRaises, areUsualRaises, depthFactor, ROUGH_FROM_FACTOR } from './chartLimits';
import { type ChartName, rangeOf, readingAfter } from './chartReading';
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
  if (!areNearRaises(raisesBbBefore(hand, hand.actionScript.length))) return null;
  const charts = players.map(player => [player, seatChart(hand, player)] as const);
  return charts.every((entry): entry is [number, SeatChart] => entry[1] !== null) ? new Map(charts) : null;
}

type SeatChart = {
  chart: RangeChart;
  range: ClassWeights;
  /** How often each hand is played so when it gets there. */
  shares: ClassWeights;
};

/** What he did last before the flop, with the hands that do so. */
function seatChart(hand: HandRecord, player: number): SeatChart | null {
  const last = decisionsBefore(hand, hand.actionScript.length).findLast(({ playerIndex }) => playerIndex === player);
  if (!last) return null;
  const play = last.action.type === 'raise' ? 'raise' : 'call';
  const spot = playedSpot(hand, raisersBefore(hand, last.index), player);
  const reading = spot && readingAfter(spot, play);
  const name = reading?.charts[play];
  if (!name) return null;
  const { players, gameType, stackBb } = CHART_SETTING;
  return {
    chart: { ...name, players, game_type: gameType, stack_bb: stackBb },
    range: rangeOf(reading, play),
    shares: Object.fromEntries(Object.entries(reading.hands).map(([handClass, hand]) => [handClass, hand[play]])),
  };
}

/** The words in which a gap is called wide. */
const ROUGH = 'Read the ranges as a rough guide.';

type Setting = {
  stackBb: number;
  dealt: number;
  isTournament: boolean;
  hasDeadCaller: boolean;
  raisesBb: number[];
  borrowed: string | undefined;
};
type Gap = { when: (setting: Setting) => boolean; tell: (setting: Setting) => Omit<Assumption, 'sourceCode'> };

const { stackBb: CHART_BB, players: CHART_PLAYERS } = CHART_SETTING;

const GAPS: Gap[] = [
  {
    when: ({ stackBb }) => depthFactor(stackBb) > 1.1,
    tell: setting => ({
      code: 'CHART_DEPTH_APPROXIMATION',
      message: `The charts are for ${CHART_BB}bb.${depthFactor(setting.stackBb) > ROUGH_FROM_FACTOR ? ` ${ROUGH}` : ''}`,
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
    raisesBb: raisesBbBefore(hand, hand.actionScript.length),
    borrowed: noteOf(oop, ip) ?? noteOf(ip, oop) ?? undefined,
  };
  return GAPS.filter(({ when }) => when(setting))
    .map(({ tell }) => tell(setting))
    .map(gap => ({ sourceCode: gap.code, ...gap }));
}
