/*
 * Shows the state of an import as a strip that slides open and shut. The component subscribes to
 * the import state and keeps the latest one, and importBannerView turns it into text and a
 * percentage. While work goes on there is a spinner with a bar, and at the end a check mark.
 */
import { Check, LoaderCircle } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useEffect, useState } from 'react';
import { classes } from '../look/classes';
import { appear } from '../look/motion';
import { followImports, type ImportBannerState } from './importBanner';
import { importBannerView } from './importBanner.view';

/** A strip above every screen while hands are imported and classified. */
export function ImportProgressBanner() {
  const [state, setState] = useState<ImportBannerState>({ kind: 'idle' });
  // What followImports returns is handed to React as the cleanup of this effect. The empty list
  // keeps it to one subscription for as long as the banner is mounted.
  useEffect(() => followImports(setState), []);
  const view = importBannerView(state);

  // The outer element stays even without a strip, since screen readers announce changes reliably
  // only in a status region that already exists. The animated height of 36 matches the h-9 of the
  // row inside.
  return (
    <div role="status" className="shrink-0">
      <AnimatePresence initial={false}>
        {view && (
          <motion.div
            initial={{ height: 0 }}
            animate={{ height: 36 }}
            exit={{ height: 0 }}
            transition={appear.transition}
            className={classes('overflow-hidden', view.isDone ? 'bg-good/12' : 'bg-accent/12')}
          >
            <div className="type-small flex h-9 items-center justify-center gap-3 px-4">
              {view.isDone ? (
                <Check size={16} strokeWidth={1.75} className="shrink-0 text-good" aria-hidden />
              ) : (
                <LoaderCircle size={16} strokeWidth={1.75} className="shrink-0 animate-spin text-accent" aria-hidden />
              )}
              <span className="truncate">{view.text}</span>
              {!view.isDone && (
                <>
                  <span className="h-1 w-40 shrink-0 overflow-hidden rounded-full bg-line-strong" aria-hidden>
                    <span
                      className="block h-full rounded-full bg-accent transition-[width] duration-300"
                      style={{ width: `${view.percent}%` }}
                    />
                  </span>
                  <span className="hidden shrink-0 text-text-2 md:inline">You can keep using the app meanwhile</span>
                </>
              )}
            </div>
          </motion.div>
        )}
      </AnimatePresence>
    </div>
  );
}
