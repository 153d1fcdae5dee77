/*
 * Turns rows about lines of several streets into findings that an opponent gives up after betting
 * or folds after calling. Both detectors filter the rows, work out a percentage, let tellLine
 * build the finding, and cut the list after sorting by score. Board rows add evidence to a give-up
 * but change neither its score nor whether it is found.
 */
import { VOV_ACTION } from '../../classification/dimensions';
import { isPostflopSpot } from '../../classification/spotIds';
import { boardTierLabel } from '../boardWords';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
  insightScore,
} from '../findings/finding';
import { describeLinePrefix, isAggressiveAction, parseLineKey } from '../findings/spotNames';
import type { LineBoardRow, LineRow } from '../patternsContext';
import { MIN_SPOT_OPPS } from './spotHabits';

/** Habits over several streets: what he does after he has bet or called before. */

const MOST_GIVE_UPS = 3;
const MOST_FLOATS = 2;
const LEAST_ON_BOARD = 3;

/** Bets or raises, and checks on the next street. The clearest lines first. */
export const detectLineGiveUp = (lines: LineRow[], boards: LineBoardRow[] = []): InsightFinding[] =>
  lines
    .filter(line => isLong(line) && isAggressiveAction(lastStep(line).actionId))
    .map(line => ({ line, pct: (line.checkCount * 100) / line.opps }))
    .filter(({ pct }) => pct >= 55)
    .map(({ line, pct }) => {
      const metric = buildInsightMetric('check_pct', 'Check rate after betting', pct, line.opps);
      // The edge counts from 45 and the filter from 55, so a line that just passes still scores:
      // 12 checks in 20 are 60 %, an edge of 0.15.
      return tellLine('villain_line_barrel', line, (pct - 45) / 100, metric, mostCheckedBoard(line, boards));
    })
    .sort(byScore)
    .slice(0, MOST_GIVE_UPS);

/** Calls after the flop, and folds on the next street. */
export const detectLineFloatFold = (lines: LineRow[]): InsightFinding[] =>
  lines
    .filter(line => isLong(line) && lastStep(line).actionId === VOV_ACTION.CALL)
    .filter(line => isPostflopSpot(lastStep(line).spotTypeId))
    .map(line => ({ line, pct: (line.foldCount * 100) / line.opps }))
    .filter(({ pct }) => pct >= 50)
    .map(({ line, pct }) => {
      const metric = buildInsightMetric('fold_pct', 'Fold rate after calling', pct, line.opps);
      // Counted from 40, so the least rate let through, 50 %, has an edge of 0.1.
      return tellLine('villain_line_float', line, (pct - 40) / 100, metric);
    })
    .sort(byScore)
    .slice(0, MOST_FLOATS);

const byScore = (a: InsightFinding, b: InsightFinding) => b.score - a.score;
const isLong = ({ lineDepth, opps }: LineRow) => lineDepth >= 2 && opps >= MIN_SPOT_OPPS;
/**
 * The assertion needs a prefix with at least one step. Both detectors test isLong first.
 */
const lastStep = ({ linePrefix }: LineRow) => parseLineKey(linePrefix).at(-1)!;

function tellLine(
  family: 'villain_line_barrel' | 'villain_line_float',
  { linePrefix, termSpotTypeId, termStreet, opps }: LineRow,
  edge: number,
  metric: InsightMetric,
  supportingSlices: InsightSlice[] = [],
): InsightFinding {
  // The line has to stay last in the key and hold no hyphen, because hints.ts takes what follows
  // the last hyphen as the place.
  return {
    key: `${family.replaceAll('_', '-')}-${termSpotTypeId}-${linePrefix}`,
    subject: 'villain',
    family,
    kind: 'tendency',
    assertionTier: 'plan',
    target: { spotTypeId: termSpotTypeId, spotLabel: describeLinePrefix(linePrefix), street: termStreet },
    score: insightScore(edge, opps, termStreet),
    evidence: { ...buildInsightEvidence(metric, opps), supportingSlices },
  };
}

/** The flops on which he checks most. If he checks equally often on several, the last ones. */
function mostCheckedBoard({ linePrefix, termSpotTypeId }: LineRow, boards: LineBoardRow[]): InsightSlice[] {
  // Board rows bring no count of checks, so it is what remains: 10 opportunities with 1 fold and 3
  // bets or raises give 60.
  const checkPct = ({ opps, foldCount, betRaiseCount }: LineBoardRow) =>
    ((opps - foldCount - betRaiseCount) * 100) / opps;
  // Starting from undefined makes the first matching row the top, and leaves undefined when none
  // matches.
  const most = boards
    .filter(row => row.linePrefix === linePrefix && row.termSpotTypeId === termSpotTypeId)
    .reduce<LineBoardRow | undefined>((top, row) => (top && checkPct(top) > checkPct(row) ? top : row), undefined);
  if (!most || most.opps < LEAST_ON_BOARD) return [];
  const { boardTier, opps } = most;
  const metrics = [buildInsightMetric('check_pct', 'Check rate', checkPct(most), opps)];
  return [{ dimension: 'board_tier', bucketKey: boardTier, bucketLabel: boardTierLabel(boardTier), opps, metrics }];
}
