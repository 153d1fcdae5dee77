import { type CSSProperties, type MouseEvent, useRef, useState } from 'react';
import { classes } from '../look';
import { type HandCell, HandGrid, handAt } from './HandGrid';
import { rangeColor } from './rangeColors';
import {
  DEFAULT_RANGE_LEGENDS,
  type HandRange,
  quantizeFrequency,
  type RangeLegendEntry,
  rangeCellTitle,
  rangeCellView,
  rangeLegend,
} from './rangeGrid.view';
import './rangeGrid.css';

export type RangeGridProps = {
  range: HandRange;
  /** The colours of the hands that are always, sometimes and never played. */
  legend?: RangeLegendEntry[];
  showLegend?: boolean;
  /** Hears each cell that is painted, with 0 for one that is removed. Applying it is the owner's part. */
  onCellClick?: (handClass: string, frequency: number) => void;
  /** Colours of single hands, by name: see `RANGE_COLORS`. */
  customColors?: Readonly<Record<string, string>>;
  actionMap?: Readonly<Record<string, string>>;
  /** What painting adds. */
  currentFrequency?: number;
  isReadOnly?: boolean;
  simplify?: boolean;
  /** Fills the room it is given, with cells of at least `cellMinSize` px. */
  embedded?: boolean;
  cellMinSize?: number;
  cellSize?: number;
  /** The hero's own hand. */
  highlightHand?: string;
};

/** A range on the square of starting hands: each cell is filled as far as the hand is played. */
export function RangeGrid({
  range,
  legend = DEFAULT_RANGE_LEGENDS,
  showLegend = true,
  onCellClick,
  customColors = {},
  actionMap = {},
  currentFrequency = 1,
  isReadOnly = false,
  simplify = false,
  embedded = false,
  cellMinSize = 40,
  cellSize,
  highlightHand,
}: RangeGridProps) {
  const [selected, setSelected] = useState<string | null>(null);
  /** What the cells get that the pointer enters while it is pressed. */
  const stroke = useRef<number | null>(null);
  const isEditable = Boolean(onCellClick) && !isReadOnly;
  const drawnValue = (hand: string) => (simplify ? quantizeFrequency(range[hand] ?? 0) : (range[hand] ?? 0));

  const press = (hand: string | null) => {
    stroke.current = null;
    if (!hand || isReadOnly) return;
    setSelected(hand);
    if (!onCellClick) return;
    stroke.current = drawnValue(hand) === 0 ? currentFrequency : 0;
    onCellClick(hand, stroke.current);
  };
  const enter = ({ target, buttons }: MouseEvent) => {
    const hand = handAt(target);
    if (buttons === 1 && stroke.current !== null && hand) onCellClick?.(hand, stroke.current);
  };
  const endStroke = () => {
    stroke.current = null;
  };

  const cellOf = (hand: string): HandCell => {
    const value = drawnValue(hand);
    const { color, fillPct, badge, share } = rangeCellView({
      value,
      custom: customColors[hand],
      action: actionMap[hand],
      legend,
    });
    return {
      title: rangeCellTitle(hand, range[hand] ?? 0),
      isChosen: isEditable ? value > 0 : undefined,
      className: classes(
        'range-cell',
        isEditable ? 'cursor-pointer' : 'cursor-default',
        fillPct === 0 && 'is-empty',
        fillPct === 100 && 'is-full',
        hand === selected && 'is-selected',
        hand === highlightHand && 'is-hero',
      ),
      style: { '--paint': color.paint, '--ink': color.ink, '--fill': `${fillPct}%` } as CSSProperties,
      children: (
        <span className="range-cell-words">
          <b>{hand}</b>
          {badge && <i>{badge}</i>}
          {share && <small>{share}</small>}
        </span>
      ),
    };
  };

  const width = cellSize && !embedded ? { width: 13 * cellSize + 12 } : undefined;
  return (
    // Marks around the outer cells need the margin.
    <div className={classes('max-w-full p-1', (embedded || width) && 'overflow-x-auto')}>
      <div className="range-grid" style={embedded ? { minWidth: 13 * cellMinSize + 12 } : width}>
        <HandGrid
          label="Range"
          cellOf={cellOf}
          className="select-none"
          onMouseDown={({ target, button }) => button === 0 && press(handAt(target))}
          onMouseOver={enter}
          onMouseUp={endStroke}
          onMouseLeave={endStroke}
          // Only the keyboard clicks without a press.
          onClick={({ target, detail }) => detail === 0 && press(handAt(target))}
        />
      </div>
      {showLegend && (
        <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1">
          {rangeLegend(legend, actionMap).map(({ color, label }) => (
            <li key={label} className="type-small flex items-center gap-2 text-text-2">
              <span className="size-3 shrink-0 rounded-[3px]" style={{ backgroundImage: rangeColor(color).paint }} />
              {label}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
