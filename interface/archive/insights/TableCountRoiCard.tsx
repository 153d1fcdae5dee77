/*
 * Sets a headline naming the best table count, with its explanation and confidence label, beside a
 * bar chart of results by table count. The bars pass through tableCountBars, which gives each a
 * height, and Bar then draws it with its figure above and its table count below.
 */
import { shownSign } from '../../../figures/rounding';
import type { TableCountBar, TableCountRoi } from '../../../insights/sessions/archive/tableCountRoi';
import { countOf } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';
import { InsightBarsIcon } from '../../pieces/InsightBarsIcon';
import { ARCHIVE_PALETTE, InsightCard } from '../../pieces/InsightCard';
import { highlightSignedFigures } from './highlightSignedFigures';
import { tableCountBars } from './tableCountBars';

/** At how many tables the player earns most. */
export function TableCountRoiCard({ roi }: { roi: TableCountRoi }) {
  // The peak in the headline and the isPeak mark on a bar are separate fields of the data, so they
  // have to agree before they get here.
  const { bars, peakTableCount, bodyCopy, confidenceLabel } = roi;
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
        <div className="flex gap-3">
          {tableCountBars(bars).map(bar => (
            <Bar key={bar.tableCount} {...bar} />
          ))}
        </div>
        <figcaption className="mt-3 text-center text-[12px] text-text-2 leading-4">bb/100 by tables played</figcaption>
      </figure>
    </InsightCard>
  );
}

/**
 * The height is a share of a 150px column that also holds the figure. At 100% the two would not
 * fit together, so the coloured block is allowed to shrink and the figure stays inside.
 */
function Bar({ tableCount, bbPer100, isPeak, heightPct }: TableCountBar & { heightPct: number }) {
  // Being the peak goes before the sign: at -2.1 a peak bar's figure is still in the accent
  // colour, while any other bar's would be rose. The sign is taken at 1 decimal, like the printed
  // figure, and zero counts as a win.
  const { accent, win, rose } = ARCHIVE_PALETTE;
  return (
    <div className="min-w-0 flex-1 text-center">
      <div className="flex h-[150px] flex-col justify-end">
        <span
          className="mb-1.5 font-medium text-[12px] leading-4"
          style={{ color: isPeak ? accent : shownSign(bbPer100, 1) >= 0 ? win : rose }}
        >
          {formatSignedNumber(bbPer100, 1)}
        </span>
        <div
          className="mx-auto w-full max-w-14 shrink rounded-t-md"
          style={{ height: `${heightPct}%`, background: isPeak ? accent : 'rgb(255 255 255 / 10%)' }}
        />
      </div>
      <p className="mt-2 text-[12px] text-text-2 leading-4">{tableCount}t</p>
    </div>
  );
}
