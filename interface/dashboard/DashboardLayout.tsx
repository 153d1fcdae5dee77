import { type ReactNode, useRef } from 'react';
import { useIsLow } from '../look/useMediaQuery';
import { useSize } from '../look/useSize';

type DashboardLayoutProps = { top: ReactNode; cards?: ReactNode; side: ReactNode; main: ReactNode };

/** As in the styles below. */
const TWO_COLUMNS_PX = 1120;

/**
 * `side` stands beside the others from a width of 1120 px on, in line with the totals, and between them where it is narrower.
 * There `cards` give way to it in a low window.
 */
export function DashboardLayout({ top, cards, side, main }: DashboardLayoutProps) {
  const grid = useRef<HTMLDivElement>(null);
  const { widthPx } = useSize(grid);
  const isLow = useIsLow();
  const isSideFirst = isLow && widthPx < TWO_COLUMNS_PX;
  const placedCards = widthPx > 0 && cards;
  return (
    <div className="@container mx-auto max-w-[1440px] px-6 py-8 low:py-3">
      <div
        ref={grid}
        className="grid grid-cols-[minmax(0,1fr)] gap-8 low:gap-4 @min-[1120px]:grid-cols-[minmax(0,1fr)_324px] @min-[1120px]:grid-rows-[auto_1fr]"
      >
        <div className="space-y-6 low:space-y-2">
          {top}
          {!isSideFirst && placedCards}
        </div>
        <aside className="@min-[1120px]:col-start-2 @min-[1120px]:row-span-2 @min-[1120px]:row-start-1">
          <div className="top-6 @min-[1120px]:pt-[42px] @min-[1120px]:[@media(min-height:820px)]:sticky">{side}</div>
        </aside>
        <div className="space-y-12">
          {isSideFirst && placedCards}
          {main}
        </div>
      </div>
    </div>
  );
}

/** The last sessions: below each other in the narrow column beside the chart, and side by side above it. */
export const SESSION_CARDS = 'grid gap-2 @min-[900px]:grid-cols-3 @min-[1120px]:grid-cols-1';
