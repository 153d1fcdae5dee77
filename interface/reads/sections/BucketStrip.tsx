// Only the gallery shows this.
import { useState } from 'react';
import type { RangeBucket } from '../../../poker/rangeBuckets';
import type { RangePanel } from '../../../reads/outlook/buildReadOutlook';
import type { RangeBucketRow } from '../../../reads/range/rangeBuckets';
import { classes } from '../../look';
import { RoleSwatch } from '../BucketRoleIcon';
import { ComboPipsChip } from '../CardTokens';
import type { BindClaim } from '../useEvidenceTooltip';

/**
 * What BucketStrip needs from its section: the range to draw, whether to mark folds, and the
 * source of the claim handlers.
 */
type BucketStripProps = {
  range: RangePanel;
  /** Hatches what folds to the player's bet or raise. */
  showsFolds: boolean;
  /**
   * Called with a claim id, and the result is spread onto an element. Buckets use `b-` plus their
   * role, and the dashed part at the end uses `blockers`.
   */
  bind: BindClaim;
};

/**
 * Both stripes are half transparent, so the colour of the bucket still shows through the part that
 * folds.
 */
const HATCH = 'repeating-linear-gradient(45deg, rgb(0 0 0 / 0.62) 0 4px, rgb(0 0 0 / 0.18) 4px 8px)';
/**
 * Limits only the chips below the strip, which itself draws every bucket. With five buckets, three
 * chips appear and the button says "+ 2 more".
 */
const SHOWN = 3;
/** A bucket that folds so often is as good as gone. */
const MOSTLY_FOLDS = 0.84;

