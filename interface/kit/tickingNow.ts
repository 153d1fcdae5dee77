import { useEffect, useReducer } from 'react';

/** The time, each time the component is drawn. As long as something is going on, it is drawn anew by itself. */
export function useTickingNow({ isTicking = true, everyMs = 1000 } = {}): number {
  const [, tick] = useReducer((ticks: number) => ticks + 1, 0);
  useEffect(() => {
    if (!isTicking) return;
    const timer = setInterval(tick, everyMs);
    return () => clearInterval(timer);
  }, [isTicking, everyMs]);
  return Date.now();
}
