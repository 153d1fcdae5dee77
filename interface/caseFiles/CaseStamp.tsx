/*
 * Renders a tilted, bordered word at a place its caller chooses within the nearest positioned
 * ancestor.
 */
import type { CSSProperties } from 'react';

type Placement = Pick<CSSProperties, 'top' | 'left' | 'right' | 'bottom'>;
/**
 * The colour serves text and border, and the angle is in degrees, clockwise when positive.
 */
export type Stamp = Placement & { text: string; color: string; angle: number };

/** A word stamped over a file. It lets the pointer through. */
export const CaseStamp = ({ text, color, angle, ...place }: Stamp) => (
  <span
    className="pointer-events-none absolute whitespace-nowrap border-[2.5px] bg-[rgba(232,226,211,0.35)] px-2 py-0.5 font-black text-[15px] uppercase tracking-[0.14em] opacity-[0.92]"
    style={{ color, borderColor: color, rotate: `${angle}deg`, ...place }}
  >
    {text}
  </span>
);
