/*
 * Draws a small analysis card for the guide, with bars in place of text, in which one accent block
 * pulses faintly between 0.9 and full opacity without end. It takes no props and reads no data.
 */
import { ScanSearch } from 'lucide-react';
import { motion } from 'motion/react';

/**
 * Shared by the bars, which add their own width and colour. Without block, the two spans inside
 * the pulsing box would be inline and ignore both height and width.
 */
const line = 'block h-2 rounded-full';

/** The insight of this decision stands out among the others. */
export const InsightsPicture = () => (
  <div className="flex w-72 flex-col items-center gap-4">
    <div className="w-full space-y-3 rounded-card border border-line-strong bg-card p-4">
      <div className="flex items-center gap-3">
        <ScanSearch size={16} strokeWidth={1.75} className="text-accent" />
        <span className={`${line} w-24 bg-white/20`} />
      </div>
      <motion.div
        animate={{ opacity: [0.9, 1, 0.9] }}
        transition={{ duration: 2, repeat: Number.POSITIVE_INFINITY }}
        className="space-y-2.5 rounded-control bg-accent p-3.5"
      >
        <span className={`${line} w-full bg-on-accent/60`} />
        <span className={`${line} w-2/3 bg-on-accent/40`} />
      </motion.div>
      <span className={`${line} w-5/6 bg-white/8`} />
      <span className={`${line} w-3/5 bg-white/8`} />
    </div>
    <p className="type-small text-text-2">Updates each decision</p>
  </div>
);
