import { useMemo, useState } from 'react';
import { HandDrawer, HandLoading, HandPreviewPanel, useStoredHand } from '../handReview';
import { readTagIds } from '../handTags';
import { useAction } from '../kit/action';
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

function OpenHand({ handId, handIds, onHandChange }: SpotHandDrawerProps & { handId: number }) {
  const { stored, failure } = useStoredHand(handId);
  const [hasUnsavedNotes, setHasUnsavedNotes] = useState(false);
  const [tagged, setTagged] = useState(new Map<number, string[]>());
  const changeTags = useAction(
    'Failed to update tags',
    async (id: number, tags: string[]) => {
      await window.ostelvan.db.updateHand(id, { tags: JSON.stringify(tags) });
      setTagged(known => new Map(known).set(id, tags));
    },
    { message: 'Failed to save the tags' },
  );
  const order = handIds.join();
  const hands = useMemo(() => order.split(',').map(id => ({ _id: id, id: Number(id) })), [order]);

  if (failure) return <EmptyState title={failure} className="py-24!" />;
  if (!stored) return <HandLoading />;
  const { row, hand } = stored;
  return (
    <HandPreviewPanel
      key={row.id}
      handId={row.id}
      hand={hand}
      sessionId={row.session_id}
      tags={tagged.get(row.id) ?? readTagIds(row.tags)}
      onTagsChange={changeTags}
      notes={
        <HandNotes
          notes={row.notes}
          hasUnsavedNotes={hasUnsavedNotes}
          onChange={async document => setHasUnsavedNotes(!(await storeNotes(row.id, document).isStored))}
        />
      }
      hands={hands}
      onHandChange={onHandChange}
    />
  );
}
