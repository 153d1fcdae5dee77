export type Places = ReturnType<typeof createPlaces>;

/** Gives out places in the memory that the threads share, one behind the other. Sizes and addresses are bytes. */
export function createPlaces(start = 0) {
  let end = start;
  return {
    take(bytes: number): number {
      const at = end;
      end += Math.ceil(bytes / CACHE_LINE) * CACHE_LINE;
      return at;
    },
    end: () => end,
  };
}

/** Every place begins one: threads that write into the same line would wait for each other. */
export const CACHE_LINE = 64;
