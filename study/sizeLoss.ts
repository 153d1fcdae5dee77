/** What can be put in, and what that gives up. A check puts in nothing, a call what is faced. */
export type SizeLoss = { size: number; loss: number };

/** The pot is bet in place of three quarters of it. */
const MOST_BEYOND = 1.4;

/**
 * What a size gives up that the solver lacks: it lies between two of its plays, and is priced by its way from one to the other. The
 * smallest bet is next to a check or a call. So a chip more or less never changes much. A little beyond the largest one it costs what
 * that does, and further on nobody knows.
 */
export function lossOfSize(plays: readonly SizeLoss[], size: number): number | null {
  const sorted = plays.toSorted((a, b) => a.size - b.size);
  const [below, above] = [sorted.findLast(play => play.size <= size), sorted.find(play => play.size >= size)];
  if (!below) return null;
  if (!above) return size <= MOST_BEYOND * below.size ? below.loss : null;
  const share = above.size === below.size ? 0 : (size - below.size) / (above.size - below.size);
  return below.loss + share * (above.loss - below.loss);
}
