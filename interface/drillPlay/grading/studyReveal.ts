/*
 * Gathers what is told about the grading of finished hands into one record for each analysis. News
 * goes through `updateStudyReveal`, which finds the record by the id of the analysis, folds the
 * event into it and returns a new map, or null when the record stayed the same object. The fold
 * copies and does not write into what it was given, so a changed reference is the sign of a
 * change. `studyRevealFromAnalysis` builds the same kind of record in one go from a stored hand,
 * and both key their rows by street and ordinal.
 */
import type { DrillPlaySessionConfig, HandAnalysis } from '../../../bridge/service';
import { actionWordsFor, decisionRowKey } from './decisionTexts';
import type { AnalysedEvent, FailedEvent, GradedDecision, NarrationEvent, StudyStepEvent } from './gradingEvents';

/** How a finished hand is graded, street by street, while that goes on. */
export type StudyReveal = {
  /**
   * Null until an event names the hand, and also in a record built from a stored analysis.
   */
  handId: string | null;
  /** "FLOP": "solving", "waiting", "running", "queued", "ready" or "failed" */
  streets: Partial<Record<string, string>>;
  /** By `decisionRowKey`. */
  rows: Partial<Record<string, RevealedGrade>>;
  /** "other": it was analysed, but not by a study. */
  outcome: 'study' | 'other' | 'failed' | null;
  /**
   * Null as long as no finite score was told, so a real score of 0 can be told apart from none.
   */
  handScore: number | null;
  /**
   * Null means that nothing was told yet, 0 that the analysis found none.
   */
  mistakeCount: number | null;
  inaccuracyCount: number | null;
  narration: 'pending' | 'ready' | 'failed';
  /**
   * Once told, it is not erased by a later event that leaves it out or sends null.
   */
  headline: string | null;
  tlDr: string | null;
};

/** "FLOP", and the decision's number among those of the hero there. */
export type RevealedGrade = GradedDecision & { street: string; heroOrdinal: number };

/** By the id of the analysis. */
export type StudyReveals = ReadonlyMap<string, StudyReveal>;

/** The pipeline of graded hands, and what a session can ask for. */
export const STUDY_PIPELINE = { graded: 'study-v3', study: 'study', forced: 'study-force' } as const;

/**
 * A config of null is no study session, so news that comes when no session is open is dropped.
 */
export const isStudySession = (config: DrillPlaySessionConfig | null) =>
  config?.analysisPipeline === STUDY_PIPELINE.study;

export type GradingNews =
  | { kind: 'study_step'; event: StudyStepEvent }
  | { kind: 'study_hand'; event: NarrationEvent }
  | { kind: 'analysis_complete'; event: AnalysedEvent }
  | { kind: 'analysis_failed'; event: FailedEvent };

/**
 * Bounds the memory of a long session: with 32 records kept, the 33rd id pushes out the one that
 * came first.
 */
const MOST_REVEALS = 32;

/** Null when nothing changes. */
export function updateStudyReveal(
  { config, studyReveals }: { config: DrillPlaySessionConfig | null; studyReveals: StudyReveals },
  news: GradingNews,
): StudyReveals | null {
  const id = news.event.pendingAnalysisId;
  // Without an id there is no telling which hand the news is about.
  if (!isStudySession(config) || !id) return null;
  const known = studyReveals.get(id);
  const next = foldStudyEvent(known, news);
  // The comparison is by reference and relies on `foldStudyEvent` handing back the same object
  // when an event says nothing new. For an id that is not known yet the fold gives a fresh object,
  // so even an event of little content adds a record.
  return next === known ? null : withNewest(studyReveals, id, next, MOST_REVEALS);
}

/** What came first goes when there are too many. */
export function withNewest<Value>(values: ReadonlyMap<string, Value>, key: string, value: Value, most: number) {
  // Setting a key that is there already keeps its old place, so an update does not make a record
  // newer. The copy leaves the given map as it was. `most` has to be at least 1, since a slice
  // from -0 would keep everything.
  return new Map([...new Map(values).set(key, value)].slice(-most));
}

