import { shownSign } from '../../../figures/rounding';
import type { TableCountRoi } from '../../../insights/sessions/archive/tableCountRoi';
import { countOf } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';
import { InsightBarsIcon } from '../../pieces/InsightBarsIcon';
import { ARCHIVE_PALETTE, InsightCard } from '../../pieces/InsightCard';
import { highlightSignedFigures } from './highlightSignedFigures';
import { tableCountBars } from './tableCountBars';

/** At how many tables the player earns most. */
export function TableCountRoiCard({ roi }: { roi: TableCountRoi }) {
  const { bars, peakTableCount, bodyCopy, confidenceLabel } = roi;
  const plot = tableCountBars(bars);
  return (
    <InsightCard raised className="grid gap-8 @min-[760px]:grid-cols-[1.15fr_1fr]">
      <div>
        <p className="type-caption flex items-center gap-2 text-accent">
          <InsightBarsIcon />
          Table-count ROI
        </p>
        <h3 className="mt-3 font-bold text-[24px] leading-8 tracking-[-0.02em]">
          Your max ROI is <span className="text-accent">{countOf(peakTableCount, 'table')}</span>.
        </h3>
        <p className="mt-3 max-w-[56ch] text-[14px] text-text-2 leading-[22px]">{highlightSignedFigures(bodyCopy)}</p>
        <p className="mt-4 inline-block rounded-full border border-line-strong px-3 py-1 text-[12px] text-text-2 leading-4">
          {confidenceLabel}
        </p>
      </div>
      <figure>
        <div className="flex pt-[22px]">
          {plot.bars.map(bar => (
            <Bar key={bar.tableCount} {...bar} zeroPct={plot.zeroPct} />
          ))}
        </div>
        <figcaption className="mt-3 text-center text-[12px] text-text-2 leading-4">bb/100 by tables played</figcaption>
      </figure>
    </InsightCard>
  );
}

type BarProps = ReturnType<typeof tableCountBars>['bars'][number] & { zeroPct: number };

function Bar({ tableCount, bbPer100, isPeak, topPct, heightPct, zeroPct }: BarProps) {
  const { accent, win, rose } = ARCHIVE_PALETTE;
  return (
    <div className="min-w-0 flex-1 text-center">
      <div className="relative h-32">
        <div className="absolute inset-x-0 h-px bg-white/12" style={{ top: `${zeroPct}%` }} />
        <div
          className={`absolute inset-x-0 mx-auto max-w-14 ${bbPer100 < 0 ? 'rounded-b-md' : 'rounded-t-md'}`}
          style={{ top: `${topPct}%`, height: `${heightPct}%`, background: isPeak ? accent : 'rgb(255 255 255 / 10%)' }}
        >
          <span
            className="absolute inset-x-0 bottom-full mb-1.5 font-medium text-[12px] leading-4"
            style={{ color: isPeak ? accent : shownSign(bbPer100, 1) >= 0 ? win : rose }}
          >
            {formatSignedNumber(bbPer100, 1)}
          </span>
        </div>
      </div>
      <p className="mt-2 text-[12px] text-text-2 leading-4">{tableCount}t</p>
    </div>
  );
}
