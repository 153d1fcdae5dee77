/*
 * Listens while the component is mounted and shows a toast for `skipped` events of this very
 * session or sitting. A missing count becomes NaN, which is not above zero, so nothing is shown.
 */
import { useEffect } from 'react';
import { skippedHandsText } from '../../studyRuns';
import { useToast } from '../../toasts';
import type { SessionContainer } from '../openSession';

const LASTS_MS = 8000;

/** Tells the player of hands that the service could not read. */
export function useSkippedHandsNote({ kind, id }: SessionContainer) {
  const toast = useToast();
  useEffect(
    () =>
      window.ostelvan.on('analysis:studyEvent', event => {
        if (event.type !== 'skipped' || event.containerKind !== kind || event.localSessionId !== id) return;
        const count = Number(event.data.count);
        if (count > 0) toast.info(skippedHandsText(count), { duration: LASTS_MS });
      }),
    [kind, id, toast],
  );
}
