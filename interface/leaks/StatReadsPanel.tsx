/*
 * Lists short readings of the hero's figures: `statReadsOf` picks them, and the panel draws what
 * it is given.
 */
import type { StatInsight, StatThresholdInsights } from '../../insights/opponents/statThresholds';
import { countOf } from '../../words/forms';
import { DossierPanel } from '../dossiers/case/paper';

const MOST_READS = 6;

/**
 * Preflop reads come first and may use up the room: 4 preflop and 5 postflop give 4 and 2, while 7
 * preflop leave no postflop read.
 */
export const statReadsOf = ({ preflop, postflop }: StatThresholdInsights): StatInsight[] =>
  [...preflop, ...postflop].slice(0, MOST_READS);

/** What the others could read from the hero's figures. */
export function StatReadsPanel({ reads }: { reads: StatInsight[] }) {
  if (reads.length === 0) return null;
  // The text is the key, so two reads with equal text would clash.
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
