/*
 * Listens to import events and turns them into toasts and analytics. `useImportNotifications` ties
 * `notifyOfImports` to a component's life; the subscriptions there share a single progress toast,
 * which is opened by the first progress event, updated by later ones and removed at the end. What
 * the banner shows is not told again, and failures of the watcher itself are told even while
 * notifications are not enabled.
 */
import { useEffect, useEffectEvent } from 'react';
import { DISK_FULL } from '../../bridge/failures';
import { countOf } from '../../words/forms';
import { analytics } from '../analytics';
import { useToast } from '../toasts/ToastProvider';
import type { Toasts } from '../toasts/toastList';
import { failedEntirely, importedHands, lostFiles } from './bulkResult';
import { isBannerShown } from './importBanner';
import { isBulkImportActive } from './runBulkImport';

/**
 * Tells the user of imports by toasts, on every screen: mounted once, at the root. While it is not enabled he only hears that
 * something is wrong.
 */
export function useImportNotifications(enabled = true) {
  const toasts = useToast();
  // Reads the current `enabled` whenever an event arrives, so switching it doesn't subscribe anew
  // and lose the progress toast.
  const isEnabled = useEffectEvent(() => enabled);
  useEffect(() => notifyOfImports(toasts, isEnabled), [toasts]);
}

/** Turns import events into toasts until the function that it gives is called. */
export function notifyOfImports(toasts: Toasts, isEnabled: () => boolean) {
  const { on } = window.ostelvan;
  let progressToast: number | null = null;
  const endProgress = () => {
    if (progressToast !== null) toasts.remove(progressToast);
    progressToast = null;
  };

  const subscriptions = [
    on('watcher:import-progress', ({ current, total, handsImported }) => {
      // Stands before the check of `isEnabled`, so a toast that began before the banner appeared
      // is removed in either case.
      if (isBannerShown()) return endProgress();
      if (!isEnabled()) return;
      const details = [
        total > 0 && `${current}/${countOf(total, 'file')}`,
        handsImported > 0 && countOf(handsImported, 'hand'),
      ];
      // Parts that are 0 become false and drop out; with neither left the message is just
      // 'Importing', without a dash.
      const message = ['Importing', details.filter(Boolean).join(' · ')].filter(Boolean).join(' — ');
      // A fraction, 3 of 10 files being 0.3. Without a total it is undefined rather than a
      // division by zero.
      const progress = total > 0 ? current / total : undefined;
      if (progressToast === null) progressToast = toasts.loading(message, { progress });
      else toasts.update(progressToast, { message, progress });
    }),

    on('watcher:bulk-import-complete', result => {
      endProgress(); // it may have begun while this was enabled
      if (!isEnabled()) return;
      const { successfulImports, failedImports } = result;
      const hands = importedHands(result);
      const failed = failedEntirely(result);
      // Empty when the whole import failed, so that one failure doesn't give two toasts.
      const lost = failed ? [] : lostFiles(result);
      // At most one of these three appears. 'No new hands found' needs an active bulk import, so a
      // watched file without new hands stays quiet.
      if (failed) toasts.error(failureText(failed));
      else if (hands > 0 && !isBannerShown()) {
        toasts.success(`Imported ${countOf(hands, 'hand')} from ${countOf(successfulImports, 'file')}`);
      } else if (hands === 0 && lost.length === 0 && isBulkImportActive()) toasts.info('No new hands found');
      // Apart from the chain above: an import that brought hands but lost a file gives both a
      // success and an error.
      if (lost.length > 0) {
        const files = lost.length === 1 ? lost[0]!.filename : countOf(lost.length, 'file');
        toasts.error(`Import failed: ${files} (${lost[0]!.error})`);
      }

      if (isBulkImportActive()) return;
      analytics.importSession(successfulImports, 'watcher');
      analytics.importCompleted({
        source: 'watcher',
        successful_imports: successfulImports,
        failed_imports: failedImports,
        hand_count: hands,
      });
    }),

    on('watcher:file-import-failed', ({ filename, error, alreadyImported }) => {
      if (!isEnabled() || alreadyImported) return;
      // While a progress toast is up, the failure waits for the results of
      // 'watcher:bulk-import-complete'. Analytics counts it either way.
      if (progressToast === null) toasts.error(failureText({ filename, error }));
      analytics.importFailed({ source: 'watcher', reason: error || 'file_import_failed' });
    }),

    on('watcher:error', ({ room, error }) => {
      if (room === 'all') endProgress(); // the import process itself failed
      toasts.error(`Watcher error: ${error}`);
      analytics.importFailed({ source: 'watcher', reason: error || 'watcher_error' });
    }),

    on('import:failed', ({ filename, error }) => {
      toasts.error(`Import failed: ${filename}`);
      analytics.importFailed({ source: 'manual', reason: error || 'import_failed' });
    }),
  ];

  return () => {
    for (const unsubscribe of subscriptions) unsubscribe();
    // Otherwise the toast would stay, with no subscription left to update or remove it.
    endProgress();
  };
}

/** Names the file, and the reason only when the player can do something about it. */
const failureText = ({ filename, error }: { filename: string; error?: string }) =>
  `Import failed: ${filename}${error === DISK_FULL ? ` (${error})` : ''}`;
