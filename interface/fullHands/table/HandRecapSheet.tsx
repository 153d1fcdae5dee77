import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { drawer } from '../../look';

type HandRecapSheetProps = { children: ReactNode; footer: ReactNode };

/** What stands beside the table in a wide window, over it in a narrow one. The coach keeps his corner in its last row. */
export const HandRecapSheet = ({ children, footer }: HandRecapSheetProps) => (
  <motion.div
    initial={{ opacity: 0 }}
    animate={{ opacity: 1 }}
    className="absolute inset-0 z-10 flex flex-col justify-end bg-black/50"
  >
    <motion.section
      role="dialog"
      aria-label="Hand recap"
      initial={{ y: '100%' }}
      animate={{ y: 0 }}
      transition={drawer}
      className="flex max-h-[88%] flex-col rounded-t-card border-line-strong border-t bg-raised shadow-raised"
    >
      <span className="mx-auto mt-2 h-1 w-10 shrink-0 rounded-full bg-white/15" aria-hidden />
      {children}
      <footer className="flex h-[120px] shrink-0 items-center border-line border-t pr-[144px] pl-4">{footer}</footer>
    </motion.section>
  </motion.div>
);
