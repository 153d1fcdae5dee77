import type { HandRow } from '../../../bridge/rows';
import { TextArea } from '../../app/pieces/TextArea';
import { saveNotes, useHandEntries } from '../handEntries';

/** The player's own words about a hand: beside the table where there is room, else below it. */
export function HandNotes({ hand }: { hand: HandRow }) {
  const { notes = hand.notes, hasUnsavedNotes } = useHandEntries(hand.id) ?? {};
  return (
    <TextArea
      label="Notes"
      placeholder="What did you think, and what would you do next time?"
      value={notes ?? ''}
      onChange={event => saveNotes(hand.id, event.target.value)}
      error={hasUnsavedNotes ? 'Not saved yet. Your text stays here and is saved with the next change.' : null}
      className="flex shrink-0 flex-col border-line border-t p-4 @min-[1000px]:w-[300px] @min-[1000px]:border-t-0 @min-[1000px]:border-l @min-[1000px]:[&_textarea]:flex-1"
    />
  );
}
