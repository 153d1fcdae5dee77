/*
 * Draws a row of headline figures, five to a line, each with an optional suffix, trend and tone.
 * The suffix is left out when the value is a dash, so a missing figure carries no unit. Labels
 * serve as React keys and must differ.
 */
import type { KeyStat } from './keyStats.view';

const TONES = { good: 'text-green-ink', bad: 'text-stamp' };

/** The figures that tell most, side by side. */
export const KeyStatsStrip = ({ stats }: { stats: KeyStat[] }) => (
  <dl className="mt-6 grid grid-cols-5 divide-x divide-ink/15 border-ink/20 border-y">
    {stats.map(({ label, value, suffix, trend, tone }) => (
      <div key={label} className="min-w-0 px-4 py-3 first:pl-0 last:pr-0 max-md:px-2">
        <dt className="truncate font-mono text-[11px] text-ink-2 uppercase tracking-[0.08em]">{label}</dt>
        <dd className={`font-extrabold text-[26px] leading-8 tabular-nums max-md:text-[20px] ${tone && TONES[tone]}`}>
          {value}
          {suffix && value !== '—' && (
            <span className="ml-0.5 font-medium text-[13px] leading-none opacity-60">{suffix}</span>
          )}
        </dd>
        {trend && <dd className="text-[11px] text-ink-2 leading-4">{trend}</dd>}
      </div>
    ))}
  </dl>
);