/**
 * Copies of this are shallow and share its empty `streets` and `rows`, so those two must be
 * replaced and not written into.
 */
const UNKNOWN: StudyReveal = {
  handId: null,
  streets: {},
  rows: {},
  outcome: null,
  handScore: null,
  mistakeCount: null,
  inaccuracyCount: null,
  narration: 'pending',
  headline: null,
  tlDr: null,
};

/**
 * Events may start anywhere: an unknown hand begins from `UNKNOWN`, whichever kind comes first.
 */
export function foldStudyEvent(known: StudyReveal | undefined, { kind, event }: GradingNews): StudyReveal {
  const reveal = known ?? { ...UNKNOWN };
  const handId = event.handId ?? reveal.handId;
  // A new object is made only if the hand's id is news, which lets `updateStudyReveal` see that
  // nothing changed.
  const withHand = handId === reveal.handId ? reveal : { ...reveal, handId };
  switch (kind) {
    case 'study_step':
      return withStep(reveal, event, handId);
    case 'study_hand':
      if (event.phase === 'narration_failed') return { ...reveal, handId, narration: 'failed' };
      return event.phase === 'narrated'
        ? { ...reveal, handId, narration: 'ready', ...toldIn(event, reveal) }
        : withHand;
    case 'analysis_failed':
      // The streets and rows that were graded before the failure stay.
      return { ...reveal, outcome: 'failed' };
    case 'analysis_complete':
      return event.pipeline === STUDY_PIPELINE.graded
        ? withAnalysis({ ...reveal, handId }, event)
        : { ...reveal, handId, outcome: 'other' };
  }
}

function withStep(reveal: StudyReveal, { step, streets, street, decisions }: StudyStepEvent, handId: string | null) {
  if (step === 'streets' && streets) {
    // Names are put in capitals so that `flop` from one event and `FLOP` from another meet under
    // one key. Streets that this event leaves out keep their status.
    const told = Object.entries(streets).map(([name, status]) => [name.toUpperCase(), status]);
    return { ...reveal, handId, streets: { ...reveal.streets, ...Object.fromEntries(told) } };
  }
  // An unknown step, or one of streets that brings none, hands back the same object and so counts
  // as no change.
  if (step !== 'graded') return reveal;
  return {
    ...reveal,
    handId,
    streets: street ? { ...reveal.streets, [street.toUpperCase()]: 'ready' } : reveal.streets,
    rows: withDecisions(reveal.rows, decisions),
  };
}

/**
 * Only null and undefined fall back to what was known; an empty text would replace it.
 */
const toldIn = (told: { headline?: string | null; tlDr?: string | null }, { headline, tlDr }: StudyReveal) => ({
  headline: told.headline ?? headline,
  tlDr: told.tlDr ?? tlDr,
});

function withAnalysis(reveal: StudyReveal, event: AnalysedEvent): StudyReveal {
  const { analysis = {} } = event;
  const { handScore, mistakes, inaccuracies, narration } = analysis;
  // The final decisions are laid over the rows already shown. A count in the event goes before the
  // length of a list, and with neither it is null. A narration that is still going on does not
  // undo one that an earlier event reported as ended.
  return {
    ...reveal,
    outcome: 'study',
    rows: withDecisions(reveal.rows, analysis.decisions),
    handScore: Number.isFinite(handScore) ? handScore! : null,
    mistakeCount: event.mistakeCount ?? mistakes?.length ?? null,
    inaccuracyCount: event.inaccuracyCount ?? inaccuracies?.length ?? null,
    narration: endedNarration(narration?.status) ?? reveal.narration,
    ...toldIn(analysis, reveal),
  };
}

/**
 * Null for any other status, so that the callers can go on to their own fallback with `??`.
 */
const endedNarration = (status: string | undefined) => (status === 'ready' || status === 'failed' ? status : null);

