import { FloatingFocusManager, FloatingPortal, useFloating } from '@floating-ui/react';
import { AnimatePresence, motion, useIsPresent } from 'motion/react';
import { type ReactNode, useEffect } from 'react';
import { KeyLayer, useKeyLayer } from '../keys';
import { classes } from '../look/classes';

type ModalProps = { isOpen: boolean; onClose: () => void; className?: string; children: ReactNode };

/**
 * What lies over the whole page until it is answered: the ground of `Dialog` and `Drawer`. It keeps the focus and gives it back,
 * and a press beside its content closes it. The control marked with `data-first` takes the focus.
 */
export function Modal({ isOpen, onClose, ...rest }: ModalProps) {
  const layer = useKeyLayer(isOpen, { Escape: onClose });
  return (
    <KeyLayer value={layer}>
      <AnimatePresence>{isOpen && <Backdrop onClose={onClose} {...rest} />}</AnimatePresence>
    </KeyLayer>
  );
}

// Sooner, the press that opened the dialog might answer it too.
const FOCUS_AFTER_MS = 80;

function Backdrop({ onClose, className, children }: Omit<ModalProps, 'isOpen'>) {
  const isPresent = useIsPresent(); // false while it fades out
  const { refs, context, elements } = useFloating({ open: isPresent });
  const { floating } = elements;

  useEffect(() => {
    const timer = setTimeout(() => floating?.querySelector<HTMLElement>('[data-first]')?.focus(), FOCUS_AFTER_MS);
    return () => clearTimeout(timer);
  }, [floating]);

  return (
    <FloatingPortal>
      <FloatingFocusManager context={context} disabled={!isPresent} initialFocus={refs.floating}>
        <motion.div
          ref={refs.setFloating}
          tabIndex={-1}
          initial={{ opacity: 0 }}
          animate={{ opacity: 1 }}
          exit={{ opacity: 0 }}
          transition={{ duration: 0.15 }}
          className={classes(
            'fixed inset-0 z-40 flex bg-black/60 outline-none backdrop-blur-sm',
            !isPresent && 'pointer-events-none',
            className,
          )}
          onPointerDown={event => event.target === event.currentTarget && onClose()}
        >
          {children}
        </motion.div>
      </FloatingFocusManager>
    </FloatingPortal>
  );
}
