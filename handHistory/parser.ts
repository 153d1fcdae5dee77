import type { ParsedHand } from './parsedHand';
import { findParts, handText, hasHand, sessionText, type TextPart } from './textParts';

/** Whether the text holds a hand of a room that we read. */
export const canParse = hasHand;

/** Reads every hand of a text, in the text's order. A broken hand costs only itself. */
export function parseHands(text: string): { parsedHands: ParsedHand[] } {
  const parsedHands: ParsedHand[] = [];
  for (const { part, hand } of handsOf(text)) {
    try {
      parsedHands.push(part.format.parseHand(hand));
    } catch (error) {
      console.warn(`[parseHands] Skipping hand ${nameOf(part, hand)}: ${(error as Error).message}`);
    }
  }
  return { parsedHands };
}

/** The texts of the hands, each of which can be read alone. */
export const extractHands = (text: string): string[] => Array.from(handsOf(text), ({ hand }) => hand);

function* handsOf(text: string): Generator<{ part: TextPart; hand: string }> {
  let session = '';
  for (const part of findParts(text)) {
    if (part.isSession) session = sessionText(part, text);
    else yield { part, hand: handText(part, text, session) };
  }
}

function nameOf(part: TextPart, hand: string): string {
  try {
    return part.format.readInfo(hand).handid;
  } catch {
    return `"${hand.slice(0, 80).split('\n')[0]}"`;
  }
}
