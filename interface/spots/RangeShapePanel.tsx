/*
 * Shows how the range behind a spot's line divides into categories, as one stacked bar with a
 * legend. Each row is weighted by how often its hands took one of the spot's primary actions;
 * rangeShape turns the weighted rows into a name, a tooltip and shares. Bar and legend read the
 * same categories, so their order and colours agree.
 */
import type { HeroRangeRow } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { type DecisionSpot, SPOT_ACTION_FILTERS } from '../../insights/spots/decisionSpots';
import { Tooltip } from '../pieces/Tooltip';
import { rangeShape } from './rangeShape';
import { SpotPanel } from './SpotPanel';

/** What the range is made of with which he took the line. */
export function RangeShapePanel({ spot, rows }: { spot: DecisionSpot; rows: HeroRangeRow[] }) {
  // A spot may have several primary actions, and their counts are added: a row with 3 raises and 2
  // jams weighs 5 if both belong to the line.
  const taken = SPOT_ACTION_FILTERS.filter(({ actionId }) => spot.primaryActions.includes(actionId));
  const shape = rangeShape(rows, row => sumOf(taken, ({ key }) => row[key]));
  // Without a shape the whole panel is left out, title included.
  if (!shape) return null;
  // Shares are fractions, so 0.25 fills a quarter of the bar. The legend rounds each one by
  // itself, and three equal thirds read 33% each, 99% together.
  return (
    <SpotPanel
      title="Composition"
      note={
        <Tooltip text={shape.tooltip}>
          <button type="button" className="cursor-help rounded bg-white/8 px-2 py-0.5 text-text">
            {shape.name}
          </button>
        </Tooltip>
      }
    >
      <div className="flex h-4 overflow-hidden rounded-full bg-white/5">
        {shape.categories.map(({ key, share, color }) => (
          <span key={key} className="shrink-0" style={{ width: `${share * 100}%`, background: color }} />
        ))}
      </div>
      <ul className="mt-3 flex flex-wrap gap-x-5 gap-y-1 text-[12px] text-text-2">
        {shape.categories.map(({ key, label, share, color }) => (
          <li key={key} className="flex items-center gap-1.5">
            <span className="size-2 rounded-full" style={{ background: color }} aria-hidden />
            {label} <b className="font-mono text-text">{(share * 100).toFixed(0)}%</b>
          </li>
        ))}
      </ul>
    </SpotPanel>
  );
}
