import type { ParsedHand } from '../parsedHand';

/**
 * Some rooms tell the usual story in words of their own. Their lines are put into the usual words, each in its old place,
 * and read like any other room's. This gives the hand the lines back that the room wrote. `linenos` says where they stand
 * when a line became several.
 */
export function withOwnWords(hand: ParsedHand, rawText: string, linenos?: number[]): ParsedHand {
  const lines = rawText.split('\n');
  const { seats, posts, preflop, flop, turn, river, showdown } = hand;
  // Two entries may have the same source.
  const sources = new Set([seats, posts, preflop, flop, turn, river, showdown].flat().map(({ metadata }) => metadata));
  for (const source of sources) {
    source.lineno = linenos?.[source.lineno] ?? source.lineno;
    source.raw = lines[source.lineno] ?? '';
  }
  return { ...hand, rawText };
}
