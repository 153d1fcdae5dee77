import { useEffect, useState } from 'react';

/** The time, brought up to date as long as something is going on. */
export function useTickingNow({ isTicking = true, everyMs = 1000 } = {}): number {
  const [nowMs, setNowMs] = useState(Date.now);
  useEffect(() => {
    if (!isTicking) return;
    const tick = () => setNowMs(Date.now());
    tick(); // it may have stood still for long
    const timer = setInterval(tick, everyMs);
    return () => clearInterval(timer);
  }, [isTicking, everyMs]);
  return nowMs;
}
