/*
 * Shows single totals as tiles and arranges them in a grid. The grid picks its columns from a
 * fixed table by the number of tiles and by its own width, not that of the window.
 */
import type { ReactNode } from 'react';

type StatTileProps = { label: string; value: string; suffix?: string; note?: ReactNode };

/** One total with its name. Several stand in a `StatGrid`. */
export const StatTile = ({ label, value, suffix, note }: StatTileProps) => (
  <div className="min-w-0 rounded-card border border-line bg-card px-5 py-4 low:grid low:grid-cols-[auto_1fr] low:items-baseline low:gap-x-3 low:px-3 low:py-1.5">
    <p className="type-caption truncate text-text-2">{label}</p>
    <p className="mt-1.5 whitespace-nowrap font-semibold text-[24px] text-white leading-8 tracking-[-0.01em] low:m-0 low:text-right low:text-[18px] low:leading-6">
      {value}
      {suffix && <span className="ml-1 font-medium text-[13px] text-text-2 tracking-normal">{suffix}</span>}
    </p>
    {note && (
      <div className="mt-0.5 text-[12px] text-text-2 leading-[18px] low:col-span-2 low:m-0 low:truncate">{note}</div>
    )}
  </div>
);

/** The columns for so many tiles, by the width that the grid has. */
export const STAT_GRID_LAYOUTS = {
  4: 'grid-cols-2 @min-[640px]:grid-cols-4',
  5: 'grid-cols-2 *:last:col-span-2 @min-[640px]:grid-cols-3 @min-[900px]:grid-cols-5 @min-[900px]:*:last:col-span-1',
  6: 'grid-cols-2 @min-[640px]:grid-cols-3',
};

/**
 * `tiles` is not counted from the children, so the two must agree. With 5, the last tile spans two
 * columns until the grid is 900px wide, which fills the rows: 2 + 2 + 1 wide, then 3 + 1 and 1
 * wide. The outer element is the container because an element can't answer container queries about
 * itself.
 */
export const StatGrid = ({ tiles, children }: { tiles: keyof typeof STAT_GRID_LAYOUTS; children: ReactNode }) => (
  <div className="@container">
    <div className={`grid gap-4 low:gap-2 ${STAT_GRID_LAYOUTS[tiles]}`}>{children}</div>
  </div>
);
