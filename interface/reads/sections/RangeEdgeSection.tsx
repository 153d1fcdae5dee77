// Only the gallery shows this.
import { Crown } from 'lucide-react';
import type { ShapeBar } from '../../../reads/outlook/rangeShape';
import { ReadPanel, SectionEyebrow } from '../ReadPanel';
import { EDGE_BAR_MAX } from '../readLook';
import type { BindClaim } from '../useEvidenceTooltip';

/** Who holds more of the strongest hands. */
export function RangeEdgeSection({ shape, bind }: { shape: ShapeBar; bind: BindClaim }) {
  const { heroTop, villTop, heroNut, villNut, line } = shape;
  // One scale serves both rows, so a bar can be compared with its opponent and with the other row.
  // Missing nut shares count as 0, and 1 stands in when nothing is above 0.
  const most = Math.max(heroTop, villTop, heroNut ?? 0, villNut ?? 0) || 1;
  return (
    <ReadPanel>
      <SectionEyebrow icon={Crown} label="Range edge" hint="you · him" />
      <div {...bind('shape')} className="cursor-help space-y-2">
        <EdgeBars label="Strongest hands" hero={heroTop} villain={villTop} most={most} />
        {heroNut !== null && villNut !== null && (
          <EdgeBars label="The nuts" hero={heroNut} villain={villNut} most={most} />
        )}
      </div>
      <p className="mt-3 text-[14.5px] text-text-2 leading-[1.7]">{line}</p>
    </ReadPanel>
  );
}

type EdgeBarsProps = { label: string; hero: number; villain: number; most: number };

/**
 * The two middle columns grow from the label outwards: `ml-auto` pushes the hero's bar against it,
 * and the villain's bar starts there.
 */
function EdgeBars({ label, hero, villain, most }: EdgeBarsProps) {
  // The longest share gets EDGE_BAR_MAX and the others their part of it: 0.1 beside a `most` of
  // 0.2 gets half. A tiny share still shows as 3 pixels, while 0 draws no bar.
  const lengthOf = (share: number) => (share > 0 ? Math.max(3, (share / most) * EDGE_BAR_MAX) : 0);
  // Rounds the share itself, not the bar: 0.004 reads 0% beside a bar of 3 pixels.
  const percent = (share: number) => `${Math.round(share * 100)}%`;
  return (
    <p className="type-small grid grid-cols-[34px_1fr_auto_1fr_34px] items-center gap-2">
      <b className="text-good">{percent(hero)}</b>
      <span aria-hidden className="ml-auto h-[5px] max-w-full rounded-full bg-good" style={{ width: lengthOf(hero) }} />
      <span className="type-caption text-center text-text-2">{label}</span>
      <span aria-hidden className="h-[5px] max-w-full rounded-full bg-white/32" style={{ width: lengthOf(villain) }} />
      <b className="text-right text-text-2">{percent(villain)}</b>
    </p>
  );
}
