import { cleanHand } from './cleanHand';
import { ROOM_FORMATS } from './rooms';
import type { RoomFormat } from './rooms/format';

/** A hand, or what the hands behind it need to be read alone, such as the general part of a session. */
export type TextPart = { format: RoomFormat; isSession: boolean; start: number; end: number };

/**
 * Finds where each hand of a text begins, whatever rooms it holds, without reading the hands. Each part ends where the
 * next one begins, the last one with the text. What stands before the first part belongs to no hand.
 */
export function findParts(text: string): TextPart[] {
  const parts: TextPart[] = [];
  for (const match of text.matchAll(ANY_START)) {
    const last = parts.at(-1);
    if (last) last.end = match.index;
    const start = STARTS[match.findIndex((group, index) => index > 0 && group !== undefined) - 1]!;
    parts.push({ format: start.format, isSession: start.isSession, start: match.index, end: text.length });
  }
  return parts;
}

/** Whether any hand begins in the text. */
export const hasHand = (text: string) => HAND_START.test(text);

/** What each hand of a session needs of it. */
export const sessionText = (part: TextPart, text: string): string =>
  part.format.session?.read?.(text.slice(part.start)) ?? text.slice(part.start, part.end);

/** The text of a hand as it is stored and read: its own lines only. */
export function handText(part: TextPart, text: string, session: string): string {
  const hand = cleanHand(text.slice(part.start, part.end));
  return part.format.session ? part.format.session.join(session, hand) : hand;
}

const STARTS = ROOM_FORMATS.flatMap(format => [
  { format, isSession: false, pattern: format.handStart },
  ...(format.session ? [{ format, isSession: true, pattern: format.session.start }] : []),
]);
const HAND_START = new RegExp(ROOM_FORMATS.map(({ handStart }) => handStart.source).join('|'));
const ANY_START = new RegExp(STARTS.map(({ pattern }) => `(${pattern.source})`).join('|'), 'g');
