import { meanOf, sumOf } from '../../../figures/sums';
import type { Card } from '../../../poker/cards';
import { countOf } from '../../../words/forms';
import { largestOf } from './nightHands';

/** How well the hero played, hand by hand, and where weaker decisions cluster. */
export type DecisionQuality = {
  points: DecisionPoint[];
  /** Where the run of weaker decisions begins and ends, by `indexInSession`. */
  tiltWindowStart: number | null;
  tiltWindowEnd: number | null;
  bodyCopy: string;
};

export type DecisionPoint = {
  handId: number;
  indexInSession: number;
  score: number;
  timestamp: string;
  grade: Grade;
  hasMistake: boolean;
  mistakeCount: number;
  /** The bar's height in percent. */
  hPct: number;
  color: string;
  inTiltWindow: boolean;
  resultBb: number | null;
  heroCards: Card[];
};
type Grade = 'good' | 'warn' | 'bad';

/** A hand with its analysis. Mistakes and snapshots are JSON as the service sent it. */
export type ScoredHand = Pick<
  DecisionPoint,
  'handId' | 'indexInSession' | 'score' | 'timestamp' | 'resultBb' | 'heroCards'
> & {
  mistakes: string | null;
  snapshots: string | null;
  /** So many of its decisions are graded. */
  decisions: number;
};

const GRADE_COLORS: Record<Grade, string> = {
  good: 'rgba(255,255,255,0.20)',
  warn: 'rgba(255,255,255,0.30)',
  bad: 'rgba(231,76,60,0.72)',
};
const SEVERE = 35;

/** Hands picked one by one, as in a collection, were not played one after the other: a run of them says nothing. */
export function buildDecisionQuality(hands: ScoredHand[], isCollection = false): DecisionQuality | null {
  if (hands.length === 0) return null;
  const points = hands.map(({ mistakes, snapshots, decisions: _, ...hand }): DecisionPoint => {
    const { maxSeverity, ...found } = readMistakes(listIn(mistakes), listIn(snapshots));
    const grade = gradeOf(hand.score, maxSeverity, found.hasMistake);
    return {
      ...hand,
      ...found,
      grade,
      hPct: Math.round(20 + hand.score * 0.8),
      color: GRADE_COLORS[grade],
      inTiltWindow: false,
    };
  });
  const decisions = sumOf(hands, hand => hand.decisions);
  const run = isCollection ? [] : findTiltRun(points);
  for (const point of run) point.inTiltWindow = true;
  return {
    points,
    tiltWindowStart: run[0]?.indexInSession ?? null,
    tiltWindowEnd: run.at(-1)?.indexInSession ?? null,
    bodyCopy: bodyOf(points, run, decisions),
  };
}

/** Fewer speak for themselves, but for no session. */
const LEAST_DECISIONS = 10;

function bodyOf(points: DecisionPoint[], run: DecisionPoint[], decisions: number): string {
  if (run.length > 0) {
    const level = dropIn(run, points) >= CLEAR_DROP ? ', clearly below your level for the rest of the session' : '';
    return `A run of weaker decisions clustered together${level}. Those hands are worth a second look.`;
  }
  if (decisions < LEAST_DECISIONS) {
    return `Only ${countOf(decisions, 'decision')} could be graded, too few to speak for the whole session.`;
  }
  if (points.every(({ grade }) => grade === 'good')) {
    return 'Decision quality held clean across the session, high scores with no flagged mistakes.';
  }
  return 'Decision quality mixed. Bar color reflects score plus whether analysis flagged mistakes, not score alone.';
}

function gradeOf(score: number, maxSeverity: number, hasMistake: boolean): Grade {
  if (maxSeverity >= SEVERE || score < 42) return 'bad';
  return hasMistake || score < 78 ? 'warn' : 'good';
}

function listIn(json: string | null): unknown[] {
  try {
    const value: unknown = JSON.parse(json ?? '[]');
    return Array.isArray(value) ? value : [];
  } catch {
    return []; // damaged
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const severityOf = (mistake: unknown) =>
  isRecord(mistake) && typeof mistake.severity === 'number' ? mistake.severity : 0;

function readMistakes(mistakes: unknown[], snapshots: unknown[]) {
  const inSnapshots = snapshots.flatMap(snapshot => (isRecord(snapshot) && snapshot.mistake ? [snapshot.mistake] : []));
  const maxSeverity = Math.max(0, ...[...mistakes, ...inSnapshots].map(severityOf));
  return { maxSeverity, mistakeCount: mistakes.length, hasMistake: hasMistake() };

  function hasMistake() {
    if (mistakes.some(mistake => isRecord(mistake) && mistake.label === 'mistake')) return true;
    // Priced decisions are listed however little they cost.
    const arePriced = mistakes.length > 0 && mistakes.every(mistake => isRecord(mistake) && 'evLoss' in mistake);
    if (arePriced) return maxSeverity >= SEVERE;
    return mistakes.length > 0 || inSnapshots.length > 0 || maxSeverity > 0;
  }
}

const CLEAR_DROP = 8;

/** How far the mean score of a run lies below that of all hands. */
const dropIn = (run: DecisionPoint[], points: DecisionPoint[]) =>
  meanOf(points, ({ score }) => score) - meanOf(run, ({ score }) => score);

/** The worst run of hands that were not played well, or none. A flagged mistake outweighs any low score. */
function findTiltRun(points: DecisionPoint[]): DecisionPoint[] {
  const runs: DecisionPoint[][] = [[]];
  for (const point of points) {
    if (point.grade === 'good') runs.push([]);
    else runs.at(-1)!.push(point);
  }
  const candidates = runs
    .filter(run => run.length >= 3)
    .map(run => ({ run, drop: dropIn(run, points), isFlagged: run.some(({ hasMistake }) => hasMistake) }))
    .filter(({ drop, isFlagged }) => drop >= CLEAR_DROP || isFlagged);
  return largestOf(candidates, ({ drop, isFlagged }) => drop + (isFlagged ? 100 : 0))?.run ?? [];
}
