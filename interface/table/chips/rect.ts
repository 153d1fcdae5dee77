/** An area of the screen in pixels. */
export type Rect = { left: number; top: number; right: number; bottom: number };

/**
 * Left and right, like top and bottom, are taken in that order, so swapped edges would give a
 * negative size.
 */
export const widthOf = ({ left, right }: Rect) => right - left;
export const heightOf = ({ top, bottom }: Rect) => bottom - top;
/**
 * False as soon as one side is 0, as `getBoundingClientRect` reports for an element that isn't
 * rendered.
 */
export const hasArea = (rect: Rect) => widthOf(rect) * heightOf(rect) > 0;
export const centreOf = ({ left, top, right, bottom }: Rect) => ({ x: (left + right) / 2, y: (top + bottom) / 2 });

export const moved = ({ left, top, right, bottom }: Rect, dx: number, dy: number): Rect => ({
  left: left + dx,
  top: top + dy,
  right: right + dx,
  bottom: bottom + dy,
});

export const grown = ({ left, top, right, bottom }: Rect, by: number): Rect => ({
  left: left - by,
  top: top - by,
  right: right + by,
  bottom: bottom + by,
});

/**
 * Shared edges still count as inside.
 */
export const isInside = (rect: Rect, outer: Rect) =>
  rect.left >= outer.left && rect.top >= outer.top && rect.right <= outer.right && rect.bottom <= outer.bottom;

/** The empty space between two areas on each axis; below 0 where they overlap. */
const spaceX = (a: Rect, b: Rect) => Math.max(a.left - b.right, b.left - a.right);
const spaceY = (a: Rect, b: Rect) => Math.max(a.top - b.bottom, b.top - a.bottom);

/**
 * Both axes have to be closer than the margin, and exactly the margin is far enough: with 6,
 * spaces of 5 and 5 px are within, 6 and 0 px are not.
 */
export const isWithin = (a: Rect, b: Rect, margin: number) => spaceX(a, b) < margin && spaceY(a, b) < margin;

/** The shortest line between two areas. */
export const gapBetween = (a: Rect, b: Rect) => Math.hypot(Math.max(0, spaceX(a, b)), Math.max(0, spaceY(a, b)));

export const coveredArea = (a: Rect, b: Rect) => {
  const width = Math.min(a.right, b.right) - Math.max(a.left, b.left);
  const height = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
  // Negative sides are cut to 0 first. Otherwise areas that lie apart by 10 and 20 px would count
  // as 200 covered pixels.
  return Math.max(0, width) * Math.max(0, height);
};
