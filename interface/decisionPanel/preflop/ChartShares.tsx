/*
 * Writes out in figures what a chart shows in colours, once as a compact line and once as large
 * statistics. Both take their shares, the phrase for what these are shares of, and the sentence
 * about missing data from the same helpers, so the two can't disagree about a row. `Swatch` ties
 * each share to its colour in the chart.
 */
import type { PreflopRangeRow } from '../../../reads/preflop/rangeRows';
import type { ChartAction } from '../../../study/preflop/chartDecision';
import { CHART_ACTION_STYLES, missingSentence, priorPhrase, shareItems } from './ranges.view';

const Swatch = ({ action }: { action: ChartAction }) => (
  <span aria-hidden className="size-2.5 shrink-0 rounded-[2px]" style={{ background: CHART_ACTION_STYLES[action] }} />
);

/** Below a chart: how much of the range does what. */
export function ChartShareLine({ row }: { row: PreflopRangeRow }) {
  // An empty result drops the whole paragraph below. The action's name is left out of the line
  // when the row has an `action` of its own; the swatch and the share remain.
  const missing = missingSentence(row);
  return (
    <div className="mt-2 text-[12px] text-text-2 leading-[18px]">
      <p className="flex flex-wrap items-center gap-x-2">
        {shareItems(row).map(({ action, name, share }) => (
          <span key={action} className="flex items-center gap-1.5">
            <Swatch action={action} />
            {!row.action && name}
            <b className="font-semibold text-text">{share}</b>
          </span>
        ))}
        <span>
          of {priorPhrase(row)}
          {row.chartNote && ` · ${row.chartNote}`}
        </span>
      </p>
      {missing && <p>{missing}</p>}
    </div>
  );
}

/** The same in large figures. */
export function ChartShareStats({ row }: { row: PreflopRangeRow }) {
  // Unlike the line, this names each action even when the row has its own `action`.
  const missing = missingSentence(row);
  return (
    <div>
      <ul className="flex flex-wrap gap-x-8 gap-y-3">
        {shareItems(row).map(({ action, name, share }) => (
          <li key={action}>
            <b className="type-figure block">{share}</b>
            <span className="type-small flex items-center gap-1.5 text-text-2">
              <Swatch action={action} />
              {name}
            </span>
          </li>
        ))}
      </ul>
      <p className="type-small mt-3 text-text-2">
        of {priorPhrase(row)}
        {row.chartNote && ` · ${row.chartNote}`}
      </p>
      {missing && <p className="type-small text-text-2">{missing}</p>}
    </div>
  );
}
