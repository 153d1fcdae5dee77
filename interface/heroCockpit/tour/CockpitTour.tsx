/*
 * Leads through the cockpit in a modal, one step at a time, and remembers in local storage that it
 * was seen. CockpitTour keeps the index of the step, and Step shows the card for it. Before a card
 * appears, useTargetBox scrolls the target into view, waits for the scroll to end and measures
 * where it stands. The last step, the X and Escape all lead to end, which writes the mark and
 * closes the tour.
 */
import { ArrowDown, X } from 'lucide-react';
import { motion } from 'motion/react';
import { type RefObject, useEffect, useRef, useState } from 'react';
import './tour.css';
import { readLocal, writeLocal } from '../../kit/localStore';
import { appear, classes } from '../../look';
import { Button } from '../../pieces/Button';
import { ClosesByEscape } from '../../pieces/ClosesByEscape';
import { IconButton } from '../../pieces/IconButton';
import { Modal } from '../../pieces/Modal';
import { findTourTarget, type TourStep, tourSteps } from './tourSteps';

type CockpitTourProps = {
  cockpit: RefObject<HTMLElement | null>;
  isReady: boolean;
  hasSolver: boolean;
};

const SEEN_KEY = 'ostelvan:nl-analysis:onboarded:v1';
const BEGINS_AFTER_MS = 600;

/** Names the parts of the cockpit to who sees it for the first time. One that is cut off comes again. */
export function CockpitTour({ cockpit, isReady, hasSolver }: CockpitTourProps) {
  // -1 is closed: no step has that index, so step is undefined and the modal shut.
  const [place, setPlace] = useState(-1);
  useEffect(() => {
    if (!isReady || readLocal(SEEN_KEY) === '1') return;
    const timer = setTimeout(() => setPlace(0), BEGINS_AFTER_MS);
    // If the cockpit closes or isReady turns false during the wait, the tour doesn't begin.
    return () => clearTimeout(timer);
  }, [isReady]);

  const steps = tourSteps(hasSolver);
  const step = steps[place];
  const end = () => {
    writeLocal(SEEN_KEY, '1');
    setPlace(-1);
  };
  // Also given to the modal as onClose, so closing that way goes on to the next step, while
  // ClosesByEscape gets end. With four steps, place 3 is the last and ends the tour.
  const advance = () => (place < steps.length - 1 ? setPlace(place + 1) : end());
  // The key mounts Step anew for each step. Otherwise the box of the last target would stay until
  // the next one is measured.
  return (
    <Modal isOpen={step !== undefined} onClose={advance} className="bg-black/55">
      <ClosesByEscape close={end} />
      {step && <Step key={step.id} cockpit={cockpit} step={step} steps={steps} advance={advance} onDismiss={end} />}
    </Modal>
  );
}

type StepProps = {
  cockpit: CockpitTourProps['cockpit'];
  step: TourStep;
  steps: TourStep[];
  advance: () => void;
  onDismiss: () => void;
};

/** The arrow stands above what it points at, and the card above the arrow. */
function Step({ cockpit, step, steps, advance, onDismiss }: StepProps) {
  const box = useTargetBox(cockpit, step.id);
  const next = useRef<HTMLButtonElement>(null);
  const isShown = box !== null;
  // The button is there only once the target is measured, so the focus has to wait for that.
  // preventScroll keeps the focus from moving the page after the measuring.
  useEffect(() => {
    if (isShown) next.current?.focus({ preventScroll: true });
  }, [isShown]);
  if (!box) return null;
  // Comparing by identity works because tourSteps filters a constant list and hands on the same
  // objects.
  const isLast = step === steps.at(-1);
  // The column begins EDGE_PX below the top and ends GAP_PX above the target. For a target at 400
  // it is 400 − 12 − 16 = 372 high and ends at 388, with the arrow at its lower end.
  return (
    <div
      className="pointer-events-none absolute inset-x-3 top-4 flex min-h-fit flex-col justify-end gap-2"
      style={{ height: box.top - GAP_PX - EDGE_PX }}
    >
      <motion.section
        role="dialog"
        aria-label={step.title}
        {...appear}
        initial={{ opacity: 0, y: -6 }}
        transition={{ ...appear.transition, delay: 0.05 }}
        className="pointer-events-auto rounded-card border border-line-strong bg-raised p-4 shadow-raised"
      >
        <header className="flex items-start justify-between gap-4">
          <h3 className="font-semibold">{step.title}</h3>
          <IconButton icon={X} label="Dismiss tour" onClick={onDismiss} className="-mt-1 -mr-1" />
        </header>
        <p className="type-small text-text-2">{step.text}</p>
        <footer className="mt-2 flex items-center justify-between">
          <span className="flex gap-1.5" aria-hidden>
            {steps.map(({ id }) => (
              <span
                key={id}
                className={classes('h-1.5 rounded-full', id === step.id ? 'w-5 bg-accent' : 'w-1.5 bg-white/20')}
              />
            ))}
          </span>
          <Button ref={next} look="main" data-first onClick={advance}>
            {isLast ? 'Got it' : 'Next →'}
          </Button>
        </footer>
      </motion.section>
      <motion.span
        aria-hidden
        initial={{ opacity: 0, y: -8 }}
        animate={{ opacity: 1, y: 0 }}
        transition={appear.transition}
        className="shrink-0"
        style={{ marginLeft: box.left + box.width / 2 - ARROW_PX / 2 - 12 }}
      >
        <span className="tour-arrow grid size-9 place-items-center rounded-full bg-accent text-on-accent">
          <ArrowDown size={20} strokeWidth={2} />
        </span>
      </motion.span>
    </div>
  );
}

/**
 * Must match size-9 of the arrow. Half of it, and the 12 of inset-x-3, come off the target's
 * middle: left 200 and width 100 give a margin of 250 − 18 − 12 = 220.
 */
const ARROW_PX = 36;
const GAP_PX = 12;
/**
 * Must match top-4 of the column in Step.
 */
const EDGE_PX = 16;
/** Until a smooth scroll has come to rest. */
const SCROLLED_AFTER_MS = 380;

/** Where the target stands in the window, once it was brought into view. Null while there is none. */
function useTargetBox(cockpit: CockpitTourProps['cockpit'], id: TourStep['id']) {
  const [box, setBox] = useState<DOMRect | null>(null);
  useEffect(() => {
    const target = findTourTarget(cockpit.current, id);
    if (!target) return;
    const measure = () => setBox(target.getBoundingClientRect());
    target.scrollIntoView({ behavior: 'smooth', block: target.clientHeight > innerHeight / 3 ? 'start' : 'center' });
    const timer = setTimeout(measure, SCROLLED_AFTER_MS);
    // A new window size can move the target, and the effect doesn't run again for that.
    addEventListener('resize', measure);
    return () => {
      clearTimeout(timer);
      removeEventListener('resize', measure);
    };
  }, [cockpit, id]);
  return box;
}
