import { AnimatePresence, motion } from 'motion/react';

/** Says over the middle of a pane what is being done there. */
export const FloatingStatusMessage = ({ message, visible = true }: { message: string; visible?: boolean }) => (
  <AnimatePresence>
    {visible && message && (
      <div className="pointer-events-none absolute inset-0 z-10 grid place-items-center">
        <motion.p
          role="status"
          initial={{ opacity: 0, scale: 0.9, y: 10 }}
          animate={{ opacity: 1, scale: 1, y: 0 }}
          exit={{ opacity: 0, scale: 0.95, y: -10 }}
          transition={{ duration: 0.3, ease: 'easeOut' }}
          className="type-small flex items-center gap-3 rounded-xl border border-line-strong bg-raised px-4 py-2.5 shadow-raised"
        >
          <motion.span
            animate={{ scale: [1, 1.2, 1], opacity: [0.5, 1, 0.5] }}
            transition={{ duration: 1.5, repeat: Number.POSITIVE_INFINITY }}
            className="size-2 rounded-full bg-accent shadow-[0_0_8px_var(--color-accent)]"
          />
          {message}
        </motion.p>
      </div>
    )}
  </AnimatePresence>
);
