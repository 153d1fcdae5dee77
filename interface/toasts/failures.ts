import type { Toasts } from './toastList';

type Shown = Pick<Toasts, 'error'>;
const shown = new Set<Shown>();

// The player may have to read what to install.
const LASTS_MS = 8000;

/** Tells the player by a toast what kept us from something. For code that is no component's. */
export function tellFailure(message: string) {
  for (const toasts of shown) toasts.error(message, { duration: LASTS_MS });
}

/** Shows those failures among these toasts, until the function that it gives is called. */
export function showFailures(toasts: Shown) {
  shown.add(toasts);
  return () => void shown.delete(toasts);
}
