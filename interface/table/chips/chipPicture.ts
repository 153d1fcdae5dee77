/*
 * Draws a chip of each colour as SVG text and offers it as a data address for an image. All
 * pictures are made once, when the module loads, and chipPicture only looks them up.
 */
import type { ChipColor } from './chipBreakdown';

const PAINTS: Record<ChipColor, { face: string; edge: string; spot: string }> = {
  purple: { face: '#6d4fa3', edge: '#4a3474', spot: '#e9e2f5' },
  black: { face: '#33363b', edge: '#1c1e21', spot: '#d9dbdf' },
  green: { face: '#2f8058', edge: '#1d5539', spot: '#e3f1e9' },
  red: { face: '#b5423a', edge: '#7d2a25', spot: '#f6e4e1' },
  white: { face: '#dcdad3', edge: '#a19e94', spot: '#5f7fa6' },
};

// A chip seen from above and a little from the front: its face is an ellipse, its edge shows below.
const [CENTRE_X, CENTRE_Y, RADIUS_X, RADIUS_Y, THICKNESS] = [20, 18.4, 19.4, 18, 7.2];
/**
 * In line with the eight spots on the face, as far as the front half of the edge shows them.
 */
const SPOT_ANGLES = [0, 45, 90, 135, 180];

/** The address of a drawn chip, 1.1 times as high as it is wide. */
export const chipPicture = (color: ChipColor) => PICTURES[color];

/**
 * Runs while the module loads, so the constants that drawChip reads must stand above it. Without
 * the encoding, the # of a colour would cut the address short.
 */
const PICTURES = Object.fromEntries(
  Object.keys(PAINTS).map(color => [color, `data:image/svg+xml,${encodeURIComponent(drawChip(color as ChipColor))}`]),
) as Record<ChipColor, string>;

function drawChip(color: ChipColor): string {
  const { face, edge, spot } = PAINTS[color];
  const ellipse = (scale: number, look: string) =>
    `<ellipse cx="${CENTRE_X}" cy="${CENTRE_Y}" rx="${RADIUS_X * scale}" ry="${RADIUS_Y * scale}" ${look}/>`;
  // Later shapes cover earlier ones, so the edge comes before the face. The ring counts as 80
  // long: dashes of 4 with gaps of 6 make eight spots, and the offset of 2 centres the first on
  // angle 0.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 44" width="40" height="44">
    <linearGradient id="light" x2="0" y2="1">
      <stop stop-color="#fff" stop-opacity=".28"/><stop offset=".6" stop-color="#fff" stop-opacity="0"/>
    </linearGradient>
    <path d="${edgePath(0, 180)}" fill="${edge}"/>
    ${SPOT_ANGLES.map(angle => `<path d="${edgePath(angle - 9, angle + 9)}" fill="${spot}" opacity=".72"/>`).join('')}
    ${ellipse(1, `fill="${face}"`)}
    ${ellipse(0.85, `fill="none" stroke="${spot}" stroke-width="5.4" pathLength="80" stroke-dasharray="4 6" stroke-dashoffset="2"`)}
    ${ellipse(0.66, `fill="${face}" stroke="${spot}" stroke-opacity=".55" stroke-width=".9"`)}
    ${ellipse(1, 'fill="url(#light)"')}
    ${ellipse(0.985, 'fill="none" stroke="#000" stroke-opacity=".3" stroke-width=".6"')}
  </svg>`;
}

/** The part of the edge between two angles; 90 degrees is the front. */
function edgePath(fromDegrees: number, toDegrees: number): string {
  const point = (degrees: number) => {
    // The spot at 0 asks for -9 to 9 and gets 0 to 9, which keeps it off the back of the chip.
    const angle = (Math.min(180, Math.max(0, degrees)) * Math.PI) / 180;
    return [CENTRE_X + RADIUS_X * Math.cos(angle), CENTRE_Y + RADIUS_Y * Math.sin(angle)] as const;
  };
  const [[x1, y1], [x2, y2]] = [point(fromDegrees), point(toDegrees)];
  const arc = (sweep: 0 | 1, x: number, y: number) => `A${RADIUS_X} ${RADIUS_Y} 0 0 ${sweep} ${x} ${y}`;
  // Goes along the upper rim, down by the thickness and back along the lower rim. The way back
  // needs the opposite sweep, or the arc would bulge to the wrong side.
  return `M${x1} ${y1}${arc(1, x2, y2)}V${y2 + THICKNESS}${arc(0, x1, y1 + THICKNESS)}Z`;
}
