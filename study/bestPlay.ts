/** A play as the solver sees it with one hand. */
type SolvedPlay = {
  /** From 0 to 1. */
  frequency: number;
  evBb: number;
  /** What it gives up against the solver's choice. 0 where the solve can't tell them apart, missing where it can't judge. */
  lossBb?: number;
};

/** What the solver plays less often is no advice, whatever it seems to win: nobody has learned to answer it. */
const ADVISED_FROM = 0.05;

/**
 * The play that a good player would name, which is what the solver does most; those that are as good; and the best of the others.
 */
export function bestPlayOf<Play extends SolvedPlay>(plays: readonly Play[]) {
  const [best, ...others] = plays.toSorted((a, b) => b.frequency - a.frequency);
  const worse = others.flatMap(play => (play.lossBb ? { ...play, lossBb: play.lossBb } : []));
  return {
    best: best as Play | undefined,
    equals: others.filter(({ lossBb, frequency }) => lossBb === 0 && frequency >= ADVISED_FROM),
    next: worse.sort((a, b) => a.lossBb - b.lossBb)[0],
  };
}

/** The same of an answer to the player's question. Older ones don't say what a play gives up, so what earns the most is best. */
export function answeredPlayOf<Play extends SolvedPlay>(plays: readonly Play[]): ReturnType<typeof bestPlayOf<Play>> {
  if (plays.some(({ lossBb }) => lossBb !== undefined)) return bestPlayOf(plays);
  const [best, next] = plays.toSorted((a, b) => b.evBb - a.evBb);
  return { best, equals: [], next: next && { ...next, lossBb: best!.evBb - next.evBb } };
}
