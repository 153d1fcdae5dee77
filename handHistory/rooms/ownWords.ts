import type { ParsedHand } from '../parsedHand';

/**
 * Some rooms tell the usual story in words of their own. Their lines are put into the usual words, each in its old place,
 * and read like any other room's. This gives the hand the lines back that the room wrote.
 */
export function withOwnWords(hand: ParsedHand, rawText: string): ParsedHand {
  const lines = rawText.split('\n');
  const { seats, posts, preflop, flop, turn, river, showdown } = hand;
  for (const { metadata } of [seats, posts, preflop, flop, turn, river, showdown].flat()) {
    metadata.raw = lines[metadata.lineno] ?? '';
  }
  return { ...hand, rawText };
}
