import { AnimatePresence, motion } from 'motion/react';

/** What the coach does before his first words are there. */
export const CoachThinkingLine = ({ message }: { message: string }) => (
  <p role="status" className="flex h-6 items-center gap-2.5 overflow-hidden text-text-2">
    <span className="h-4 w-0.5 animate-loading rounded-full bg-accent" />
    <AnimatePresence mode="wait" initial={false}>
      <motion.span
        key={message}
        initial={{ opacity: 0, y: 8 }}
        animate={{ opacity: 1, y: 0 }}
        exit={{ opacity: 0, y: -8 }}
        transition={{ duration: 0.35 }}
        className="type-small"
      >
        {message}
      </motion.span>
    </AnimatePresence>
  </p>
);
