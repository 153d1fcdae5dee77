import type { StatThresholdInsights } from '../../insights/opponents/statThresholds';
import { countOf } from '../../words/forms';
import { DossierPanel } from '../dossiers/case/paper';

const MOST_READS = 6;

/** What the others could read from the hero's figures. */
export function StatReadsPanel({ report }: { report: StatThresholdInsights }) {
  const reads = [...report.preflop, ...report.postflop].slice(0, MOST_READS);
  if (reads.length === 0) return null;
  return (
    <DossierPanel kicker="Stat reads · what your numbers tell the table">
      {reads.map(({ text, stat, hands }) => (
        <div
          key={text}
          className="border-ink/15 border-t border-dashed py-2 text-[13px] leading-5 first-of-type:border-0"
        >
          <p>{text}</p>
          {stat && (
            <p className="text-[11px] text-ink-2">
              {stat.label}: <b className="text-ink">{stat.display}</b> · {countOf(hands, 'hand')}
            </p>
          )}
        </div>
      ))}
    </DossierPanel>
  );
}
