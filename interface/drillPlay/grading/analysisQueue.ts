/*
 * Works out how the analyses of a table change when a hand ends, when its analysis succeeds or
 * fails, when its texts arrive and when the service lists what it knows. A finished hand waits in
 * the queue until news or a reconciliation moves it to the completed ones. An analysis that finds
 * no waiting hand is counted, so that the hand it belongs to need not wait later. The table passed
 * in is never altered: changes come as new arrays and objects, and an unchanged object keeps its
 * identity, which the comparisons here rely on.
 */
import type { AnalysisSummary, DrillPlayTable, PendingAnalysis } from '../../../bridge/service';
import { lossOfHand } from '../../../study/lossOfHand';
import type { CompletedAnalysis, DrillTable } from '../drillTable';
import type { AnalysedEvent, FailedEvent, NarrationEvent } from './gradingEvents';

/**
 * What becomes of the finished hands of a table. The answer that ends a hand, the news of its analysis and what the service
 * lists arrive in any order. Each function answers the fields that change, or null.
 */
type TableChange = Partial<DrillTable> | null;

/** `hasOwnId`: the service has named its analysis. */
export type FinishedHand = PendingAnalysis & { hasOwnId: boolean };

/**
 * Puts a hand that has just ended in the queue, unless its analysis is already here or it waits
 * there already.
 */
export function enqueuePendingAnalysis(table: DrillTable, { hasOwnId, ...hand }: FinishedHand): TableChange {
  const { racingCompletions, completedAnalyses, pendingAnalysisQueue } = table;
  const isSame = ({ pendingAnalysisId }: Pick<CompletedAnalysis, 'pendingAnalysisId'>) =>
    pendingAnalysisId === hand.pendingAnalysisId;
  // Only where no id tells, an analysis that came too early is taken for that of the next hand.
  const isAnalysed = hasOwnId ? completedAnalyses.some(isSame) : racingCompletions > 0;
  // The hand never enters the queue and uses up one early analysis: a count of 1 becomes 0. The
  // lower bound matters when the analysis was found by its id while the count was 0 already.
  if (isAnalysed) return { racingCompletions: Math.max(0, racingCompletions - 1) };
  return pendingAnalysisQueue.some(isSame) ? null : withQueue([...pendingAnalysisQueue, hand]);
}

/**
 * The count is taken from the queue here, so the two cannot drift apart as long as changes to the
 * queue go through this function.
 */
const withQueue = (pendingAnalysisQueue: PendingAnalysis[]) => ({
  pendingAnalysisQueue,
  pendingAnalyses: pendingAnalysisQueue.length,
});

/**
 * Moves a hand from the queue to the completed ones. The same news may come twice, and the second
 * time is ignored if it names a hand that is already completed.
 */
export function promoteCompletedAnalysis(table: DrillTable, event: AnalysedEvent): TableChange {
  const { pendingAnalysisQueue, completedAnalyses, handsCompletedCount, racingCompletions } = table;
  const { handId = '', pendingAnalysisId, parsedHand, analysis = {} } = event;
  if (handId && completedAnalyses.some(known => known.handId === handId)) return null;

  // News with an id takes only the entry of that id, and news without one takes the oldest. Either
  // way there may be none.
  const entry = pendingAnalysisId
    ? pendingAnalysisQueue.find(waiting => waiting.pendingAnalysisId === pendingAnalysisId)
    : pendingAnalysisQueue[0];
  // Only a fallback for when the event brings no usable count of its own: the listed mistakes,
  // else the snapshots that have one, else 0.
  const mistakeCount = analysis.mistakes?.length ?? analysis.snapshots?.filter(({ mistake }) => mistake).length ?? 0;
  const completed: CompletedAnalysis = {
    handId,
    pendingAnalysisId: pendingAnalysisId ?? entry?.pendingAnalysisId ?? null,
    conceptId: event.conceptId ?? entry?.conceptId ?? null,
    evDeltaBB: event.evDeltaBB ?? entry?.heroEvRealizedBB ?? null,
    heroCards: firstFilled(event.heroCards, parsedHand?.heroCards, entry?.heroCards),
    board: firstFilled(event.board, parsedHand?.board, entry?.board),
    tlDr: analysis.tlDr ?? event.tlDr ?? null,
    headline: analysis.headline ?? event.headline ?? null,
    handScore: analysis.handScore ?? event.handScore ?? null,
    mistakeCount: finite(event.mistakeCount) ?? mistakeCount,
    inaccuracyCount: finite(event.inaccuracyCount) ?? analysis.inaccuracies?.length ?? 0,
    lossBb: lossOfHand(analysis),
    pipeline: event.pipeline ?? analysis.pipeline ?? null,
    narrationStatus: (analysis.narration?.status as CompletedAnalysis['narrationStatus']) ?? null,
    completedAt: event.completedAt ?? null,
  };
  // Without an entry the filter removes nothing and the early count goes up. With an empty queue
  // and a count of 0 it becomes 1, and enqueuePendingAnalysis takes it back to 0 when the hand
  // ends.
  return {
    ...withQueue(pendingAnalysisQueue.filter(waiting => waiting !== entry)),
    completedAnalyses: [...completedAnalyses, completed],
    handsCompletedCount: handsCompletedCount + 1,
    racingCompletions: racingCompletions + (entry ? 0 : 1),
  };
}

