/*
 * Draws the marks that sum up a read: what to do, how sure it is, and where the opponent's fold
 * rate lies. Each takes its colours from useLook and the --read-* variables, so it has to be
 * rendered below a MaterialColors. The dots and the bar are announced as single images with a
 * label, because their parts say nothing to a screen reader. Confidence also changes the bar: a
 * read that rests on the pool is striped and its marker hollow.
 */
import type { PoolRead, ReadConfidence, ReadType } from '../../insights/pool/poolRead';
import { toWholePct } from '../../insights/pool/poolRead';
import { classes } from '../look/classes';
import { ReadKindIcon } from './glyphs';
import { CONFIDENCE_LEVELS, POPULATION_WIDE, useLook } from './material';
import { faded } from './palette';

/** What to do: on paper a stamp, elsewhere a sign with a word. */
export function VerdictBadge({ type, isSmall }: { type: ReadType; isSmall?: boolean }) {
  const { verdicts, isPaper } = useLook();
  const { label, color, glyph } = verdicts[type];
  // The instrument uses the drawn icon, which takes its colour from the text. The stamp below uses
  // the character from the look instead and hides it from screen readers, so that only the label
  // is spoken.
  if (!isPaper) {
    return (
      <span
        className={classes('inline-flex items-center gap-1.5 font-bold', isSmall ? 'text-[14px]' : 'text-[18px]')}
        style={{ color }}
      >
        <ReadKindIcon kind={type} size={isSmall ? 14 : 18} />
        {label}
      </span>
    );
  }
  return (
    <span
      className={classes(
        'inline-flex rotate-[-1.4deg] items-center gap-1.5 whitespace-nowrap border-2 px-1.5 font-extrabold font-mono uppercase leading-5 tracking-[0.08em] opacity-95',
        isSmall ? 'text-[11px]' : 'text-[13px]',
      )}
      style={{ color, borderColor: color }}
    >
      <span aria-hidden>{glyph}</span>
      {label}
    </span>
  );
}

export function ConfidenceDots({ confidence, size = 6 }: { confidence: ReadConfidence; size?: number }) {
  const { isPaper } = useLook();
  const { dots, ...level } = CONFIDENCE_LEVELS[confidence];
  // On the instrument a pool read is described as population-wide, while on paper it keeps its own
  // words about a thin sample.
  const sub = confidence === 'pool' && !isPaper ? POPULATION_WIDE : level.sub;
  return (
    <span role="img" aria-label={sub} data-tip={sub} className="inline-flex gap-1 py-1">
      {[1, 2, 3].map(dot => (
        <span
          key={dot}
          className="rounded-full border border-(--read-soft)"
          style={{
            width: size,
            height: size,
            ...(dot <= dots ? { background: 'var(--read-soft)' } : { opacity: 0.45 }),
          }}
        />
      ))}
    </span>
  );
}

/** The opponent's fold rate between that of the pool and the one that a bluff needs. */
export function PoolVsBreakEvenBar({ read }: { read: PoolRead }) {
  const { type, pool, breakeven, rate, confidence, domain } = read;
  const { color } = useLook().verdicts[type];
  // The ends of the scale. They have to differ, as the distance between them is a divisor, and the
  // values have to lie between them, as nothing is clamped.
  const [low, high] = domain;
  const placeOf = (value: number) => ((value - low) / (high - low)) * 100;
  // Works in either direction, since a rate may lie below the pool as well as above it. On a
  // domain from 0.2 to 0.7, a pool of 0.4 and a rate of 0.55 stand at 40% and 70%, so the band
  // starts at 40% and is 30% wide.
  const between = (a: number, b: number) => ({
    left: `${Math.min(placeOf(a), placeOf(b))}%`,
    width: `${Math.abs(placeOf(a) - placeOf(b))}%`,
  });
  const isThin = confidence === 'pool';
  // A value read isn't about bluffing, so it gets neither the dashed line nor the stronger band.
  // For the others that band covers the part of the rate above break-even, where folds alone pay
  // for the bluff.
  const hasBreakEven = type !== 'value';
  // The stripes repeat every 7px, 3px of colour and 4px of nothing, so a thin read looks lighter
  // than a solid one at the same percentage.
  const fill = (percent: number) =>
    isThin
      ? `repeating-linear-gradient(45deg, ${faded(color, percent)} 0 3px, transparent 3px 7px)`
      : faded(color, percent);
  const words = `Folds ${toWholePct(rate)}%, the pool ${toWholePct(pool)}%, a bluff needs ${toWholePct(breakeven)}%`;
  return (
    <span role="img" aria-label={words} data-tip={words} className="relative block h-[30px]">
      <span className="absolute inset-x-0 top-1/2 h-0.5 bg-(--read-line)" />
      <span className="absolute top-2.5 h-2.5" style={{ ...between(pool, rate), background: fill(30) }} />
      {hasBreakEven && rate > breakeven && (
        <span
          className="absolute top-2 h-3.5"
          style={{ ...between(breakeven, rate), background: fill(isThin ? 50 : 62) }}
        />
      )}
      <span className="absolute inset-y-1 border-(--read-soft) border-l-2" style={{ left: `${placeOf(pool)}%` }} />
      {hasBreakEven && (
        <span
          className="absolute inset-y-1 border-stamp border-l-2 border-dashed"
          style={{ left: `${placeOf(breakeven)}%` }}
        />
      )}
      <span
        className="-translate-x-1/2 absolute top-[9px] size-3 rotate-45 border-2"
        style={{ left: `${placeOf(rate)}%`, borderColor: color, background: isThin ? 'var(--read-ground)' : color }}
      />
    </span>
  );
}
