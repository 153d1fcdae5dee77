/*
 * Draws the round "D" badge, which springs in when it mounts and later only changes its opacity.
 */
import { motion } from 'motion/react';
import { textSize } from '../textSize';

/** Marks who deals. It fades once he has folded. */
export function DealerButton({ compact = false, dimmed = false }: { compact?: boolean; dimmed?: boolean }) {
  // The pixel diameter is a minimum. The width is also at least 1.5em, so the compact disc of 22px
  // starts to grow once its text passes about 14.7px, and the letter keeps its margin.
  const [diameter, textPx] = compact ? [22, 11] : [28, 13];
  return (
    <motion.span
      role="img"
      aria-label="Dealer"
      initial={{ scale: 0.5, opacity: 0 }}
      animate={{ scale: 1, opacity: dimmed ? 0.6 : 1 }}
      transition={{
        scale: { type: 'spring', stiffness: 300, damping: 20 },
        opacity: { duration: 0.15 },
      }}
      className="grid shrink-0 place-items-center rounded-full font-extrabold text-[#1a1d21] leading-none"
      style={{
        width: `max(${diameter}px, 1.5em)`,
        aspectRatio: 1,
        fontSize: textSize(textPx),
        background: 'radial-gradient(circle at 50% 30%, #fff, #e6e6e2)',
        boxShadow: '0 2px 5px rgb(0 0 0 / 0.4), inset 0 0 0 1.5px #fff, inset 0 0 0 2.5px rgb(26 29 33 / 0.16)',
      }}
    >
      D
    </motion.span>
  );
}