/**
 * Turns NaN and infinity into null, so that ?? moves on to the next source. A 0 is kept.
 */
export const finite = (value: number | null | undefined) => (Number.isFinite(value) ? (value as number) : null);
/**
 * ?? would stop at an empty list. Here empty items are dropped first, so a list of nothing but
 * blanks is passed over as well.
 */
const firstFilled = <Item>(...lists: (Item[] | undefined)[]) =>
  lists.map(list => (list ?? []).filter(Boolean)).find(({ length }) => length > 0) ?? [];

/** A failure that names no hand of the queue counts for the oldest. */
export function dequeueFailedAnalysis(
  { pendingAnalysisQueue }: DrillTable,
  { pendingAnalysisId }: FailedEvent,
): TableChange {
  if (pendingAnalysisQueue.length === 0) return null;
  // An unknown id gives -1, which is raised to 0 below and so removes the oldest entry.
  const place = pendingAnalysisQueue.findIndex(waiting => waiting.pendingAnalysisId === pendingAnalysisId);
  return withQueue(pendingAnalysisQueue.toSpliced(Math.max(0, place), 1));
}

/** What the service says of a table. Other versions of it leave parts out. */
export type RemoteTable = Partial<
  Pick<DrillPlayTable, 'handsPendingIds' | 'recentAnalyses' | 'handsCompletedCount' | 'pendingAnalysisQueue'>
>;

/**
 * Repairs what got lost on the way. `asked` is the table as it was when the service was asked: of a hand that has ended since
 * its answer knows nothing yet.
 */
export function reconcileTableAnalyses(table: DrillTable, remote: RemoteTable, asked = table): TableChange {
  const { handsPendingIds = [], recentAnalyses = [], handsCompletedCount = 0, pendingAnalysisQueue = [] } = remote;
  const { pendingAnalysisQueue: queue, completedAnalyses } = table;
  const known = new Set(completedAnalyses.map(({ handId }) => handId));
  // Summaries without an id are left out, since they could not be recognised the next time and
  // would be added again.
  const added = recentAnalyses
    .filter(({ handId }) => handId && !known.has(handId))
    .map(summary => completedAnalysisFromSummary(summary, 'reconciliation'));
  const recent = new Map(recentAnalyses.map(summary => [summary.handId, summary]));
  const completed = [...completedAnalyses, ...added].map(analysis =>
    withNarration(analysis, recent.get(analysis.handId)),
  );

  // An entry goes only if it was in the queue when the service was asked and is no longer pending
  // there. If A was waiting then, B has joined since and the service lists neither, A goes and B
  // stays. Entries are compared by identity, so they must not be copied on the way.
  const kept = queue.filter(
    entry => handsPendingIds.includes(entry.pendingAnalysisId) || !asked.pendingAnalysisQueue.includes(entry),
  );
  // A hand whose end was never heard of here waits, too.
  const missed = pendingAnalysisQueue.filter(
    ({ pendingAnalysisId: id }) =>
      handsPendingIds.includes(id) &&
      ![...queue, ...completed].some(({ pendingAnalysisId }) => pendingAnalysisId === id),
  );
  // An added analysis has no counterpart at its place, so it counts as a change, too.
  const isSame = completed.every((analysis, place) => analysis === completedAnalyses[place]);
  if (isSame && missed.length === 0 && kept.length === queue.length) return null;
  // The number of completed hands never falls: 10 here with 2 added against 11 from the service
  // gives 12.
  return {
    ...withQueue([...kept, ...missed]),
    completedAnalyses: completed,
    handsCompletedCount: Math.max(table.handsCompletedCount + added.length, handsCompletedCount),
  };
}

