import type { DrillPlaySessionConfig, DrillPlaySummary, SessionFinding } from '../../../bridge/service';
import { type PlanBlock, planBlockProgress } from '../../../drills/trainingPlan';
import { shownSign } from '../../../figures/rounding';
import { mean } from '../../../figures/sums';
import { countOf } from '../../../words/forms';
import { scoreIfTelling } from '../../drillPlay/grading/sessionScore';
import { formatSignedNumber } from '../../kit/figures';
import {
  conceptLabelOf,
  finiteOr,
  type JourneyEntry,
  journeyEntriesOf,
  netBbOf,
  type SessionTables,
  sumOf,
  tablesOf,
} from '../journey';
import { sessionHeadline, sessionScoreTier } from './gradingTexts';

export type ReportedSession = SessionTables & {
  summary: DrillPlaySummary | null;
  status: string;
  config: DrillPlaySessionConfig | null;
};

/** A failure wins over everything, and a score is enough while the service still says that it is at work. */
export function reportStateOf({ status, summary }: Pick<ReportedSession, 'status' | 'summary'>) {
  if (status === 'failed') return 'failed';
  return status === 'ready' || summary?.review?.sessionScore != null ? 'ready' : 'grading';
}

/** How many hands have a grade, and how many still wait for theirs. */
export function gradingProgress(session: SessionTables) {
  const tables = tablesOf(session);
  return {
    graded: sumOf(tables.map(({ completedAnalyses }) => completedAnalyses.length)),
    waiting: sumOf(tables.map(({ pendingAnalysisQueue }) => pendingAnalysisQueue.length)),
  };
}

/** What the report says of a session, all of it counted from its graded hands. */
export function reportCardView(session: ReportedSession) {
  const { review, accuracyBuckets } = session.summary ?? {};
  const tables = tablesOf(session);
  const journey = journeyEntriesOf(session);
  const handsPlayed = sumOf(tables.map(({ handsCompletedCount }) => handsCompletedCount));
  const score = scoreIfTelling(session.summary, finiteOr(review?.sessionScore, null));
  const scores = journey.flatMap(({ handScore }) => finiteOr(handScore, []));
  const { lead, kicker } = sessionHeadline(score);
  const decisions = finiteOr(accuracyBuckets?.decisionCount, 0);
  const accuracyPct = accuracyPctOf(accuracyBuckets, journey);
  const netBb = netBbOf(journey);
  const conceptLabel = conceptLabelOf(session.config) || 'Drill session';
  return {
    journey,
    handsPlayed,
    score,
    meanScore: scoreIfTelling(session.summary, scores.length > 0 ? mean(scores) : null),
    tier: sessionScoreTier(score),
    headline: review?.headline?.trim() || `${lead} ${kicker}`.trim(),
    conceptLabel,
    meta: [
      conceptLabel,
      ...playedAt(tables.map(({ startedAt, endedAt }) => ({ startedAt, endedAt }))),
      countOf(handsPlayed, 'hand'),
    ],
    net: { text: `${formatSignedNumber(netBb, 1)} BB`, isWon: shownSign(netBb, 1) >= 0 },
    accuracy: {
      value: `${accuracyPct ?? '—'}%`,
      note: decisions > 0 ? `of ${countOf(decisions, 'decision')}` : null,
    },
    mistakes: {
      value: sumOf(journey.map(({ mistakeCount }) => mistakeCount)).toLocaleString(),
      note: handsPlayed > 0 ? `across ${countOf(handsPlayed, 'hand')}` : null,
    },
    strengths: review?.strengths ?? [],
    fixes: fixesOf(review?.improvements ?? [], journey),
    spread: spreadOf(accuracyBuckets),
    weakConcepts: weakConceptsOf(journey),
  };
}

type Buckets = DrillPlaySummary['accuracyBuckets'];

/** A hand that counts as well played, where nothing is known of its decisions. */
const SHARP_FROM = 70;

