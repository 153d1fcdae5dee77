/*
 * Draws up to two small charts of the pool's folds, by bet size and by the high card of the board.
 * FoldCharts decides which exist and hands down the colour of the verdict. Both charts measure
 * their values against their own largest one, so heights and tints show differences within a chart
 * and cannot be compared between the two.
 */
import type { PoolRead } from '../../insights/pool/poolRead';
import { toWholePct } from '../../insights/pool/poolRead';
import { advisedSize, BET_SIZE_STEPS } from '../../insights/pool/readAdvice';
import { useLook } from './material';
import { faded } from './palette';
import { ReadSection } from './ReadSection';

/** How the pool folds to each size and on each height of flop. */
export function FoldCharts({ read }: { read: PoolRead }) {
  const { verdicts, isPaper } = useLook();
  const { size, texture, type } = read;
  const { color } = verdicts[type];
  // Either chart can stand alone. With neither, no empty grid is left in the card.
  if (!size && !texture) return null;
  return (
    <div className="grid gap-x-8 @2xl:grid-cols-2">
      {size && (
        <ReadSection title={isPaper ? 'Fold × bet size · pool' : 'By bet size'}>
          <FoldBySizeChart vals={size} color={color} marked={advisedSize(read).index} />
        </ReadSection>
      )}
      {texture && (
        <ReadSection title={isPaper ? 'Fold × board high card · pool' : 'By board high card'}>
          <FoldByHighCardChart texture={texture} color={color} />
        </ReadSection>
      )}
    </div>
  );
}

/**
 * A floor for the scale. If the pool folds to nothing, the tint of a high card would otherwise be
 * 0 divided by 0, which is NaN.
 */
const SMALLEST_SCALE = 0.01;

function FoldBySizeChart({ vals, color, marked }: { vals: number[]; color: string; marked: number }) {
  // Bars run from 12px to 44px: with a top of 0.60, a fold of 0.30 gets 12 + 16 = 28px. A value of
  // 0 is drawn as a 4px stub under a dash, not as 0%. The tallest bar still leaves room for its
  // percentage within the 68px column.
  const scale = Math.max(SMALLEST_SCALE, ...vals);
  return (
    <ol className="grid grid-cols-5 gap-2">
      {vals.map((fold, place) => {
        // The index comes from advisedSize, which ReadCard also uses for the size in its diagram,
        // so the marked bar and the diagram agree.
        const isMarked = place === marked;
        // Values and steps are matched by position. More values than steps would throw here.
        const { label } = BET_SIZE_STEPS[place]!;
        return (
          <li
            key={label}
            className="flex flex-col items-center text-[12px] text-(--read-soft)"
            style={isMarked ? { color, fontWeight: 700 } : undefined}
          >
            <span className="flex h-[68px] w-full flex-col items-center justify-end gap-1 leading-4">
              {fold > 0 ? `${toWholePct(fold)}%` : '–'}
              <span
                className="w-full max-w-[26px] transition-[height] duration-400 motion-reduce:transition-none starting:h-0! rounded-t-[3px] bg-(--read-bar)"
                style={{
                  height: fold > 0 ? 12 + (fold / scale) * 32 : 4,
                  background: isMarked ? color : undefined,
                  transitionDelay: `${place * 55}ms`,
                }}
              />
            </span>
            <span className="mt-1 leading-4">{label}</span>
          </li>
        );
      })}
    </ol>
  );
}

/**
 * In the order of the texture's values, which carry no names of their own. The labels are also the
 * React keys.
 */
const HIGH_CARD_LABELS = ['A/K', 'BDW', 'MID', 'LOW'];

function FoldByHighCardChart({
  texture: { vals, peak },
  color,
}: {
  texture: NonNullable<PoolRead['texture']>;
  color: string;
}) {
  // Here the scale sets the amount handed to faded: the highest fold gets 42, half of it 21. The
  // frame follows the peak delivered with the data, which is not worked out again from the values.
  const scale = Math.max(SMALLEST_SCALE, ...vals);
  return (
    <ol className="grid grid-cols-4 gap-2 pt-7">
      {vals.map((fold, place) => (
        <li key={HIGH_CARD_LABELS[place]} className="text-center text-[12px]">
          <span
            className="block rounded-md font-bold text-(--read-text) leading-[38px]"
            style={{
              background: faded(color, (fold / scale) * 42),
              boxShadow: place === peak ? `inset 0 0 0 1.5px ${color}` : 'inset 0 0 0 1px var(--read-line)',
            }}
          >
            {fold > 0 ? toWholePct(fold) : '–'}
          </span>
          <span
            className="mt-1 block font-mono text-(--read-soft) leading-4"
            style={place === peak ? { color, fontWeight: 700 } : {}}
          >
            {HIGH_CARD_LABELS[place]}
          </span>
        </li>
      ))}
    </ol>
  );
}
