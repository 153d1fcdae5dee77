/*
 * Draws a small picture for each kind of mistake from a table of marks. MARKS says which of card,
 * chip and raise carry the accent, outlined or filled, and the component turns that into shapes.
 * In the table, outlined goes with what was left undone and filled with what was overdone. As a
 * Record over MistakeKindKey, it must have an entry for each kind to compile.
 */
import type { MistakeKindKey } from './mistakeKinds';

type Mark = 'outlined' | 'filled';
/** What each kind marks: the hand that was played or not, or the chips that went in or did not. */
const MARKS: Record<MistakeKindKey, { card?: Mark; chip?: Mark; raise?: Mark }> = {
  overfold: { card: 'outlined' },
  overcontinue: { card: 'filled' },
  missed_aggression: { chip: 'outlined' },
  excess_aggression: { chip: 'filled' },
  missed_raise: { raise: 'outlined' },
  overraise: { raise: 'filled' },
  overshove: { chip: 'filled', raise: 'filled' },
  unknown: {},
};

type MistakeKindIconProps = { kind: MistakeKindKey; size?: number; accent?: string; className?: string };

/** Two cards and the chips beside them. The kind's name stands next to it. */
export function MistakeKindIcon({ kind, size = 24, accent = '#EE7B30', className }: MistakeKindIconProps) {
  // A raise changes the chip too: two circles are stacked, and the lower one takes the accent only
  // if chip is set. So overshove has both in the accent, while missed_raise has a plain one below
  // an outlined one.
  const { card, chip, raise } = MARKS[kind];
  // An unknown kind has no marks: both cards are plain and paler, and the line under them is left
  // out.
  const isFaded = kind === 'unknown';
  const markOf = (mark: Mark, width: number) =>
    mark === 'filled' ? { fill: accent } : { fill: 'none', stroke: accent, strokeWidth: width };
  const plainCard = { fill: 'none', stroke: 'currentColor', strokeWidth: 1.3 };
  return (
    <svg viewBox="0 0 24 24" width={size} height={size} className={className} aria-hidden>
      {!isFaded && <rect x="2.6" y="19" width="18.8" height="1.9" rx="0.95" fill="currentColor" opacity="0.26" />}
      <rect
        x={1.6}
        y={8.6}
        width={6.2}
        height={8.8}
        rx={1.4}
        transform="rotate(-13 4.7 13)"
        {...plainCard}
        opacity={isFaded ? 0.42 : 0.5}
      />
      <rect
        x={6.6}
        y={8}
        width={6.2}
        height={8.8}
        rx={1.4}
        transform="rotate(11 9.7 12.4)"
        {...(card ? markOf(card, 1.6) : plainCard)}
        opacity={card ? 1 : isFaded ? 0.5 : 0.85}
      />
      {chip && !raise && <circle cx="18.4" cy="15.2" r="3.3" {...markOf(chip, 1.7)} />}
      {raise && <circle cx="18.4" cy="15.8" r="3.3" fill={chip ? accent : 'currentColor'} opacity="0.85" />}
      {raise && <circle cx="18.4" cy="9.2" r="3.3" {...markOf(raise, 1.7)} />}
    </svg>
  );
}
