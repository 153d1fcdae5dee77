import { AnimatePresence, motion, useIsPresent } from 'motion/react';
import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { KeyLayer, useKeyLayer } from '../kit';
import { classes } from '../look';

type ModalProps = { isOpen: boolean; onClose: () => void; className?: string; children: ReactNode };

/**
 * What lies over the whole page until it is answered: the ground of `Dialog` and `Drawer`. It keeps the focus and gives it back,
 * and a press beside its content closes it. The control marked with `data-first` takes the focus.
 */
export function Modal({ isOpen, onClose, ...rest }: ModalProps) {
  const backdrop = useRef<HTMLDivElement>(null);
  const layer = useKeyLayer(isOpen, {
    Escape: onClose,
    Tab: ({ shiftKey }) => moveFocusWithin(backdrop.current!, shiftKey ? -1 : 1),
  });
  return (
    <KeyLayer value={layer}>
      {createPortal(
        <AnimatePresence>{isOpen && <Backdrop ref={backdrop} onClose={onClose} {...rest} />}</AnimatePresence>,
        document.body,
      )}
    </KeyLayer>
  );
}

// Sooner, the press that opened the dialog might answer it too.
const FOCUS_AFTER_MS = 80;

type BackdropProps = Omit<ModalProps, 'isOpen'> & { ref: RefObject<HTMLDivElement | null> };

function Backdrop({ ref, onClose, className, children }: BackdropProps) {
  const isPresent = useIsPresent(); // false while it fades out

  useEffect(() => {
    if (!isPresent) return;
    let focusedBefore: Element | null = null;
    const timer = setTimeout(() => {
      focusedBefore = document.activeElement;
      (ref.current?.querySelector<HTMLElement>('[data-first]') ?? ref.current)?.focus();
    }, FOCUS_AFTER_MS);
    return () => {
      clearTimeout(timer);
      if (focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true });
    };
  }, [isPresent, ref]);

  return (
    <motion.div
      ref={ref}
      tabIndex={-1}
      initial={{ opacity: 0 }}
      animate={{ opacity: 1 }}
      exit={{ opacity: 0 }}
      transition={{ duration: 0.15 }}
      className={classes('fixed inset-0 z-40 flex outline-none', !isPresent && 'pointer-events-none', className)}
      onPointerDown={event => event.target === event.currentTarget && onClose()}
    >
      {children}
    </motion.div>
  );
}

function moveFocusWithin(element: HTMLElement, step: 1 | -1) {
  const controls = [...element.querySelectorAll<HTMLElement>('a[href], button, input, select, textarea, [tabindex]')];
  const reachable = controls.filter(control => control.tabIndex >= 0 && !control.matches(':disabled'));
  const focused = reachable.indexOf(document.activeElement as HTMLElement);
  const next = focused < 0 && step < 0 ? -1 : (focused + step) % reachable.length;
  reachable.at(next)?.focus();
}
