import { motion } from 'motion/react';
import { type ReactNode, useRef } from 'react';
import { useKeys } from '../kit/keys';
import { standsAtRight } from '../kit/rightPanel';
import { classes } from '../look/classes';
import { fromRight } from '../look/motion';
import { Modal } from '../pieces/Modal';
import { TipArea } from '../pieces/TipArea';
import { MaterialColors } from '../poolReads/material';

type ReadDrawerProps = {
  isOpen: boolean;
  onClose: () => void;
  /** To the line below in the list, or above. */
  onStep: (step: 1 | -1) => void;
  header: ReactNode;
  /** Gives the panel its width. */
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
        {...fromRight}
        className={classes('h-full border-line-strong border-l bg-ground shadow-raised', className)}
      >
        <Steps onStep={onStep}>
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
        </Steps>
      </motion.div>
    </MaterialColors>
  </Modal>
);

/** Inside the drawer, so that arrows are heard only while nothing lies over it. The next line begins at its top. */
function Steps({ onStep, children }: Pick<ReadDrawerProps, 'onStep' | 'children'>) {
  const scroller = useRef<HTMLDivElement>(null);
  const step = (by: 1 | -1) => {
    scroller.current!.scrollTop = 0;
    onStep(by);
  };
  useKeys({ ArrowDown: () => step(1), ArrowUp: () => step(-1) });
  return (
    <div ref={scroller} className="h-full overflow-y-auto">
      <TipArea>{children}</TipArea>
    </div>
  );
}
