import { VOV_ACTION } from '../../classification/dimensions';
import { isPostflopSpot } from '../../classification/spotIds';
import { boardTierLabel } from '../boardWords';
import { endsApart, LEAST_DECISIONS } from '../findings/chance';
import { high } from '../findings/difference';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type Habit,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
  insightScore,
  isSureInLine,
} from '../findings/finding';
import { inLine } from '../findings/rates';
import { describeLinePrefix, isAggressiveAction, parseLineKey } from '../findings/spotNames';
import type { LineBoardRow, LineRow } from '../patternsContext';

/** Habits over several streets: what he does after he has bet or called before. */

/** Bets or raises, and checks on the next street. The clearest lines first. */
export const detectLineGiveUp = (lines: LineRow[], boards: LineBoardRow[] = []): Habit[] =>
  lines
    .filter(line => isLong(line) && isAggressiveAction(lastStep(line).actionId))
    .map(line => ({ line, pct: (line.checkCount * 100) / line.opps }))
    .filter(({ line, pct }) => pct >= 55 && isSureInLine(line.checkCount, line))
    .map(({ line, pct }) => {
      const metric = buildInsightMetric('check_pct', 'Check rate after betting', pct, line.opps);
      const asks = [high(inLine(line, 'checkCount'), lines.length)];
      return {
        ...tellLine('villain_line_barrel', line, (pct - 45) / 100, metric, mostCheckedBoard(line, boards)),
        asks,
      };
    })
    .sort(byScore);

/** Calls after the flop, and folds on the next street. */
export const detectLineFloatFold = (lines: LineRow[]): Habit[] =>
  lines
    .filter(line => isLong(line) && lastStep(line).actionId === VOV_ACTION.CALL)
    .filter(line => isPostflopSpot(lastStep(line).spotTypeId))
    .map(line => ({ line, pct: (line.foldCount * 100) / line.opps }))
    .filter(({ line, pct }) => pct >= 50 && isSureInLine(line.foldCount, line))
    .map(({ line, pct }) => {
      const metric = buildInsightMetric('fold_pct', 'Fold rate after calling', pct, line.opps);
      const asks = [high(inLine(line, 'foldCount'), lines.length)];
      return { ...tellLine('villain_line_float', line, (pct - 40) / 100, metric), asks };
    })
    .sort(byScore);

const byScore = (a: Habit, b: Habit) => b.score - a.score;
const isLong = ({ lineDepth, opps }: LineRow) => lineDepth >= 2 && opps >= LEAST_DECISIONS;
const lastStep = ({ linePrefix }: LineRow) => parseLineKey(linePrefix).at(-1)!;

function tellLine(
  family: 'villain_line_barrel' | 'villain_line_float',
  { linePrefix, termSpotTypeId, termStreet, opps }: LineRow,
  edge: number,
  metric: InsightMetric,
  supportingSlices: InsightSlice[] = [],
): InsightFinding {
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

/** The flops on which he checks most, if there are such. */
function mostCheckedBoard({ linePrefix, termSpotTypeId }: LineRow, boards: LineBoardRow[]): InsightSlice[] {
  const checkPct = ({ opps, foldCount, betRaiseCount }: LineBoardRow) =>
    ((opps - foldCount - betRaiseCount) * 100) / opps;
  const own = boards.filter(row => row.linePrefix === linePrefix && row.termSpotTypeId === termSpotTypeId);
  const [most] = endsApart(own, checkPct) ?? [];
  if (!most) return [];
  const { boardTier, opps } = most;
  const metrics = [buildInsightMetric('check_pct', 'Check rate', checkPct(most), opps)];
  return [{ dimension: 'board_tier', bucketKey: boardTier, bucketLabel: boardTierLabel(boardTier), opps, metrics }];
}
