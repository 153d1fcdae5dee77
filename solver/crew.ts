/**
 * Who solves a street: one thread, or several that all run the same program. They share the memory and the tasks that they
 * find in it; everything else each of them works out for itself, with the same result.
 */
export type Crew = {
  memory: ArrayBufferLike;
  /** Does each of so many tasks once. Returns when all are done, whoever did them. */
  share: (count: number, run: (task: number) => void) => void;
};

export const crewOfOne = (byteLength: number): Crew => ({
  memory: new ArrayBuffer(byteLength),
  share: (count, run) => {
    for (let task = 0; task < count; task++) run(task);
  },
});
