/*
 * Draws the top left 5 by 5 cells of the starting hand grid as a tiny picture, each cell shaded by
 * the weight the range gives its hand class. An unmatched entry gets a warning tag if it has a
 * hint, and nothing otherwise.
 */
import { TriangleAlert } from 'lucide-react';
import { memo } from 'react';
import { gridCellClass } from '../../../poker/startingHands';
import type { PlayerRangeEntry } from '../../../reads/preflop/rangeRows';

type RangeThumbnailProps = Pick<PlayerRangeEntry, 'rangeObject' | 'rangeSummary' | 'label' | 'matched' | 'hasHint'>;

const SIDE = 5;
/**
 * Four steps instead of a smooth scale, so a weight of 0.05 still shows, at 0.2, beside the empty
 * cells.
 */
const opacityOf = (weight: number) => (weight >= 0.8 ? 0.7 : weight >= 0.5 ? 0.4 : weight > 0 ? 0.2 : 0);

/** The broadway hands of a range, as large as a letter. */
export const RangeThumbnail = memo(
  ({ rangeObject, rangeSummary, label, matched = true, hasHint = false }: RangeThumbnailProps) => {
    if (!matched && hasHint) {
      return (
        <span
          title="Short-stack context available"
          className="flex items-center gap-1 rounded-md bg-caution/14 px-1.5 text-[11px] text-caution leading-5"
        >
          <TriangleAlert size={11} strokeWidth={2} aria-hidden />
          {label || 'Hint'}
        </span>
      );
    }
    // A matched entry with only a summary is still drawn, with each cell empty, since the weights
    // come from `rangeObject` alone.
    if (!matched || (!rangeObject && !rangeSummary && !hasHint)) return null;
    return (
      <svg viewBox="0 0 26 26" width={26} height={26} role="img" aria-label={label} className="shrink-0">
        {Array.from({ length: SIDE * SIDE }, (_, place) => {
          // Place 7 is row 1, column 2, so its square sits at x 10.5, y 5.25.
          const [row, column] = [Math.floor(place / SIDE), place % SIDE];
          // A class the range doesn't name counts as weight 0. Its fillOpacity is then left out,
          // because an explicit 0 would hide the faint square of an empty cell.
          const opacity = opacityOf(rangeObject?.[gridCellClass(row, column)] ?? 0);
          return (
            <rect
              key={gridCellClass(row, column)}
              x={column * 5.25}
              y={row * 5.25}
              width={4.4}
              height={4.4}
              rx={0.8}
              className={opacity > 0 ? 'fill-accent' : 'fill-white/8'}
              fillOpacity={opacity || undefined}
            />
          );
        })}
      </svg>
    );
  },
);
