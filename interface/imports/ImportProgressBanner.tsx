/*
 * Draws the import banner as one pill: an icon, a text and, while work goes on, a bar with a hint.
 * The state comes from the store through `useImportBanner`, `importBannerView` turns it into words
 * and a percentage, and the markup here only lays these out. While mounted it also counts itself
 * as shown, which makes the toasts leave out what the pill already tells.
 */
import { Check, LoaderCircle } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useEffect } from 'react';
import { classes } from '../look/classes';
import { ProgressBar } from '../pieces/ProgressBar';
import { showBanner, useImportBanner } from './importBanner';
import { importBannerView } from './importBanner.view';

const HINT = 'You can keep using the app meanwhile';

/** Tells how far imports and the classification of their hands are. Its place in the title bar is always free for it. */
export function ImportProgressBanner() {
  const view = importBannerView(useImportBanner());
  // `showBanner` adds one to the count and returns the function that takes it off again, which
  // React runs on unmount. The empty list keeps renders from counting twice.
  useEffect(showBanner, []);
  // The key changes only with `isDone`: going from importing to analyzing updates the same pill,
  // while the finished one waits until the old has faded out.
  return (
    <div role="status" className="@container min-w-0 flex-1">
      <AnimatePresence initial={false} mode="wait">
        {view && (
          <motion.div
            key={String(view.isDone)}
            initial={{ opacity: 0 }}
            animate={{ opacity: 1 }}
            exit={{ opacity: 0 }}
            transition={{ duration: 0.15 }}
            title={view.isDone ? view.text : `${view.text}\n${HINT}`}
            className={classes(
              'type-small flex h-7 w-fit max-w-full items-center gap-2 rounded-lg px-2.5',
              view.isDone ? 'bg-good/12' : 'bg-accent/12',
            )}
          >
            {view.isDone ? (
              <Check size={16} strokeWidth={1.75} className="shrink-0 text-good" aria-hidden />
            ) : (
              <LoaderCircle size={16} strokeWidth={1.75} className="shrink-0 animate-spin text-accent" aria-hidden />
            )}
            <span className="truncate">{view.text}</span>
            {!view.isDone && (
              <>
                <ProgressBar label="Progress" pct={view.pct} className="w-40 shrink-0 @max-[500px]:w-10" />
                <span className="hidden shrink-0 text-text-2 @min-[760px]:inline">{HINT}</span>
              </>
            )}
          </motion.div>
        )}
      </AnimatePresence>
    </div>
  );
}
