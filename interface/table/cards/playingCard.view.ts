import type { CSSProperties } from 'react';

export type CardSize = 'xs' | 'sm' | 'md' | 'lg' | 'xl' | '2xl' | 'immersive';
export type CardVariant = 'default' | 'review';

/** In pixels. Rank, suit and inset are those of the review face; the radius is everywhere the same. */
export const CARD_SIZES = {
  xs: { w: 24, h: 32, rank: 14, suit: 11, inset: 3, radius: 6 },
  sm: { w: 28, h: 36, rank: 16, suit: 12, inset: 3, radius: 7 },
  md: { w: 32, h: 44, rank: 18, suit: 13, inset: 4, radius: 8 },
  lg: { w: 40, h: 56, rank: 22, suit: 16, inset: 4, radius: 10 },
  xl: { w: 48, h: 64, rank: 26, suit: 18, inset: 5, radius: 12 },
  '2xl': { w: 56, h: 80, rank: 32, suit: 22, inset: 6, radius: 14 },
};
/** The board's own size has no review face, so that one is small there. */
export const cardMetrics = (size: string) => CARD_SIZES[size as keyof typeof CARD_SIZES] ?? CARD_SIZES.sm;

/** Rank and suit of the classic face, which stand one above the other. */
const CLASSIC_TEXTS = {
  xs: { rank: 12, suit: 12 },
  sm: { rank: 14, suit: 14 },
  md: { rank: 16, suit: 16 },
  lg: { rank: 18, suit: 18 },
  xl: { rank: 24, suit: 20 },
  '2xl': { rank: 24, suit: 24 },
};

const FOUR_COLORS: ReadonlyMap<string, string> = new Map([
  ['h', '#dc2626'],
  ['d', '#2563eb'],
  ['c', '#065f46'],
]);
const DARK_SUIT = '#3f3f46';
const PAPER = '#faf8f3';
const PAPER_SHADOW = '0 1px 2px rgb(0 0 0 / 0.35), inset 0 0 0 0.5px rgb(0 0 0 / 0.1)';
const WHITE_FACE = 'linear-gradient(145deg, #ffffff, #f8f9fa)';
const WHITE_SHADOW = '0 1px 2px rgb(0 0 0 / 0.28), inset 0 0 0 1px rgb(0 0 0 / 0.08)';
const COLORED_SHADOW = '0 1px 2px rgb(0 0 0 / 0.28), inset 0 1px 0 rgb(255 255 255 / 0.18)';

type CardLook = { size: CardSize; variant: CardVariant; fourColorDeck: boolean; isHidden: boolean };

/** How a card is drawn. Anything that is no card shows a question mark. */
export function playingCardView(card: string | null | undefined, look: CardLook) {
  const { size, variant, fourColorDeck, isHidden } = look;
  const isReview = variant === 'review';
  const isImmersive = size === 'immersive' && !isReview && !isHidden;
  const metrics = isImmersive ? { ...CARD_SIZES.lg, radius: 8 } : cardMetrics(size);
  const { rank, suit } = isHidden ? { rank: '?', suit: '' } : readFace(card);
  const isColored = fourColorDeck && !isHidden;
  const texts = isReview
    ? metrics
    : isImmersive
      ? { rank: 20, suit: isColored ? 14 : 20 }
      : classicTexts(size, isColored);

  const box: CSSProperties = {
    width: metrics.w,
    height: metrics.h,
    borderRadius: metrics.radius,
    background: isColored ? (FOUR_COLORS.get(suit) ?? DARK_SUIT) : isReview ? PAPER : WHITE_FACE,
    boxShadow: isReview ? PAPER_SHADOW : isColored ? COLORED_SHADOW : WHITE_SHADOW,
    color: inkOf(suit, look),
  };
  return {
    rank,
    suit,
    box,
    rankPx: texts.rank,
    suitPx: texts.suit,
    rankWeight: isImmersive ? 800 : isColored && !isReview ? 700 : 600,
    suitOpacity: isColored ? (isReview ? 0.7 : 0.6) : 1,
    /** The review face has its rank in one corner and its suit in the other. */
    insetPx: isReview && !isHidden ? metrics.inset : null,
  };
}

function readFace(card: string | null | undefined) {
  if (!card || card.length < 2) return { rank: '?', suit: '' };
  const rank = card.charAt(0).toUpperCase();
  return { rank: rank === 'T' ? '10' : rank, suit: card.charAt(1).toLowerCase() };
}

function classicTexts(size: string, isColored: boolean) {
  const texts = CLASSIC_TEXTS[size as keyof typeof CLASSIC_TEXTS] ?? CLASSIC_TEXTS.sm;
  return isColored ? { ...texts, suit: texts.rank * 0.75 } : texts;
}

function inkOf(suit: string, { variant, fourColorDeck, isHidden }: CardLook): string {
  if (isHidden) return '#9aa0a6';
  if (fourColorDeck) return '#ffffff';
  const isRed = suit === 'h' || suit === 'd';
  if (variant === 'review') return isRed ? '#d94f3b' : '#0b0b0e';
  return isRed ? '#dc2626' : '#18181b';
}
