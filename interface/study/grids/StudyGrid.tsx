import { type FocusEvent, type PointerEvent, useEffect, useRef, useState } from 'react';
import { clamp01 } from '../../../poker/numberFormats';
import { classes } from '../../look';
import { type HandCell, HandGrid } from '../../widgets';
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
  /** The player holds it. */
  isOwn?: boolean;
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
  onPoint?: (handClass: string | null) => void;
  /** The card of a hand that is pointed at. Null for one without anything to tell. */
  cardOf?: (handClass: string) => HandClassCard | null;
};

/**
 * The starting hands as all grids of the study draw them, whole in the room they are given: a little flatter than a square where
 * it is low. A card tells about the hand that is pointed at.
 */
export function StudyGrid({ label, cellOf, onChoose, onPoint, cardOf }: StudyGridProps) {
  const { pointed, handlers } = usePointedHand(onPoint);
  const card = pointed && cardOf?.(pointed.dataset.hand!);
  return (
    <div className="min-h-0 [container-type:size]">
      <div
        className="@container relative mx-auto h-[min(100cqh,100cqw)] w-[min(100cqw,125cqh)]"
        {...(cardOf && handlers)}
      >
        <HandGrid
          label={label}
          cellOf={hand => drawCell(hand, cellOf(hand))}
          onChoose={onChoose}
          className="aspect-auto! h-full"
        />
        {card && <HandClassPopover key={card.handClass} cell={pointed} {...card} />}
      </div>
    </div>
  );
}

/** On the way to the card the pointer crosses other hands, and doesn't mean them. */
const MEANT_AFTER_MS = 80;

/** The cell under the pointer or the keyboard. Its card belongs to it. */
function usePointedHand(onPoint?: (handClass: string | null) => void) {
  const [pointed, setPointed] = useState<HTMLElement | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const show = (cell: HTMLElement | null) => {
    clearTimeout(timer.current);
    setPointed(cell);
    onPoint?.(cell?.dataset.hand ?? null);
  };
  const handlers = {
    onPointerOver({ target }: PointerEvent) {
      clearTimeout(timer.current);
      const cell = cellAt(target);
      if (!cell || cell === pointed) return;
      if (pointed) timer.current = setTimeout(() => show(cell), MEANT_AFTER_MS);
      else show(cell);
    },
    onPointerLeave: () => show(null),
    onFocus({ target }: FocusEvent) {
      const cell = cellAt(target);
      if (cell) show(cell);
    },
    onBlur({ currentTarget, relatedTarget }: FocusEvent) {
      const isInside = currentTarget.contains(relatedTarget) || relatedTarget?.closest('[data-hand-card]');
      if (!isInside) show(null);
    },
  };
  return { pointed, handlers };
}

const cellAt = (target: EventTarget) => (target as Element).closest<HTMLElement>('[data-hand]');

const LIT = 'inset 0 0 0 1px rgb(255 255 255 / 0.65)';
const CHOSEN = 'inset 0 0 0 1.5px white';
const OWN = 'inset 0 0 0 2px white, inset 0 0 0 4px rgb(0 0 0 / 0.65)';

function drawCell(hand: string, cell: StudyCell): HandCell {
  const { label, title, bar, isEmpty, isInert, isChosen, isOwn, isLit, isDimmed, isFaded, stripes, note } = cell;
  const outline = isOwn
    ? OWN
    : isChosen
      ? CHOSEN
      : isLit
        ? LIT
        : stripes
          ? `inset 0 0 0 1px ${withOpacity(stripes, 34)}`
          : undefined;
  return {
    label: isOwn ? `${label}, your hand` : label,
    title,
    isInert,
    isChosen,
    className: classes(
      // The name stands above most bars, whose edges would strike it through.
      'flex items-start justify-center rounded-[3px] bg-white/4 pt-[9%] font-study text-[11px] leading-none -outline-offset-1',
      isEmpty ? 'text-white/32' : 'text-white/90',
      (isChosen || isOwn || isLit) && 'z-1 text-white',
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

const stripesOf = (color: string) =>
  `repeating-linear-gradient(45deg, ${withOpacity(color, 20)} 0 1.5px, transparent 1.5px 7px)`;
const withOpacity = (color: string, pct: number) => `color-mix(in srgb, ${color} ${pct}%, transparent)`;
