import type { CSSProperties } from 'react';

/** The size of a text at the table: it shrinks with the table only as far as it can be read. A few labels may be smaller. */
export const textSize = (px: number, leastPx = 11) => `max(${px}px, ${leastPx} * var(--table-px, 1px))`;

/** For what holds texts and is shrunk itself. */
export const shrunkTo = (scale: number) => ({ '--table-px': `${1 / scale}px` }) as CSSProperties;
