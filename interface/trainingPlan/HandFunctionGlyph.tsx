import { handFunctionClass, type PlanBlock, planBlockStreet } from '../../drills/trainingPlan';

type HandFunctionGlyphProps = Pick<PlanBlock, 'street' | 'handFunction'> & { size: number };

/** Of a board of five. "Any street" has them all. */
const CARD_COUNTS: Partial<Record<string, number>> = { flop: 3, turn: 4 };

/** What each class of hands wants: to be paid, to see it through, to get there, or to steal. */
const SIGNS = {
  value: 'M5 16L16 5L27 16',
  catcher: 'M8 4V10C8 14.5 12 17 16 18.5C20 17 24 14.5 24 10V4Z',
  draw: 'M5 17C11 17 11 5 16 5S21 17 27 17',
  air: 'M8 5L24 17M24 5L8 17',
};

/** Stands for a block of the training plan: what its hands want, above the board on which they want it. */
export const HandFunctionGlyph = ({ street, handFunction, size }: HandFunctionGlyphProps) => (
  <svg viewBox="0 0 32 32" width={size} height={size} fill="none" strokeWidth={1.75} className="shrink-0" aria-hidden>
    <path
      d={SIGNS[handFunctionClass(handFunction)]}
      strokeLinecap="round"
      strokeLinejoin="round"
      className="stroke-accent"
    />
    {[0, 1, 2, 3, 4].map(card => (
      <rect
        key={card}
        x={4 + card * 5}
        y={22.5}
        width={4}
        height={5.5}
        rx={1}
        className={card < (CARD_COUNTS[planBlockStreet({ street })] ?? 5) ? 'fill-white/70' : 'fill-white/15'}
      />
    ))}
  </svg>
);
