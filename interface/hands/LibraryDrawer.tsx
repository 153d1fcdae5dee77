/*
 * Shows the hand whose id the library store holds as open, in a drawer over the list. That id
 * drives the flow: `useStoredHand` reads the hand for it, and a step to another hand in the
 * preview calls `openHand`, which leads to the next read. Changes of tags and notes go to the
 * library's own functions.
 */
import { useEffect, useMemo, useRef } from 'react';
import type { LibraryHandRow } from '../../bridge/rows';
import { HandDrawer, HandLoading, HandPreviewPanel, useStoredHand } from '../handReview';
import { readTagIds } from '../handTags';
import { useAction } from '../kit/action';
import { enterMainList } from '../kit/mainList';
import { HandNotes } from '../notes';
import { EmptyState } from '../pieces/EmptyState';
import type { ReplayHand } from '../replay/hand/replayHand';
import { openHand, saveNotes, saveTags, showAnalysis, useLibrary } from './library';

/** The hand that was opened, over the list. The keys and buttons of its replay lead through the hands of the list. */
export function LibraryDrawer({ hands }: { hands: LibraryHandRow[] }) {
  const openId = useLibrary(library => library.openId);
  // Remembers the state before, so that the focus moves only on a change from open to closed and
  // not on a first mount with nothing open.
  const wasOpen = useRef(false);
  useEffect(() => {
    if (openId === null && wasOpen.current) setTimeout(enterMainList); // once the dialog has given the focus back
    wasOpen.current = openId !== null;
  }, [openId]);

  return (
    <HandDrawer isOpen={openId !== null} onClose={() => openHand(null)} title="Hand" className="w-full md:w-[92%]">
      <OpenHand hands={hands} />
    </HandDrawer>
  );
}

function OpenHand({ hands }: { hands: LibraryHandRow[] }) {
  const openId = useLibrary(library => library.openId);
  const { stored, failure } = useStoredHand(openId);
  // Taken from the hand that was read, not from `openId`: while the next one loads, the former is
  // still shown and needs its own tags and notes.
  const id = stored?.row.id;
  const listed = hands.find(hand => hand.id === id);
  const hasUnsavedNotes = useLibrary(library => id !== undefined && library.unsavedNotes.has(id));
  const changeTags = useAction('Failed to update tags', saveTags, { message: 'Failed to save the tags' });

  // Other tags and notes are no other hands for the replay.
  const order = hands.map(hand => hand.id).join();
  // Ids 7 and 9 give "7,9", a string that compares equal even when the rows are new objects, so
  // the array stays the same. An empty list would give one entry with the id 0, but `around` is
  // passed on only when the hand is in the list.
  const around = useMemo(
    (): ReplayHand[] => order.split(',').map(handId => ({ _id: handId, id: Number(handId) })),
    [order],
  );

  if (failure) return <EmptyState title={failure} className="py-24!" />;
  if (!stored) return <HandLoading />;
  const { row, hand } = stored;
  // The stored row is as it was when it was read, so the listed one goes first. A hand that the
  // list doesn't hold falls back to its stored row.
  const { tags, notes } = listed ?? row;
  // The key mounts a new panel for each hand, so no state of the one before is carried over.
  return (
    <HandPreviewPanel
      key={row.id}
      handId={row.id}
      hand={hand}
      sessionId={row.session_id}
      tags={readTagIds(tags)}
      onTagsChange={changeTags}
      notes={
        <HandNotes notes={notes} hasUnsavedNotes={hasUnsavedNotes} onChange={document => saveNotes(row.id, document)} />
      }
      hands={listed ? around : undefined}
      onHandChange={openHand}
      onAnalysisComplete={showAnalysis}
    />
  );
}
