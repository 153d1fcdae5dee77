export type MedallionTier = { state: 'done' | 'active' | 'todo' | 'pending' };

export const MEDALLION_WIDTH = 260;
export const CENTRE_X = MEDALLION_WIDTH / 2;
const LARGEST_RADIUS = 96;
const SMALLEST_RADIUS = 30;
const LARGEST_STEP = 38;
const TIER_STEP = 24;
const TWIST_DEG = 11;
const FLATTENED = 0.4;
const FRAME = 112;
/** So far above a finished plan its marker floats. */
const RAISED = 14;

type Point = { x: number; y: number };

/** Where the tiers of a plan lie, the first one at the bottom. An empty plan has one, too. */
export function medallionShape(wanted: readonly MedallionTier[]) {
  const states = wanted.length > 0 ? wanted.map(({ state }) => state) : (['todo'] as const);
  const steps = states.length - 1;
  const radiusStep = steps === 0 ? 0 : Math.min(LARGEST_STEP, (LARGEST_RADIUS - SMALLEST_RADIUS) / steps);
  const span = steps * TIER_STEP;
  const height = Math.round(span + FRAME);
  const middleY = height / 2 - 6;
  const tiers = states.map((state, place) => {
    const y = middleY + span / 2 - TIER_STEP * place;
    return {
      state,
      y,
      corners: flatHexagon({ x: CENTRE_X, y }, LARGEST_RADIUS - radiusStep * place, TWIST_DEG * place),
    };
  });
  const active = tiers.find(({ state }) => state === 'active');
  const isDone = wanted.length > 0 && tiers.every(({ state }) => state === 'done');
  return { height, middleY, tiers, markerY: active?.y ?? (isDone ? tiers.at(-1)!.y - RAISED : null) };
}

/** Seen from the side. Its first corner is the one at the back. */
export const flatHexagon = (middle: Point, radius: number, twistDeg = 0): Point[] =>
  Array.from({ length: 6 }, (_, corner) => {
    const angle = (corner * Math.PI) / 3 - Math.PI / 2 + (twistDeg * Math.PI) / 180;
    return { x: middle.x + Math.cos(angle) * radius, y: middle.y + Math.sin(angle) * radius * FLATTENED };
  });

export const cornersText = (corners: readonly Point[]) =>
  corners.map(({ x, y }) => `${x.toFixed(2)},${y.toFixed(2)}`).join(' ');
