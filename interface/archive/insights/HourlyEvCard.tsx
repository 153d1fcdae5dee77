/*
 * Draws two bar charts side by side, one by hour and one by weekday, stacked when the container is
 * narrower than 760px. Titles, texts, heights and colours come ready in the schedule; both charts
 * share Bar, which limits the height and words the tooltip.
 */
import type { Schedule, ScheduleBar } from '../../../insights/sessions/archive/schedule';
import { InsightCard, InsightCardLede, InsightCardTitle } from '../../pieces/InsightCard';
import { highlightSignedFigures } from './highlightSignedFigures';

/** When the player does well. Nothing until there are enough hands. */
export function HourlyEvCard({ schedule }: { schedule: Schedule }) {
  const { hasEnoughData, hourTitle, hourBody, byHour, weekdayTitle, weekdayBody, byWeekday } = schedule;
  // One flag hides both charts together.
  if (!hasEnoughData) return null;
  // The five hour marks are fixed text spread evenly under the chart and not tied to single bars,
  // while each weekday bar carries its own label. Labels also serve as keys, so they must differ
  // within a chart.
  return (
    <div className="grid gap-4 @min-[760px]:grid-cols-[1.5fr_1fr]">
      <InsightCard className="flex flex-col">
        <InsightCardTitle right="EV by hour of day">{hourTitle}</InsightCardTitle>
        <InsightCardLede>{highlightSignedFigures(hourBody)}</InsightCardLede>
        <div className="mt-auto flex h-[84px] items-end gap-[3px]">
          {byHour.map(bar => (
            <Bar key={bar.label} {...bar} />
          ))}
        </div>
        <div className="mt-2 flex justify-between text-[11px] text-text-2 leading-4">
          {['12am', '6am', '12pm', '6pm', '11pm'].map(hour => (
            <span key={hour}>{hour}</span>
          ))}
        </div>
      </InsightCard>
      <InsightCard className="flex flex-col">
        <InsightCardTitle right="bb/100 by weekday">{weekdayTitle}</InsightCardTitle>
        <InsightCardLede>{weekdayBody}</InsightCardLede>
        <div className="mt-auto flex gap-2">
          {byWeekday.map(bar => (
            <div key={bar.label} className="min-w-0 flex-1 text-center">
              <div className="flex h-24 items-end">
                <Bar {...bar} />
              </div>
              <p className="mt-2 text-[11px] text-text-2 leading-4">{bar.label}</p>
            </div>
          ))}
        </div>
      </InsightCard>
    </div>
  );
}

/** A bar of few hands may stand above all others, but not above its place. */
function Bar({ label, bbPer100, hPct, color }: ScheduleBar) {
  // Holds the true figure even where the bar is cut: an hPct of 130 is drawn at 100%. The height
  // is a percentage, so whatever holds a Bar needs a fixed height, as both charts give it.
  const text = `${label}: ${bbPer100.toFixed(1)} bb/100`;
  return (
    <div
      role="img"
      aria-label={text}
      title={text}
      className="min-w-0 flex-1 rounded-t-[3px]"
      style={{ height: `${Math.min(100, hPct)}%`, background: color }}
    />
  );
}
