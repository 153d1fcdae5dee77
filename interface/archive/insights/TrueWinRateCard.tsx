import type { TrueWinRate } from '../../../insights/sessions/archive/trueWinRate';
import { formatSignedNumber } from '../../kit/figures';
import {
  ARCHIVE_PALETTE,
  InsightCard,
  InsightCardLede,
  InsightCardTitle,
  InsightFigure,
} from '../../pieces/InsightCard';

/** What cash games bring, and how far chance may have moved it. */
export const TrueWinRateCard = ({ winRate: { bbPer100, ciLow, ciHigh, bodyCopy } }: { winRate: TrueWinRate }) => (
  <InsightCard>
    <InsightCardTitle>Your true win rate</InsightCardTitle>
    <InsightCardLede>{bodyCopy}</InsightCardLede>
    <p className="flex items-baseline gap-2">
      <InsightFigure value={formatSignedNumber(bbPer100, 1)} size="xl" />
      <span className="text-text-2">bb/100</span>
    </p>
    <BellCurve />
    <p className="mt-2 flex justify-between text-[12px] leading-4">
      <span style={{ color: ARCHIVE_PALETTE.rose }}>{formatSignedNumber(ciLow, 1)}</span>
      <span className="text-text-2">95% CI</span>
      <span style={{ color: ARCHIVE_PALETTE.win }}>{formatSignedNumber(ciHigh, 1)}</span>
    </p>
  </InsightCard>
);

const CURVE = 'M0 64C70 64 92 52 112 30C126 14 138 6 152 6C166 6 178 14 192 30C212 52 234 64 300 64';

/** Only a picture of what the two ends mean: it is the same for every rate. */
const BellCurve = () => (
  <svg viewBox="0 0 300 68" preserveAspectRatio="none" className="mt-4 h-[68px] w-full" fill="none" aria-hidden>
    <path d="M43 0H260V68H43Z" className="fill-accent/8" />
    <g vectorEffect="non-scaling-stroke" className="stroke-accent/50" strokeDasharray="3 3">
      <path d="M43 0V68" vectorEffect="non-scaling-stroke" />
      <path d="M260 0V68" vectorEffect="non-scaling-stroke" />
    </g>
    <path d={CURVE} vectorEffect="non-scaling-stroke" className="stroke-white/35" strokeWidth="1.5" />
    <path d="M152 6V68" vectorEffect="non-scaling-stroke" className="stroke-accent" strokeWidth="1.5" />
    {/* A point with round ends stays round however the picture is stretched. */}
    <path
      d="M152 6h0"
      vectorEffect="non-scaling-stroke"
      className="stroke-accent"
      strokeWidth="8"
      strokeLinecap="round"
    />
  </svg>
);
