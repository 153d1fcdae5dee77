import type { TablePreferences } from '../appearance/tablePreferences';

/** A point of the table in percent of its width and height. What stands there is centred on it. */
export type SlotPosition = { left: number; top: number };
export type HeroSeatPosition = TablePreferences['heroSeatPosition'];

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

export type LyingTable = {
  heroSeatPosition: HeroSeatPosition;
  windowWidth: number;
  widePlayerPositions?: boolean;
  playerStackStyle: string;
};

const NARROW_WINDOW = 768;
const WIDE_WINDOW = 1024;

/** The places of the lying table, clockwise on an ellipse from the hero's on. */
export function horizontalSeatSlots(count: number, table: LyingTable): SlotPosition[] {
  const step = (2 * Math.PI) / count;
  const start = count === 2 ? Math.PI : startAngle(table.heroSeatPosition, step);
  const { across, down } = radii(table);
  const least = table.windowWidth < NARROW_WINDOW ? 8 : 10;
  const isLifted = table.windowWidth >= WIDE_WINDOW && table.playerStackStyle === 'minimal';

  return Array.from({ length: count }, (_, place) => {
    const [cos, sin] = [Math.cos(start + place * step), Math.sin(start + place * step)];
    const left = clamp(50 + across * cos, least, 100 - least);
    const onEllipse = clamp(50 + down * sin, least, 100 - least);
    const top = Math.max(least + 8, onEllipse + (sin > 0 ? 2 : 0));
    return { left, top: isLifted ? liftedTop(top, cos, sin, least) : top };
  });
}

/** Downward is a quarter turn. */
function startAngle(hero: HeroSeatPosition, step: number): number {
  if (hero === 'auto') return -Math.PI / 2 + step / 2;
  return { bottom: 0.5, 'bottom-left': 0.65, 'bottom-right': 0.35 }[hero] * Math.PI;
}

function radii({ windowWidth, widePlayerPositions }: LyingTable) {
  if (windowWidth < NARROW_WINDOW) return { across: 40, down: 33 };
  if (windowWidth < WIDE_WINDOW) return { across: 43, down: 36 };
  return widePlayerPositions ? { across: 49, down: 40 } : { across: 46, down: 38 };
}

/** The tall seats of the minimal style would cover the felt at the top and leave the table at the bottom. */
function liftedTop(top: number, cos: number, sin: number, least: number): number {
  const upright = 1 - Math.abs(cos);
  if (sin < -0.15 && upright > 0.2) return Math.max(least, top - 10 * Math.min(1, (upright - 0.2) / 0.8));
  return sin > 0.3 && upright > 0.5 ? top - 12 * (upright - 0.5) : top;
}

type Point = [left: number, top: number];

// biome-ignore format: one line for each number of places
const UPRIGHT_SLOTS: Record<number, Point[]> = {
  2: [[50, 12], [50, 84]],
  3: [[50, 12], [90, 54], [10, 54]],
  4: [[90, 32], [90, 76], [10, 76], [10, 32]],
  5: [[50, 12], [90, 44], [84, 82], [16, 82], [10, 44]],
  6: [[72, 16], [93, 50], [84, 84], [16, 84], [7, 50], [28, 16]],
  7: [[50, 14], [88, 30], [90, 58], [80, 86], [20, 86], [10, 58], [12, 30]],
  8: [[68, 16], [90, 33], [90, 60], [80, 86], [20, 86], [10, 60], [10, 33], [32, 16]],
  9: [[50, 12], [74, 14], [90, 36], [90, 62], [78, 84], [22, 84], [10, 62], [10, 36], [26, 14]],
  10: [[62, 12], [84, 18], [92, 40], [92, 62], [82, 84], [18, 84], [8, 62], [8, 40], [16, 18], [38, 12]],
};

const STEPS_FROM_BOTTOM = { bottom: 0, 'bottom-left': 1, 'bottom-right': -1 };

/** The places of the upright table, clockwise from the hero's on. */
export function verticalSeatSlots(count: number, hero: HeroSeatPosition): SlotPosition[] {
  const points = UPRIGHT_SLOTS[count] ?? uprightEllipse(count);
  const slots = points.map(([left, top]) => ({ left, top }));
  if (count <= 2 || hero === 'auto') return slots;

  const lowness = slots.map(({ left, top }) => top + (1 - Math.abs(left - 50) / 50) * 10);
  const bottom = lowness.indexOf(Math.max(...lowness));
  const start = (bottom + STEPS_FROM_BOTTOM[hero] + count) % count;
  return [...slots.slice(start), ...slots.slice(0, start)];
}

function uprightEllipse(count: number): Point[] {
  return Array.from({ length: count }, (_, place) => {
    const angle = -Math.PI / 2 + (place * 2 * Math.PI) / count;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const isAtBottom = sin > 0.5 && Math.abs(cos) < 0.5;
    const [across, down] = isAtBottom ? [55, 25] : sin > 0.3 ? [50, 28] : [42, 38];
    return [clamp(50 + across * cos, 6, 94), clamp(50 + down * sin, 10, 75)];
  });
}

/** Where a seat's chips start out, between the seat and the middle. */
export function betSlotPosition({ left, top }: SlotPosition, isVertical: boolean, slotCount: number): SlotPosition {
  const towards = (from: number, to: number, part: number) => from + (to - from) * part;
  if (isVertical && slotCount === 2) return { left: 50, top: top < 50 ? 28 : 62 };
  if (isVertical) {
    const part = top > 65 ? 0.25 : top < 25 ? 0.35 : 0.4;
    return { left: clamp(towards(left, 50, part), 22, 78), top: clamp(towards(top, 44, part), 26, 72) };
  }
  // Straight below the middle the chips would lie on the hero's cards.
  if (top > 60 && Math.abs(left - 50) < 8) return { left: Math.max(20, left - 12), top: towards(top, 50, 0.45) };
  const isFar = Math.hypot(left - 50, top - 50) / 50 > 0.7;
  const part = top > 60 ? 0.55 : top >= 40 && isFar ? 0.45 : 0.4;
  return { left: towards(left, 50, part) - 2, top: towards(top, 50, part) };
}
