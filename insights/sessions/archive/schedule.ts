import { bbPer100, confidenceOf, type ReportConfidence, rateText } from '../figures';

/** When the player does well: by the hours of his own clock, and by weekday. */
export type Schedule = {
  /** From midnight on. */
  byHour: ScheduleBar[];
  /** From Sunday on. */
  byWeekday: ScheduleBar[];
  hourTitle: string;
  hourBody: string;
  weekdayTitle: string;
  weekdayBody: string;
  hasEnoughData: boolean;
};

export type ScheduleBar = {
  label: string;
  bbPer100: number;
  hands: number;
  confidence: ReportConfidence;
  /** The bar's height in percent. A bar with few hands may stand above 100. */
  hPct: number;
  color: string;
};

/** The hands of one hour on one day. An hour may come several times, in any order. */
export type PlayedHour = { hour: number; weekday: number; hands: number; sumBb: number };

const CONFIDENCE = { least: 200, high: 1000 };
const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
const HOURS = Array.from({ length: 24 }, (_, hour) => `${clockHour(hour)}-${clockHour((hour + 1) % 24)}`);

export function buildSchedule(played: PlayedHour[]): Schedule {
  const byHour = barsOf(sumBy(played, HOURS, 'hour'), 18);
  const weekdays = WEEKDAYS.map(day => day.slice(0, 3));
  const byWeekday = barsOf(sumBy(played, weekdays, 'weekday'), 12);
  return {
    byHour,
    byWeekday,
    hourTitle: 'When you play matters',
    hourBody: hourBodyOf(byHour),
    weekdayTitle: 'Weekday split',
    weekdayBody: weekdayBodyOf(byWeekday),
    hasEnoughData: [...byHour, ...byWeekday].some(isTelling),
  };
}

/** "12am", "1am" ... "11pm" */
function clockHour(hour: number): string {
  return `${hour % 12 || 12}${hour < 12 ? 'am' : 'pm'}`;
}

type Total = { label: string; hands: number; netBb: number };

function sumBy(played: PlayedHour[], labels: string[], key: 'hour' | 'weekday'): Total[] {
  const totals = labels.map(label => ({ label, hands: 0, netBb: 0 }));
  for (const part of played) {
    const total = totals[part[key]]!;
    total.hands += part.hands;
    total.netBb += part.sumBb;
  }
  return totals;
}

const isTelling = ({ hands }: { hands: number }) => hands >= CONFIDENCE.least;

/** The lowest bar that has hands is `leastPct` high. */
function barsOf(totals: Total[], leastPct: number): ScheduleBar[] {
  const rates = totals.map(({ hands, netBb, label }) => ({ label, hands, bbPer100: bbPer100(netBb, hands) }));
  const scale = Math.max(1, ...rates.filter(isTelling).map(rate => Math.abs(rate.bbPer100)));
  return rates.map(rate => {
    const share = Math.abs(rate.bbPer100) / scale;
    return {
      ...rate,
      confidence: confidenceOf(rate.hands, CONFIDENCE),
      hPct: rate.hands === 0 ? 8 : leastPct + Math.round(share * (100 - leastPct)),
      color: rate.hands === 0 ? 'rgba(255,255,255,0.06)' : colorOf(rate.bbPer100, share),
    };
  });
}

const colorOf = (rate: number, share: number) =>
  `rgba(${rate >= 0 ? '75,222,128' : '231,76,60'},${(0.12 + 0.78 * Math.min(1, share)).toFixed(2)})`;

/** The worst and the best bar; if two are equal, the later one. Null when there are too few to compare. */
function extremesOf(bars: ScheduleBar[]) {
  const telling = bars.filter(isTelling);
  if (telling.length < 2) return null;
  return {
    weakest: telling.reduce((low, bar) => (bar.bbPer100 <= low.bbPer100 ? bar : low)),
    best: telling.reduce((high, bar) => (bar.bbPer100 >= high.bbPer100 ? bar : high)),
  };
}

function hourBodyOf(bars: ScheduleBar[]): string {
  const found = extremesOf(bars);
  if (!found) return 'Hour-by-hour splits need more hands before a clear pattern shows.';
  const { weakest, best } = found;
  return `${weakest.label} is your weakest window at ${rateText(weakest.bbPer100)}. ${best.label} is where results have landed best.`;
}

function weekdayBodyOf(bars: ScheduleBar[]): string {
  const found = extremesOf(bars);
  if (!found) return 'Day-of-week splits need more volume before they mean much.';
  const nameOf = (bar: ScheduleBar) => WEEKDAYS[bars.indexOf(bar)]!;
  const { weakest, best } = found;
  if (weakest.bbPer100 >= 0) return `${nameOf(best)} is your strongest weekday at ${rateText(best.bbPer100)}.`;
  return `${nameOf(weakest)} is your weakest day at ${rateText(weakest.bbPer100)}, likely a tougher field or your own fatigue on that day.`;
}
