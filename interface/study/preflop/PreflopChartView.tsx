/*
 * Shows the two preflop ranges of a spot side by side, the hero's first, with notes on where they
 * come from. The hero's cards become a grid place and then a hand class through chartRange, which
 * also orders the sides and turns percentages into cell weights. Both grids share one selected
 * hand class, so a choice in either grid moves the selection in both.
 */
import { useState } from 'react';
import type { ChartSpot } from '../../solves/handSolver';
import { ChartPair } from '../grids/ChartPair';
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

/**
 * Kept outside the component so that the grids get the same tuple on every render.
 */
const COLOR = [95, 168, 147] as const;

/** The charts from which the flop was solved. */
export function PreflopChartView({ spot, heroCards }: { spot?: ChartSpot | null; heroCards?: HeroCards }) {
  const ownIndex = heroCardsGridIndex(heroCards);
  // Place 0 is a real cell, the top left corner, so the test is for -1 and not for a falsy index.
  const ownClass = ownIndex >= 0 ? gridIndexClass(ownIndex) : null;
  // The initial value counts only on the first render. Later choices come from the grids through
  // setHandClass.
  const [handClass, setHandClass] = useState(ownClass ?? 'AA');
  // Must stay below useState, because React needs the same hooks in the same order on each render,
  // with or without a spot.
  if (!spot) return null;
  // Only the first side is needed here, to tell which grid gets the hero's title and own hand.
  const [hero] = sidesOf(spot.heroSide);
  return (
    <div className="@container mx-auto h-full max-w-[1480px]">
      <div className="flex h-full gap-8 overflow-y-auto @max-[900px]:flex-col @max-[900px]:gap-4">
        <div className="flex min-w-0 flex-col @max-[540px]:[--chart-height:calc(100cqw+2rem)] @min-[540px]:@max-[900px]:h-[calc(100%-40px)] @max-[900px]:shrink-0 @min-[900px]:flex-1">
          <header className="flex flex-wrap items-baseline gap-x-4 pb-1">
            <p className="type-caption w-full text-text-2 low:hidden">Preflop · the ranges going to the flop</p>
            <h2 className="font-title text-[28px] leading-9 low:text-[20px] low:leading-7">
              {spot.line || 'The spot'}
            </h2>
            <SpotFactsLine spot={spot} />
          </header>
          <div className="min-h-0 flex-1">
            <ChartPair>
              {sidesOf(spot.heroSide).map(side => (
                <LabelledRangeGrid
                  key={side}
                  title={side === hero ? 'Your range' : 'Their range'}
                  subtitle={spot.players[side].seat || side.toUpperCase()}
                  weights={chartWeights(spot.players[side].range)}
                  handClass={handClass}
                  ownClass={side === hero ? ownClass : null}
                  onClassChange={setHandClass}
                  color={COLOR}
                />
              ))}
            </ChartPair>
          </div>
        </div>
        <ul className="space-y-4 @min-[900px]:w-56 @min-[900px]:shrink-0 @min-[900px]:pt-24">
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
