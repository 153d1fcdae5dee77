/*
 * Shows one text field for the notes of a hand, with what is typed going through the session's
 * entries and coming back from there as the value.
 */
import type { HandRow } from '../../../bridge/rows';
import { classes } from '../../look/classes';
import { TextArea } from '../../pieces/TextArea';
import { hasNotes } from '../../table/hand/storedNotes';
import { saveNotes, useHandEntries } from '../handEntries';

/** The player's own words about a hand: beside the table where there is room, else below it. */
export function HandNotes({ hand }: { hand: HandRow }) {
  // The stored notes count while the entry has none of its own. The default replaces undefined but
  // not an empty text, so a player who deletes everything sees an empty field and not the old
  // notes again.
  const { notes = hasNotes(hand.notes) ? hand.notes : '', hasUnsavedNotes } = useHandEntries(hand.id) ?? {};
  return (
    <TextArea
      label="Notes"
      isLabelHidden
      placeholder="What did you think, and what would you do next time?"
      value={notes ?? ''}
      onChange={event => saveNotes(hand.id, event.target.value)}
      error={hasUnsavedNotes ? 'Not saved yet. Your text stays here and is saved with the next change.' : null}
      className={classes(
        'flex shrink-0 flex-col border-line p-3 [&_textarea]:min-h-0 [&_textarea]:flex-1',
        '@max-[999px]:h-[18%] @max-[999px]:max-h-32 @max-[999px]:border-t @min-[1000px]:w-[300px] @min-[1000px]:border-l',
      )}
    />
  );
}
