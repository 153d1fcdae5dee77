/*
 * Measures in the page how long a hand's study takes to reach certain points. startStudyTiming
 * sets the zero point for a key, markStudyTiming adds marks to it, and the hook sets those that
 * depend on what is on screen. Marks for a key that was never started are ignored.
 */
import { useEffect } from 'react';
import type { HandAnalysisRecord } from '../replay';

type Mark = 'studyStarted' | 'firstCommentReceived' | 'graded' | 'handOpen' | 'firstCommentVisible' | 'narrated';
type Timing = { startedMs: number; marks: Partial<Record<Mark, number>> };

const TIMINGS_LOGGED = 50;
/**
 * Shared by the whole page. Keys are stored as strings, so 7 and '7' mean the same hand.
 */
const timings = new Map<string, Timing>();

/** Begins to measure how long the study of a hand takes the player. */
export function startStudyTiming(key: string | number | null | undefined) {
  // Starting again replaces the entry, so marks of an earlier run don't block new ones.
  if (key != null) timings.set(String(key), { startedMs: performance.now(), marks: {} });
}

/** Only the first time of each mark counts. What the player can see at last goes to the log. */
export function markStudyTiming(key: string | number | null | undefined, mark: Mark) {
  const timing = timings.get(String(key));
  if (!timing || timing.marks[mark] !== undefined) return;
  timing.marks[mark] = Math.round(performance.now() - timing.startedMs);
  if (mark !== 'firstCommentVisible' && mark !== 'narrated') return;
  // The entry holds the marks set so far, so a hand can be logged twice: at its first visible
  // comment and when narrated.
  const entry = { key: String(key), event: mark, ...timing.marks };
  console.log('[study-timing]', JSON.stringify(entry));
  const page = globalThis as { __studyTimings?: object[] };
  page.__studyTimings = [...(page.__studyTimings ?? []), entry].slice(-TIMINGS_LOGGED);
}

type Shown = { open: boolean; analysis?: HandAnalysisRecord | null };

export function useStudyTimingMarks(key: string | number | null | undefined, { open, analysis }: Shown) {
  const hasComment = analysis?.snapshots?.some(({ streetComment }) => streetComment?.trim()) ?? false;
  const isNarrated = analysis?.narration?.status === 'ready';
  useEffect(() => {
    if (key == null || !open) return;
    markStudyTiming(key, 'handOpen');
    if (!hasComment) return;
    // Waits for the next frame, and is cancelled if the hand is closed before it.
    const frame = requestAnimationFrame(() => markStudyTiming(key, 'firstCommentVisible'));
    return () => cancelAnimationFrame(frame);
  }, [key, open, hasComment]);
  useEffect(() => {
    if (key != null && open && isNarrated) markStudyTiming(key, 'narrated');
  }, [key, open, isNarrated]);
}
