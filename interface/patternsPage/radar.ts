import { radar } from '../charts/radar';
import { MISTAKE_KIND_ORDER } from './patternsPage.view';

const RADIUS = 104;
export const RADAR = { size: 300, center: 150, labelShare: 134 / RADIUS };

/** With an axis for each kind of mistake. */
export const { pointAt: radarPoint, outline: radarPolygonPoints } = radar({
  centre: RADAR.center,
  radius: RADIUS,
  axes: MISTAKE_KIND_ORDER.length,
});

/** Smaller, the shape would fall into the centre. */
const LEAST_SHARE = 0.06;

export const shownShare = (score: number) => Math.max(LEAST_SHARE, score);
