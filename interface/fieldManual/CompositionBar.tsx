/*
 * Draws the shares of a showdown composition as one stacked bar with a legend below. Both are
 * filtered from the same list, so order and colors agree, but each has its own threshold.
 */
import { toWholePct } from '../../insights/pool/poolRead';
import { COMPOSITION_BUCKETS } from '../../insights/pool/showdownTells';

/**
 * Shares and thresholds are fractions of 1: a share of 0.25 is drawn 25% wide and named "25%".
 */
type CompositionBarProps = { composition: Record<string, number>; barFrom: number; legendFrom: number };

/** What hands at showdown are made of. Shares below `barFrom` are not drawn, those below `legendFrom` not named. */
export function CompositionBar({ composition, barFrom, legendFrom }: CompositionBarProps) {
  // The order comes from the buckets, not from the record, and a bucket missing there counts as 0.
  // Such a bucket is never drawn, even with `barFrom` at 0, but the legend lists it if
  // `legendFrom` is 0. The remaining shares are not scaled up, so whatever is left out of the bar
  // shows as bare track.
  const shares = COMPOSITION_BUCKETS.map(bucket => ({ ...bucket, share: composition[bucket.key] ?? 0 }));
  return (
    <div>
      <div className="flex h-2.5 gap-px overflow-hidden rounded-full bg-white/6">
        {shares
          .filter(({ share }) => share > 0 && share >= barFrom)
          .map(({ key, label, color, share }) => (
            <span
              key={key}
              title={`${label} ${toWholePct(share)}%`}
              style={{ width: `${share * 100}%`, background: color }}
            />
          ))}
      </div>
      <ul className="mt-3 grid grid-cols-2 gap-x-6 gap-y-1 text-[13px] leading-5">
        {shares
          .filter(({ share }) => share >= legendFrom)
          .map(({ key, label, color, share }) => (
            <li key={key} className="flex items-center gap-2">
              <span className="size-2.5 shrink-0 rounded-[3px]" style={{ background: color }} />
              <span className="flex-1 text-text-2">{label}</span>
              <b>{toWholePct(share)}%</b>
            </li>
          ))}
      </ul>
    </div>
  );
}
