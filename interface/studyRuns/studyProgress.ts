/*
 * Gathers the steps that the service reports for one hand into a progress record and derives from
 * it what to show. applyStudyStep folds each event into a new record, keeping the latest data of
 * each kind and the first time of each happening. studyStage reads that record to name the current
 * stage, and useStudyInFlight uses its times to decide how long the study still counts as under
 * way. Scoring and failure are not set by steps here: they are read from scoredAt and failed,
 * which the caller adds.
 */
import { useEffect, useState } from 'react';
import type { AnsweredAction, LibraryMatch, StudyStep } from '../../bridge/service';
import { sumOf } from '../../figures/sums';
import type { HandAnalysisRecord } from '../replay';
import type { ChartSpot, StudyStreet } from '../solves';

export type StreetState = 'solving' | 'ready' | 'failed';
export type DecisionGradeRow = {
  graded?: boolean;
  /** In words: "bet 3.5bb" */
  played?: string;
  best?: string;
  mistake?: boolean;
  label?: string;
  evLossBb?: number;
};
type AnswerStep = { answered?: boolean; street?: string; actions?: SolvedAnswer[] };
/** Older services don't tell all that an answer has. */
type SolvedAnswer = Pick<AnsweredAction, 'words' | 'evBb'> & Partial<AnsweredAction>;
type StreetsStep = { streets?: Partial<Record<string, StreetState>>; cards?: { turn?: string; river?: string } };

/** How far the study of one hand is, gathered from what the service tells meanwhile. Times are in milliseconds. */
export type StudyProgress = {
  handId?: string;
  question?: { street?: string };
  spot?: ChartSpot;
  library?: LibraryMatch;
  streets?: StreetsStep;
  /** By street. */
  grades?: Record<string, DecisionGradeRow[]>;
  answer?: AnswerStep;
  scoredAt?: number;
  failed?: boolean;
  /** When each thing happened first: "confirm", "spot", "turnSolving" ... */
  at: Record<string, number>;
};

/** The service tells more steps than it is typed for: an answer comes only where a question was asked. */
export type StudyStepEvent = StudyStep | ({ step: 'answer'; handId?: string } & AnswerStep);

export const newStudyProgress = (nowMs = Date.now()): StudyProgress => ({ at: { confirm: nowMs } });

/** The progress after one more step. */
export function applyStudyStep(
  before: StudyProgress | null | undefined,
  event: StudyStepEvent,
  nowMs = Date.now(),
): StudyProgress {
  // The times are copied as well as the record, since stamp writes into them and would otherwise
  // change the progress before.
  const progress: StudyProgress = { ...before, at: { ...before?.at } };
  const stamp = (name: string) => {
    // Only a missing time is filled in, so a repeated step keeps its first one.
    progress.at[name] ??= nowMs;
  };
  if (event.handId != null) progress.handId = event.handId;
  switch (event.step) {
    case 'spot':
      progress.spot = event;
      stamp('spot');
      break;
    case 'library':
      progress.library = event;
      stamp('library');
      // A new flop has to be solved, so its solving time begins here even before a streets step
      // says so.
      if (event.result === 'new') stamp('flopSolving');
      break;
    case 'graded':
      if (!event.street) break;
      // Other streets keep their grades, while a second report for the same street replaces its
      // rows.
      progress.grades = { ...progress.grades, [event.street]: event.decisions ?? [] };
      stamp(`${event.street}Graded`);
      break;
    case 'answer':
      progress.answer = event;
      stamp('answer');
      break;
    case 'streets':
      // The states are replaced as a whole, not merged: a street that the newest step leaves out
      // has no state any more, though its times remain.
      progress.streets = event;
      for (const [street, state] of Object.entries(event.streets ?? {})) {
        if (state === 'solving') stamp(`${street}Solving`);
        if (state === 'ready') stamp(`${street}Ready`);
      }
      break;
  }
  return progress;
}

const STREETS: StudyStreet[] = ['flop', 'turn', 'river'];

export type StudyStage =
  | { key: 'failed' | 'reading' | 'grading' | 'ready' | 'graded' | 'writing' }
  | { key: 'solving'; street: StudyStreet; since: number | null };

/**
 * The order of the checks decides: failure wins over a score, and a score wins over streets that
 * still look unfinished. Once scored, only the narration matters: ready gives ready, failed gives
 * graded, anything else writing.
 */
export function studyStage(
  progress: StudyProgress | null | undefined,
  analysis?: Pick<HandAnalysisRecord, 'narration'> | null,
): StudyStage | null {
  if (!progress) return null;
  if (progress.failed) return { key: 'failed' };
  if (progress.scoredAt !== undefined) {
    const status = analysis?.narration?.status;
    return { key: status === 'ready' ? 'ready' : status === 'failed' ? 'graded' : 'writing' };
  }
  if (!progress.spot) return { key: 'reading' };
  const states = progress.streets?.streets ?? {};
  const isNewFlop = progress.library?.result === 'new' && states.flop !== 'ready';
  // The first street in playing order that is being solved is named. With flop ready and turn
  // solving it is the turn. If none is solving, a new flop that isn't ready yet still counts.
  const street = STREETS.find(street => states[street] === 'solving') ?? (isNewFlop ? 'flop' : undefined);
  return street ? { key: 'solving', street, since: progress.at[`${street}Solving`] ?? null } : { key: 'grading' };
}

const SHOWN_AT_LEAST_MS = 1500;

/** Whether a study is under way. One that is quickly done still counts for a moment, so that its steps can be seen. */
export function useStudyInFlight(progress: StudyProgress | null | undefined): boolean {
  // The value is never read. Setting it only renders again once the time is up.
  const [, setNowMs] = useState(0);
  const { scoredAt, failed, at } = progress ?? {};
  // A progress that began with a step instead of newStudyProgress has no confirm time, so the next
  // best one is taken.
  const startedMs = at?.confirm ?? at?.spot ?? scoredAt ?? 0;
  // A study begun at 10000 and scored by 10400 has 1100 ms left to be shown. One that took longer
  // than 1500 ms has none.
  const leftMs = scoredAt === undefined ? 0 : startedMs + SHOWN_AT_LEAST_MS - Date.now();
  // Without a dependency list this runs after each render, so the timer is always set anew with
  // the time that is left then.
  useEffect(() => {
    if (leftMs <= 0) return;
    const timer = setTimeout(() => setNowMs(Date.now()), leftMs);
    return () => clearTimeout(timer);
  });
  return Boolean(progress) && !failed && (scoredAt === undefined || leftMs > 0);
}

/**
 * Rows that were not graded are left out. A mistake isn't counted as an inaccuracy too, whatever
 * its label, and a missing loss counts as 0.
 */
export function summarizeStudyGrades(grades: StudyProgress['grades']) {
  const graded = Object.values(grades ?? {})
    .flat()
    .filter(row => row.graded);
  return {
    count: graded.length,
    mistakes: graded.filter(row => row.mistake).length,
    inaccuracies: graded.filter(row => !row.mistake && row.label === 'inaccuracy').length,
    lossBb: sumOf(graded, ({ evLossBb = 0 }) => evLossBb),
  };
}
