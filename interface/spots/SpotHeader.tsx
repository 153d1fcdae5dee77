/*
 * Heads the view of a spot with its icon, name and description, a mark for a small sample, and a
 * ring for the frequency. The count and the analytics are separate inputs: the mark depends on the
 * count, the ring on the analytics, and each is left out while its source is absent.
 */
import { TriangleAlert } from 'lucide-react';
import type { HeroSpotAnalytics, HeroSpotCount } from '../../bridge/requests';
import { type DecisionSpot, SPOT_MIN_OPPORTUNITIES } from '../../insights/spots/decisionSpots';
import { formatSpotPct } from './spotFigures';
import { spotIcon } from './spotIcon';

type SpotHeaderProps = {
  spot: DecisionSpot;
  /**
   * Undefined means that no count is known, which isn't the same as a low sample: the mark needs a
   * count below SPOT_MIN_OPPORTUNITIES.
   */
  count: HeroSpotCount | undefined;
  analytics: HeroSpotAnalytics | null;
};

export function SpotHeader({ spot, count, analytics }: SpotHeaderProps) {
  // Drawn twice: once large and faint behind the text, where it takes no pointer events, and once
  // in the small tile.
  const Icon = spotIcon(spot.icon);
  return (
    <header className="relative flex min-h-32 items-center gap-5 pt-5 low:min-h-24 low:pt-3">
      <Icon size={120} strokeWidth={0.75} className="-left-3 pointer-events-none absolute text-white/3" aria-hidden />
      <span className="grid size-12 shrink-0 place-items-center rounded-card bg-accent/12 text-accent">
        <Icon size={22} strokeWidth={1.75} aria-hidden />
      </span>
      <div className="min-w-0 flex-1">
        <h1 className="type-heading flex flex-wrap items-center gap-x-3">
          {spot.label}
          {count && count.opps < SPOT_MIN_OPPORTUNITIES && (
            <span className="inline-flex items-center gap-1.5 rounded-full bg-caution/12 px-2.5 py-0.5 font-medium text-[12px] text-caution tracking-normal">
              <TriangleAlert size={13} strokeWidth={1.75} aria-hidden />
              Low sample
            </span>
          )}
        </h1>
        <p className="text-text-2">{spot.description}</p>
      </div>
      {/* The ring's room is kept, so that nothing moves when the figures come. */}
      <span className="size-[100px] shrink-0 low:size-20">
        {analytics && <FrequencyRing pct={analytics.frequency} />}
      </span>
    </header>
  );
}

/**
 * In units of the 100 by 100 view box. With half of the 6 wide stroke the ring reaches 47 from the
 * centre, so it stays inside the box.
 */
const RADIUS = 44;
/**
 * The length of the whole circle, about 276.5. The arc is a dash of this line.
 */
const AROUND = 2 * Math.PI * RADIUS;

function FrequencyRing({ pct }: { pct: number }) {
  // Only the arc is held between 0 and 100; the text and the label show the number as it came.
  const shown = Math.min(100, Math.max(0, pct));
  // The dash has the length of the share and the gap that of the full circle, so no second dash
  // appears: 25% draws about 69.1 and leaves the rest open. A circle's stroke starts at the right,
  // and the turn by -90 degrees moves the start to the top. At 0 the caps are butt, since round
  // ones would still draw a dot.
  return (
    <svg viewBox="0 0 100 100" className="size-full" role="img" aria-label={formatSpotPct(pct)}>
      <circle cx="50" cy="50" r={RADIUS} fill="none" stroke="white" strokeOpacity="0.08" strokeWidth="6" />
      <circle
        cx="50"
        cy="50"
        r={RADIUS}
        fill="none"
        stroke="var(--color-accent)"
        strokeWidth="6"
        strokeLinecap={shown > 0 ? 'round' : 'butt'}
        strokeDasharray={`${(AROUND * shown) / 100} ${AROUND}`}
        transform="rotate(-90 50 50)"
        className="animate-[fill-ring_0.8s_0.1s_var(--ease-calm)_backwards]"
      />
      <text x="50" y="56" textAnchor="middle" className="fill-text font-mono font-semibold text-[18px]">
        {formatSpotPct(pct)}
      </text>
    </svg>
  );
}
