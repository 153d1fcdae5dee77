/*
 * Draws a small line icon for the category of a drill concept, looked up in a table of shapes and
 * set into one shared frame. It takes its colour from the text around it and is hidden from screen
 * readers, so the category has to be told in words elsewhere.
 */
import type { ReactNode } from 'react';
import type { DrillConcept } from '../../drills/concepts';

type Category = DrillConcept['category'];

/**
 * The record needs an entry for each category, so a new one without a shape fails to compile.
 * Shapes have to fit the box of 24 by 24 and work as outlines, since nothing is filled.
 */
const PATHS: Record<Category, ReactNode> = {
  preflop: (
    <path d="M12 3c4.2 3.7 8 6.6 8 10.3a4.2 4.2 0 0 1-7.2 2.9L14 20.5h-4l1.2-4.3A4.2 4.2 0 0 1 4 13.3C4 9.6 7.8 6.7 12 3z" />
  ),
  initiative: (
    <>
      <path d="M4.5 19.5 19 5M11 5h8v8" />
      <circle cx="7.5" cy="13" r="1.8" />
    </>
  ),
  defense: <path d="M12 3l7.5 2.8v5.7c0 4.5-3.1 7.9-7.5 9.5-4.4-1.6-7.5-5-7.5-9.5V5.8zM8.7 12l2.4 2.4 4.3-4.7" />,
  '3bet-pots': <path d="M7 4.5h10l4 5.5-9 10-9-10zM3 10h18M9.5 10l2.5 10 2.5-10" />,
  bvb: (
    <>
      <circle cx="9" cy="12" r="6" />
      <circle cx="15" cy="12" r="6" />
      <path d="M12 10v4" />
    </>
  ),
  meta: <path d="M12 3.5 20.5 8 12 12.5 3.5 8zM3.5 12l8.5 4.5 8.5-4.5M3.5 16l8.5 4.5 8.5-4.5" />,
};

/** What kind of decisions a concept is about. */
export const CategoryIcon = ({ category }: { category: Category }) => (
  <svg
    viewBox="0 0 24 24"
    width={16}
    height={16}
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
