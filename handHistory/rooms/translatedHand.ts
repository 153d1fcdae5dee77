import type { ParsedHand, ParsedInfo } from '../parsedHand';
import { parsePlainHand } from './plainHand';

/**
 * Reads a hand of a room that tells the usual story in words of its own. `translate` gives a line in the words that
 * `parsePlainHand` knows, or an empty one when it says nothing about the play. The hand keeps the room's own lines.
 */
export function parseTranslatedHand(text: string, info: ParsedInfo, translate: (line: string) => string): ParsedHand {
  const lines = text.split('\n');
  const hand = parsePlainHand(lines.map(translate).join('\n'), info);
  hand.rawText = text;
  const { seats, posts, preflop, flop, turn, river, showdown } = hand;
  for (const { metadata } of [seats, posts, preflop, flop, turn, river, showdown].flat()) {
    metadata.raw = lines[metadata.lineno] ?? '';
  }
  return hand;
}
