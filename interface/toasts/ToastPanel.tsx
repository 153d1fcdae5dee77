/*
 * Draws one toast in the look of its type and carries it through its exit. The countdown and the
 * close button only set `isLeaving`; that starts the exit motion, and `close` is called when the
 * motion is complete, so the toast stays in its list until it is out of sight. A loading toast has
 * neither of the two and stays until it is updated or removed from outside.
 */
import { Check, Info, type LucideIcon, TriangleAlert, X } from 'lucide-react';
import { motion } from 'motion/react';
import { useEffect, useRef, useState } from 'react';
import { classes } from '../look';
import { ToastSpinner } from './ToastSpinner';
import type { Toast } from './toastList';

/**
 * `loading` is excluded because it shows a spinner on a panel of its own. The `Record` makes the
 * compiler ask for an entry when another type is added.
 */
const LOOKS: Record<Exclude<Toast['type'], 'loading'>, { icon: LucideIcon; panel: string }> = {
  success: { icon: Check, panel: 'bg-good text-on-accent' },
  error: { icon: X, panel: 'bg-bad text-white' },
  warning: { icon: TriangleAlert, panel: 'bg-caution text-on-accent' },
  info: { icon: Info, panel: 'bg-accent text-on-accent' },
};

/**
 * Also the length of the entrance, as both motions share one transition. Motion counts in seconds,
 * hence the division by 1000.
 */
const LEAVES_WITHIN_MS = 300;

/** One toast. It counts its own time and slides out before it calls `close`. */
export function ToastPanel({ toast, close }: { toast: Toast; close: () => void }) {
  const { type, message, duration, action, progress } = toast;
  // The entrance completes an animation too, so without this flag in `onAnimationComplete` a toast
  // would close as soon as it had slid in. Nothing sets it back: a toast that is updated while
  // leaving still goes.
  const [isLeaving, setIsLeaving] = useState(false);
  const isLoading = type === 'loading';

  // The null icon is what selects the spinner below. The fallback serves a type that the compiler
  // did not see.
  const { icon: Icon, panel } = isLoading
    ? { icon: null, panel: 'border border-line-strong bg-raised-2' }
    : (LOOKS[type] ?? LOOKS.success);
  return (
    <motion.div
      initial={{ opacity: 0, x: 24 }}
      animate={isLeaving ? { opacity: 0, x: '100%', scale: 0.95 } : { opacity: 1, x: 0 }}
      transition={{ duration: LEAVES_WITHIN_MS / 1000 }}
      onAnimationComplete={() => isLeaving && close()}
      className={classes('pointer-events-auto relative w-full overflow-hidden rounded-xl shadow-raised', panel)}
    >
      <div className="flex min-h-12 items-center gap-3 py-2 pr-2 pl-4 font-medium">
        {Icon ? (
          <Icon size={20} strokeWidth={1.75} className="shrink-0" aria-hidden />
        ) : (
          <ToastSpinner progress={progress} />
        )}
        <p className="type-small min-w-0 flex-1 py-1 [overflow-wrap:anywhere]">{message}</p>
        {action && (
          <button
            type="button"
            onClick={action.onClick}
            className="type-small h-8 shrink-0 rounded-lg border border-current/30 px-3 outline-current hover:bg-white/15"
          >
            {action.label}
          </button>
        )}
        {!isLoading && (
          <button
            type="button"
            aria-label="Close"
            onClick={() => setIsLeaving(true)}
            className="grid size-8 shrink-0 place-items-center rounded-lg outline-current hover:bg-white/15"
          >
            <X size={16} strokeWidth={1.75} aria-hidden />
          </button>
        )}
      </div>
      {!isLoading && duration > 0 && (
        <Countdown key={`${type} ${duration}`} durationMs={duration} onEnd={() => setIsLeaving(true)} />
      )}
    </motion.div>
  );
}

/** The bar under a toast that tells how long it stays. */
function Countdown({ durationMs, onEnd }: { durationMs: number; onEnd: () => void }) {
  // Keeps the first callback, so that a new arrow function at each render does not restart the
  // timer. The old one stays valid because it only calls a state setter.
  const end = useRef(onEnd);
  useEffect(() => {
    // This timer ends the toast, not the bar's animation, which is hidden under reduced motion.
    // The `key` given by the parent mounts a new countdown when type or duration changes; a new
    // message alone leaves the time running.
    const timer = setTimeout(() => end.current(), durationMs);
    return () => clearTimeout(timer);
  }, [durationMs]);

  return (
    <span
      className="absolute inset-x-0 bottom-0 h-0.5 origin-left bg-current opacity-40 motion-reduce:hidden"
      style={{ animation: `run-out ${durationMs}ms linear forwards` }}
    />
  );
}
