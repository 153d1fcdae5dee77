import { spotTypeIds } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import { boardSliceLabel, boardTierLabel } from '../boardWords';
import { actionCount, actionPct, type PositionMeasure, positionSplitOf } from '../findings/actionRates';
import { high } from '../findings/difference';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type FindingTarget,
  type InsightFinding,
  type InsightSlice,
  insightScore,
  insightWilsonLower,
  pctText,
} from '../findings/finding';
import { inSpots } from '../findings/rates';
import { isFacingSpotName, shortSpotLabel } from '../findings/spotNames';
import type { SpotRow } from '../patternsContext';
import { comparesInSpot } from './exploitSentences';
import type { BoardRow } from './opponentRows';

/** Habits in one spot: he folds, calls, bets or checks too often there, in all or on some flops. */

/** The fewest decisions from which anything is said of a spot or line. */
export const MIN_SPOT_OPPS = 8;
/** The fewest on a family of flops. */
const LEAST_ON_BOARD = 5;
const LEAST_SPREAD = 20;

/** He bet before and may bet again. Only there betting and checking too much means something. */
const INITIATIVE_BET_SPOTS = spotTypeIds('FLOP_CBET_OPP', 'TURN_BARREL_OPP', 'RIVER_BARREL_OPP');
const isFacing = ({ displayName }: SpotRow) => isFacingSpotName(displayName);
const mayBetAgain = (spot: SpotRow) => !isFacing(spot) && INITIATIVE_BET_SPOTS.has(spot.spotTypeId);

type Measure = { key: string; label: string; of: (row: BoardRow) => number };
const FOLDS: Measure = { key: 'fold_pct', label: 'Fold rate', of: row => row.foldPct };
const CONTINUES: Measure = { key: 'continue_pct', label: 'Continue rate', of: row => 100 - row.foldPct };
const BETS: Measure = { key: 'active_pct', label: 'Bet/raise rate', of: row => row.activePct };
const CHECKS: Measure = { key: 'check_pct', label: 'Check rate', of: row => 100 - row.activePct };

type SpotHabit = {
  family: string;
  happensIn: (spot: SpotRow) => boolean;
  /** The actions that make the habit. An all-in is none of them. */
  actions: string[];
  /** In how many of his decisions he must take these actions at least, with certainty. */
  gatePct: number;
  /** How often players usually take these actions. */
  basePct: number;
  metric: Omit<Measure, 'of'>;
  spread: Omit<Measure, 'of'>;
  /** The measure by which flops are compared. */
  board: Measure;
  /** The figures told of the flops where the habit is strongest, and of those where it is weakest. */
  topMetrics: Measure[];
  bottomMetrics: Measure[];
  /** The figure told of the strongest flops when flops hardly differ. */
  plainMetric: Measure;
  /** Flops are named by their highest card, whatever else differs. */
  hasPlainKeys?: boolean;
  /** When several flops are equal, the last one stands for the strongest. Else it is the first. */
  takesLastOfEquals?: boolean;
  flags: Partial<FindingTarget>;
  position: PositionMeasure;
};

const detectHabit =
  (habit: SpotHabit) =>
  (spot: SpotRow, boards: BoardRow[] = []): InsightFinding | null => {
    const { family, actions, gatePct, basePct, metric, flags, position } = habit;
    const taken = sumOf(actions, action => actionCount(spot.actions, action));
    if (spot.opps < MIN_SPOT_OPPS || !habit.happensIn(spot)) return null;
    if (insightWilsonLower(taken, spot.opps) * 100 < gatePct) return null;

    const usable = boards.filter(({ spotTypeId, opps }) => spotTypeId === spot.spotTypeId && opps >= LEAST_ON_BOARD);
    const finding = {
      ...({ subject: 'villain', family, kind: 'tendency', assertionTier: 'behavioral' } as const),
      target: {
        spotTypeId: spot.spotTypeId,
        spotLabel: shortSpotLabel(spot.displayName),
        street: spot.street,
        ...flags,
        ...positionSplitOf(spot.positionSlices, position),
      },
    };
    const byBoard = compareBoards(habit, spot, usable);
    if (byBoard) return { ...finding, key: `${family}-cond-${spot.spotTypeId}`, ...byBoard };

    const rate = sumOf(actions, action => actionPct(spot.actions, action));
    const evidence = buildInsightEvidence(buildInsightMetric(metric.key, metric.label, rate, spot.opps), spot.opps);
    const strongest = highest(usable, habit.plainMetric);
    if (strongest) {
      const { boardTier } = strongest;
      evidence.supportingSlices.push(sliceOf(strongest, boardTier, boardTierLabel(boardTier), [habit.plainMetric]));
    }
    const score = insightScore((rate - basePct) / 100, spot.opps, spot.street);
    return {
      ...finding,
      key: `${family}-${spot.spotTypeId}`,
      score,
      evidence,
      ...(comparesInSpot(family, spot.spotTypeId) && {
        asks: [high(inSpots(({ spotTypeId }) => spotTypeId === spot.spotTypeId, ...actions))],
      }),
    };
  };

