/*
 * Lists the spots by group, each with its frequency, and lets the user pick one by click or by
 * keys. The selection belongs to the parent. Only one button can be reached with Tab; from there
 * the arrows, Home and End select another spot and take the focus along. For this, each button is
 * registered in a map under the slug of its spot.
 */
import { type KeyboardEvent, useRef } from 'react';
import {
  DECISION_SPOT_GROUPS,
  DECISION_SPOTS,
  type DecisionSpot,
  SPOT_MIN_OPPORTUNITIES,
} from '../../insights/spots/decisionSpots';
import { takeKey } from '../kit/keys';
import { MAIN_LIST, useMainList } from '../kit/mainList';
import { classes } from '../look/classes';
import type { SpotCounts } from './spotData';
import { spotIcon } from './spotIcon';

type SpotLibraryNavProps = {
  /**
   * Null until counts are there. The place of the figure then stays empty, whereas a dash means
   * that this spot has no count or too small a one.
   */
  counts: SpotCounts | null;
  selected: DecisionSpot | null;
  onSelect: (spot: DecisionSpot) => void;
};

/** All spots, one stop for Tab. In a narrow window only their signs. */
export function SpotLibraryNav({ counts, selected, onSelect }: SpotLibraryNavProps) {
  const items = useRef(new Map<string, HTMLButtonElement>());
  useMainList();
  function moveByKeys(event: KeyboardEvent, spot: DecisionSpot) {
    // Places are counted through DECISION_SPOTS across all groups, so its order should be that of
    // the groups on the screen. The search is by identity and needs the same spot objects in both.
    const [place, last] = [DECISION_SPOTS.indexOf(spot), DECISION_SPOTS.length - 1];
    // The arrows wrap around: with 10 spots, down from place 9 leads to 0 and up from 0 to 9.
    const places: Record<string, number> = {
      ArrowDown: place === last ? 0 : place + 1,
      ArrowUp: place === 0 ? last : place - 1,
      Home: 0,
      End: last,
    };
    // A key without a place gives -1, where the array has nothing. The function then returns
    // before takeKey, and the key is left to others.
    const next = DECISION_SPOTS[places[event.key] ?? -1];
    if (!next) return;
    takeKey(event);
    onSelect(next);
    // The focus moves in the next frame, after this handler has returned, and the button is looked
    // up only then.
    requestAnimationFrame(() => items.current.get(next.slug)?.focus());
  }

  return (
    <nav
      aria-label="Hero spots library"
      {...MAIN_LIST}
      className="w-[280px] shrink-0 overflow-y-auto border-line border-r px-3 py-4 max-[1100px]:w-14 max-[1100px]:px-2"
    >
      {DECISION_SPOT_GROUPS.map(({ id, label, spots }) => (
        <section key={id} className="mb-4">
          <h2 className="type-caption mb-1 px-3 text-text-2 max-[1100px]:sr-only">{label}</h2>
          {spots.map(spot => {
            const count = counts?.get(spot.slug);
            const isSelected = spot === selected;
            // An unknown count isn't rare. A rare spot is faded and shows a dash in place of its
            // percentage, but it can still be chosen.
            const isRare = count !== undefined && count.opps < SPOT_MIN_OPPORTUNITIES;
            const Icon = spotIcon(spot.icon);
            // Exactly one button has tabIndex 0: the selected spot or, while none is selected, the
            // first of DECISION_SPOTS. Without that fallback Tab couldn't enter the list.
            return (
              <button
                key={spot.slug}
                ref={item => {
                  // React also calls an inline ref with null, before it hands over the button
                  // again on a new render. Those calls are passed over, so the entry stays.
                  if (item) items.current.set(spot.slug, item);
                }}
                type="button"
                aria-label={`${spot.label}. ${spot.description}`}
                aria-current={isSelected}
                title={spot.label}
                tabIndex={spot === (selected ?? DECISION_SPOTS[0]) ? 0 : -1}
                onClick={() => onSelect(spot)}
                onKeyDown={event => moveByKeys(event, spot)}
                className={classes(
                  'grid w-full grid-cols-[20px_1fr_auto] items-center gap-x-3 rounded-lg px-3 py-2 text-left transition hover:bg-card-hover',
                  'max-[1100px]:grid-cols-[20px] max-[1100px]:px-2.5',
                  isSelected && 'bg-white/8',
                  isRare && 'opacity-50',
                )}
              >
                <Icon size={16} strokeWidth={1.75} className={isSelected ? 'text-accent' : 'text-text-2'} aria-hidden />
                <span className="truncate font-medium text-[14px] max-[1100px]:hidden">{spot.shortLabel}</span>
                <span className="font-mono text-[12px] text-text-2 max-[1100px]:hidden">
                  {count && !isRare ? `${count.frequency.toFixed(0)}%` : counts && '—'}
                </span>
                <span className="col-start-2 col-end-4 truncate text-[12px] text-text-2 max-[1100px]:hidden">
                  {spot.description}
                </span>
              </button>
            );
          })}
        </section>
      ))}
    </nav>
  );
}
