import type { HandRow } from '../../../bridge/rows';
import { CoachInterface } from '../../coach';
import { classes } from '../../look/classes';
import { HandNotes } from '../../notes';
import { saveNotes, useHandEntries } from '../handEntries';

/**
 * What is said about a hand: by the coach, and by the player in his notes. Its tab stays open from hand to hand. Over the table where
 * it has no room beside it.
 */
export function SessionCoach({ hand, isOver }: { hand: HandRow; isOver: boolean }) {
  const { notes = hand.notes, hasUnsavedNotes } = useHandEntries(hand.id) ?? {};
  return (
    <CoachInterface
      showSessionSummary
      notes={
        <HandNotes
          key={hand.id}
          notes={notes}
          hasUnsavedNotes={hasUnsavedNotes}
          onChange={document => saveNotes(hand.id, document)}
        />
      }
      className={classes(
        'bg-ground p-3',
        isOver ? 'absolute inset-0 z-30' : 'w-[300px] shrink-0 border-line border-l @min-[1400px]:w-[500px]',
      )}
    />
  );
}