function withDecisions(rows: StudyReveal['rows'], decisions: GradedDecision[] = []): StudyReveal['rows'] {
  const told = decisions.flatMap(decision => {
    const { street, heroOrdinal } = decision;
    // The ordinal is compared with null and not tested for truth, because 0 is the hero's first
    // decision on a street.
    if (!street || heroOrdinal == null) return [];
    return [[decisionRowKey(street, heroOrdinal), { ...decision, street: street.toUpperCase() }]];
  });
  // A decision told again replaces its whole row, its fields are not merged.
  return told.length === 0 ? rows : { ...rows, ...Object.fromEntries(told) };
}

/** The same of a hand that was read from the service, for who has missed the events. Null where no study has graded it. */
export function studyRevealFromAnalysis(analysis: Partial<HandAnalysis>): StudyReveal | null {
  const { pipeline, studySummary, handScore, mistakes, inaccuracies, narration, snapshots } = analysis;
  // Those that were graded earlier have the reason for no grade in their snapshot alone.
  const studyDecisions = (analysis.studyDecisions ?? []).map((decision, place) => ({
    ...decision,
    noGrade: decision.noGrade ?? snapshots?.[place]?.noGrade,
  }));
  // Both are required: the pipeline alone does not show that the hand was graded.
  if (pipeline !== STUDY_PIPELINE.graded || !studySummary) return null;
  const rows: StudyReveal['rows'] = {};
  // The next free ordinal on each street, for decisions that were stored without one.
  const counts: Partial<Record<string, number>> = {};
  // Sorting has to wait until the snapshots are matched, because those go by the stored place. A
  // missing action index counts as 0, and equal ones keep their order.
  for (const decision of studyDecisions.toSorted((a, b) => (a.actionIndex ?? 0) - (b.actionIndex ?? 0))) {
    if (!decision.street) continue;
    const street = decision.street.toUpperCase();
    // After a flop decision with ordinal 0, one without an ordinal becomes 1 and gets the key
    // `FLOP:1`.
    const heroOrdinal = Number.isInteger(decision.heroOrdinal) ? decision.heroOrdinal : (counts[street] ?? 0);
    counts[street] = heroOrdinal + 1;
    // Street and ordinal are set last, since `gradeOf` leaves them out for a decision that was
    // played for the hero.
    rows[decisionRowKey(street, heroOrdinal)] = { ...gradeOf(decision), street, heroOrdinal };
  }
  return {
    ...UNKNOWN,
    outcome: 'study',
    rows,
    handScore: Number.isFinite(handScore) ? handScore! : null,
    mistakeCount: mistakes?.length ?? null,
    inaccuracyCount: inaccuracies?.length ?? null,
    narration: endedNarration(narration?.status) ?? (analysis.tlDr ? 'ready' : 'pending'),
    headline: analysis.headline ?? null,
    tlDr: analysis.tlDr ?? null,
  };
}

/** Nobody is graded for what was played for him. */
function gradeOf(decision: GradedDecision): GradedDecision {
  const { autoPlayed = false, playedActionId, bestActionId, label, mistake, graded, ...rest } = decision;
  // Stored words come first, then those made from the action's id. An id without words gives
  // undefined, so the field counts as missing.
  const words = {
    played: decision.played ?? actionWordsFor(playedActionId, decision) ?? undefined,
    best: decision.best ?? actionWordsFor(bestActionId, decision) ?? undefined,
  };
  // Label, loss and reason are left out on purpose, so that no text further on can show a grade.
  if (autoPlayed) return { actionIndex: rest.actionIndex, autoPlayed, graded: false, mistake: false, ...words };
  // Only an explicit false makes a decision ungraded. Either the flag or the label is enough for a
  // mistake.
  return {
    ...rest,
    ...words,
    playedActionId,
    bestActionId,
    label,
    graded: graded !== false,
    mistake: mistake === true || label === 'mistake',
  };
}
