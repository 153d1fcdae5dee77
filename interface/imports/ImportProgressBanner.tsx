import { Check, LoaderCircle } from 'lucide-react';
import { AnimatePresence, motion, useReducedMotion } from 'motion/react';
import { useEffect, useState } from 'react';
import { classes } from '../look/classes';
import { appear } from '../look/motion';
import { ProgressBar } from '../pieces/ProgressBar';
import { followImports, type ImportBannerState } from './importBanner';
import { importBannerView } from './importBanner.view';

/** A strip above every screen while hands are imported and classified. */
export function ImportProgressBanner() {
  const [state, setState] = useState<ImportBannerState>({ kind: 'idle' });
  useEffect(() => followImports(setState), []);
  const view = importBannerView(state);
  const isStill = useReducedMotion();

  return (
    <div role="status" className="shrink-0">
      <AnimatePresence initial={false}>
        {view && (
          <motion.div
            data-import-strip // the toasts make room for it
            initial={{ height: 0 }}
            animate={{ height: 36 }}
            exit={{ height: 0 }}
            transition={isStill ? { duration: 0 } : appear.transition}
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
                  <ProgressBar label="Progress" pct={view.pct} className="w-40 shrink-0" />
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
