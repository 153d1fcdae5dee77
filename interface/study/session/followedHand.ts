import type { StudyProgress } from '../../studyRuns/studyProgress';

type Steps = Readonly<Record<string, StudyProgress>>;

/** So long a hand stays in view after its decisions were graded. */
export const GRADED_HOLD_MS = 2000;

/** The hand that a running study shows by itself, after `current`. */
export function followedHand(steps: Steps, current: string | null, nowMs: number): string | null {
  const gradedMs = current === null ? undefined : steps[current]?.scoredAt;
  return gradedMs !== undefined && nowMs - gradedMs < GRADED_HOLD_MS ? current : chooseFollowedHand(steps, current);
}

/** Stays with a hand until it is finished, and then goes to where something happened last. */
export function chooseFollowedHand(steps: Steps, current: string | null): string | null {
  if (current !== null && steps[current] && !isFinished(steps[current])) return current;
  const open = Object.entries(steps).filter(([, progress]) => !isFinished(progress));
  const latest = open.toSorted(([, a], [, b]) => lastActivityAt(b) - lastActivityAt(a))[0];
  return latest ? latest[0] : current;
}

const isFinished = ({ scoredAt, failed }: StudyProgress) => scoredAt !== undefined || Boolean(failed);

export const lastActivityAt = ({ at }: StudyProgress) =>
  Math.max(at.spot ?? 0, at.flopSolving ?? 0, at.turnSolving ?? 0, at.riverSolving ?? 0);
