import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { boardSliceLabel, textureLabel } from '../boardWords';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightSlice,
  insightScore,
} from '../findings/finding';
import { isFacingSpotName, shortSpotLabel } from '../findings/spotNames';
import { countIn } from './crossSpotHabits';
import type { BoardRow } from './opponentRows';
import { detailedBoardKey, versus } from './spotHabits';

/** Habits that change with the flop. */

const LEAST_ON_BOARD = 15;
const LEAST_WITH_SUITS = 5;
const MOST_FINDINGS = 3;

/** Folds or raises much more on some flops, or folds more with some suits. The clearest first. */
export function detectBoardTextureShifts(boards: BoardRow[]): InsightFinding[] {
  const spots = [...groupBy(boards, ({ spotTypeId }) => spotTypeId).values()];
  return [...spots.flatMap(rows => compareTiers(rows) ?? []), ...spots.flatMap(rows => compareSuits(rows) ?? [])]
    .sort((a, b) => b.score - a.score)
    .slice(0, MOST_FINDINGS);
}

type Rates = { foldPct: number; callPct: number; raisePct: number; opps: number };
/** Where the habit is strongest and where it is weakest, each as it is named and filed. */
type Side<Row> = { row: Row; bucketKey: string; bucketLabel: string };

/** From the most to the fewest. */
const extremesOf = <Row>(rows: Row[], rateOf: (row: Row) => number): [Row, Row] => {
  const sorted = rows.toSorted((a, b) => rateOf(b) - rateOf(a));
  return [sorted[0]!, sorted.at(-1)!];
};

function compareTiers(rows: BoardRow[]): InsightFinding | null {
  const frequent = rows.filter(({ opps }) => opps >= LEAST_ON_BOARD);
  if (frequent.length < 2) return null;
  const opps = sumOf(frequent, row => row.opps);
  const folds = extremesOf(frequent, row => row.foldPct);
  if (folds[0].foldPct - folds[1].foldPct >= 25) {
    const [top, bottom] = nameBoards(folds, detailedBoardKey);
    return tellFolds(folds[0], top, bottom, { key: 'board-texture', metric: 'fold_spread', opps, factor: 1 });
  }

  const raises = extremesOf(frequent, row => row.raisePct);
  const spread = raises[0].raisePct - raises[1].raisePct;
  if (!isFacingSpotName(raises[0].displayName) || spread < 20) return null;
  const [top, bottom] = nameBoards(raises, ({ boardTier }) => boardTier);
  const metric = buildInsightMetric('raise_spread', 'Raise rate spread', spread, opps);
  metric.displayValue = versus(raises[0].raisePct, raises[1].raisePct);
  return {
    ...aboutBoards(raises[0], 'board-texture-raise'),
    score: insightScore(spread / 200, opps, raises[0].street) * 0.9,
    evidence: {
      ...buildInsightEvidence(metric, opps),
      supportingSlices: [sliceOf(top, ['raise'])],
      counterSlices: [sliceOf(bottom, ['raise'])],
    },
  };
}

/** Flops with the same highest card are told apart by their suits and pairs. */
function nameBoards(rows: [BoardRow, BoardRow], detailedKey: (row: BoardRow) => string) {
  const isDetailed = rows[0].boardTier === rows[1].boardTier;
  return both(rows, row => ({
    row,
    bucketKey: isDetailed ? detailedKey(row) : row.boardTier,
    bucketLabel: boardSliceLabel(row, isDetailed),
  }));
}

const both = <From, To>([first, second]: [From, From], change: (from: From) => To): [To, To] => [
  change(first),
  change(second),
];

function compareSuits(rows: BoardRow[]): InsightFinding | null {
  const pools = [...groupBy(rows, ({ texture }) => texture)]
    .map(([texture, pooled]) => ({ texture, ...poolRates(pooled) }))
    .filter(({ opps }) => opps >= LEAST_WITH_SUITS);
  if (pools.length < 2) return null;
  const folds = extremesOf(pools, pool => pool.foldPct);
  if (folds[0].foldPct - folds[1].foldPct < 20) return null;
  const [top, bottom] = both(folds, row => ({
    row,
    bucketKey: `tex:${row.texture}`,
    bucketLabel: textureLabel(row.texture),
  }));
  const opps = sumOf(pools, pool => pool.opps);
  const about = { key: 'board-texture-suit', metric: 'texture_fold_spread', opps, factor: 0.85 };
  return tellFolds(rows[0]!, top, bottom, about);
}

function poolRates(rows: BoardRow[]): Rates {
  const opps = sumOf(rows, row => row.opps);
  const pct = (rate: 'foldPct' | 'callPct' | 'raisePct') => (sumOf(rows, row => countIn(row, row[rate])) * 100) / opps;
  return { opps, foldPct: pct('foldPct'), callPct: pct('callPct'), raisePct: pct('raisePct') };
}

function tellFolds(
  spot: BoardRow,
  top: Side<Rates>,
  bottom: Side<Rates>,
  about: { key: string; metric: string; opps: number; factor: number },
): InsightFinding {
  const [topPct, bottomPct] = [top.row.foldPct, bottom.row.foldPct];
  const metric = buildInsightMetric(about.metric, 'Fold rate spread', topPct - bottomPct, about.opps);
  metric.displayValue = versus(topPct, bottomPct);
  const answers = isFacingSpotName(spot.displayName) ? (['call', 'raise'] as const) : [];
  return {
    ...aboutBoards(spot, about.key),
    score: insightScore((topPct - bottomPct) / 200, about.opps, spot.street) * about.factor,
    evidence: {
      ...buildInsightEvidence(metric, about.opps),
      supportingSlices: [sliceOf(top, ['fold'])],
      counterSlices: [sliceOf(bottom, ['fold', ...answers.filter(answer => bottom.row[`${answer}Pct`] > 0)])],
    },
  };
}

const aboutBoards = ({ spotTypeId, displayName, street }: BoardRow, key: string) => ({
  ...({ key: `${key}-${spotTypeId}`, subject: 'villain', family: 'board_texture' } as const),
  ...({ kind: 'tendency', assertionTier: 'behavioral' } as const),
  target: {
    spotTypeId,
    spotLabel: shortSpotLabel(displayName),
    street,
    ...(isFacingSpotName(displayName) && { isFacing: true }),
  },
});

const LABELS = { fold: 'Fold rate', call: 'Call rate', raise: 'Raise rate' };

const sliceOf = ({ row, bucketKey, bucketLabel }: Side<Rates>, actions: (keyof typeof LABELS)[]): InsightSlice => ({
  dimension: 'board_tier',
  bucketKey,
  bucketLabel,
  opps: row.opps,
  metrics: actions.map(action => buildInsightMetric(`${action}_pct`, LABELS[action], row[`${action}Pct`], row.opps)),
});
