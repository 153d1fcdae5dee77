import { inflateSync } from 'node:zlib';

/** A picture in shades of grey, one byte for each point. */
type Greys = { width: number; height: number; points: Uint8Array };

/** The text of a large picture is large enough, and reading it would take long. */
const MOST_POINTS = 2_500_000;

/**
 * Doubles a screenshot: letters of ten points are too small to tell a "d" from an "a". Null for a large picture, and for anything
 * but a usual PNG file.
 */
export function enlarge(picture: Buffer): Buffer | null {
  const greys = readPng(picture);
  if (!greys) return null;
  const { width, height, points } = doubled(greys);
  return Buffer.concat([Buffer.from(`P5\n${width} ${height}\n255\n`), points]);
}

function doubled({ width, height, points }: Greys): Greys {
  const wide = width * 2;
  const large = new Uint8Array(wide * height * 2);
  for (let y = 0; y < height * 2; y++) {
    // Each new point lies a quarter of a point beside an old one, on the side of `other`.
    const row = y >> 1;
    const otherRow = Math.min(height - 1, Math.max(0, row + (y & 1 ? 1 : -1)));
    for (let x = 0; x < wide; x++) {
      const column = x >> 1;
      const otherColumn = Math.min(width - 1, Math.max(0, column + (x & 1 ? 1 : -1)));
      large[y * wide + x] =
        (9 * points[row * width + column]! +
          3 * (points[row * width + otherColumn]! + points[otherRow * width + column]!) +
          points[otherRow * width + otherColumn]!) >>
        4;
    }
  }
  return { width: wide, height: height * 2, points: large };
}

const SIGNATURE = '89504e470d0a1a0a';
/** How many values a point has, by the colour type of the file. */
const CHANNELS: Partial<Record<number, number>> = { 0: 1, 2: 3, 3: 1, 4: 2, 6: 4 };

/** Null for anything but a PNG file with eight bits for each value, stored from top to bottom. */
function readPng(file: Buffer): Greys | null {
  if (file.length < 33 || file.toString('hex', 0, 8) !== SIGNATURE) return null;
  const width = file.readUInt32BE(16);
  const height = file.readUInt32BE(20);
  const [depth, colours, , , interlaced] = file.subarray(24, 29) as unknown as number[];
  const channels = CHANNELS[colours!];
  if (!channels || depth !== 8 || interlaced || width * height > MOST_POINTS) return null;

  const data: Buffer[] = [];
  let palette: Buffer | null = null;
  for (let at = 8; at + 12 <= file.length; at += 12 + file.readUInt32BE(at)) {
    const kind = file.toString('latin1', at + 4, at + 8);
    const content = file.subarray(at + 8, at + 8 + file.readUInt32BE(at));
    if (kind === 'IDAT') data.push(content);
    if (kind === 'PLTE') palette = content;
  }
  const length = (width * channels + 1) * height;
  const raw = inflateSync(Buffer.concat(data), { maxOutputLength: length });
  if (raw.length < length) return null;

  const values = unfilter(raw, width * channels, height, channels);
  const points = new Uint8Array(width * height);
  for (let i = 0; i < points.length; i++) {
    const at = i * channels;
    if (palette) points[i] = greyOf(palette, values[at]! * 3);
    else points[i] = channels < 3 ? values[at]! : greyOf(values, at);
  }
  return { width, height, points };
}

const greyOf = (values: Uint8Array, at: number) =>
  (values[at]! * 77 + values[at + 1]! * 151 + values[at + 2]! * 28) >> 8;

/** Each line is stored as the difference to its neighbours, in the way that its first byte names. */
function unfilter(raw: Buffer, lineLength: number, height: number, step: number): Uint8Array {
  const values = new Uint8Array(lineLength * height);
  for (let y = 0; y < height; y++) {
    const from = y * (lineLength + 1);
    const filter = raw[from];
    const line = y * lineLength;
    for (let x = 0; x < lineLength; x++) {
      const left = x >= step ? values[line + x - step]! : 0;
      const up = y > 0 ? values[line + x - lineLength]! : 0;
      const corner = x >= step && y > 0 ? values[line + x - lineLength - step]! : 0;
      let expected = 0;
      if (filter === 1) expected = left;
      else if (filter === 2) expected = up;
      else if (filter === 3) expected = (left + up) >> 1;
      else if (filter === 4) expected = nearest(left, up, corner);
      values[line + x] = raw[from + 1 + x]! + expected;
    }
  }
  return values;
}

function nearest(left: number, up: number, corner: number): number {
  const guess = left + up - corner;
  const [toLeft, toUp, toCorner] = [Math.abs(guess - left), Math.abs(guess - up), Math.abs(guess - corner)];
  if (toLeft <= toUp && toLeft <= toCorner) return left;
  return toUp <= toCorner ? up : corner;
}