/** His range by how the hand stands against it. A part that is pressed says more. */
export function BucketStrip({ range: { buckets, ghost }, showsFolds, bind }: BucketStripProps) {
  // The role whose detail is open. It stays after the pointer leaves, unlike focus, which lasts
  // only while the pointer is over a part or chip.
  const [pinned, setPinned] = useState<RangeBucket | null>(null);
  const [focus, setFocus] = useState<RangeBucket | null>(null);
  const [all, setAll] = useState(false);
  // Looked up again on each render, so a pinned role that is absent from a new range simply shows
  // no detail.
  const detail = buckets.find(({ role }) => role === pinned);
  // ghost.frac is measured against what is left of the range, so it is turned into a share of both
  // together: 0.25 gives 0.25 / 1.25 = 20%. The buckets are then scaled to the other 80%, and one
  // with a widthPct of 50 takes 40% of the strip.
  const ghostPct = ghost ? (ghost.frac / (1 + ghost.frac)) * 100 : 0;
  // Segments and chips both take their handlers from here, so hovering or pressing either one acts
  // on the same role in both places.
  const handlersOf = (role: RangeBucket) => {
    // The role and key handler of the claim are overwritten with undefined after the spread. These
    // elements are real buttons, which have their own role and already turn Enter and Space into a
    // click.
    const claim = bind(`b-${role}`);
    return {
      ...claim,
      role: undefined,
      onKeyDown: undefined,
      // Pressing the pinned role again closes its detail, and pressing another one moves the pin
      // there.
      onClick: () => setPinned(pinned === role ? null : role),
      // The spread claim may bring its own pointer handlers, and defining one here replaces it. So
      // the claim's handler is called first, and then the strip does its own fading.
      onPointerEnter(event: React.PointerEvent<HTMLElement>) {
        claim.onPointerEnter?.(event);
        setFocus(role);
      },
      onPointerLeave(event: React.PointerEvent<HTMLElement>) {
        claim.onPointerLeave?.(event);
        setFocus(null);
      },
    };
  };
  // With no focus nothing fades. Otherwise every role but the focused one does.
  const fades = (role: RangeBucket) => focus !== null && focus !== role;

  return (
    <>
      <div className="flex h-[30px] gap-0.5 overflow-hidden rounded-lg">
        {buckets.map(({ role, label, shareLabel, widthPct, fill, foldPart }) => {
          // A share from 0 to 1: 0.4 hatches the right 40% of the segment, and 0.01 or less
          // hatches nothing. From MOSTLY_FOLDS upwards the whole segment is dimmed to 0.55 as
          // well, unless the stronger fade to 0.25 applies because another role has the focus.
          const folds = showsFolds ? foldPart : 0;
          return (
            <button
              key={role}
              type="button"
              aria-label={`${label}, ${shareLabel}`}
              aria-pressed={pinned === role}
              {...handlersOf(role)}
              className="relative min-w-[22px] cursor-pointer -outline-offset-2 transition-opacity duration-300"
              style={{
                width: `${(widthPct * (100 - ghostPct)) / 100}%`,
                background: fill,
                opacity: fades(role) ? 0.25 : folds >= MOSTLY_FOLDS ? 0.55 : 1,
              }}
            >
              <span
                aria-hidden
                className="absolute inset-y-0 right-0 transition-[width] duration-300 motion-reduce:transition-none"
                style={{ width: `${folds > 0.01 ? folds * 100 : 0}%`, background: HATCH }}
              />
            </button>
          );
        })}
        {ghostPct > 1 && (
          <span
            {...bind('blockers')}
            className="min-w-5 cursor-help rounded-r-lg border border-white/22 border-dashed px-1 text-[11px] text-text-2"
            style={{ width: `${ghostPct}%` }}
          >
            ∅
          </span>
        )}
      </div>
      <ul className="mt-3 flex flex-wrap gap-2">
        {(all ? buckets : buckets.slice(0, SHOWN)).map(({ role, label, shareLabel }) => (
          <li key={role}>
            <button
              type="button"
              aria-pressed={pinned === role}
              {...handlersOf(role)}
              className={classes(
                'type-small flex min-h-8 items-center gap-1.5 rounded-full px-3 transition',
                pinned === role ? 'bg-white/10' : 'bg-white/5 hover:bg-white/8',
                fades(role) && 'opacity-55',
              )}
            >
              <RoleSwatch role={role} size={14} />
              {label} <b className="font-semibold text-text-2">{shareLabel}</b>
            </button>
          </li>
        ))}
        {buckets.length > SHOWN && (
          <li>
            <button
              type="button"
              aria-expanded={all}
              onClick={() => setAll(!all)}
              className="type-small min-h-8 px-2 text-text-2 hover:text-text"
            >
              {all ? 'less' : `+ ${buckets.length - SHOWN} more`}
            </button>
          </li>
        )}
      </ul>
      {detail && <BucketDetail bucket={detail} />}
    </>
  );
}

/**
 * The opened bucket. The equity, the combos and each of the two text lines are left out when they
 * are empty, so a sparse bucket gives a short card.
 */
function BucketDetail({ bucket }: { bucket: RangeBucketRow }) {
  const { role, label, shareLabel, equityLabel, eqColor, combos, line1, line2 } = bucket;
  return (
    <div className="mt-3 space-y-3 rounded-xl bg-white/4 p-3 transition-opacity duration-250 starting:opacity-0">
      <p className="type-small flex flex-wrap items-center gap-x-2">
        <RoleSwatch role={role} />
        <b>{label}</b>
        <span className="text-text-2">{shareLabel} of his range</span>
        {equityLabel && (
          <b className="ml-auto" style={{ color: eqColor }}>
            you: {equityLabel}
          </b>
        )}
      </p>
      {combos.length > 0 && (
        <p className="flex flex-wrap gap-1.5">
          {combos.map(combo => (
            <ComboPipsChip key={combo} combo={combo} />
          ))}
        </p>
      )}
      {[line1, line2].map(
        line =>
          line && (
            <div key={line.label}>
              {line.label && <p className="type-caption text-text-2">{line.label}</p>}
              <p className="text-[14px] leading-[1.6]">{line.text}</p>
            </div>
          ),
      )}
    </div>
  );
}
