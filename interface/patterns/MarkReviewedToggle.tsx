/*
 * Draws a button that tells and switches whether a hand was reviewed. The state belongs to the
 * caller: a click only calls onToggle, and the check and text change once reviewed does. While
 * busy it can't be pressed.
 */
import { Check } from 'lucide-react';
import { motion } from 'motion/react';
import { Button } from '../pieces/Button';

type MarkReviewedToggleProps = { reviewed: boolean; onToggle: () => void; busy?: boolean; label?: string };

/** Says whether the player has looked at a hand. */
export const MarkReviewedToggle = ({
  reviewed,
  onToggle,
  busy = false,
  label = 'Mark reviewed',
}: MarkReviewedToggleProps) => (
  <Button aria-pressed={reviewed} disabled={busy} onClick={onToggle}>
    <motion.span
      initial={false}
      animate={{ scale: reviewed ? 1 : 0.85, opacity: reviewed ? 1 : 0.45 }}
      transition={{ duration: 0.2 }}
      aria-hidden
    >
      <Check size={16} strokeWidth={1.75} className={reviewed ? 'text-good' : undefined} />
    </motion.span>
    {reviewed ? 'Reviewed' : label}
  </Button>
);
