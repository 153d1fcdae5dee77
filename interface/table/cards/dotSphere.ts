/**
 * Computes where the dots of a tilted, turning sphere lie at a given second, and how large and
 * bright each is. Points on a unit sphere are spun, tilted and then scaled to the canvas; no state
 * is kept between calls.
 */
const TILT = 0.4;
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

export type SphereDot = { x: number; y: number; radius: number; opacity: number };

/** The dots of a turning sphere with a bright band, after some seconds. Null seconds give one still picture. */
export function dotSphereAt(seconds: number | null, sizePx: number, count: number): SphereDot[] {
  const spin = seconds === null ? 0.6 : seconds * 0.8;
  // The band swings between 1.1 and -1.1. At 2 it is at least 1 away from every dot, beyond its
  // reach of 0.35, so the still picture has no glow.
  const bandHeight = seconds === null ? 2 : 1.1 * Math.cos(1.4 * seconds);
  const [centre, sphereRadius] = [sizePx / 2, sizePx * 0.4];
  const dotRadius = Math.max(0.4, sizePx / 60);
  // A single dot would make the height below 0 / 0.
  if (count < 2) return [];

  return Array.from({ length: count }, (_, i) => {
    const height = 1 - (2 * i) / (count - 1);
    const ring = Math.sqrt(1 - height * height);
    const [x, z] = [ring * Math.cos(i * GOLDEN_ANGLE), ring * Math.sin(i * GOLDEN_ANGLE)];
    const turnedX = x * Math.cos(spin) + z * Math.sin(spin);
    const turnedZ = z * Math.cos(spin) - x * Math.sin(spin);
    const tiltedY = height * Math.cos(TILT) - turnedZ * Math.sin(TILT);
    const nearness = (height * Math.sin(TILT) + turnedZ * Math.cos(TILT) + 1) / 2;
    const glow = Math.max(0, 1 - Math.abs(tiltedY - bandHeight) / 0.35);
    return {
      x: centre + turnedX * sphereRadius,
      y: centre + tiltedY * sphereRadius,
      radius: dotRadius * (0.55 + 0.7 * nearness + 0.35 * glow),
      opacity: Math.min(1, 0.12 + 0.6 * nearness + 0.45 * glow),
    };
  });
}