function accuracyPctOf(buckets: Buckets, journey: readonly JourneyEntry[]): number | null {
  const decisions = finiteOr(buckets?.decisionCount, 0);
  if (decisions > 0) return percentOf(sumOf([buckets?.['matched-top'], buckets?.['matched-mix']]), decisions);
  const scored = journey.filter(({ handScore }) => Number.isFinite(handScore));
  const matched = scored.filter(({ handScore, mistakeCount }) => handScore! >= SHARP_FROM && !(mistakeCount! > 0));
  return scored.length > 0 ? percentOf(matched.length, scored.length) : null;
}

const percentOf = (part: number, whole: number) => Math.round((part / whole) * 100);

const SPREAD = [
  { label: 'MATCHED TOP', bucket: 'matched-top', note: 'Inside the solver mix' },
  { label: 'MATCHED MIX', bucket: 'matched-mix', note: 'Solver-acceptable alt' },
  { label: 'OFF-TREE NEAR', bucket: 'off-tree-near', note: 'Close, sized differently' },
  { label: 'OFF-TREE FAR', bucket: 'off-tree-far', note: 'Drift from GTO line' },
] as const;

/** How the decisions stand against the solver. None without decisions. */
function spreadOf(buckets: Buckets) {
  const decisions = finiteOr(buckets?.decisionCount, 0);
  if (decisions <= 0) return [];
  return SPREAD.map(({ bucket, ...row }) => ({ ...row, pct: percentOf(finiteOr(buckets![bucket], 0), decisions) }));
}

/**
 * Whether a block of the training plan was finished by this session, and not by one before or after it. Where the service doesn't
 * say when that was, the number of hands has to tell.
 */
export function hasCleared(session: SessionTables, block: PlanBlock): boolean {
  const { played, target, done } = planBlockProgress(block);
  if (!done) return false;
  const tables = tablesOf(session);
  if (!block.doneAt) return played - sumOf(tables.map(table => table.handsCompletedCount)) < target;
  const doneAtMs = Date.parse(block.doneAt);
  const gradedAtMs = journeyEntriesOf(session).map(({ completedAt }) => completedAt ?? 0);
  return tables.some(({ startedAt }) => startedAt && startedAt <= doneAtMs) && doneAtMs <= Math.max(...gradedAtMs);
}

const MOST_WEAK_CONCEPTS = 2;

/** Those that were played worst, as long as they were not played well. */
function weakConceptsOf(journey: readonly JourneyEntry[]): string[] {
  const scores = new Map<string, number[]>();
  for (const { conceptId, handScore } of journey) {
    if (conceptId && Number.isFinite(handScore)) {
      scores.set(conceptId, [...(scores.get(conceptId) ?? []), handScore!]);
    }
  }
  return [...scores]
    .map(([conceptId, all]) => ({ conceptId, average: sumOf(all) / all.length }))
    .filter(({ average }) => average < SHARP_FROM)
    .sort((a, b) => a.average - b.average)
    .slice(0, MOST_WEAK_CONCEPTS)
    .map(({ conceptId }) => conceptId);
}

/** What to work on, with the hands that show it. */
export type Fix = SessionFinding & { cited: JourneyEntry[] };

function fixesOf(improvements: readonly (SessionFinding | null)[], journey: readonly JourneyEntry[]): Fix[] {
  return improvements.flatMap(fix => {
    if (!fix?.text) return [];
    const cited = (fix.citations ?? []).flatMap(id => journey.find(({ handId }) => handId === id) ?? []);
    return { ...fix, cited };
  });
}

const MINUTE_MS = 60_000;

/** "Mar 5, 2025" and "14 min", as far as they are known. */
function playedAt(times: { startedAt?: number | null; endedAt?: number | null }[]): string[] {
  const starts = times.flatMap(({ startedAt }) => startedAt ?? []);
  const ends = times.flatMap(({ endedAt }) => endedAt ?? []);
  if (starts.length === 0) return [];
  const start = Math.min(...starts);
  const date = new Date(start).toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric' });
  const lastedMs = Math.max(...ends) - start;
  if (!(lastedMs > 0)) return [date];
  return [date, lastedMs < MINUTE_MS ? '<1 min' : `${Math.round(lastedMs / MINUTE_MS)} min`];
}
