import { useSyncExternalStore } from 'react';
import { preview } from './archiveVisit';

const wide = matchMedia('(min-width: 1100px)');

/** Whether the summary of a session has room beside the list. */
export const useIsWide = () => useSyncExternalStore(followWidth, () => wide.matches);

function followWidth(tell: () => void) {
  const onChange = () => {
    // What lay beside the list must not suddenly cover it.
    if (!wide.matches) preview(undefined);
    tell();
  };
  wide.addEventListener('change', onChange);
  return () => wide.removeEventListener('change', onChange);
}
