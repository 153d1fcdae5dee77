/*
 * Opens a stored hand by its id in a drawer, over the screen that asked for it. The id goes to
 * useStoredHand, and until that has an answer the loading shape stands in; a failure gets its own
 * message with a way to close. What was stored then goes to HandPreviewPanel, with tags that are
 * read and saved through useSavedTags.
 */
import { useSavedTags } from '../handTags';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { LoadingShape } from '../pieces/LoadingShape';
import { HandDrawer } from './HandDrawer';
import { HandPreviewPanel } from './HandPreviewPanel';
import { useStoredHand } from './useStoredHand';

type HandReviewDrawerProps = { handId: number | null; isOpen: boolean; onClose: () => void };

/** Any stored hand, over whatever screen names it. */
export const HandReviewDrawer = ({ handId, isOpen, onClose }: HandReviewDrawerProps) => (
  <HandDrawer isOpen={isOpen} onClose={onClose} title="Hand Review" className="w-full md:w-[95%] lg:w-[93%] xl:w-[90%]">
    {handId !== null && <ReviewedHand handId={handId} onClose={onClose} />}
  </HandDrawer>
);

/**
 * Mounted once there is an id, so the hooks here can count on a number.
 */
function ReviewedHand({ handId, onClose }: { handId: number; onClose: () => void }) {
  const { stored, failure } = useStoredHand(handId);
  const { tagsOf, saveTags } = useSavedTags();
  // Asked before the loading state, as a failed hand may have nothing stored and would otherwise
  // seem to load forever.
  if (failure)
    return <EmptyState title={failure} action={<Button onClick={onClose}>Close</Button>} className="py-24!" />;
  if (!stored) return <HandLoading />;
  // The row gives the id and the tags, the hand goes to the replay. The id is also the key below,
  // so another hand gets a fresh panel with a new replay.
  const { row, hand } = stored;
  return (
    <HandPreviewPanel
      key={row.id}
      handId={row.id}
      hand={hand}
      tags={tagsOf(row)}
      onTagsChange={saveTags}
      layout="drawer"
    />
  );
}

/** The shape of the panel. */
export const HandLoading = () => (
  <div role="status" aria-label="Loading hand..." className="flex h-full flex-col gap-4 p-4">
    <LoadingShape className="h-8" />
    <LoadingShape className="min-h-0 flex-1" />
  </div>
);
