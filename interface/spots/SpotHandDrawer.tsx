/*
 * Opens one of the listed hands in a drawer and lets the user move through the others. The parent
 * holds the open id: null closes the drawer, and both closing and moving on go through
 * onHandChange. OpenHand loads the stored hand and gives it to the preview together with its tags
 * and notes.
 */
import { useMemo, useState } from 'react';
import { HandDrawer, HandLoading, HandPreviewPanel, useStoredHand } from '../handReview';
import { useSavedTags } from '../handTags';
import { HandNotes, storeNotes } from '../notes';
import { EmptyState } from '../pieces/EmptyState';

type SpotHandDrawerProps = {
  handId: number | null;
  /** In the order in which the arrows lead through them. */
  handIds: number[];
  onHandChange: (handId: number | null) => void;
};

/** One of the listed hands, over the screen. Tags and notes are stored as everywhere. */
export const SpotHandDrawer = ({ handId, handIds, onHandChange }: SpotHandDrawerProps) => (
  <HandDrawer
    isOpen={handId !== null}
    onClose={() => onHandChange(null)}
    title="Hand review"
    className="w-full md:w-[92%]"
  >
    {handId !== null && <OpenHand handId={handId} handIds={handIds} onHandChange={onHandChange} />}
  </HandDrawer>
);

/**
 * Mounted only while an id is set, so useStoredHand gets a number each time.
 */
function OpenHand({ handId, handIds, onHandChange }: SpotHandDrawerProps & { handId: number }) {
  const { stored, failure } = useStoredHand(handId);
  // Holds the id of the hand whose notes failed to store, not a plain flag. This component stays
  // mounted while the user moves on, and a flag would then mark the next hand as well.
  const [unsavedNotesOf, setUnsavedNotesOf] = useState<number | null>(null);
  const { tagsOf, saveTags } = useSavedTags();
  // The parent builds a new array on each render, but a string is compared by its content. So the
  // ids 12 and 7 become '12,7', and the list made from it keeps its identity until the ids or
  // their order change.
  const order = handIds.join();
  const hands = useMemo(() => order.split(',').map(id => ({ _id: id, id: Number(id) })), [order]);

  if (failure) return <EmptyState title={failure} className="py-24!" />;
  if (!stored) return <HandLoading />;
  // The panel is keyed by the loaded row's id, so another hand starts with a fresh panel and no
  // state of the one before.
  const { row, hand } = stored;
  return (
    <HandPreviewPanel
      key={row.id}
      handId={row.id}
      hand={hand}
      sessionId={row.session_id}
      tags={tagsOf(row)}
      onTagsChange={saveTags}
      notes={
        <HandNotes
          notes={row.notes}
          hasUnsavedNotes={unsavedNotesOf === row.id}
          onChange={async document => setUnsavedNotesOf((await storeNotes(row.id, document).isStored) ? null : row.id)}
        />
      }
      hands={hands}
      onHandChange={onHandChange}
    />
  );
}
