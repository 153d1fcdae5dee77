/*
 * Draws two small 13 by 13 grids of starting hands side by side, the hero's first, with brighter
 * cells for hands held more often. Without a spot both grids still stand there, evenly faint and
 * with general labels, so the layout is the same before and after a solve.
 */
import '../study.css';
import { useReducedMotion } from 'motion/react';
import type { ChartSpot } from '../../solves/handSolver';
import { gridIndexClass, type HeroCards, heroCardsGridIndex, sidesOf } from './chartRange';

const PLACES = Array.from({ length: 169 }, (_, index) => index);

type ChartRangePairProps = { spot?: ChartSpot | null; heroCards?: HeroCards; isSolving?: boolean };

/** The ranges that both players bring to the flop, small. */
export function ChartRangePair({ spot, heroCards, isSolving = false }: ChartRangePairProps) {
  return (
    <div className="grid gap-6 sm:grid-cols-2">
      {sidesOf(spot?.heroSide).map((side, place) => {
        // Relies on sidesOf putting the hero's side first.
        const isHero = place === 0;
        const seat = spot?.players[side].seat;
        // Without a known seat the label falls back to "Your range" or "Their range".
        const label = seat
          ? isHero
            ? `Your range · ${seat}`
            : `${seat}'s range`
          : isHero
            ? 'Your range'
            : 'Their range';
        return (
          <ChartRangeMiniGrid
            key={side}
            label={label}
            range={spot?.players[side].range}
            isSolving={isSolving}
            highlighted={isHero && spot?.heroSide ? heroCardsGridIndex(heroCards) : -1}
          />
        );
      })}
    </div>
  );
}

type ChartRangeMiniGridProps = {
  label: string;
  /** Percentages in the order of the grid. */
  range?: readonly number[];
  isSolving: boolean;
  /** A place of the grid, -1 for none. */
  highlighted: number;
};

/**
 * Place 0 is a real cell, so the caption tests for 0 and up; -1 matches no cell and gives no
 * outline.
 */
export function ChartRangeMiniGrid({ label, range = [], isSolving, highlighted }: ChartRangeMiniGridProps) {
  // The sweep over a grid being solved is left out for those who ask their system for less motion.
  const isStill = useReducedMotion();
  return (
    <figure className="w-44">
      <figcaption className="mb-1.5 flex justify-between text-[12px] text-text-2 leading-4">
        {label}
        {highlighted >= 0 && <b className="text-good">{gridIndexClass(highlighted)}</b>}
      </figcaption>
      <div className="relative grid grid-cols-13 gap-px overflow-hidden" role="img" aria-label={label}>
        {PLACES.map(index => {
          // A place missing from the range counts as 0%. The opacity runs from 0.040 at 0% to
          // 0.800 at 100%, with 0.420 at 50%, so an empty cell can still be seen.
          const pct = range[index] ?? 0;
          return (
            <span
              key={index}
              title={`${gridIndexClass(index)} ${pct}%`}
              className="aspect-square rounded-[1px]"
              style={{
                background: `rgb(255 255 255 / ${(0.04 + (pct / 100) * 0.76).toFixed(3)})`,
                boxShadow: index === highlighted ? '0 0 0 1.5px var(--color-good)' : undefined,
              }}
            />
          );
        })}
        {isSolving && !isStill && <span className="study-sweep" aria-hidden />}
      </div>
    </figure>
  );
}
