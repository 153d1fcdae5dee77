import { type FocusEvent, type PointerEvent, useState } from 'react';
import { clamp01 } from '../../../poker/numberFormats';
import { GRID_RANKS } from '../../../poker/startingHands';
import { classes } from '../../look';
import { type HandCell, HandGrid, handAt } from '../../widgets';
import { type HandClassCard, HandClassPopover } from '../ranges/HandClassPopover';

export type StudyCell = {
  label: string;
  title?: string;
  /** How much of the cell is filled from below, and with what. */
  bar?: { height: number; background: string } | null;
  /** Nothing of this hand is there. */
  isEmpty?: boolean;
  isInert?: boolean;
  isChosen?: boolean;
  /** A claim is about this hand, or about others. */
  isLit?: boolean;
  isDimmed?: boolean;
  /** A filter leaves nothing of it. */
  isFaded?: boolean;
  /** The colour of the stripes on a hand that the line has filtered away. */
  stripes?: string | null;
  note?: string;
};

type StudyGridProps = {
  label: string;
  cellOf: (handClass: string) => StudyCell;
  onChoose?: (handClass: string) => void;
  /** The card of a hand that is pointed at. Null for one without anything to tell. */
  cardOf?: (handClass: string) => HandClassCard | null;
};

/** The starting hands as all grids of the study draw them, with a card about the one that is pointed at. */
export function StudyGrid({ label, cellOf, onChoose, cardOf }: StudyGridProps) {
  const [pointed, setPointed] = useState<string | null>(null);
  const card = pointed === null ? null : (cardOf?.(pointed) ?? null);
  const point = ({ target }: PointerEvent | FocusEvent) => setPointed(before => handAt(target as Element) ?? before);
  const leave = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) setPointed(null);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the cells are the controls, and this hears what is pointed at
    <div
      className="@container relative"
      onPointerLeave={() => setPointed(null)}
      onBlur={leave}
      {...(cardOf && { onPointerOver: point, onFocus: point })}
    >
      <HandGrid label={label} cellOf={hand => drawCell(hand, cellOf(hand))} onChoose={onChoose} />
      {card && <HandClassPopover key={card.handClass} {...card} {...besideCell(card.handClass)} />}
    </div>
  );
}

const LIT = 'inset 0 0 0 1px rgb(255 255 255 / 0.65)';
const CHOSEN = 'inset 0 0 0 2px white';

function drawCell(hand: string, cell: StudyCell): HandCell {
  const { label, title, bar, isEmpty, isInert, isChosen, isLit, isDimmed, isFaded, stripes, note } = cell;
  const outline = isChosen ? CHOSEN : isLit ? LIT : stripes ? `inset 0 0 0 1px ${withOpacity(stripes, 34)}` : undefined;
  return {
    label,
    title,
    isInert,
    isChosen,
    className: classes(
      'rounded-[3px] bg-white/4 font-study text-[11px] leading-none -outline-offset-1',
      isEmpty ? 'text-white/32' : 'text-white/90',
      (isChosen || isLit) && 'z-1 text-white',
      isDimmed && 'opacity-11 grayscale',
      isFaded && 'opacity-26 saturate-35',
    ),
    children: (
      <>
        {bar && !isFaded && (
          <span
            className="absolute inset-x-0 bottom-0"
            style={{ height: `${clamp01(bar.height) * 100}%`, background: bar.background }}
          />
        )}
        {stripes && <span className="absolute inset-0" style={{ background: stripesOf(stripes) }} />}
        {outline && <span className="absolute inset-0 z-1 rounded-[3px]" style={{ boxShadow: outline }} />}
        <span className="relative z-1 [text-shadow:0_1px_2px_rgb(0_0_0/0.7)]">
          <HandClassLabel handClass={hand} />
        </span>
        {note && (
          <span className="absolute right-0.5 bottom-px hidden text-[11px] text-white/75 @min-[480px]:inline">
            {note}
          </span>
        )}
      </>
    ),
  };
}

/** In a small grid the place alone says whether a hand is suited. */
export const HandClassLabel = ({ handClass }: { handClass: string }) => (
  <>
    {handClass.slice(0, 2)}
    <span className="hidden @min-[380px]:inline">{handClass.slice(2)}</span>
  </>
);

/** Inside the window also for hands at the right and at the bottom. */
function besideCell(handClass: string) {
  const [a, b] = [GRID_RANKS.indexOf(handClass[0]!), GRID_RANKS.indexOf(handClass[1]!)];
  const [row, column] = handClass.endsWith('o') ? [b, a] : [a, b];
  const part = (cells: number) => `${(cells / GRID_RANKS.length) * 100}%`;
  return {
    style: {
      ...(column > 7 ? { right: part(12 - column) } : { left: part(column) }),
      ...(row > 6 ? { bottom: part(13 - row) } : { top: part(row + 1) }),
    },
  };
}

const stripesOf = (color: string) =>
  `repeating-linear-gradient(45deg, ${withOpacity(color, 20)} 0 1.5px, transparent 1.5px 7px)`;
const withOpacity = (color: string, pct: number) => `color-mix(in srgb, ${color} ${pct}%, transparent)`;
