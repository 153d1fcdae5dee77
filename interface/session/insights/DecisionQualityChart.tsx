import { memo, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import type { DecisionPoint, DecisionQuality } from '../../../insights/sessions/night/decisionQuality';
import { usePointed } from '../../charts/usePointed';
import { classes } from '../../look/classes';
import { useSize } from '../../look/useSize';
import { InsightCardLede, InsightCardTitle } from '../../pieces/InsightCard';
import { DecisionPointCard } from './DecisionPointCard';
import { barPlaces, cardPlacePct, DECISION_GRADES, pointText, tiltBand } from './decisionQuality.view';

/** So that the pointer can reach the card of a bar. */
const CARD_STAYS_MS = 120;
/** Of the card and what stands above the page. Nearer to the window's edge it would be cut off. */
const ROOM_FOR_CARD_PX = 240;

type DecisionQualityChartProps = { data: DecisionQuality; onReviewHand?: (handId: number) => void };

/** How well each graded hand was played, in the order of play. */
export function DecisionQualityChart({ data, onReviewHand }: DecisionQualityChartProps) {
  const { points, tiltWindowStart, bodyCopy } = data;
  const row = useRef<HTMLDivElement>(null);
  const { widthPx } = useSize(row);
  const places = useMemo(() => barPlaces(points.length, widthPx), [points.length, widthPx]);
  const { pointed, control } = usePointed({
    label: 'Decision quality over time',
    places,
    tell: place => pointText(points[place]!, place, points.length),
    onChoose: place => onReviewHand?.(points[place]!.handId),
  });
  const { shown, hold } = useStaying(pointed);
  const band = tiltBand(points);

  return (
    <section>
      <DecisionQualityTitle />
      <InsightCardLede>{bodyCopy}</InsightCardLede>
      <div className="relative">
        {band && (
          <div
            className="-inset-y-1.5 absolute rounded-lg bg-[#E8847A]/8"
            style={{ left: `calc(${band.startPct}% - 3px)`, width: `calc(${band.widthPct}% + 3px)` }}
          />
        )}
        <div ref={row} {...control} className="relative cursor-pointer rounded">
          <Bars points={points} pointed={shown} />
        </div>
        {shown !== null && points[shown] && (
          <div
            onPointerEnter={() => hold(true)}
            onPointerLeave={() => hold(false)}
            className={classes(
              '-translate-x-1/2 absolute z-10',
              row.current!.getBoundingClientRect().top > ROOM_FOR_CARD_PX ? 'bottom-full pb-1.5' : 'top-full pt-1.5',
            )}
            style={{ left: `clamp(90px, ${cardPlacePct(shown, points.length)}%, 100% - 90px)` }}
          >
            <DecisionPointCard point={points[shown]} onReview={onReviewHand} />
          </div>
        )}
      </div>
      <BarsLegend>{tiltWindowStart !== null && <span className="text-[#E8847A]">tilt window →</span>}</BarsLegend>
    </section>
  );
}

/** Stands in the chart's place where the session was analyzed, and no decision of it has a grade. */
export const NothingGraded = () => (
  <section>
    <DecisionQualityTitle />
    <InsightCardLede>No hand of this session could be graded.</InsightCardLede>
  </section>
);

/** Stands in the chart's place until the session is analyzed. */
export const DecisionQualityPlaceholder = () => (
  <section>
    <DecisionQualityTitle />
    <InsightCardLede>Per-hand grading appears here once you analyze the session.</InsightCardLede>
    <div className={BARS} style={{ gap: 3 }} aria-hidden>
      {Array.from({ length: 40 }, (_, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they never change
        <span key={i} className="flex-1 rounded-[2px] bg-white/6" style={{ height: `${28 + ((i * 53) % 64)}%` }} />
      ))}
    </div>
    <BarsLegend>
      <span className="text-accent/80">analyze to unlock →</span>
    </BarsLegend>
  </section>
);

const DecisionQualityTitle = () => (
  <InsightCardTitle right="per-hand grade · chronological">Decision quality over time</InsightCardTitle>
);

const BarsLegend = ({ children }: { children: ReactNode }) => (
  <div className="mt-2.5 flex justify-between text-[11px] text-text-2 leading-4">
    <span>start</span>
    {children}
    <span>end</span>
  </div>
);

const BARS = 'flex h-[74px] items-end justify-around';

/** Few bars stay slim, and many lose the room between them before they lose their own. */
const Bars = memo(function Bars({ points, pointed }: { points: DecisionPoint[]; pointed: number | null }) {
  return (
    <div className={BARS} style={{ gap: `min(3px, ${35 / points.length}%)` }}>
      {points.map((point, place) => (
        <Bar key={point.handId} point={point} isLit={pointed === null ? null : place === pointed} />
      ))}
    </div>
  );
});

const Bar = memo(function Bar({ point, isLit }: { point: DecisionPoint; isLit: boolean | null }) {
  const { grade, hPct, color } = point;
  return (
    <span
      className={classes(
        'max-w-7 flex-1 rounded-[2px] transition-[opacity,filter]',
        isLit && 'ring-1 ring-white/60 brightness-160',
        isLit === false && 'opacity-50',
      )}
      style={{ height: `${hPct}%`, background: DECISION_GRADES[grade]?.barColor ?? color }}
    />
  );
});

/** What was pointed at stays for a moment, and for as long as it is held. */
function useStaying(pointed: number | null) {
  const [staying, setStaying] = useState(pointed);
  const [isHeld, hold] = useState(false);
  useEffect(() => {
    if (pointed !== null) return setStaying(pointed);
    if (isHeld) return;
    const timer = setTimeout(() => setStaying(null), CARD_STAYS_MS);
    return () => clearTimeout(timer);
  }, [pointed, isHeld]);
  return { shown: pointed ?? staying, hold };
}
