export type TextEncoding = 'utf-8' | 'utf-16le' | 'utf-16be';

/**
 * How the bytes at the start of a file are written. What a file claims about itself is not asked: XML files say UTF-8
 * whatever they hold. Hand histories begin with plain letters, so every second byte of UTF-16 is a zero. A single one means
 * nothing: some exports begin their lines with it.
 */
export function detectEncoding([first, second, third, fourth]: Uint8Array): TextEncoding {
  if ((first === 0xff && second === 0xfe) || (second === 0 && fourth === 0)) return 'utf-16le';
  if ((first === 0xfe && second === 0xff) || (first === 0 && third === 0)) return 'utf-16be';
  return 'utf-8';
}

/** The text of a file, or of a part of it. Lines that are no UTF-8 are read as Western European Windows wrote them. */
export function decodeText(bytes: Uint8Array, encoding = detectEncoding(bytes)): string {
  if (encoding !== 'utf-8') return new TextDecoder(encoding).decode(bytes);
  try {
    return STRICT_UTF8.decode(bytes);
  } catch {
    return decodeLines(bytes);
  }
}

const STRICT_UTF8 = new TextDecoder('utf-8', { fatal: true });
const WINDOWS = new TextDecoder('windows-1252');
const LINE_FEED = 10;

/** One broken character must not spoil the names in all other lines. */
function decodeLines(bytes: Uint8Array): string {
  let text = '';
  for (let start = 0; start < bytes.length; ) {
    const lineFeed = bytes.indexOf(LINE_FEED, start);
    const end = lineFeed === -1 ? bytes.length : lineFeed + 1;
    const line = bytes.subarray(start, end);
    try {
      text += STRICT_UTF8.decode(line);
    } catch {
      // Some engines take this encoding for Latin-1, which has no euro sign.
      text += WINDOWS.decode(line).replaceAll('\u0080', '€');
    }
    start = end;
  }
  return text;
}
