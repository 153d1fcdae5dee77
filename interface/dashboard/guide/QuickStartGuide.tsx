/*
 * Opens a dialog of short steps some time after the dashboard has mounted, unless local storage
 * says that it was closed before. QuickStartGuide holds whether it is open and the one close
 * function, while Guide holds which step is shown. The cross, Skip, the last main button and the
 * Modal itself all end in that close function, so the mark in storage is written whichever way is
 * taken.
 */
import { ArrowLeft, ArrowRight, X } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useEffect, useState } from 'react';
import { readLocal, writeLocal } from '../../kit/localStore';
import { useHasScreen } from '../../kit/screens';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { IconButton } from '../../pieces/IconButton';
import { Modal } from '../../pieces/Modal';
import { GUIDE_STEPS } from './guideSteps';

/**
 * Only the presence of this key counts, not its value. Renaming it would show the guide again to
 * everybody who has closed it.
 */
const SEEN_GUIDE_KEY = 'ostelvan_seen_guide';
// The player sees his dashboard first.
const OPENS_AFTER_MS = 800;

/**
 * As const keeps the four numbers of the curve a tuple, where a plain array would be typed as
 * number[].
 */
const ENTRANCE = {
  initial: { scale: 0.95, y: 20, opacity: 0 },
  animate: { scale: 1, y: 0, opacity: 1 },
  exit: { scale: 0.95, y: 20, opacity: 0 },
  transition: { duration: 0.3, ease: [0.16, 1, 0.3, 1] as const },
};
/**
 * A new step comes in from the right and the old one leaves to the left, also on the way back.
 */
const STEP_CHANGE = {
  initial: { x: 20, opacity: 0 },
  animate: { x: 0, opacity: 1 },
  exit: { x: -20, opacity: 0 },
  transition: { duration: 0.25 },
};

/** Shows a newcomer what he can do here. However he closes it, it never comes again. */
export function QuickStartGuide({ onDismiss }: { onDismiss?: () => void }) {
  const [isOpen, setIsOpen] = useState(false);
  useEffect(() => {
    if (readLocal(SEEN_GUIDE_KEY) !== null) return;
    // The third argument is handed to the callback, so this calls setIsOpen(true).
    const timer = setTimeout(setIsOpen, OPENS_AFTER_MS, true);
    // Leaving the dashboard within the delay cancels the opening.
    return () => clearTimeout(timer);
  }, []);

  function close() {
    // Written on closing and not on opening, so a guide that was still open when the app ended
    // comes back next time.
    writeLocal(SEEN_GUIDE_KEY, 'true');
    setIsOpen(false);
    onDismiss?.();
  }

  return (
    <Modal
      isOpen={isOpen}
      onClose={close}
      className="items-center justify-center overflow-y-auto bg-black/70 p-4 backdrop-blur-sm"
    >
      <Guide onClose={close} />
    </Modal>
  );
}

function Guide({ onClose }: { onClose: () => void }) {
  const hasScreen = useHasScreen();
  // Steps whose screen is missing drop out before anything is counted, so the dots, isLast and
  // place all refer to this shorter list.
  const steps = GUIDE_STEPS.filter(({ path }) => hasScreen(path));
  const [place, setPlace] = useState(0);
  // At least one step must be left for this. Back is disabled at 0 and the last step closes
  // instead of moving on, which keeps place within the list.
  const { title, text, Picture } = steps[place]!;
  const isLast = place === steps.length - 1;

  return (
    <motion.div
      role="dialog"
      aria-modal
      aria-label="Quick Start"
      {...ENTRANCE}
      className="m-auto w-full max-w-[512px] overflow-hidden rounded-card border border-line-strong bg-raised shadow-raised"
    >
      <header className="flex items-center gap-3 border-line border-b py-3 pr-3 pl-6">
        <span className="size-1.5 rounded-full bg-accent" />
        <span className="type-small flex-1 font-medium">Quick Start</span>
        <IconButton icon={X} label="Close" onClick={onClose} />
      </header>
      <AnimatePresence mode="wait" initial={false}>
        <motion.div key={title} {...STEP_CHANGE} className="px-6 pt-6 text-center low:pt-3">
          <div className="grid h-60 place-items-center" aria-hidden>
            <Picture />
          </div>
          <h2 className="type-title mt-6 low:mt-3">{title}</h2>
          <p className="mx-auto mt-2 min-h-18 max-w-[420px] text-text-2">{text}</p>
        </motion.div>
      </AnimatePresence>
      {steps.length > 1 && (
        <div className="mt-2 flex justify-center">
          {steps.map((step, index) => (
            <button
              key={step.title}
              type="button"
              aria-label={step.title}
              aria-current={index === place ? 'step' : undefined}
              onClick={() => setPlace(index)}
              className="group grid h-8 place-items-center px-1"
            >
              <span
                className={classes(
                  'block h-1.5 rounded-full transition-all',
                  index === place ? 'w-6 bg-accent' : 'w-1.5 bg-white/20 group-hover:bg-white/40',
                )}
              />
            </button>
          ))}
        </div>
      )}
      <footer className="mt-2 grid grid-cols-[1fr_auto_1fr] items-center border-line border-t px-4 py-3 low:mt-0">
        <Button
          look="quiet"
          icon={ArrowLeft}
          className="justify-self-start"
          disabled={place === 0}
          onClick={() => setPlace(place - 1)}
        >
          Back
        </Button>
        <Button look="quiet" onClick={onClose}>
          Skip
        </Button>
        <Button
          look="main"
          className="justify-self-end"
          data-first
          onClick={() => (isLast ? onClose() : setPlace(place + 1))}
        >
          {isLast ? 'Get started' : 'Next'}
          <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
        </Button>
      </footer>
    </motion.div>
  );
}
