import { useCallback, useSyncExternalStore } from 'react';

/** Whether the window is as `query` says, now and after every change: `useMediaQuery('(min-width: 1100px)')`. */
export function useMediaQuery(query: string): boolean {
  const subscribe = useCallback(
    (changed: () => void) => {
      const list = matchMedia(query);
      list.addEventListener('change', changed);
      return () => list.removeEventListener('change', changed);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => matchMedia(query).matches);
}

/** Whether little more than the list has room. Then what stands above it folds. The variant `low:` says the same in a style. */
export const useIsLow = () => useMediaQuery('(max-height: 868px)');
