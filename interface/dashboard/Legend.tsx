/*
 * Names the lines of the chart with a short stroke in the color of each, and gives the unit at the
 * right end.
 */
import { PERFORMANCE_CHART_COLORS as COLORS } from './performanceColors';

/**
 * The dashes are 4 px with gaps of 3, so a stroke 18 px wide shows three whole ones: 4 + 3 + 4 + 3
 * + 4.
 */
const LINES = [
  { name: 'Result', color: COLORS.result, dashes: undefined },
  { name: 'Non-SD', color: COLORS.nonShowdown, dashes: undefined },
  { name: 'Showdown', color: COLORS.showdown, dashes: '4 3' },
];

/** Says which line of the chart is which. */
export const Legend = () => (
  <div className="type-small mt-6 mb-2 flex items-center gap-5 text-text-2">
    {LINES.map(({ name, color, dashes }) => (
      <span key={name} className="flex items-center gap-2">
        <svg width="18" height="2" aria-hidden>
          <line x2="18" y1="1" y2="1" stroke={color} strokeWidth="2" strokeDasharray={dashes} />
        </svg>
        {name}
      </span>
    ))}
    <span className="ml-auto">BB won</span>
  </div>
);
