import { countOf } from '../../../words/forms';
import { DotSphereSpinner } from '../../table';
import { StudyStepRow } from '../progress/StudyProgressSteps';
import type { StudyStepView } from '../progress/studySteps';

const STEPS: StudyStepView[] = [
  { key: 'read', state: 'active', label: 'Read each hand and its preflop ranges' },
  { key: 'library', state: 'waiting', label: 'Look for matching flops in the library' },
  { key: 'solve', state: 'waiting', label: 'Start the flops that need a new solve' },
];

/** Before anything is known of a hand. */
export const StudyReadingScreen = ({ handCount }: { handCount: number }) => (
  <section
    role="status"
    aria-label="Study"
    className="flex h-full flex-col items-center justify-center gap-6 overflow-y-auto p-6"
  >
    <DotSphereSpinner size={120} />
    <h2 className="font-title text-[28px] leading-9">{headingOf(handCount)}</h2>
    <ul className="space-y-3">
      {STEPS.map(step => (
        <StudyStepRow key={step.key} step={step} />
      ))}
    </ul>
  </section>
);

function headingOf(handCount: number): string {
  if (handCount === 0) return 'Reading the session';
  return `Reading ${countOf(handCount, 'hand')}`;
}
