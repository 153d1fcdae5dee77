import { useSyncExternalStore } from 'react';

const wide = () => matchMedia('(min-width: 1100px)');

/** Whether the summary of a session has room beside the list. */
export const useIsWide = () =>
  useSyncExternalStore(
    changed => {
      const query = wide();
      query.addEventListener('change', changed);
      return () => query.removeEventListener('change', changed);
    },
    () => wide().matches,
  );
