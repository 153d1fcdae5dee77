import { useState } from 'react';
import type { ChartSpot } from '../../solves/handSolver';
import { LabelledRangeGrid } from '../grids/LabelledRangeGrid';
import {
  chartRangeNotes,
  chartWeights,
  gridIndexClass,
  type HeroCards,
  heroCardsGridIndex,
  sidesOf,
} from './chartRange';
import { SpotFactsLine } from './SpotFactsLine';

const COLOR = [95, 168, 147] as const;

/** The charts from which the flop was solved. */
export function PreflopChartView({ spot, heroCards }: { spot?: ChartSpot | null; heroCards?: HeroCards }) {
  const [handClass, setHandClass] = useState(() => {
    const index = heroCardsGridIndex(heroCards);
    return index >= 0 ? gridIndexClass(index) : 'AA';
  });
  if (!spot) return null;
  const [hero] = sidesOf(spot.heroSide);
  return (
    <div className="@container mx-auto max-w-[1280px]">
      <p className="type-caption text-text-2">Preflop · the ranges going to the flop</p>
      <h2 className="font-title text-[28px] leading-9">{spot.line || 'The spot'}</h2>
      <SpotFactsLine spot={spot} />
      <div className="mt-4 grid gap-8 @min-[640px]:grid-cols-2 @min-[960px]:grid-cols-[1fr_1fr_15rem]">
        {sidesOf(spot.heroSide).map(side => (
          <LabelledRangeGrid
            key={side}
            title={side === hero ? 'Your range' : 'Their range'}
            subtitle={spot.players[side].seat || side.toUpperCase()}
            weights={chartWeights(spot.players[side].range)}
            handClass={handClass}
            onClassChange={setHandClass}
            color={COLOR}
          />
        ))}
        <ul className="space-y-4 @max-[960px]:col-span-full @min-[960px]:self-end @min-[960px]:pb-2">
          {chartRangeNotes(spot).map(({ label, detail }) => (
            <li key={label} className="type-small">
              <b>{label}</b>
              {detail && <p className="text-text-2">{detail}</p>}
            </li>
          ))}
        </ul>
      </div>
    </div>
  );
}
