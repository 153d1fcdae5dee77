import type { ReactNode } from 'react';
import { type HandFunctionClass, handFunctionClass, planBlockStreet } from '../../drills/trainingPlan';

type HandFunctionGlyphProps = { street?: string; handFunction?: string; size: number; accent?: string };

const STREET_CARD_COUNTS: Partial<Record<string, number>> = { flop: 3, turn: 4, river: 5 };

/** What the hand is for: to win more, to stand firm, to get there, or to let go. */
const SIGNS: Record<HandFunctionClass, ReactNode> = {
  value: <path d="M17 6L23 16H11Z" fill="currentColor" />,
  catcher: (
    <path d="M11 7H23V12C23 16 20 18 17 19C14 18 11 16 11 12Z" fill="none" stroke="currentColor" strokeWidth="1.75" />
  ),
  draw: (
    <path d="M10 17C12 9 22 9 24 17" fill="none" stroke="currentColor" strokeWidth="1.75" strokeDasharray="3 2.5" />
  ),
  air: <circle cx="17" cy="12" r="5" fill="none" stroke="currentColor" strokeWidth="1.75" strokeDasharray="1.5 3" />,
};

/** A block of the training plan as a small picture: the function of the hand above the cards of its street. */
export function HandFunctionGlyph({ street, handFunction, size, accent = '#ee7b30' }: HandFunctionGlyphProps) {
  const cards = STREET_CARD_COUNTS[planBlockStreet({ street })] ?? 0;
  return (
    <svg viewBox="0 0 34 34" width={size} height={size} className="shrink-0" style={{ color: accent }} aria-hidden>
      {SIGNS[handFunctionClass(handFunction)]}
      {Array.from({ length: 5 }, (_, place) => (
        <rect
          // biome-ignore lint/suspicious/noArrayIndexKey: five places
          key={place}
          x={3 + place * 6}
          y={23}
          width={4}
          height={6}
          rx={1}
          fill="#f2f3f5"
          opacity={place < cards ? 0.85 : 0.16}
        />
      ))}
    </svg>
  );
}