/** Folds too often when he faces a bet. */
export const detectOverfold = detectHabit({
  family: 'overfold',
  happensIn: isFacing,
  actions: ['FOLD'],
  gatePct: 55,
  basePct: 45,
  metric: FOLDS,
  spread: { key: 'fold_spread', label: 'Fold rate spread' },
  board: FOLDS,
  topMetrics: [FOLDS],
  bottomMetrics: [FOLDS],
  plainMetric: FOLDS,
  hasPlainKeys: true,
  flags: { isFacing: true, hasInitiative: false },
  position: 'fold',
});

/** Calls too often when he faces a bet. */
export const detectCallingStation = detectHabit({
  family: 'callstation',
  happensIn: isFacing,
  actions: ['CALL'],
  gatePct: 50,
  basePct: 40,
  metric: { key: 'call_pct', label: 'Call rate' },
  spread: { key: 'continue_spread', label: 'Continue rate spread' },
  board: CONTINUES,
  topMetrics: [CONTINUES],
  bottomMetrics: [CONTINUES],
  plainMetric: { ...BETS, label: 'Active rate' },
  flags: { isFacing: true, hasInitiative: false },
  position: 'call',
});

/** Bets again too often. */
export const detectHyperAggression = detectHabit({
  family: 'hyperaggro',
  happensIn: mayBetAgain,
  actions: ['BET', 'RAISE'],
  gatePct: 55,
  basePct: 50,
  metric: { key: 'bet_pct', label: 'Bet/raise rate' },
  spread: { key: 'active_spread', label: 'Bet/raise rate spread' },
  board: BETS,
  topMetrics: [BETS],
  bottomMetrics: [BETS],
  plainMetric: BETS,
  flags: { hasInitiative: true },
  position: 'betRaise',
});

/** Gives up the lead too often. */
export const detectPassivity = detectHabit({
  family: 'passive',
  happensIn: mayBetAgain,
  actions: ['CHECK'],
  gatePct: 55,
  basePct: 40,
  metric: CHECKS,
  spread: { key: 'passive_spread', label: 'Check rate spread' },
  board: CHECKS,
  topMetrics: [CHECKS, FOLDS],
  bottomMetrics: [BETS],
  plainMetric: CHECKS,
  takesLastOfEquals: true,
  flags: { hasInitiative: true },
  position: 'betRaise',
});

/** Tells flops where the habit is strong from those where it isn't. Null when they hardly differ. */
function compareBoards(habit: SpotHabit, spot: SpotRow, boards: BoardRow[]) {
  const { board, spread, topMetrics, bottomMetrics, hasPlainKeys } = habit;
  if (boards.length < 2) return null;
  const sorted = (habit.takesLastOfEquals ? boards.toReversed() : boards).toSorted((a, b) => board.of(b) - board.of(a));
  const [top, bottom] = [sorted[0]!, sorted.at(-1)!];
  const difference = board.of(top) - board.of(bottom);
  const isDetailed = top.boardTier === bottom.boardTier;
  const [topLabel, bottomLabel] = [top, bottom].map(row => boardSliceLabel(row, isDetailed)) as [string, string];
  if (difference < LEAST_SPREAD || (hasPlainKeys && topLabel === bottomLabel)) return null;

  const bucketKey = (row: BoardRow) => (isDetailed && !hasPlainKeys ? detailedBoardKey(row) : row.boardTier);
  const metric = buildInsightMetric(spread.key, spread.label, difference, spot.opps);
  metric.displayValue = versus(board.of(top), board.of(bottom));
  return {
    score: insightScore(difference / 200, spot.opps, spot.street) * 1.3,
    evidence: {
      ...buildInsightEvidence(metric, spot.opps),
      supportingSlices: [sliceOf(top, bucketKey(top), topLabel, topMetrics)],
      counterSlices: [sliceOf(bottom, bucketKey(bottom), bottomLabel, bottomMetrics)],
    },
  };
}

/** As in "62% vs 31%". */
export const versus = (pct: number, other: number) => `${pctText(pct)} vs ${pctText(other)}`;

export const detailedBoardKey = ({ boardTier, texture, paired }: BoardRow) => `${boardTier}:${texture}:${paired}`;

const sliceOf = (row: BoardRow, bucketKey: string, bucketLabel: string, metrics: Measure[]): InsightSlice => ({
  dimension: 'board_tier',
  bucketKey,
  bucketLabel,
  opps: row.opps,
  metrics: metrics.map(({ key, label, of }) => buildInsightMetric(key, label, of(row), row.opps)),
});

/** The flops with the highest measure; if several are equally high, the last ones. */
const highest = (boards: BoardRow[], measure: Measure) =>
  boards.reduce<BoardRow | undefined>((top, row) => (top && measure.of(top) > measure.of(row) ? top : row), undefined);
