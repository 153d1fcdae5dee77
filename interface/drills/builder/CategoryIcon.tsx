/*
 * Draws the line icon of a concept category, scaled from a 24 by 24 grid to the size asked for.
 * The surrounding svg sets the stroke for all drawings and takes the colour of the text around it.
 * It is hidden from screen readers, so a caller has to put a label beside it.
 */
import type { ReactNode } from 'react';
import type { CategoryKey } from './conceptGroups';

/**
 * Shapes only. Their coordinates have to stay within the 24 by 24 view box, or they are cut off.
 */
const PATHS: Record<CategoryKey, ReactNode> = {
  preflop: (
    <path d="M12 3c4.2 3.7 8 6.6 8 10.3a4.2 4.2 0 0 1-7.2 2.9L14 20.5h-4l1.2-4.3A4.2 4.2 0 0 1 4 13.3C4 9.6 7.8 6.7 12 3z" />
  ),
  offensive: (
    <>
      <path d="M4.5 19.5 19 5M11 5h8v8" />
      <circle cx="7.5" cy="13" r="1.8" />
    </>
  ),
  defensive: <path d="M12 3l7.5 2.8v5.7c0 4.5-3.1 7.9-7.5 9.5-4.4-1.6-7.5-5-7.5-9.5V5.8zM8.7 12l2.4 2.4 4.3-4.7" />,
  advanced: <path d="M7 4.5h10l4 5.5-9 10-9-10zM3 10h18M9.5 10l2.5 10 2.5-10" />,
  bvb: (
    <>
      <circle cx="9" cy="12" r="6" />
      <circle cx="15" cy="12" r="6" />
      <path d="M12 10v4" />
    </>
  ),
};

export const CategoryIcon = ({ category, size = 16 }: { category: CategoryKey; size?: number }) => (
  <svg
    viewBox="0 0 24 24"
    width={size}
    height={size}
    fill="none"
    stroke="currentColor"
    strokeWidth={1.5}
    strokeLinecap="round"
    strokeLinejoin="round"
    className="shrink-0"
    aria-hidden
  >
    {PATHS[category]}
  </svg>
);
