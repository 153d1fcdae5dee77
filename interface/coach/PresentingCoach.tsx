/*
 * Draws a plate with the tilted coach on a dotted ground at the left and a column of figures at
 * the right. The caller may pass readouts for the three figures, and the colours come from the
 * palette. The result is an SVG group laid out for a view box of 320 by 240.
 */
import { useId } from 'react';
import { CoachFigure, type MascotPalette } from './CoachFigure';
import { RangeMatrix } from './RangeMatrix';

/**
 * Each figure falls back by itself: with only `ev` given, the other two show the built-in ones.
 * Null counts as not given.
 */
export type Readouts = { freq?: string | null; ev?: string | null; eq?: string | null };

/**
 * These aren't opacities yet. They are squeezed into a narrower span below, so that the faintest
 * cell stays visible: 1 becomes 0.8, and 0.1 becomes 0.215.
 */
const WEIGHTS = [1, 0.8, 0.4, 0.7, 0.55, 0.25, 0.35, 0.2, 0.1];

/** A technical drawing of the coach, with the figures of a decision beside it. */
export function PresentingCoach({ palette, readouts }: { palette: MascotPalette; readouts?: Readouts }) {
  const { ACCENT, CALL, INK, LABEL } = palette;
  // The pattern needs an id that no other drawing on the page has, or one plate could take its
  // dots from another.
  const dots = `sb-${useId().replace(/[^\w-]/g, '')}`;
  return (
    <g className="font-mono">
      <pattern id={dots} width="10" height="10" patternUnits="userSpaceOnUse" x="14" y="14">
        <circle cx="5" cy="5" r="0.9" fill={CALL} opacity="0.18" />
      </pattern>
      <rect x="14" y="14" width="180" height="212" fill={`url(#${dots})`} opacity="0.55" />
      <g fill="none" stroke={CALL}>
        <rect x="14" y="14" width="180" height="212" />
        <path d="M14 22L22 14M186 14L194 22M194 218L186 226M22 226L14 218" />
        <path d="M100 30V200" strokeDasharray="1 4" />
        <path d="M36 184H164M36 180V188M164 180V188" />
        <path d="M60 46H140M60 42V50M140 42V50" strokeDasharray="3 3" />
        <path d="M174 112H208" />
      </g>
      <circle cx="174" cy="112" r="2" fill={CALL} />

      <g transform="rotate(4 100 124)">
        <CoachFigure ink={INK} />
        <path
          d="M46 74C20 96 20 152 76 146M154 74C180 96 180 152 124 146"
          fill="none"
          stroke={INK}
          strokeDasharray="3 3"
          opacity="0.7"
        />
      </g>

      <g fill={LABEL} fontSize="8" letterSpacing="0.6">
        <text x="24" y="30">
          TOVO · COACH
        </text>
        <text x="104" y="237" textAnchor="middle">
          84 PX · α 4°
        </text>
        <text x="214" y="36">
          FREQ
        </text>
        <text x="214" y="88">
          EV
        </text>
        <text x="214" y="130">
          EQ
        </text>
        <text x="214" y="172">
          RANGE
        </text>
      </g>
      <circle cx="96" cy="27.2" r="1.8" fill={ACCENT} />
      <text x="214" y="62" fill={ACCENT} fontSize="24" fontWeight="700">
        {readouts?.freq ?? '68%'}
      </text>
      <g fill={INK} fontSize="16">
        <text x="214" y="106">
          {readouts?.ev ?? '+2.1bb'}
        </text>
        <text x="214" y="148">
          {readouts?.eq ?? '52.4%'}
        </text>
      </g>
      <RangeMatrix
        opacities={WEIGHTS.map(weight => 0.15 + 0.65 * weight)}
        ink={INK}
        x={214}
        y={179}
        cell={15}
        gap={1}
      />
      <circle cx="251.5" cy="216.5" r="2" fill={ACCENT} />
    </g>
  );
}
