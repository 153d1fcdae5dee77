/*
 * Finds habits of an opponent that no single spot shows: folding or calling too much in several
 * spots where he faces a bet, and aggression that drops from flop to turn or is extreme on the
 * river. For the first kind, spots are filtered by sample and rate, averaged, and joined with flop
 * rows to see where the habit is strongest and weakest. The second kind reads one aggression
 * factor per street. Scores grow with the size of the deviation and the square root of the
 * decisions. `commonHabits.ts` and `habitRates.ts` match on the keys, so a renamed key has to
 * change there too.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { boardTierLabel } from '../boardWords';
import { actionPct, type PositionMeasure, positionSplitOf } from '../findings/actionRates';
import { high, type Rates } from '../findings/difference';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightSlice,
  rounded,
} from '../findings/finding';
import { isFacingSpotName } from '../findings/spotNames';
import type { BoardTier, SpotRow } from '../patternsContext';
import type { BoardRow, OpponentRows, StreetAggression } from './opponentRows';
import { MIN_SPOT_OPPS } from './spotHabits';

/** Habits that run through several spots or streets. */

type CrossHabit = Pick<InsightFinding, 'key' | 'family'> & {
  action: string;
  /**
   * The rate that a spot must reach by itself to count towards the habit.
   */
  leastPct: number;
  /**
   * Where the score starts counting. It lies below `leastPct`, so a habit that barely qualifies
   * still scores above zero: folds of 55% give (55 - 45) / 100 = 0.1.
   */
  basePct: number;
  metric: { key: string; label: string };
  position: PositionMeasure;
  board: { key: string; label: string; rate: 'foldPct' | 'activePct' };
};

const CROSS_HABITS: CrossHabit[] = [
  {
    key: 'cross-overfold',
    family: 'cross_fold',
    action: 'FOLD',
    leastPct: 55,
    basePct: 45,
    metric: { key: 'fold_pct', label: 'Average fold rate' },
    position: 'fold',
    board: { key: 'fold_pct', label: 'Fold rate', rate: 'foldPct' },
  },
  {
    key: 'cross-callstation',
    family: 'callstation',
    action: 'CALL',
    leastPct: 50,
    basePct: 40,
    metric: { key: 'call_pct', label: 'Average call rate' },
    position: 'call',
    board: { key: 'active_pct', label: 'Active rate', rate: 'activePct' },
  },
];

/**
 * Flop rows with fewer decisions than this are dropped before pooling.
 */
const LEAST_ON_BOARD = 3;
const LARGE_BOARD_SPREAD = 15;

/** Folds, or calls, too often in several spots where he faces a bet. */
export function detectCrossSpotTendencies(spots: SpotRow[], boards: BoardRow[] = []): InsightFinding[] {
  const facing = spots.filter(({ displayName, opps }) => opps >= MIN_SPOT_OPPS && isFacingSpotName(displayName));
  return CROSS_HABITS.flatMap(habit => {
    // At least two spots must each pass; one alone yields nothing here, however high its rate.
    const held = facing.filter(({ actions }) => actionPct(actions, habit.action) >= habit.leastPct);
    return held.length >= 2 ? [tellCrossHabit(habit, held, boards)] : [];
  });
}

function tellCrossHabit(habit: CrossHabit, spots: SpotRow[], boards: BoardRow[]): InsightFinding {
  const { key, family, action, basePct, metric, position } = habit;
  // A plain mean, in which each spot weighs the same whatever its sample: 60% of 20 and 70% of 30
  // decisions give 65%, not 66%.
  const averagePct = sumOf(spots, ({ actions }) => actionPct(actions, action)) / spots.length;
  const opps = sumOf(spots, spot => spot.opps);
  const evidence = buildInsightEvidence(buildInsightMetric(metric.key, metric.label, averagePct, opps), opps);
  const tiers = poolBoardTiers(habit, spots, boards);
  const [strongest, weakest] = [tiers[0], tiers.at(-1)];
  // With a single tier both ends would be the same one, and the finding would be contrasted with
  // itself.
  const differs = strongest && weakest && tiers.length >= 2;
  if (differs) {
    evidence.supportingSlices.push(strongest.slice);
    evidence.counterSlices.push(weakest.slice);
  }
  // A habit that swings with the flop ranks 1.2 times higher. Tiers at 80% and 60% differ by 20
  // points and qualify.
  const isWide = differs && strongest.pct - weakest.pct >= LARGE_BOARD_SPREAD;
  return {
    key,
    subject: 'villain',
    family,
    kind: 'tendency',
    assertionTier: 'behavioral',
    target: {
      spotTypeId: 0,
      spotLabel: 'multiple facing spots',
      street: 'POSTFLOP',
      isFacing: true,
      hasInitiative: false,
      ...positionSplitOf(
        spots.flatMap(({ positionSlices = [] }) => positionSlices),
        position,
      ),
    },
    score: ((averagePct - basePct) / 100) * Math.sqrt(opps) * 1.3 * (isWide ? 1.2 : 1),
    evidence,
  };
}

