import type { ApplicationWindow } from '../platform/window';

const TICK_MS = 500;
const IDLE_AFTER_MS = 3000;

/**
 * Tells every half second whether the player is busy with our window, so that work in the background can step aside. Answers
 * what ends it.
 */
export function startInteractivityTick(window: ApplicationWindow, listeners: ((isInteractive: boolean) => void)[]) {
  const timer = setInterval(() => {
    const isInteractive = isInUse(window, Date.now());
    for (const listener of listeners) listener(isInteractive);
  }, TICK_MS);
  return () => clearInterval(timer);
}

const isInUse = (window: Pick<ApplicationWindow, 'isFocused' | 'lastInputAtMs'>, nowMs: number) =>
  window.isFocused() && nowMs - window.lastInputAtMs() < IDLE_AFTER_MS;
