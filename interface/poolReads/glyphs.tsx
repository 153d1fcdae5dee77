/*
 * Draws small pictures in code: the suits of a flop as layered CSS gradients in one span, and two
 * kinds of icon as SVG paths looked up by key. All of them are hidden from screen readers, so the
 * caller has to put the meaning into words. An unknown texture draws nothing and an unknown runout
 * a plain circle, while the kind of a read is checked by the compiler.
 */
import { classes } from '../look/classes';
import { SUIT_COLORS } from './palette';

/**
 * Each letter is a key of SUIT_COLORS, and each string needs three of them, because the width of
 * the span is reckoned for three dots.
 */
const TEXTURE_DOTS = new Map([
  ['monotone', 'hhh'],
  ['two_tone', 'hhd'],
  ['rainbow', 'shd'],
]);

/** The suits of a flop as three dots. */
export function SuitTextureDots({ texture, size = 9 }: { texture: string; size?: number }) {
  const suits = [...(TEXTURE_DOTS.get(texture) ?? '')] as (keyof typeof SUIT_COLORS)[];
  if (suits.length === 0) return null;
  // From the start of one dot to the next. At size 9 the gap rounds to 5 and the step is 14, so
  // the dots start at 0, 14 and 28 and the span is 37 wide.
  const step = size + Math.round(size / 2);
  const dots = suits.map(
    (suit, place) =>
      `radial-gradient(closest-side, ${SUIT_COLORS[suit]} calc(100% - 0.5px), transparent) ${place * step}px 0 / ${size}px ${size}px no-repeat`,
  );
  return (
    <span
      className="inline-block shrink-0"
      style={{ width: 2 * step + size, height: size, background: dots.join(', ') }}
      aria-hidden
    />
  );
}

const RUNOUT_PATHS = new Map([
  ['brick', 'M7 3h10v18H7zM10 12h4'],
  ['overcard', 'M7 3h10v18H7zM12 16V8M9 11l3-3 3 3'],
  ['board_pairing', 'M4 6h9v14H4zM11 4h9v14h-7'],
  ['flush_completing', 'M5 12l2.5-4L10 12l-2.5 4zM10.5 12L13 8l2.5 4L13 16zM16 12l2.5-4 2.5 4-2.5 4z'],
  ['straight_completing', 'M3 20h5v-5h5v-5h5V5h3'],
]);

/** What the turn or river brought. */
export const RunoutIcon = ({ runout, size = 20 }: { runout: string; size?: number }) => (
  <svg
    viewBox="0 0 24 24"
    width={size}
    height={size}
    className="shrink-0"
    fill={runout === 'flush_completing' ? 'currentColor' : 'none'}
    stroke="currentColor"
    strokeWidth={1.6}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden
  >
    <path d={RUNOUT_PATHS.get(runout) ?? 'M12 4a8 8 0 1 0 .01 0z'} />
  </svg>
);

const KIND_PATHS = {
  attack: 'M5 12l7-7 7 7M5 19l7-7 7 7',
  value:
    'M12 3v18M16.5 7.5C15.5 6 14 5.5 12 5.5c-2.5 0-4.5 1.2-4.5 3.2 0 4.600 9.5 2 9.5 6.600 0 2-2 3.2-5 3.2-2.2 0-4-.7-5-2.2',
  restraint: 'M4 9c3-3 5 3 8 0s5 3 8 0M4 16c3-3 5 3 8 0s5 3 8 0',
  trap: 'M3 9l4 4 3-6 2 6 2-6 3 6 4-4v9H3z',
  value_heavy: 'M12 3l8 3v6c0 5-3.5 7.5-8 9-4.5-1.5-8-4-8-9V6z',
  give_up: 'M6 21V4M6 5c4-2 8 2 12 0v8c-4 2-8-2-12 0',
  thin_value: 'M4 8h16M4 12h11M4 16h6',
  mixed: 'M12 4v16M5 8h14M5 8l-2 6h5zM19 8l-3 6h5z',
};
/**
 * Has to include every ReadType, since VerdictBadge passes its type on as the kind.
 */
type ReadKind = keyof typeof KIND_PATHS;

export const ReadKindIcon = ({ kind, size = 18, className }: { kind: ReadKind; size?: number; className?: string }) => (
  <svg
    viewBox="0 0 24 24"
    width={size}
    height={size}
    className={classes('shrink-0', className)}
    fill="none"
    stroke="currentColor"
    strokeWidth={2}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden
  >
    <path d={KIND_PATHS[kind]} />
  </svg>
);
