import type { StudyProgress } from '../../studyRuns/studyProgress';

const STREETS = ['flop', 'turn', 'river'] as const;
const NEW_FLOP_SECONDS = 5;
const LATER_STREET_SECONDS = 2;
const GRADING_SECONDS = 1;

/** What one hand still takes, by how long its steps usually take. */
export function studySecondsLeft(progress: StudyProgress, nowMs: number): number {
  const { spot, library, streets, scoredAt, failed, at } = progress;
  if (scoredAt !== undefined || failed) return 0;
  const states = streets?.streets ?? {};
  const waiting = (spot?.streets ?? []).filter(street => street !== 'flop' && states[street] !== 'ready');
  const later = waiting.length * LATER_STREET_SECONDS + GRADING_SECONDS;
  const secondsSince = (ms: number | undefined) => (ms === undefined ? 0 : (nowMs - ms) / 1000);

  if (!library) return NEW_FLOP_SECONDS + later;
  if (states.flop !== 'ready' && library.result === 'new') {
    return Math.max(1, NEW_FLOP_SECONDS - secondsSince(at.flopSolving)) + later;
  }
  const solving = STREETS.find(street => states[street] === 'solving');
  return Math.max(2, later - Math.min(solving ? secondsSince(at[`${solving}Solving`]) : 0, 7));
}

/**
 * In steps of 5 seconds. Null until all hands of the study, `target` in number, have been read. As soon as the first one has
 * ended, the others are expected to go on at this pace.
 */
export function studyTimeLeft(
  steps: Readonly<Record<string, StudyProgress>>,
  target: number,
  nowMs: number,
): number | null {
  const known = Object.values(steps).filter(({ spot, failed }) => spot || failed);
  if (target <= 0 || known.length < target) return null;
  const ended = known.filter(({ scoredAt, failed }) => scoredAt !== undefined || failed);
  const startedMs = Math.min(...known.flatMap(({ at }) => Object.values(at)));
  const seconds =
    ended.length > 0
      ? (((nowMs - startedMs) / 1000) * (target - ended.length)) / ended.length
      : known.reduce((most, progress) => Math.max(most, studySecondsLeft(progress, nowMs)), 0);
  return Math.ceil(seconds / 5) * 5;
}
