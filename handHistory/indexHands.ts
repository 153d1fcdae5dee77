import { decodeText, detectEncoding, type TextEncoding } from './decodeText';
import { timestampOf } from './handHeader';
import type { ParsedInfo } from './parsedHand';
import { findParts, handText, sessionText, type TextPart } from './textParts';

/** Where a hand lies in its file, and what must be known of it before it is read. */
export type IndexedHand = {
  /** The places of its first byte and of the first one behind it. */
  start: number;
  end: number;
  encoding: TextEncoding;
  /** What the file says once for several hands, such as the general part of a session. Usually nothing. */
  session: string;
  /** Null when the hand's first lines are damaged: `parseHands` will say why it can't be read. */
  key: HandKey | null;
};
export type HandKey = Pick<ParsedInfo, 'handid' | 'gameno' | 'room' | 'gametype'> & { timestamp: number | null };

/** The text of an indexed hand, as `parseHands` takes it. `bytes` are those from its start to its end. */
export const indexedHandText = ({ session, encoding }: IndexedHand, bytes: Uint8Array): string =>
  session + decodeText(bytes, encoding);

/**
 * Finds the hands of a file that is given block by block, however large it is: only the hand that is still open is kept.
 * Each block gives the hands that end in it, `end` gives the last one.
 */
export function startHandIndex() {
  let encoding: TextEncoding = 'utf-8';
  let decoder: TextDecoder | null = null;
  // One character for each byte, or for each two of UTF-16: a place in this text is a place in the file.
  let open = '';
  let openStart = 0;
  let session = '';

  const placeOf = (index: number) => (openStart + index) * (encoding === 'utf-8' ? 1 : 2);

  const take = (parts: TextPart[]): IndexedHand[] => {
    const hands: IndexedHand[] = [];
    for (const part of parts) {
      if (part.isSession) {
        const text = sessionText(part, open);
        session = encoding === 'utf-8' ? decodeText(Uint8Array.from(text, byteOf)) : text;
        continue;
      }
      hands.push({
        start: placeOf(part.start),
        end: placeOf(part.end),
        encoding,
        session: part.format.session ? session : '',
        key: readKey(part, handText(part, open, session)),
      });
    }
    return hands;
  };

  return {
    add(block: Uint8Array): IndexedHand[] {
      if (!decoder) {
        encoding = detectEncoding(block);
        decoder = encoding === 'utf-8' ? SINGLE_BYTES : new TextDecoder(encoding, { ignoreBOM: true });
      }
      // Only UTF-16 has characters that the end of a block can cut in two.
      open += decoder.decode(block, { stream: encoding !== 'utf-8' });
      const parts = findParts(open);
      // Few rooms write files whose hands can only be read when all of it is known. These are never large.
      if (parts.some(({ isSession, format }) => isSession && format.session?.read)) return [];

      const last = parts.at(-1);
      const isLastOpen = last !== undefined && open.length - last.start < LONGEST_HAND;
      const hands = take(isLastOpen ? parts.slice(0, -1) : parts);
      const kept = isLastOpen ? last.start : Math.max(0, open.length - LONGEST_START);
      openStart += kept;
      open = open.slice(kept);
      return hands;
    },
    end: (): IndexedHand[] => take(findParts(open)),
  };
}

// A start may be cut in two by the end of a block. No hand is nearly as long as the limit: such a text goes on with
// something else, which must not pile up in memory.
const LONGEST_START = 300;
const LONGEST_HAND = 1_000_000;

const SINGLE_BYTES = new TextDecoder('windows-1252');
const CHARACTERS = SINGLE_BYTES.decode(Uint8Array.from({ length: 256 }, (_, byte) => byte));
const byteOf = (character: string) => CHARACTERS.indexOf(character);

function readKey({ format }: TextPart, text: string): HandKey | null {
  try {
    const info = format.readInfo(text);
    const { handid, gameno, room, gametype } = info;
    // A piece of a text keeps the whole of it in memory, here a block for each hand. Written anew, it stands alone.
    return JSON.parse(JSON.stringify({ handid, gameno, room, gametype, timestamp: timestampOf(info) }));
  } catch {
    return null;
  }
}
