/*
 * Paints a preflop chart onto `HandGrid`, which asks `cellOf` for the title, label, classes and
 * background of a hand. `memo` compares props by identity, so a changed chart has to come as a new
 * `cells` object.
 */
import { memo } from 'react';
import type { ChartCell } from '../../../study/preflop/chartDecision';
import { classes } from '../../look';
import { HandGrid } from '../../widgets';
import { cellBackground, cellTitle } from './ranges.view';

type ChartCellGridProps = {
  /**
   * Keyed by the hand names that `HandGrid` passes to `cellOf`; `highlightHand` needs the same
   * spelling.
   */
  cells: Readonly<Record<string, ChartCell>>;
  /** The hero's own hand. */
  highlightHand?: string | null;
  label?: string;
};

/** A chart on the square of starting hands: each cell shows how the hand is played. */
export const ChartCellGrid = memo(({ cells, highlightHand, label = 'Chart' }: ChartCellGridProps) => (
  <div className="@container">
    <HandGrid
      label={label}
      cellOf={hand => {
        // Undefined for a hand the chart lacks: it keeps a title but is drawn faint, without a
        // background image.
        const cell = cells[hand];
        const title = cellTitle(hand, cell);
        return {
          title,
          label: hand === highlightHand ? `${title}. Your hand` : title,
          className: classes(
            'cursor-default rounded-[2px] font-study text-[11px] leading-none @max-[300px]:text-[0px]',
            cell ? 'bg-white/6 text-white [text-shadow:0_1px_2px_rgb(0_0_0/0.8)]' : 'bg-white/2 text-white/32',
            hand === highlightHand && 'inset-ring-2 inset-ring-white z-1',
          ),
          style: cell && { backgroundImage: cellBackground(cell) },
        };
      }}
    />
  </div>
));
