/*
 * Draws the waiting screen for a hand: the spot, its ranges and a list of steps that grows as news
 * comes in. StudyProgress and the current time go through studySteps, which decides state and
 * words, and StudyStepRow only draws the result. The time ticks just while something is being
 * solved. Graded decisions appear as lines under the step of their street.
 */
import { Check } from 'lucide-react';
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { inThirdPerson } from '../../../poker/actionCodes';
import { formatStudyBb } from '../../../poker/numberFormats';
import { useTickingNow } from '../../kit/tickingNow';
import { classes } from '../../look';
import type { DecisionGradeRow, StudyProgress } from '../../studyRuns/studyProgress';
import { DotSphereSpinner } from '../../table';
import { ChartRangePair } from '../preflop/ChartRangePair';
import type { HeroCards } from '../preflop/chartRange';
import { InlineStudyCard, SpotFactsLine } from '../preflop/SpotFactsLine';
import { isSolving, type StudyStepView, studySteps, youActionWords } from './studySteps';

type StudyProgressStepsProps = {
  steps: StudyProgress | null;
  heroCards?: HeroCards;
  /** Stands in a panel, not over the hand. */
  embedded?: boolean;
  /**
   * Null hides the line, while leaving it out gives the default words.
   */
  eyebrow?: string | null;
};

/** What the service does with a hand while the player waits. */
export function StudyProgressSteps({
  steps,
  heroCards,
  embedded,
  eyebrow = 'Studying this hand',
}: StudyProgressStepsProps) {
  const solving = steps !== null && isSolving(steps);
  // Runs before the early return because it is a hook. Without steps, solving is false and it is
  // told not to tick.
  const nowMs = useTickingNow({ isTicking: solving, everyMs: 250 });
  if (!steps) return null;
  const content = (
    <div className="mx-auto w-full max-w-[880px]">
      {eyebrow && <p className="type-caption text-text-2">{eyebrow}</p>}
      <h2 className="font-title text-[28px] leading-9">{steps.spot?.line || 'Reading your hand'}</h2>
      <SpotFactsLine spot={steps.spot} />
      <div className="mt-6 flex flex-wrap gap-x-10 gap-y-6">
        <ChartRangePair spot={steps.spot} heroCards={heroCards} isSolving={solving} />
        <ul className="min-w-72 flex-1 space-y-3">
          {studySteps(steps, nowMs).map(step => (
            <StudyStepRow key={step.key} step={step} />
          ))}
        </ul>
      </div>
    </div>
  );
  // In a panel the bare content is enough: no cover over the hand, no fade and no status region of
  // its own.
  if (embedded) return content;
  return (
    <motion.div
      role="status"
      aria-live="polite"
      initial={{ opacity: 0 }}
      animate={{ opacity: 1 }}
      exit={{ opacity: 0 }}
      transition={{ duration: 0.35 }}
      className="absolute inset-0 z-20 flex overflow-y-auto bg-ground p-6 *:m-auto"
    >
      {content}
    </motion.div>
  );
}

const BRIGHTNESS = { active: 'text-text font-medium', done: 'text-text-2', waiting: 'text-text-2/75' };

export function StudyStepRow({ step }: { step: StudyStepView }) {
  const { state, label, card, detail, grades = [], time } = step;
  // "Turn {card} solved" splits into "Turn " and " solved", with the card drawn between. A label
  // without the mark stays whole in the first part.
  const [before = '', after = ''] = label.split('{card}');
  // The time has its live region turned off, since the list may stand in a polite one and a screen
  // reader would otherwise read out every second.
  return (
    <motion.li
      layout="position"
      initial={{ opacity: 0, y: 6 }}
      animate={{ opacity: 1, y: 0 }}
      transition={{ duration: 0.3 }}
      className={classes('flex gap-3', card && '*:first:mt-1.5')}
    >
      <StudyStepMark state={state} />
      <div className="type-small min-w-0 flex-1">
        <p className={classes('flex items-center gap-1.5', BRIGHTNESS[state])}>
          {before}
          <InlineStudyCard card={card} />
          {after}
          {time && (
            <span className="ml-auto font-normal font-study text-text-2" aria-live="off">
              {time}
            </span>
          )}
        </p>
        {detail && <p className="text-text-2">{detail}</p>}
        {grades.map((decision, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: decisions only come after each other
          <GradedDecisionLine key={place} decision={decision} />
        ))}
      </div>
    </motion.li>
  );
}

/**
 * Typed by state, so a new state does not compile until it has a mark.
 */
const MARKS: Record<StudyStepView['state'], ReactNode> = {
  done: <Check size={16} strokeWidth={2} className="text-good" aria-label="done" />,
  active: <DotSphereSpinner size={20} dots={40} />,
  waiting: <span className="size-1.5 rounded-full bg-text-3" />,
};
/**
 * The box has a fixed size, so the labels stay in line when a mark of another size takes its
 * place.
 */
const StudyStepMark = ({ state }: Pick<StudyStepView, 'state'>) => (
  <span className="grid size-5 shrink-0 place-items-center">{MARKS[state]}</span>
);

/** "You bet 3.5bb, as the solver does" */
export function GradedDecisionLine({ decision }: { decision: DecisionGradeRow }) {
  const { graded, played, best, mistake, label, evLossBb = 0 } = decision;
  // Decisions without a grade or a known play draw nothing. streetStep filters by the same test.
  if (!graded || !played) return null;
  // Costly decisions show their loss and the others a check mark. One that is both a mistake and
  // labelled an inaccuracy gets the colour of a mistake.
  const isCostly = mistake || label === 'inaccuracy';
  return (
    <p className="flex justify-between gap-4 text-text-2">
      <span>
        You {youActionWords(played)}
        {played === best ? ', as the solver does' : best && `, the solver ${inThirdPerson(best)}`}
      </span>
      {isCostly ? (
        <span className={classes('font-study', mistake ? 'text-accent' : 'text-caution')}>
          −{formatStudyBb(evLossBb)}
        </span>
      ) : (
        <Check size={14} strokeWidth={2} className="mt-0.5 text-good" aria-label="right" />
      )}
    </p>
  );
}
