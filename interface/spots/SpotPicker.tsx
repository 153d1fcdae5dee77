/*
 * Draws the spots as a grid of cards, one section for each group, and hands the chosen spot to
 * onSelect. The picker keeps no state: it looks up each card's count by slug in the map it is
 * given. A null map means that the counts are still to come, while a map without the slug means
 * that this spot has no figure. SpotCard shows these two cases differently, so they must not be
 * merged.
 */
import type { HeroSpotCount } from '../../bridge/requests';
import { DECISION_SPOT_GROUPS, type DecisionSpot, SPOT_MIN_OPPORTUNITIES } from '../../insights/spots/decisionSpots';
import { classes } from '../look/classes';
import type { SpotCounts } from './spotData';
import { spotIcon } from './spotIcon';

type SpotPickerProps = { counts: SpotCounts | null; onSelect: (spot: DecisionSpot) => void };

/** Stands there until a spot is chosen. */
export const SpotPicker = ({ counts, onSelect }: SpotPickerProps) => (
  <div className="min-h-0 flex-1 overflow-y-auto px-8 py-8 low:px-5 low:py-5">
    <h1 className="type-heading">
      Pick a <em className="text-accent not-italic">spot</em>
    </h1>
    <p className="mt-1 text-text-2">
      How often you take each line. Open one for your hand range, action breakdown and hands.
    </p>
    {DECISION_SPOT_GROUPS.map(({ id, label, spots }) => (
      <section key={id} className="mt-7">
        <h2 className="type-caption mb-3 text-text-2">{label}</h2>
        <div className="grid grid-cols-[repeat(auto-fill,minmax(220px,1fr))] gap-3">
          {spots.map(spot => (
            <SpotCard
              key={spot.slug}
              spot={spot}
              count={counts?.get(spot.slug)}
              isLoading={!counts}
              onSelect={onSelect}
            />
          ))}
        </div>
      </section>
    ))}
  </div>
);

type SpotCardProps = Pick<SpotPickerProps, 'onSelect'> & {
  spot: DecisionSpot;
  count?: HeroSpotCount;
  /**
   * While this is true the place of the figure stays blank, and the card is neither faded nor
   * marked as having few hands.
   */
  isLoading: boolean;
};

function SpotCard({ spot, count, isLoading, onSelect }: SpotCardProps) {
  // A percentage of very few chances says little, so it is held back below SPOT_MIN_OPPORTUNITIES.
  // A missing count fails the same test, which is why the reads of count below need no check
  // beyond isKnown.
  const isKnown = count !== undefined && count.opps >= SPOT_MIN_OPPORTUNITIES;
  const Icon = spotIcon(spot.icon);
  return (
    <button
      type="button"
      aria-label={`${spot.label}. ${spot.description}`}
      onClick={() => onSelect(spot)}
      className={classes(
        'flex min-h-32 flex-col rounded-card border border-line bg-card p-4 text-left transition hover:bg-card-hover',
        !isKnown && !isLoading && 'opacity-50',
      )}
    >
      <span className="flex h-7 w-full items-start justify-between">
        <Icon size={20} strokeWidth={1.75} className="text-accent" aria-hidden />
        <span className={isKnown ? 'font-mono font-semibold text-[20px]' : 'type-small text-text-2'}>
          {isKnown ? `${count.frequency.toFixed(0)}%` : !isLoading && 'Few hands'}
        </span>
      </span>
      <span className="mt-2 font-semibold text-[15px]">{spot.shortLabel}</span>
      <span className="type-small line-clamp-2 text-text-2">{spot.description}</span>
      {/* The count's line is there before the count, so that no card grows under the pointer. */}
      <span className="mt-auto h-6 pt-2 font-mono text-[11px] text-text-2 leading-4">
        {isKnown && `${count.actions.toLocaleString()} of ${count.opps.toLocaleString()}`}
      </span>
    </button>
  );
}
