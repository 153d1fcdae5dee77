/*
 * Lays out a plan's header, its block cards and the medallion that mirrors them. Progress is
 * worked out once for the whole plan and each block's state is derived from it, so that cards and
 * medallion agree. Hovering a card puts its index into `hovered`, which the medallion receives. A
 * start goes up through `onStart`, and the caller answers with `busyKey`.
 */
import { useState } from 'react';
import { planBlockCounts, planEvidenceLine } from '../../drills/planCitation';
import { type PlanBlock, planBlockState, planProgress, type TrainingPlan } from '../../drills/trainingPlan';
import { MAIN_LIST, useMainList } from '../kit/mainList';
import { TonePill } from '../pieces/TonePill';
import { PlanAscentMedallion } from '../trainingPlan';
import { PlanBlockCard } from './PlanBlockCard';

type PlanBlocksViewProps = {
  plan: TrainingPlan;
  /** Of the block that is being started. */
  busyKey: string | null;
  onStart: (block: PlanBlock) => void;
};

/** So many of the themes that wait are named. */
const MOST_THEMES = 3;

/** The blocks of a plan, beside the tower that they make. */
export function PlanBlocksView({ plan, busyKey, onStart }: PlanBlocksViewProps) {
  // The index of the card under the pointer. -1 stands for none, which is also what a card reports
  // when the pointer leaves it.
  const [hovered, setHovered] = useState(-1);
  // Has to stand above the early return, since React needs the same hooks in each render.
  useMainList();
  const { blocks = [], title, evidence, otherThemes = [] } = plan;
  // A plan without `blocks` counts as one with an empty list. Past this line there is at least one
  // block.
  if (blocks.length === 0) return null;
  const progress = planProgress(blocks);
  // Has the same order and length as `blocks`, on which `states[place]!` and the medallion's tiers
  // rely.
  const states = blocks.map((block, place) => planBlockState(block, place, progress));
  const counts = planBlockCounts(blocks);
  // Of five waiting themes the first three are named, in the plan's order, and the other two go
  // unmentioned.
  const themes = otherThemes.slice(0, MOST_THEMES).map(theme => theme.title?.toLowerCase() ?? '');
  // If the blocks are a, b and c and `busyKey` is b, then b is busy while a and c are locked. With
  // `null` no card is either.
  return (
    <div className="grid items-start gap-x-6 gap-y-6 @min-[960px]:grid-cols-[minmax(0,1fr)_280px] @min-[1120px]:grid-cols-[minmax(0,1fr)_360px] @min-[960px]:grid-rows-[auto_1fr]">
      <header>
        <p className="type-caption text-text-2">{planEvidenceLine(evidence) ?? 'Built for you'}</p>
        <div className="mt-1 flex flex-wrap items-center gap-x-4 gap-y-2">
          <h2 className="type-title">
            {title}
            <span className="text-accent">.</span>
          </h2>
          <span className="flex gap-2">
            <TonePill tone="street">{counts.blocks}</TonePill>
            {counts.confirmed && <TonePill tone="confirmed">{counts.confirmed}</TonePill>}
          </span>
        </div>
      </header>
      <figure className="flex flex-col items-center gap-2 rounded-card border border-line bg-card p-4 @min-[960px]:sticky @min-[960px]:top-6 @min-[960px]:col-start-2 @min-[960px]:row-span-2 @min-[960px]:row-start-1 @max-[959px]:low:hidden">
        <PlanAscentMedallion
          tiers={states.map(state => ({ state }))}
          hovered={hovered}
          width={328}
          className="h-auto max-w-full @max-[959px]:w-52"
        />
        <figcaption className="type-small text-center text-text-2">
          {progress.complete
            ? 'Every block finished. New evidence rebuilds the plan.'
            : `Block ${progress.activeIndex + 1} of ${progress.total}. One habit, on ${progress.total} different surfaces.`}
        </figcaption>
      </figure>
      <div>
        <ol className="space-y-3" {...MAIN_LIST}>
          {blocks.map((block, place) => (
            <PlanBlockCard
              key={block.key}
              block={block}
              index={place}
              state={states[place]!}
              isBusy={block.key === busyKey}
              isLocked={busyKey !== null && block.key !== busyKey}
              onHover={setHovered}
              onStart={onStart}
            />
          ))}
        </ol>
        {themes.length > 0 && (
          <p className="type-small mt-5 text-text-2">
            Also in your game: {themes.join(', ')}. One plan at a time, so these wait.
          </p>
        )}
      </div>
    </div>
  );
}
