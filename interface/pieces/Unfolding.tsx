import { AnimatePresence, motion } from 'motion/react';
import type { ReactNode } from 'react';
import { appear } from '../look';

/** `id` is for the button that opens it. */
type UnfoldingProps = { isOpen: boolean; id?: string; children: ReactNode };

/** What belongs to a row, and shows below it while that is open. */
export const Unfolding = ({ isOpen, id, children }: UnfoldingProps) => (
  <AnimatePresence initial={false}>
    {isOpen && (
      <motion.div
        id={id}
        initial={{ height: 0, opacity: 0 }}
        animate={{ height: 'auto', opacity: 1 }}
        exit={{ height: 0, opacity: 0 }}
        transition={{ ...appear.transition, duration: 0.16 }} // what comes may be pressed at once
        className="overflow-hidden"
      >
        {children}
      </motion.div>
    )}
  </AnimatePresence>
);
