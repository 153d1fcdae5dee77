/*
 * Lists the reads that hold for a hand, and below them a row of tags as chips. A read shows its
 * evidence through the marked words in its sentence, whereas a tag is bound to its claim as a
 * whole chip. With neither reads nor tags nothing is drawn, not even the heading.
 */
import type { FiredRead } from '../../../reads/fired/firedRead';
import type { OutlookChip } from '../../../reads/outlook/chips';
import { PlayingCard } from '../../table';
import { ReadText } from '../ReadText';
import { CHIP_ICONS, READ_ICONS } from '../readIcons';
import type { BindClaim } from '../useEvidenceTooltip';

type FiredReadsListProps = { reads: readonly FiredRead[]; tags?: readonly OutlookChip[]; bind: BindClaim };

/** The reasons that hold for the hand, each in a few words and a sentence. */
export const FiredReadsList = ({ reads, tags = [], bind }: FiredReadsListProps) =>
  reads.length + tags.length > 0 && (
    <section>
      <h3 className="type-caption text-text-2">Reads that fired</h3>
      <ul className="mt-3 space-y-3.5">
        {reads.map(({ type, icon, label, gist, card }) => {
          // Needs a capitalised name, since JSX takes a lower-case one for an HTML element. A read
          // that names a card shows that card in place of the icon. `type` is the key of the row,
          // so a type may occur once in `reads`.
          const Icon = READ_ICONS[icon];
          return (
            <li key={type} className="flex gap-3">
              {card ? (
                <PlayingCard card={card} size="xs" variant="review" className="mt-0.5" />
              ) : (
                <Icon size={18} strokeWidth={1.75} className="mt-px shrink-0 text-text-2" aria-hidden />
              )}
              <ReadText label={label} gist={gist} bind={bind} />
            </li>
          );
        })}
      </ul>
      {tags.length > 0 && (
        <ul className="mt-3.5 flex flex-wrap gap-2">
          {tags.map(({ id, icon, label, claim }) => {
            // `CHIP_ICONS` is a separate table from `READ_ICONS`, so a new tag icon has to be
            // added there.
            const ChipIcon = CHIP_ICONS[icon];
            return (
              <li
                key={id}
                {...bind(claim)}
                className="type-small flex cursor-help items-center gap-1.5 rounded-full bg-white/5 px-3 py-1"
              >
                <ChipIcon size={14} strokeWidth={1.75} className="text-text-2" aria-hidden />
                {label}
              </li>
            );
          })}
        </ul>
      )}
    </section>
  );