/**
 * Fills in only the texts that are missing, and an empty one counts as missing. What is already
 * told here wins over the summary.
 */
function withNarration(analysis: CompletedAnalysis, recent: AnalysisSummary | undefined): CompletedAnalysis {
  const isWhole = analysis.headline && analysis.tlDr;
  if (isWhole || !(recent?.headline || recent?.tlDr)) return analysis;
  const told = {
    headline: analysis.headline || recent.headline || null,
    tlDr: analysis.tlDr || recent.tlDr || null,
    narrationStatus: recent.narrationStatus || analysis.narrationStatus || null,
  };
  return changed(analysis, told);
}

/**
 * Gives back the same object when nothing differs. That is how callers notice that there is
 * nothing to update.
 */
const changed = (analysis: CompletedAnalysis, told: Partial<CompletedAnalysis>) =>
  Object.entries(told).every(([name, value]) => analysis[name as keyof CompletedAnalysis] === value)
    ? analysis
    : { ...analysis, ...told };

/**
 * Texts for a hand that is not completed here are dropped. A later reconciliation can still bring
 * them with the summary.
 */
export function applyHandNarration({ completedAnalyses }: DrillTable, event: NarrationEvent): TableChange {
  // The check for an id keeps an event with an empty one from matching an analysis that has none
  // either.
  const place = completedAnalyses.findIndex(({ handId }) => handId && handId === event.handId);
  const analysis = completedAnalyses[place];
  if (!analysis) return null;
  const next = narrated(analysis, event);
  return next === analysis ? null : { completedAnalyses: completedAnalyses.with(place, next) };
}

/**
 * A failure changes only the status and keeps the texts there are. Any phase other than these two
 * leaves the analysis as it is.
 */
function narrated(analysis: CompletedAnalysis, { phase, headline, tlDr }: NarrationEvent): CompletedAnalysis {
  if (phase === 'narration_failed') return changed(analysis, { narrationStatus: 'failed' });
  if (phase !== 'narrated') return analysis;
  return changed(analysis, {
    headline: headline ?? analysis.headline ?? null,
    tlDr: tlDr ?? analysis.tlDr ?? null,
    narrationStatus: 'ready',
  });
}

/**
 * Gives what the summary leaves out a fixed empty value: null, an empty list or 0. A count of 0
 * may therefore also mean that none was told.
 */
export const completedAnalysisFromSummary = (
  summary: Partial<AnalysisSummary>,
  promotedFrom: CompletedAnalysis['promotedFrom'],
): CompletedAnalysis => ({
  handId: summary.handId ?? '',
  pendingAnalysisId: summary.pendingAnalysisId ?? null,
  conceptId: summary.conceptId ?? null,
  evDeltaBB: summary.evDeltaBB ?? null,
  heroCards: summary.heroCards ?? [],
  board: summary.board ?? [],
  tlDr: summary.tlDr ?? null,
  headline: summary.headline ?? null,
  handScore: summary.handScore ?? null,
  mistakeCount: summary.mistakeCount ?? 0,
  inaccuracyCount: summary.inaccuracyCount ?? 0,
  lossBb: summary.lossBb ?? 0,
  pipeline: summary.pipeline ?? null,
  narrationStatus: summary.narrationStatus ?? null,
  completedAt: summary.completedAt ?? null,
  promotedFrom,
});
