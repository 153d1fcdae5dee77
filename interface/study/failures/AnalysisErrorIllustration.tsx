/*
 * Holds one line drawing for each type of failed analysis and places the chosen one in a shared
 * SVG frame. The frame sets no fill and a stroke in the current color, which the shapes inherit,
 * so solid parts have to set a fill and drop the stroke themselves.
 */
import type { ReactNode } from 'react';
import type { AnalysisFailure } from './classifyAnalysisError';

/** A jigsaw piece with a knob at its right and a gap at its top. */
const PIECE = 'M0 0h9a6 6 0 1 0 12 0h9v10a6 6 0 1 1 0 12v8H0z';

/**
 * Typed as a `Record` over the failure types, so a new type won't compile until it has a drawing.
 * In the generic one the bars start at 14, 31, 48 and 65 and are 10 high; the accent strokes at
 * 19, 36 and 70 run through the middle of three of them. The widths double as keys and must
 * differ.
 */
const DRAWINGS: Record<AnalysisFailure['type'], ReactNode> = {
  timeout: (
    <>
      <circle cx="70" cy="45" r="32" />
      <circle cx="70" cy="45" r="28" opacity="0.5" />
      <path d="M70 45V25M70 45l13 8" strokeWidth="2" />
      <circle cx="70" cy="45" r="2.5" fill="currentColor" />
      <g className="fill-accent stroke-none">
        <circle cx="84" cy="7.5" r="3" />
        <circle cx="99" cy="17" r="2.3" opacity="0.7" />
        <circle cx="108" cy="32" r="1.6" opacity="0.45" />
      </g>
    </>
  ),
  parse: (
    <>
      <path d={PIECE} transform="translate(22 42)" />
      <path
        d={PIECE}
        transform="translate(86 8) rotate(15)"
        className="fill-accent/15 stroke-accent"
        strokeOpacity="0.8"
      />
      <text x="64" y="42" fontSize="30" fontWeight="600" className="fill-current stroke-none">
        ?
      </text>
    </>
  ),
  generic: (
    <>
      {[100, 76, 92, 54].map((width, line) => (
        <rect key={width} x="20" y={14 + line * 17} width={width} height="10" rx="3" />
      ))}
      <path d="M34 19h14M64 36h10M42 70h18" className="stroke-accent" strokeWidth="2.5" />
    </>
  ),
};

/** An ornament beside the words for a failed analysis. It fills its box. */
export const AnalysisErrorIllustration = ({ type }: Pick<AnalysisFailure, 'type'>) => (
  <svg
    viewBox="0 0 140 90"
    className="size-full text-white/30"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.5"
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden
  >
    {DRAWINGS[type]}
  </svg>
);
