/*
 * Fills the panel while there is no progress of a hand to show, with a heading and a body that
 * both follow from the tally. With all hands still queued the body is a list of steps, with some
 * queued it is a line about the rest, and with none it is empty.
 */
import { countOf } from '../../../words/forms';
import { DotSphereSpinner } from '../../table';
import { StudyStepRow } from '../progress/StudyProgressSteps';
import type { StudyStepView } from '../progress/studySteps';
import type { StudyTally } from './studyTally';

/**
 * The states are fixed: the list tells what is coming and does not follow real progress.
 */
const STEPS: StudyStepView[] = [
  { key: 'read', state: 'active', label: 'Read each hand and its preflop ranges' },
  { key: 'library', state: 'waiting', label: 'Look for matching flops in the library' },
  { key: 'solve', state: 'waiting', label: 'Start the flops that need a new solve' },
];

/** While nothing is heard of any hand: at the start, and when other hands are solved before the rest. */
export const StudyReadingScreen = ({ tally: { total, queued } }: { tally: StudyTally }) => (
  <section
    role="status"
    aria-label="Study"
    className="flex h-full flex-col items-center justify-center gap-6 overflow-y-auto p-6"
  >
    <DotSphereSpinner size={120} />
    <h2 className="font-title text-[28px] leading-9">{headingOf(total, total - queued)}</h2>
    {queued === total ? (
      <ul className="space-y-3">
        {STEPS.map(step => (
          <StudyStepRow key={step.key} step={step} />
        ))}
      </ul>
    ) : (
      queued > 0 && <p className="text-text-2">The rest follows as soon as the solver is free.</p>
    )}
  </section>
);

/**
 * `done` is the total less the queued hands: 12 hands with 9 queued read as 3 of 12 done. A total
 * of 0 is caught first, as `done` is 0 then too.
 */
function headingOf(total: number, done: number): string {
  if (total === 0) return 'Reading the session';
  return done === 0 ? `Reading ${countOf(total, 'hand')}` : `${done} of ${countOf(total, 'hand')} done`;
}
