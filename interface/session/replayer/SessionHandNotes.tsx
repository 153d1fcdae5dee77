import type { HandRow } from '../../../bridge/rows';
import { classes } from '../../look/classes';
import { HandNotes } from '../../notes';
import { saveNotes, useHandEntries } from '../handEntries';

/** The player's own words about a hand: beside the table where there is room, else below it. */
export function SessionHandNotes({ hand }: { hand: HandRow }) {
  const { notes = hand.notes, hasUnsavedNotes } = useHandEntries(hand.id) ?? {};
  return (
    <section
      aria-label="Notes"
      className={classes(
        'flex shrink-0 flex-col border-line p-3',
        '@max-[999px]:h-[26%] @max-[999px]:max-h-44 @max-[999px]:border-t @min-[1000px]:w-[300px] @min-[1000px]:border-l',
      )}
    >
      <HandNotes notes={notes} hasUnsavedNotes={hasUnsavedNotes} onChange={document => saveNotes(hand.id, document)} />
    </section>
  );
}