/** The highest cards of the flop that were met in several of the spots, from the strongest habit to the weakest. */
function poolBoardTiers({ board }: CrossHabit, spots: SpotRow[], boards: BoardRow[]) {
  const rows = spots.flatMap(({ spotTypeId }) =>
    boards.filter(row => row.spotTypeId === spotTypeId && row.opps >= LEAST_ON_BOARD),
  );
  // Rates become counts before they are pooled, so that larger rows weigh more: 80% of 5 is 4, and
  // two such rows make 8 of 10. A tier met in one spot only is dropped even with many decisions,
  // since it would describe that spot and not the shared habit.
  return [...groupBy(rows, ({ boardTier }) => boardTier)]
    .map(([tier, pooled]) => ({
      tier,
      spots: new Set(pooled.map(({ spotTypeId }) => spotTypeId)).size,
      opps: sumOf(pooled, ({ opps }) => opps),
      count: sumOf(pooled, row => countIn(row, row[board.rate])),
    }))
    .filter(pool => pool.spots >= 2 && pool.opps >= MIN_SPOT_OPPS)
    .map(({ tier, opps, count }) => {
      const pct = (count * 100) / opps;
      return { pct, slice: tierSlice(tier, opps, buildInsightMetric(board.key, board.label, pct, opps)) };
    })
    .sort((a, b) => b.pct - a.pct);
}

/** How many of the decisions a percentage means. */
export const countIn = ({ opps }: { opps: number }, pct: number) => Math.round((pct / 100) * opps);

const tierSlice = (tier: BoardTier, opps: number, metric: InsightSlice['metrics'][number]): InsightSlice => ({
  dimension: 'board_tier',
  bucketKey: tier,
  bucketLabel: boardTierLabel(tier),
  opps,
  metrics: [metric],
});

/** Of what he bet, raised or called, how much he bet or raised. */
export const aggressionOn =
  (name: string) =>
  ({ streetAggression }: OpponentRows): Rates =>
    new Map(
      streetAggression
        .filter(({ street }) => street.toUpperCase() === name)
        .map(({ betsAndRaises, calls }) => {
          // Checks and folds don't count here: 6 bets or raises and 4 calls make 60% of 10.
          const opps = betsAndRaises + calls;
          return ['', { pct: (betsAndRaises * 100) / opps, opps }];
        }),
    );

const LEAST_RIVER_ACTIONS = 10;

/** Stops betting after the flop, or plays the river unlike the rest. */
export function detectStreetAggressionShifts(streets: StreetAggression[]): InsightFinding[] {
  // One street alone has nothing to be compared with, so not even an extreme river is told then.
  if (streets.length < 2) return [];
  // Names passed in must be in capitals, since only the row's street is converted. Rows named
  // `Flop` and `FLOP` both match.
  const find = (name: string) => streets.find(({ street }) => street.toUpperCase() === name);
  const [flop, turn, river] = ['FLOP', 'TURN', 'RIVER'].map(name => find(name)?.aggressionFactor ?? null);
  const shift = (finding: Omit<InsightFinding, 'subject'>): InsightFinding => ({ subject: 'villain', ...finding });
  const findings: InsightFinding[] = [];

  // All bounds are needed: from 2.0 to 1.1 passes the first two but falls by only 0.9, so it isn't
  // told. A missing factor counts as unknown, not as zero.
  if (typeof flop === 'number' && typeof turn === 'number' && flop >= 2 && turn < 1.2 && flop - turn >= 1) {
    // The sample is every street together, not just flop and turn, and it feeds the score.
    const actions = sumOf(streets, ({ totalActions }) => totalActions);
    const metric = buildInsightMetric('af_drop', 'AF drop (flop to turn)', flop - turn, actions);
    // The metric's value is the difference, but the text shows both ends, such as 3.0 → 0.5.
    metric.displayValue = `${rounded(flop, 1)} → ${rounded(turn, 1)}`;
    findings.push(
      shift({
        key: 'street-flop-turn-drop',
        family: 'barrel_drop',
        kind: 'tendency',
        assertionTier: 'plan',
        target: { spotTypeId: 0, spotLabel: 'Flop-to-turn aggression drop', street: 'TURN' },
        score: (flop - turn) * Math.sqrt(actions) * 0.8,
        evidence: buildInsightEvidence(metric, actions),
      }),
    );
  }

  const actions = find('RIVER')?.totalActions ?? 0;
  // A drop found above is still returned when the river has too few actions or no factor.
  if (typeof river !== 'number' || actions < LEAST_RIVER_ACTIONS) return findings;
  const metric = buildInsightMetric('river_af', 'River aggression factor', river, actions);
  metric.displayValue = `${rounded(river, 1)} AF`;
  // Both river findings can use the same evidence because only one can arise: no factor is under
  // 0.8 and at least 3. From 0.8 up to 3 nothing is told.
  const evidence = buildInsightEvidence(metric, actions);
  const target = { spotTypeId: 0, street: 'RIVER' };
  if (river < 0.8) {
    findings.push(
      shift({
        key: 'street-river-passive',
        family: 'passive',
        kind: 'tendency',
        assertionTier: 'behavioral',
        target: { ...target, spotLabel: 'River passivity' },
        evidence,
        score: (1.5 - river) * Math.sqrt(actions) * 1.2,
      }),
    );
  }
  if (river >= 3) {
    findings.push(
      shift({
        key: 'street-river-aggro',
        family: 'aggressive',
        kind: 'strength',
        assertionTier: 'behavioral',
        target: { ...target, spotLabel: 'River aggression' },
        evidence,
        score: (river - 2) * Math.sqrt(actions),
        asks: [high(aggressionOn('RIVER'))],
      }),
    );
  }
  return findings;
}
