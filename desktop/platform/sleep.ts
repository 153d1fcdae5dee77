const LOOK_EVERY_MS = 10_000;
const SLEPT_MS = 30_000;

/** Hears when the computer wakes: no event tells, but its clock has jumped. Answers what ends it. */
export function onWake(listener: () => void) {
  let lastMs = Date.now();
  const timer = setInterval(() => {
    const nowMs = Date.now();
    if (nowMs - lastMs > LOOK_EVERY_MS + SLEPT_MS) listener();
    lastMs = nowMs;
  }, LOOK_EVERY_MS);
  return () => clearInterval(timer);
}
