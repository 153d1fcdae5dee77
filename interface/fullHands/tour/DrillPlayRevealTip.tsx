/*
 * Shows a small card at the right edge that goes away by itself after a while, or sooner when the
 * player presses one of its two buttons. All three ways call the same `onDismiss`, so a tip that
 * ran out is treated like one that was closed by hand.
 */
import { ArrowUpRight, MessageSquareText, X } from 'lucide-react';
import { motion } from 'motion/react';
import { useEffect } from 'react';
import { CoachMascot } from '../../coach/CoachMascot';
import { Button, IconButton } from '../../pieces';

/**
 * Counted from the moment the tip is mounted.
 */
const SHOWN_MS = 15_000;

/** After the first hand: there was more to press than the player may have seen. In a narrow window it leaves him cards and buttons. */
export function DrillPlayRevealTip({ onDismiss }: { onDismiss: () => void }) {
  // The timer starts anew whenever `onDismiss` is another function. A parent should pass a stable
  // one, since a function made in each render would put the end off each time.
  useEffect(() => {
    const timer = setTimeout(onDismiss, SHOWN_MS);
    // Without this, a tip closed after 4 seconds would call `onDismiss` once more at 15.
    return () => clearTimeout(timer);
  }, [onDismiss]);
  // Below the `lg` width the card moves from the bottom to the top and drops its sample row, which
  // makes it shorter.
  return (
    <motion.aside
      aria-label="One more thing"
      initial={{ opacity: 0, x: 16, y: 8 }}
      animate={{ opacity: 1, x: 0, y: 0 }}
      exit={{ opacity: 0, x: 16 }}
      transition={{ duration: 0.32, ease: [0.25, 0.1, 0.25, 1] }}
      className="type-small fixed right-6 z-20 w-80 max-lg:top-24 lg:bottom-32 rounded-card border border-line-strong bg-raised p-4 text-text-2 shadow-raised"
    >
      <header className="flex items-center justify-between">
        <h2 className="font-semibold text-[15px] text-text">One more thing</h2>
        <IconButton icon={X} label="Dismiss" onClick={onDismiss} />
      </header>
      <p
        className="mt-1 flex items-center gap-2 max-lg:hidden rounded-lg border border-line bg-card px-3 py-2 text-text"
        aria-hidden
      >
        <span className="font-medium text-[12px]">LJ</span>
        <ArrowUpRight size={16} strokeWidth={1.75} className="text-accent" />
        Bet 5bb
        <MessageSquareText size={16} strokeWidth={1.75} className="ml-auto text-text-2" />
      </p>
      <p className="mt-2">Rows with a message icon expand. Tap any to read Tovo's take.</p>
      <p className="mt-3 flex items-center gap-3">
        <span className="relative shrink-0" aria-hidden>
          <CoachMascot variant="compact" tone="dark" size={36} animate={false} />
          <span className="absolute top-0 right-0 size-2 rounded-full bg-accent" />
        </span>
        Missed a whisper? Click Tovo to bring it back.
      </p>
      <Button onClick={onDismiss} className="mt-3 w-full">
        Got it
      </Button>
    </motion.aside>
  );
}
