/*
 * Feeds steps one after another into the progress of a hand under a fake clock, then checks the
 * times that were stamped and the stage that follows from them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { applyStudyStep, newStudyProgress, type StudyProgress, type StudyStepEvent, studyStage } from './studyProgress';

// The clock starts at 1000, so the times expected below are exact.
beforeEach(() => void vi.useFakeTimers({ now: 1000 }));
afterEach(() => void vi.useRealTimers());

/** Each step comes a second after the one before. */
function progressAfter(...steps: object[]): StudyProgress {
  // The starting progress is made before the clock moves: confirm is stamped 1000, the first step
  // 2000 and the second 3000.
  return steps.reduce<StudyProgress>((progress, step) => {
    vi.advanceTimersByTime(1000);
    return applyStudyStep(progress, { handId: '7', ...step } as StudyStepEvent);
  }, newStudyProgress());
}
const spot = { step: 'spot', streets: ['flop', 'turn'] };
const streets = (states: object) => ({ step: 'streets', streets: states, cards: {} });

test('a step is stamped when it first comes, and leaves the progress before it alone', () => {
  const first = progressAfter(spot, streets({ flop: 'solving' }));
  const second = applyStudyStep(first, { handId: '7', ...streets({ flop: 'ready' }) } as StudyStepEvent);
  vi.advanceTimersByTime(5000);
  // This step comes at 8000 and says solving again, yet flopSolving keeps its first time of 3000.
  expect(applyStudyStep(second, { handId: '7', ...streets({ flop: 'solving' }) } as StudyStepEvent).at).toEqual({
    confirm: 1000,
    spot: 2000,
    flopSolving: 3000,
    flopReady: 3000,
  });
  // The later step worked on a copy of the times, so the earlier progress has no flopReady.
  expect(first.at.flopReady).toBeUndefined();
});

test.each<[string, () => StudyProgress | null, object | null]>([
  ['nothing', () => null, null],
  ['only begun', () => progressAfter(), { key: 'reading' }],
  ['a new flop', () => progressAfter(spot, { step: 'library', result: 'new' }), { key: 'solving', street: 'flop' }],
  [
    'the flop is there',
    () => progressAfter(spot, { step: 'library', result: 'new' }, streets({ flop: 'ready' })),
    { key: 'grading' },
  ],
  ['scored', () => ({ ...progressAfter(spot), scoredAt: 5 }), { key: 'writing' }],
  ['failed', () => ({ ...progressAfter(spot), failed: true }), { key: 'failed' }],
])('the stage of a study: %s', (_, progress, stage) => {
  // Only the listed fields are compared, so the since of a solving stage is not checked. A null
  // stage has to match exactly.
  expect(studyStage(progress())).toEqual(stage && expect.objectContaining(stage));
});
