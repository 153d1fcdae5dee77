import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { useKeys } from '../kit/keys';
import { standsAtRight } from '../kit/rightPanel';
import { classes } from '../look/classes';
import { drawer } from '../look/motion';
import { Modal } from '../pieces/Modal';
import { TipArea } from '../pieces/TipArea';
import { MaterialColors } from '../poolReads/material';

type ReadDrawerProps = {
  isOpen: boolean;
  onClose: () => void;
  /** To the line below in the list, or above. */
  onStep: (step: 1 | -1) => void;
  header: ReactNode;
  /** Of the panel's width. */
  className: string;
  children: ReactNode;
};

/** One line of a list in full, over the right side of the screen. Arrows lead to the next. */
export const ReadDrawer = ({ isOpen, onClose, onStep, header, className, children }: ReadDrawerProps) => (
  <Modal isOpen={isOpen} onClose={onClose} className="justify-end bg-black/60 backdrop-blur-[2px]">
    <MaterialColors>
      <motion.div
        ref={standsAtRight}
        role="dialog"
        aria-modal
        aria-label="The line in full"
        initial={{ x: '100%' }}
        animate={{ x: 0 }}
        exit={{ x: '100%' }}
        transition={drawer}
        className={classes('h-full overflow-y-auto border-line-strong border-l bg-ground shadow-raised', className)}
      >
        <ArrowKeys onStep={onStep} />
        <TipArea>
          <header className="sticky top-0 z-10 flex items-center justify-between gap-4 border-line border-b bg-ground px-7 py-3 max-md:px-4">
            <div className="flex flex-wrap items-center gap-x-6 gap-y-1">{header}</div>
            <button
              type="button"
              aria-label="Close"
              onClick={onClose}
              className="h-8 shrink-0 rounded-lg px-2 font-mono text-[12px] text-text-2 transition hover:bg-white/6 hover:text-text"
            >
              CLOSE ✕
            </button>
          </header>
          <div className="px-7 py-6 max-md:px-4">{children}</div>
        </TipArea>
      </motion.div>
    </MaterialColors>
  </Modal>
);

/** Inside the drawer, so that they are heard only while nothing lies over it. */
function ArrowKeys({ onStep }: Pick<ReadDrawerProps, 'onStep'>) {
  useKeys({ ArrowDown: () => onStep(1), ArrowUp: () => onStep(-1) });
  return null;
}
