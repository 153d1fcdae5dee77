/*
 * Works out what the review pill shows as its label and how large its parts are. A base row is
 * picked by size, then the label is cut, the stack is formatted, and the lengths of both texts
 * decide whether type, gap and inset shrink. The stack text serves only this measurement and is
 * not returned, so whoever draws it has to format it with the same 'review' form.
 */
import type { CardSize } from '../cards/playingCard.view';
import type { SeatView } from './seat.view';
import { formatSeatAmount } from './seatAmount';

export const HERO_ACCENT = '#ee7b30';
/**
 * The accent #ee7b30 written as rgb with an alpha, like the glow below; a new accent has to be
 * changed in all three.
 */
export const HERO_BORDER = 'rgb(238 123 48 / 0.85)';
export const HERO_GLOW = 'rgb(238 123 48 / 0.35)';

export type ReviewSize = 'sm' | 'md' | 'lg';
type Metrics = {
  height: number;
  inset: number;
  labelPx: number;
  stackPx: number;
  unitPx: number;
  gap: number;
  cards: CardSize;
  background: string;
};

const METRICS: Record<ReviewSize, Metrics> = {
  sm: { height: 28, inset: 10, labelPx: 11, stackPx: 13, unitPx: 9, gap: 6, cards: 'xs', background: '#0b0b0e' },
  md: { height: 34, inset: 13, labelPx: 12, stackPx: 15, unitPx: 9, gap: 6, cards: 'lg', background: '#0b0b0e' },
  lg: { height: 48, inset: 20, labelPx: 15.5, stackPx: 17, unitPx: 11, gap: 8, cards: 'lg', background: '#17171b' },
};

type Shown = Pick<SeatView, 'nameLabel' | 'seatLabel' | 'currentStack'> & { displayAsBB: boolean };

/** The measures of the pill, a little tighter around long texts. */
export function reviewPlateView({ nameLabel, seatLabel, currentStack, displayAsBB }: Shown, size: ReviewSize) {
  const metrics = METRICS[size];
  const isSmall = size === 'sm';
  // Seven characters stay whole; from eight on, six and the ellipsis remain, so a label made from
  // a name is never longer than seven.
  const label = nameLabel && nameLabel.length > 7 ? `${nameLabel.slice(0, 6)}…` : (nameLabel ?? seatLabel);
  const stack = formatSeatAmount(currentStack, displayAsBB, 'review');
  // Counts the label after the cut. A stack of 12345 reads "12.3k" here, five characters, and
  // makes the pill tight.
  const tight = label.length > 4 || stack.length > 4;
  // The floor wins in the small sizes: 'sm' goes from 11 to 10 rather than 9.5, 'md' from 12 to 11
  // rather than 10.5, while 'lg' gets its full step to 14.
  const labelPx = tight ? Math.max(isSmall ? 10 : 11, metrics.labelPx - 1.5) : metrics.labelPx;
  return {
    ...metrics,
    label,
    labelPx: nameLabel && !isSmall ? Math.max(13, labelPx) : labelPx,
    gap: tight ? Math.max(4, metrics.gap - 1) : metrics.gap,
    inset: tight ? Math.max(isSmall ? 8 : 10, metrics.inset - 2) : metrics.inset,
  };
}
