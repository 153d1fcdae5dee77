import { useEffect, useRef, useState } from 'react';

/**
 * Tells the newest of several loads from the older ones, whose answers may come later. Begin each load with `begin()` and
 * use its answer only while the function that it gave says true. `drop()` makes every load so far an old one.
 */
export function createLatest() {
  let newest = 0;
  return {
    begin() {
      newest += 1;
      const own = newest;
      return () => own === newest;
    },
    drop() {
      newest += 1;
    },
  };
}

export type Loaded<Value> = { data: Value | null; loading: boolean; error: unknown };

/**
 * What one component reads for itself. What several parts show, or what changes while it is shown, comes from `createLive`.
 * `load` runs on mount and whenever it is another function, so wrap it in `useCallback` with the ids that it reads. The
 * answer of an earlier one is never shown, not even for one drawing. Null loads nothing.
 */
export function useLoaded<Value>(load: (() => Promise<Value>) | null): Loaded<Value> {
  const [answer, setAnswer] = useState<{ load: typeof load; data: Value | null; error: unknown }>();

  useEffect(() => {
    if (!load) return;
    let isWanted = true;
    const show = (data: Value | null, error: unknown) => {
      if (isWanted) setAnswer({ load, data, error });
    };
    load().then(
      data => show(data, null),
      error => {
        console.error('[useLoaded] No answer:', error); // most components just leave out what the answer was for
        show(null, error);
      },
    );
    return () => {
      isWanted = false;
    };
  }, [load]);

  if (!load || answer?.load !== load) return { data: null, loading: load !== null, error: null };
  return { data: answer.data, loading: false, error: answer.error };
}

/** Keeps what was shown until something newer has come, so that nothing blinks between them. */
export function useLastKnown<Value>(value: Value | null): Value | null {
  const known = useRef(value);
  if (value !== null) known.current = value;
  return known.current;
}
