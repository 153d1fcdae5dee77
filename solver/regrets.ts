/**
 * Regret minimisation: both players play the same street again and again. Each remembers how much better every action would
 * have been, and plays the actions he regrets. Their average play comes ever closer to one that nobody can exploit.
 */
export type Lesson = {
  /** What is left of old regrets, by their sign. Early rounds were played badly, so they are forgotten sooner. */
  keepPositive: number;
  keepNegative: number;
  /** How much this round counts in the average. */
  share: number;
};

export function lessonOf(round: number): Lesson {
  const aged = (round - 1) ** 1.5;
  return { keepPositive: aged / (aged + 1), keepNegative: 0.5, share: round ** 3 };
}

/** Whose play a pass is about: he learns, or his average play is valued, or the best answer to the other's average play. */
export type Pass = { side: 'oop' | 'ip' } & (
  | { task: 'learn'; lesson: Lesson }
  | { task: 'value' }
  | { task: 'answer' }
);
