/*
 * Holds the fixed measures of the minimal seat for each scale, with no logic of its own. The
 * Record type makes a new scale name fail to compile until it has a full entry.
 */
import type { CardSize } from '../cards/playingCard.view';

export type SeatScale = 'table' | 'compact' | 'default' | 'large';
/**
 * The padding is a CSS shorthand, vertical before horizontal; the type sizes are plain numbers.
 */
type Layout = { padding: string; labelPx: number; stackPx: number };
type Sizes = {
  /**
   * Any string compiles here, while a wrong card size is caught by CardSize.
   */
  avatar: string;
  cards: CardSize;
  narrow: Layout;
  wide: Layout;
  /** How far the card with the stack covers the avatar. */
  overlapPx: number;
};

/** The sizes of the minimal seat style. */
export const SEAT_SCALES: Record<SeatScale, Sizes> = {
  table: {
    avatar: 'md',
    cards: 'md',
    narrow: { padding: '2px 6px', labelPx: 9, stackPx: 10 },
    wide: { padding: '2px 8px', labelPx: 10, stackPx: 12 },
    overlapPx: 8,
  },
  compact: {
    avatar: 'lg',
    cards: 'lg',
    narrow: { padding: '4px 10px', labelPx: 11, stackPx: 13 },
    wide: { padding: '6px 12px', labelPx: 12, stackPx: 15 },
    overlapPx: 8,
  },
  default: {
    avatar: 'xl',
    cards: 'xl',
    narrow: { padding: '4px 10px', labelPx: 11, stackPx: 14 },
    wide: { padding: '8px 16px', labelPx: 12, stackPx: 14 },
    overlapPx: 8,
  },
  large: {
    avatar: '2xl',
    cards: 'xl',
    narrow: { padding: '4px 14px', labelPx: 12, stackPx: 14 },
    wide: { padding: '6px 20px', labelPx: 13, stackPx: 15 },
    overlapPx: 12,
  },
};
