import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import type { Card } from '../poker/cards';
import { chartLine } from '../poker/preflopCharts';
import type { ClassWeights } from '../poker/rangeText';
import type { SolveSide } from '../poker/solverNode';
import { GRID_RANKS, gridCellClass } from '../poker/startingHands';
import type { SolvedStreet } from '../solver/street';
import type { FlopPlayer, FlopSpot } from './flopSpot';
import { actionsOn } from './handActions';

/** A solved flop as the screens show it before its solve is there. */
export type StudySpot = {
  /** "CO opens, BB calls" */
  line: string;
  gameType: 'cash' | 'mtt';
  stackBb: number;
  potBb: number;
  potType: 'SRP' | '3BP' | '4BP';
  board: Card[];
  heroSide: SolveSide;
  /** Those that the hand got to. */
  streets: SolvedStreet[];
  players: Record<SolveSide, { seat: string; range: number[] }>;
};

/** The range that a player brings from the charts, as the screens for play before the flop read it. */
export type PlayerRange = {
  position: string;
  scenario: string;
  versus: string | null;
  label: string;
  rangeObject: ClassWeights;
  /** `stackBB` is the chart's stack, `requestedStack` the hand's own where the two are far apart. */
  stackBB: number;
  requestedStack: number;
  gameType: string;
  /** Who was dealt in: a seat counts from the button. */
  players: number;
  matched: true;
};

const POT_TYPES = { srp: 'SRP', '3bp': '3BP', '4bp': '4BP' } as const;

export function studySpotOf(hand: HandRecord, spot: FlopSpot): StudySpot {
  const { line, isTournament, startStackBb, potBb, profile, board, heroSide, players } = spot;
  return {
    line,
    gameType: isTournament ? 'mtt' : 'cash',
    stackBb: startStackBb,
    potBb,
    potType: POT_TYPES[profile],
    board,
    heroSide,
    streets: playedStreets(hand),
    players: { oop: seatRange(players.oop), ip: seatRange(players.ip) },
  };
}

/** The streets on which something was left to decide. */
export const playedStreets = (hand: HandRecord) =>
  (['flop', 'turn', 'river'] as const).filter(street => actionsOn(hand, street).length > 0);

/** 169 percentages: rows and columns from the ace down, suited hands above the diagonal. */
const seatRange = ({ seat, range }: FlopPlayer) => ({
  seat,
  range: GRID_RANKS.flatMap((_, row) =>
    GRID_RANKS.map((_, column) => roundTo((range[gridCellClass(row, column)] ?? 0) * 100, 1)),
  ),
});

/** Both ranges by seat. Seats are called as in the hand, also where the chart has other names. */
export function playerRangesOf({ playerChips }: HandRecord, spot: FlopSpot): Record<string, PlayerRange> {
  const { players, startStackBb, assumptions } = spot;
  const isOtherDepth = assumptions.some(({ code }) => code === 'CHART_DEPTH_APPROXIMATION');
  const rangeOf = ({ seat, chart, range }: FlopPlayer, other: FlopPlayer): PlayerRange => {
    const versus = chart.versus && other.seat;
    return {
      position: seat,
      scenario: chart.scenario,
      versus,
      label: chartLine(chart.scenario, seat, versus),
      rangeObject: range,
      stackBB: chart.stack_bb,
      requestedStack: isOtherDepth ? startStackBb : chart.stack_bb,
      gameType: chart.game_type,
      players: playerChips.length,
      matched: true,
    };
  };
  const { oop, ip } = players;
  return { [oop.seat]: rangeOf(oop, ip), [ip.seat]: rangeOf(ip, oop) };
}
