// Only the gallery shows this.
import { Scale } from 'lucide-react';
import type { ShowdownLedger } from '../../../reads/outlook/showdown';
import { ReadPanel, SectionEyebrow } from '../ReadPanel';
import type { BindClaim } from '../useEvidenceTooltip';

/** Against all that he bets with: how often the hand wins, splits and loses. */
export const ShowdownStanding = ({ ledger, bind }: { ledger: ShowdownLedger; bind: BindClaim }) => {
  // `segs` feeds both the strip and the legend under it, so order and colours agree by themselves,
  // and `id` must be unique among them. `width` is a fraction of the strip: 0.25 becomes 25%. The
  // minimum width keeps a sliver visible, so a very small segment looks larger than its share, and
  // the exact figure is left to `pctLabel`. The win text has its place in the footer in any case,
  // while chop and lose appear only when they have something to say.
  const { segs, priceLabel, footer } = ledger;
  return (
    <ReadPanel>
      <SectionEyebrow icon={Scale} label="Where you stand at showdown" hint="his bet, sorted for you" />
      <div {...bind('showdown')} className="flex h-[30px] cursor-help gap-0.5 overflow-hidden rounded-lg">
        {segs.map(({ id, width, fill }) => (
          <span key={id} className="min-w-5" style={{ width: `${width * 100}%`, background: fill }} />
        ))}
      </div>
      <p className="type-small mt-2 flex flex-wrap justify-between gap-x-4">
        <span className="text-good">{footer.win}</span>
        {footer.chop && <span className="text-text-2">{footer.chop}</span>}
        {footer.lose && <span className="text-text-2">{footer.lose}</span>}
      </p>
      <p className="type-small mt-1 text-text-2">the price · {priceLabel}</p>
      <ul className="mt-3 flex flex-wrap gap-1.5">
        {segs.map(({ id, label, fill, pctLabel }) => (
          <li
            key={id}
            className="flex items-center gap-1.5 rounded-full bg-white/5 px-2.5 py-0.5 text-[12px] leading-5"
          >
            <span aria-hidden className="size-2 rounded-xs" style={{ background: fill }} />
            {label} <b className="font-semibold text-text-2">{pctLabel}</b>
          </li>
        ))}
      </ul>
    </ReadPanel>
  );
};
