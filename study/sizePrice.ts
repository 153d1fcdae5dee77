/** What can be put in, and what that gives up. A check puts in nothing, a call what is faced. */
export type PricedSize = { size: number; loss: number };

/**
 * What a size gives up that the solver lacks: it lies between two of its plays, and is priced by its way from one to the other. The
 * smallest bet is next to a check or a call, and the largest next to the all-in. So a chip more or less never changes much. Null
 * beyond all plays.
 */
export function lossOfSize(plays: readonly PricedSize[], size: number): number | null {
  const sorted = plays.toSorted((a, b) => a.size - b.size);
  const [below, above] = [sorted.findLast(play => play.size <= size), sorted.find(play => play.size >= size)];
  if (!below || !above) return null;
  const share = above.size === below.size ? 0 : (size - below.size) / (above.size - below.size);
  return below.loss + share * (above.loss - below.loss);
}
