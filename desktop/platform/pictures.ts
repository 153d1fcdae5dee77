import { crc32, deflateSync } from 'node:zlib';

/** A square picture of one byte each for red, green, blue and opacity. */
export type Picture = { sizePx: number; rgba: Buffer };

type Color = [red: number, green: number, blue: number];
/** How far a point lies outside of a shape. Inside it is negative. */
type Shape = { color: Color; distance: (x: number, y: number) => number };

const GROUND: Color = [0x1f, 0x23, 0x27];
const TEXT: Color = [0xf2, 0xf3, 0xf5];
const ACCENT: Color = [0xee, 0x7b, 0x30];

/** The application's sign, as the page draws it, on a field of 64 by 64. */
const EMBLEM: Shape[] = [
  {
    color: GROUND,
    distance: (x, y) => Math.hypot(Math.max(0, Math.abs(x - 32) - 18), Math.max(0, Math.abs(y - 32) - 18)) - 14,
  },
  { color: TEXT, distance: (x, y) => Math.abs(Math.hypot(x - 32, y - 32) - 17) - 3.5 },
  { color: ACCENT, distance: (x, y) => Math.hypot(x - 49, y - 49) - 6 },
];

export const drawEmblem = (sizePx: number) => draw(EMBLEM, sizePx, 64);

/** A filled circle in the middle of a field of 16 by 16, in a colour such as "#22C55E". */
export function drawDot(color: string, sizePx = 16): Picture {
  const [red, green, blue] = color.match(/\w\w/g)!.map(pair => Number.parseInt(pair, 16)) as Color;
  return draw([{ color: [red, green, blue], distance: (x, y) => Math.hypot(x - 8, y - 8) - 16 / 3 }], sizePx, 16);
}

/** A pixel that lies half inside a shape is half covered by it. */
function draw(shapes: Shape[], sizePx: number, field: number): Picture {
  const rgba = Buffer.alloc(sizePx * sizePx * 4);
  const scale = field / sizePx;
  for (let pixel = 0; pixel < sizePx * sizePx; pixel += 1) {
    const [x, y] = [((pixel % sizePx) + 0.5) * scale, (Math.floor(pixel / sizePx) + 0.5) * scale];
    let [red, green, blue, opacity] = [0, 0, 0, 0];
    for (const { color, distance } of shapes) {
      const cover = Math.min(1, Math.max(0, 0.5 - distance(x, y) / scale));
      if (cover === 0) continue;
      const below = opacity * (1 - cover);
      opacity = cover + below;
      [red, green, blue] = [red, green, blue].map(
        (value, part) => (color[part]! * cover + value * below) / opacity,
      ) as Color;
    }
    rgba.set([red, green, blue, opacity * 255].map(Math.round), pixel * 4);
  }
  return { sizePx, rgba };
}

/** The picture as a PNG file. */
export function pngOf({ sizePx, rgba }: Picture): Buffer {
  const header = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 6, 0, 0, 0]);
  header.writeUInt32BE(sizePx, 0);
  header.writeUInt32BE(sizePx, 4);
  const rows = Array.from({ length: sizePx }, (_, row) => [
    Buffer.from([0]), // the row stands as it is
    rgba.subarray(row * sizePx * 4, (row + 1) * sizePx * 4),
  ]);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(Buffer.concat(rows.flat()))),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(name: string, data: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(name, 'latin1'), data]);
  const [length, checksum] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(data.length);
  checksum.writeUInt32BE(crc32(named));
  return Buffer.concat([length, named, checksum]);
}
