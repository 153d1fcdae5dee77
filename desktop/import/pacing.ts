import { setImmediate, setTimeout as wait } from 'node:timers/promises';

// The import process works in steps and answers its messages between them. While the player is busy with our window, steps
// are short and pauses long.
export const stepBudgetMs = (isInteractive: boolean) => (isInteractive ? 50 : 200);
export const pause = (isInteractive: boolean) => wait(isInteractive ? 30 : 2);

/** A write of the main process waits for our whole transaction, and the window with it. */
export const handsPerTransaction = (isInteractive: boolean) => (isInteractive ? 40 : 1000);
/** Who waits for his turn to write only looks for it now and then. Without a pause he would seldom find it. */
export const pauseBetweenTransactions = (isInteractive: boolean) => (isInteractive ? wait(3) : setImmediate());

const FEWEST_HANDS = 10;
const MOST_HANDS = 1000;

/** Goes half the way to the number of hands that would have met the budget. */
export function nextStepSize(size: number, last: { hands: number; elapsedMs: number; budgetMs: number }): number {
  const fitting = (last.hands * last.budgetMs) / Math.max(last.elapsedMs, 1);
  return Math.round(Math.min(MOST_HANDS, Math.max(FEWEST_HANDS, (size + fitting) / 2)));
}
