/*
 * Draws a wide banner for the training plan block being drilled, with its title, street, count and
 * a progress line along the bottom edge. The texts and numbers come from planBannerView, and the
 * components here only place and colour them. Behind them lies a decorative stack of hexagons. The
 * banner is hidden on narrow screens.
 */
import { type PlanBlockMatch, planBlockStreet, planBlockTitle } from '../../../drills/trainingPlan';
import { classes } from '../../look';
import { TonePill } from '../../pieces/TonePill';
import { HandFunctionGlyph } from '../../trainingPlan';
import { cornersText, flatHexagon } from '../../trainingPlan/medallion';
import { planBannerView } from './planBanner.view';

/** Says which block of the training plan is drilled, and how much of it is left or what came of it. */
export function PlanBlockBanner({ match }: { match: PlanBlockMatch }) {
  const { block } = match;
  // A null fraction means that the block has no target above 0, and the progress line is then left
  // out.
  const { place, shown, target, isClear, left, fraction } = planBannerView(match);
  return (
    <section
      aria-label="Training plan"
      className="plan-banner relative flex h-[88px] shrink-0 animate-[banner-arrives_0.35s_var(--ease-calm)_backwards] items-center gap-4 overflow-hidden border-line border-b bg-card px-6 max-lg:hidden"
    >
      <PlanBannerArtwork />
      <HandFunctionGlyph street={block.street} handFunction={block.handFunction} size={34} />
      <div className="min-w-0 flex-1">
        <p className="type-caption text-text-2">Now drilling · {place}</p>
        <p className="mt-0.5 flex items-center gap-3">
          <span className="truncate type-title">{planBlockTitle(block)}</span>
          <TonePill tone="street">{planBlockStreet(block)}</TonePill>
        </p>
      </div>
      <p className="relative text-right">
        <span className={classes('font-bold text-[28px] leading-8', isClear && 'text-good')}>{shown}</span>
        <span className="text-text-2">/{target}</span>
        <span className="type-small block text-text-2">{left}</span>
      </p>
      {fraction !== null && <PlanBlockProgressLine fraction={fraction} isClear={isClear} />}
    </section>
  );
}

/**
 * The fraction is capped at 1, so 12 of 10 hands fills the line and doesn't overflow it. The
 * blurred light at the tip sits beside the bar, not within it, because the bar clips its content
 * for the moving sheen. It shows only between the start and a clear block: at 0 there is no tip
 * yet.
 */
const PlanBlockProgressLine = ({ fraction, isClear }: { fraction: number; isClear: boolean }) => (
  <span className="absolute inset-x-0 bottom-0 h-[3px] bg-white/6" aria-hidden>
    <span
      className={classes(
        'relative block h-full overflow-hidden transition-[width] duration-500',
        isClear ? 'bg-good' : 'bg-linear-to-r from-white/10 to-accent',
      )}
      style={{ width: `${Math.min(1, fraction) * 100}%` }}
    >
      <span className="sheen absolute inset-y-0 w-24 bg-linear-to-r from-transparent via-white/60 to-transparent" />
    </span>
    {fraction > 0 && !isClear && (
      <span
        className="absolute bottom-0 h-2 w-8 -translate-x-1/2 animate-[breathe_2.4s_ease-in-out_infinite] rounded-full bg-accent/60 blur-[6px]"
        style={{ left: `${Math.min(1, fraction) * 100}%` }}
      />
    )}
  </span>
);

/**
 * From the largest at the bottom to the smallest on top. The place in the list sets everything
 * else: the last one, tier 4, is centred at y = 24 - 48 = -24, turned by 44, has an opacity of
 * 0.16 and arrives after 440 ms. The radii also serve as React keys, so they have to differ.
 */
const RADII = [96, 76, 57, 39, 23];

/** Hexagons lying on each other, each a little turned. */
const PlanBannerArtwork = () => (
  <svg viewBox="-100 -60 200 120" className="-right-4 absolute bottom-[-18px] h-[120px]" aria-hidden>
    {RADII.map((radius, tier) => (
      <polygon
        key={radius}
        points={cornersText(flatHexagon({ x: 0, y: 24 - tier * 12 }, radius, tier * 11))}
        fill="none"
        stroke="white"
        strokeOpacity={0.07 + tier * 0.0225}
        className="animate-[arrive_0.4s_backwards]"
        style={{ animationDelay: `${200 + tier * 60}ms` }}
      />
    ))}
  </svg>
);
