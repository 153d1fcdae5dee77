import type { CardSize } from './cards/playingCard.view';
import type { SeatScale } from './seats/seatScales';

export type TableRoom = {
  widthPx: number;
  /** Infinite where the page scrolls. */
  heightPx: number;
  forceVertical: boolean;
  forceHorizontal: boolean;
  widePlayerPositions: boolean;
  playerScale: SeatScale;
  /** Statistics make the seats taller, and nine of them stand close together. */
  isCrowded: boolean;
};

/** How the table fills its room. Insets run from the top clockwise, in percent of the table. */
export type TableLayout = {
  isVertical: boolean;
  /** Seats, chips and cards take their smaller forms, so that texts stay legible where they would only be shrunk. */
  isCompact: boolean;
  /** Of the table itself. */
  widthPx: number;
  heightPct: number;
  rail: Inset;
  /** Leans the rail and the felt back. */
  tilt: string;
  /** Of seats and chips. */
  scale: number;
  seatScale: SeatScale;
  centre: { inset: Inset; scale: [x: number, y: number]; boardSize: CardSize; hasPlaceholders: boolean };
};
export type Inset = [top: number, right: number, bottom: number, left: number];

export const insetOf = (inset: Inset) => inset.map(side => `${side}%`).join(' ');

const UPRIGHT_UP_TO_PX = 600;
/** In a room flatter than this, seats can be larger at the lying table. */
const UPRIGHT_FROM_HEIGHT = 0.7;
const COMPACT_UP_TO_PX = 900;
const CROWDED_SCALE = 0.82;

export function tableLayoutView(room: TableRoom): TableLayout {
  const isNarrow = room.widthPx <= UPRIGHT_UP_TO_PX;
  const isFlat = room.heightPx < room.widthPx * UPRIGHT_FROM_HEIGHT;
  const isVertical = !room.forceHorizontal && (room.forceVertical || (isNarrow && !isFlat));
  return isVertical ? uprightTable(room) : lyingTable(room, isNarrow);
}

/** The seats of the upright table stand out at its sides. */
const UPRIGHT_SIDE_PX = 14;
/** In a low room the upright table becomes shorter before its seats become smaller. */
const LEAST_UPRIGHT_HEIGHT = 1.05;
const FULL_SEATS_FROM_PX = 480;

function uprightTable({ widthPx, heightPx, forceVertical, isCrowded }: TableRoom): TableLayout {
  const drawnPx = Math.min(widthPx - 2 * UPRIGHT_SIDE_PX, 448, heightPx / LEAST_UPRIGHT_HEIGHT);
  const scale = Math.min(1, drawnPx / 440, heightPx / FULL_SEATS_FROM_PX) * (isCrowded ? CROWDED_SCALE : 1);
  return {
    isVertical: true,
    isCompact: true,
    widthPx: drawnPx,
    heightPct: Math.min(forceVertical ? 155 : 138, (heightPx / drawnPx) * 100),
    rail: [2.5, 8, 5.5, 8],
    tilt: `perspective(${drawnPx * 2.4}px) rotateX(22deg) scale(0.97)`,
    scale,
    seatScale: 'default',
    centre: {
      inset: [38, 14, 38, 14],
      scale: [0.78 * scale, 0.78 * scale * 0.927],
      boardSize: '2xl',
      hasPlaceholders: false,
    },
  };
}

function lyingTable(
  { widthPx, heightPx, widePlayerPositions, playerScale, isCrowded }: TableRoom,
  isNarrow: boolean,
): TableLayout {
  const heightPct = isNarrow ? 70 : (HEIGHTS.find(({ fromPx }) => widthPx >= fromPx)?.pct ?? 58);
  const drawnPx = Math.min(widthPx, 1280, (heightPx / heightPct) * 100);
  const isCompact = drawnPx < COMPACT_UP_TO_PX;
  const scale = Math.min(1, Math.max(0.62, drawnPx / (isCompact ? 740 : 1000))) * (isCrowded ? CROWDED_SCALE : 1);
  const side = widePlayerPositions ? 9 : 5;
  return {
    isVertical: false,
    isCompact,
    widthPx: drawnPx,
    heightPct,
    // What leans back seems to sink: further up, the rail passes below the seats.
    rail: [-0.5, side, 12.5, side],
    tilt: `perspective(${drawnPx * 0.8}px) rotateX(30deg)`,
    scale,
    seatScale: isCompact && playerScale !== 'table' ? 'compact' : playerScale,
    centre: {
      inset: [33, 19, 33, 19],
      scale: [scale, scale * 0.866],
      boardSize: isNarrow ? 'md' : isCompact ? 'lg' : '2xl',
      hasPlaceholders: !isNarrow,
    },
  };
}

/** Of the lying table, in percent of its width. */
const HEIGHTS = [
  { fromPx: 1280, pct: 55 },
  { fromPx: 1024, pct: 51 },
  { fromPx: 768, pct: 53 },
  { fromPx: 640, pct: 55 },
];
