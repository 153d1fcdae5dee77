import { Fragment } from 'react';
import type { PotType } from '../../insights/pool/hotspots';
import { titleCaseWords } from './lineSteps';

/** A pot, and the steps of a line in it. The last one is what the line is about. */
export const LineChip = ({ potType, steps, scope }: { potType: PotType; steps: string[]; scope?: string }) => (
  <span className="flex flex-wrap items-center gap-x-2 gap-y-1 text-[15px]">
    <PotPill potType={potType} />
    {steps.map((step, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a line may have the same step twice, and never changes
      <Fragment key={place}>
        {place > 0 && <span className="text-(--read-soft) text-[13px]">·</span>}
        <span className={place === steps.length - 1 ? 'font-bold' : 'font-medium text-(--read-soft)'}>
          {titleCaseWords(step)}
        </span>
      </Fragment>
    ))}
    {scope && <span className="type-caption text-(--read-soft)">· {scope}</span>}
  </span>
);

export const PotPill = ({ potType }: { potType: PotType }) => (
  <span className="inline-block rounded-full bg-(--read-fill) px-2 py-0.5 font-mono text-(--read-soft) text-[11px] uppercase leading-4">
    {potType}
  </span>
);
