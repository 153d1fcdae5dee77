/** How long a wide flop takes, also with two cores. Turns and rivers are ready within a second or two. */
export const NEW_FLOP_TAKES = 'A new flop takes a few seconds.';
/** A solve that takes longer than this waits for other solves, or other programs need the processor. */
export const LONG_AFTER_MS = 20_000;
