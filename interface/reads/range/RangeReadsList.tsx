/*
 * Lists the further reads of a range, each with an icon, a label and its gist, and binds those
 * that refer to hands so that they can be pointed at.
 */
import type { RangeRead } from '../../../reads/wholeRange/rangeReads';
import { classes } from '../../look';
import { ReadText } from '../ReadText';
import { READ_ICONS } from '../readIcons';
import type { BindClaim } from '../useEvidenceTooltip';

/**
 * A read without a direction takes the muted text colour instead.
 */
const DIRECTIONS = { up: 'text-good', down: 'text-[#E07B7B]' };

type RangeReadsListProps = { reads: readonly RangeRead[]; bind: BindClaim };

/** What else is to be said of a range. Its hands light up with it. */
export const RangeReadsList = ({ reads, bind }: RangeReadsListProps) => (
  <ul className="space-y-3">
    {reads.map(({ icon, dir, label, gist, refs }, place) => {
      const Icon = READ_ICONS[icon];
      return (
        <li
          key={label}
          {...(refs && bind(readClaim(place)))}
          className={classes(
            '-mx-2 flex gap-3 rounded-lg px-2 py-1',
            refs && 'cursor-pointer transition hover:bg-white/4',
          )}
        >
          <Icon
            size={18}
            strokeWidth={1.75}
            className={classes('mt-px shrink-0', dir ? DIRECTIONS[dir] : 'text-text-2')}
            aria-hidden
          />
          <ReadText label={label} gist={gist} bind={bind} />
        </li>
      );
    })}
  </ul>
);

/**
 * The key is the position in the list. useRangeStory numbers the same array, so sorting or
 * filtering the reads on one side only would light up the wrong hands.
 */
export const readClaim = (place: number) => `read-${place}`;
