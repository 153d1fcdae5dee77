/*
 * Draws the coach as two eyes over a framed range matrix, with a soft halo behind, in the colours
 * of the palette it is given. It returns bare SVG shapes, so it has to stand inside an `svg`
 * element.
 */
import { useId } from 'react';
import type { MascotPalette } from './CoachFigure';
import { RangeMatrix } from './RangeMatrix';

const OPACITIES = [1, 0.78, 0.42, 0.72, 0.55, 0.25, 0.36, 0.2, 0.1];

/** Two eyes above a range. */
export function AnnouncingCoach({ palette: { ACCENT, CALL, INK } }: { palette: MascotPalette }) {
  // An id of its own keeps two drawings on one page from sharing a gradient. Other signs are
  // dropped because the id also goes into `url(#...)`.
  const halo = `sb-a-${useId().replace(/[^\w-]/g, '')}`;
  return (
    <>
      <radialGradient id={halo}>
        <stop stopColor={ACCENT} stopOpacity="0.22" />
        <stop offset="0.55" stopColor={ACCENT} stopOpacity="0.06" />
        <stop offset="1" stopColor={ACCENT} stopOpacity="0" />
      </radialGradient>
      <ellipse cx="100" cy="120" rx="92" ry="96" fill={`url(#${halo})`} />
      <circle cx="84" cy="48" r="4.2" fill={INK} />
      <circle cx="116" cy="48" r="4.2" fill={INK} />
      <path d="M100 54V78" stroke={CALL} strokeWidth="1.5" strokeDasharray="1.5 4" />
      <RangeMatrix opacities={OPACITIES} ink={INK} x={58} y={80} cell={28} gap={2.5} />
      <rect x="55" y="77" width="90" height="90" rx="8" fill="none" stroke={INK} strokeWidth="3" />
      <path d="M58 175H142M58 171V179M142 171V179" stroke={CALL} />
      <circle cx="152" cy="72" r="3.4" fill={ACCENT} />
    </>
  );
}
