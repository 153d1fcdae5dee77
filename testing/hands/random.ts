/** A seeded source of chance: the same seed gives the same numbers on every machine. */
export type Random = {
  /** At least 0, less than 1. */
  next: () => number;
  /** A whole number from 0 to `count` - 1. */
  below: (count: number) => number;
  /** A whole number from `lowest` to `highest`, both included. */
  between: (lowest: number, highest: number) => number;
  chance: (probability: number) => boolean;
  pick: <T>(list: readonly T[]) => T;
};

export function createRandom(seed: number): Random {
  let state = seed | 0;
  // One step of mulberry32: small, fast and even enough for cards.
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (count: number) => Math.floor(next() * count);
  return {
    next,
    below,
    between: (lowest, highest) => lowest + below(highest - lowest + 1),
    chance: probability => next() < probability,
    pick: list => list[below(list.length)]!,
  };
}
