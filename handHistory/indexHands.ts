import { decodeText, detectEncoding, type TextEncoding } from './decodeText';
import { timestampOf } from './handHeader';
import type { ParsedInfo } from './parsedHand';
import { findParts, handText, type TextPart } from './textParts';

export type ByteRange = { start: number; end: number };

export type HandKey = Pick<ParsedInfo, 'handid' | 'gameno' | 'room' | 'gametype'> & { timestamp: number | null };

/** Where a hand lies in its file, and what must be known of it before it is read. */
export type IndexedHand = ByteRange & {
  /** Null when the hand's first lines are damaged: `parseHands` will say why it can't be read. */
  key: HandKey | null;
  /** The part of the file that the hand needs to be read alone, such as the general part of its session. */
  session: ByteRange | null;
  encoding: TextEncoding;
};

/**
 * Finds the hands of a file that is given block by block, however large it is: only the hand that is still open is kept.
 * Each block gives the hands that end in it, `end` gives the last one.
 */
export function startHandIndex() {
  let encoding: TextEncoding | null = null;
  let decoder = new TextDecoder();
  // One character for each byte, or for each two of UTF-16: a place in this text is a place in the file.
  let open = '';
  let openStart = 0;
  let session: (ByteRange & { text: string }) | null = null;

  const widthOf = () => (encoding === 'utf-8' ? 1 : 2);
  const rangeOf = ({ start, end }: ByteRange): ByteRange => ({
    start: openStart + start * widthOf(),
    end: openStart + end * widthOf(),
  });

  const take = (parts: TextPart[]): IndexedHand[] => {
    const hands: IndexedHand[] = [];
    for (const part of parts) {
      if (part.isSession) {
        session = { ...rangeOf(part), text: open.slice(part.start, part.end) };
        continue;
      }
      hands.push({
        ...rangeOf(part),
        key: readKey(part, handText(part, open, session?.text ?? '')),
        session: part.format.session && session ? { start: session.start, end: session.end } : null,
        encoding: encoding!,
      });
    }
    return hands;
  };

  return {
    add(block: Uint8Array): IndexedHand[] {
      if (!encoding) {
        encoding = detectEncoding(block);
        decoder = new TextDecoder(encoding === 'utf-8' ? 'windows-1252' : encoding, { ignoreBOM: true });
      }
      open += decoder.decode(block, { stream: true });
      const parts = findParts(open);
      const last = parts.at(-1);
      const isLastOpen = last !== undefined && open.length - last.start < LONGEST_HAND;
      const hands = take(isLastOpen ? parts.slice(0, -1) : parts);
      const kept = isLastOpen ? last.start : Math.max(0, open.length - LONGEST_START);
      openStart += kept * widthOf();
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

/** The text of an indexed hand, as `parseHands` takes it. `readBytes` reads a part of the hand's file. */
export function indexedHandText(hand: IndexedHand, readBytes: (range: ByteRange) => Uint8Array): string {
  const session = hand.session ? decodeText(readBytes(hand.session), hand.encoding) : '';
  return session + decodeText(readBytes(hand), hand.encoding);
}
