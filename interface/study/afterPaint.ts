import { useEffect, useState } from 'react';

/** What takes a while, worked out once the screen is painted. Null until then. Wrap `work` in `useCallback`. */
export function useAfterPaint<Value>(work: (() => Value) | null): Value | null {
  const [done, setDone] = useState<{ work: typeof work; value: Value }>();
  useEffect(() => (work ? afterPaint(() => setDone({ work, value: work() })) : undefined), [work]);
  return work && done?.work === work ? done.value : null;
}

/** Gives what stops it. */
export function afterPaint(act: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const frame = requestAnimationFrame(() => {
    timer = setTimeout(act);
  });
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}
