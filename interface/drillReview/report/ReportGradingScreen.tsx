/*
 * Fills the wait for the grades with a moving mascot, a changing line of text and a row of dots. A
 * timer steps one `phase` number, which the line and the dots share, so they can't drift apart.
 * The count of graded hands comes from the props and is independent of that timer.
 */
import { AnimatePresence, motion } from 'motion/react';
import { useEffect, useState } from 'react';
import { countOf } from '../../../words/forms';
import { CoachMascot } from '../../coach';
import { classes } from '../../look';
import { REPORT_LOADING_PHASES } from './gradingTexts';

/**
 * With the six loading phases one full round takes 15.6 seconds, after which the first text
 * returns.
 */
const PHASE_MS = 2600;

/** Stands in place of the report until the session is graded. `waiting` hands still have no grade. */
export function ReportGradingScreen({ graded, waiting }: { graded: number; waiting: number }) {
  // An index into `REPORT_LOADING_PHASES`. It must stay within the list, because the text line
  // reads its entry without a check.
  const [phase, setPhase] = useState(0);
  // The empty dependency list keeps one timer for the life of the screen, and the cleanup stops it
  // when the report takes over.
  useEffect(() => {
    // The step builds on the value React passes in: reading `phase` here would give the 0 of the
    // first render for good. The remainder wraps the last index, 5, back to 0.
    const timer = setInterval(() => setPhase(shown => (shown + 1) % REPORT_LOADING_PHASES.length), PHASE_MS);
    return () => clearInterval(timer);
  }, []);
  return (
    <section
      aria-label="Grading your session"
      className="relative mx-auto flex min-h-[80vh] max-w-[520px] flex-col items-center justify-center px-4 text-center"
    >
      <span
        className="-z-1 absolute inset-0 bg-[radial-gradient(rgb(255_255_255/10%)_1px,transparent_1.5px)] bg-size-[18px_18px] [mask-image:radial-gradient(closest-side,black,transparent)]"
        aria-hidden
      />
      <GradingMascot />
      <p className="type-caption mt-8 flex items-center gap-2 text-text-2">
        <span className="size-1.5 animate-pulse rounded-full bg-accent" aria-hidden />
        Coach at work
      </p>
      <h1 className="type-heading mt-2">Grading your session</h1>
      <GradingPhaseLine phase={phase} />
      <GradingPhaseDots phase={phase} />
      {/* Its room is kept, so that nothing moves when the last hand is graded. */}
      <p className={classes('type-small mt-5 text-text-2', waiting === 0 && 'invisible')}>
        {graded} of {countOf(graded + waiting, 'hand')} graded
      </p>
      <p className="type-small mt-8 text-text-2">Your full report card will appear here in a few seconds.</p>
    </section>
  );
}

/** In pixels, and in seconds for one round. */
const ORBITS = [
  { radius: 118, seconds: 17 },
  { radius: 136, seconds: 26 },
  { radius: 152, seconds: 38 },
];
/**
 * Loops without a jump as long as the keyframes end on the value they start with, as `[0, -8, 0]`
 * does.
 */
const FOREVER = { repeat: Number.POSITIVE_INFINITY, ease: 'easeInOut' } as const;

/**
 * Each plus sign hangs `radius` pixels to the right of a span without size, so turning the span
 * carries the sign round a circle. The starts lie 130 degrees apart, at 0, 130 and 260, and each
 * turn ends exactly 360 further on. Linear easing keeps the rounds from slowing at the seam.
 */
const GradingMascot = () => (
  <div className="relative grid h-[200px] place-items-center" aria-hidden>
    <motion.span
      animate={{ opacity: [0.35, 0.8, 0.35], scale: [0.95, 1.06, 0.95] }}
      transition={{ duration: 4.5, ...FOREVER }}
      className="absolute size-[260px] rounded-full bg-[radial-gradient(closest-side,rgb(238_123_48/26%),transparent)]"
    />
    {ORBITS.map(({ radius, seconds }, place) => (
      <motion.span
        key={radius}
        initial={{ rotate: place * 130 }}
        animate={{ rotate: place * 130 + 360 }}
        transition={{ duration: seconds, repeat: Number.POSITIVE_INFINITY, ease: 'linear' }}
        className="absolute size-0"
      >
        <span className="absolute text-[15px] text-accent/70 leading-none" style={{ left: radius }}>
          +
        </span>
      </motion.span>
    ))}
    <motion.div animate={{ y: [0, -8, 0] }} transition={{ duration: 5, ...FOREVER }}>
      <CoachMascot size={220} variant="presenting" tone="dark" />
    </motion.div>
  </div>
);

/**
 * A new phase is a new key, so the old line leaves while the next one enters. Both are absolutely
 * placed in a box of fixed height; in normal flow they would stack and push the dots down.
 */
const GradingPhaseLine = ({ phase }: { phase: number }) => (
  <div className="relative mt-3 h-6 w-full">
    <AnimatePresence initial={false}>
      <motion.p
        key={phase}
        role="status"
        initial={{ opacity: 0, y: 12, filter: 'blur(4px)' }}
        animate={{ opacity: 1, y: 0, filter: 'blur(0px)' }}
        exit={{ opacity: 0, y: -12 }}
        transition={{ duration: 0.5 }}
        className="absolute inset-x-0 text-text-2"
      >
        {REPORT_LOADING_PHASES[phase]!.text}
      </motion.p>
    </AnimatePresence>
  </div>
);

/**
 * Dots up to the current phase are lit and the current one pulses: at phase 2 three are lit and
 * the third moves. Back at phase 0 just the first stays lit.
 */
const GradingPhaseDots = ({ phase }: { phase: number }) => (
  <div className="mt-5 flex gap-2" aria-hidden>
    {REPORT_LOADING_PHASES.map(({ stage }, place) => (
      <motion.span
        key={stage}
        data-lit={place <= phase}
        animate={{ scale: place === phase ? [1, 1.4, 1] : 1 }}
        transition={place === phase ? { duration: 1, ...FOREVER } : undefined}
        className={classes('size-1.5 rounded-full transition-colors', place <= phase ? 'bg-accent' : 'bg-white/15')}
      />
    ))}
  </div>
);
