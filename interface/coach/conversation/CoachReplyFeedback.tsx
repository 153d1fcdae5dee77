/*
 * Two thumbs below a reply post a rating, and the thumb down also opens a dialog for the reason.
 * rate and explain share send, which posts first and then reports to analytics. A rating shows at
 * once and is taken back on failure; a reason goes out as a second post. The state lives in the
 * component, so a newly mounted reply starts unrated.
 */
import { ThumbsDown, ThumbsUp } from 'lucide-react';
import { useState } from 'react';
import type { CoachFeedback } from '../../../bridge/service';
import { analytics } from '../../analytics';
import { classes } from '../../look';
import { Button } from '../../pieces/Button';
import { Dialog } from '../../pieces/Dialog';
import { IconButton } from '../../pieces/IconButton';
import { TextArea } from '../../pieces/TextArea';
import { apiClient } from '../../service';
import { useToast } from '../../toasts';

type Rating = CoachFeedback['rating'];
const LONGEST_COMMENT = 2000;
const RATINGS = [
  { rating: 'up', label: 'Good answer', icon: ThumbsUp },
  { rating: 'down', label: 'Bad answer', icon: ThumbsDown },
] as const;

/** Lets the player say how good a reply was. */
export function CoachReplyFeedback({ chatId, messageText }: { chatId: string; messageText: string }) {
  const toasts = useToast();
  const [current, setCurrent] = useState<Rating | null>(null);
  const [comment, setComment] = useState('');
  const [isAsking, setAsking] = useState(false);
  const [isSending, setSending] = useState(false);

  // Errors are left to the callers: if the post rejects, analytics hears nothing. It is told
  // whether there was a comment, but not its words.
  async function send(feedback: Pick<CoachFeedback, 'rating' | 'comment'>) {
    const body = { ...feedback, messageText, platform: 'desktop' };
    await apiClient.post(`/v1/coach/chats/${encodeURIComponent(chatId)}/feedback`, body);
    const has_comment = feedback.comment !== undefined;
    analytics.coachReplyFeedback({ rating: feedback.rating, has_comment, chat_id: chatId });
  }

  async function rate(rating: Rating) {
    // explain alone sets isSending, so this holds the thumbs back while a comment is on its way.
    if (isSending) return;
    // Stands before the check for an unchanged rating, so a second click on the thumb down posts
    // nothing but opens the dialog again. A player who skipped the reason can still give one.
    if (rating === 'down') {
      setComment('');
      setAsking(true);
    }
    if (rating === current) return;
    setCurrent(rating);
    try {
      await send({ rating });
    } catch (error) {
      console.error('Failed to save coach feedback:', error);
      // current still holds the value from the render in which the thumb was clicked, so this
      // restores the earlier rating. The dialog closes too, since it says that the dislike is
      // saved.
      setCurrent(current);
      setAsking(false);
      toasts.error("Couldn't save your feedback. Try again.");
    }
  }

  async function explain() {
    setSending(true);
    try {
      // The button is disabled for a blank comment, so something is left after trimming. If the
      // post fails, the dialog stays open with its text for another try.
      await send({ rating: 'down', comment: comment.trim() });
      setAsking(false);
      toasts.success('Thanks, this helps us improve the coach.');
    } catch (error) {
      console.error('Failed to save coach feedback reason:', error);
      toasts.error("Couldn't send that. Try again.");
    }
    // Reached after success and failure alike, because the catch doesn't throw again.
    setSending(false);
  }

  return (
    <div className="-ml-2 mt-1 flex">
      {RATINGS.map(({ rating, label, icon }) => (
        <IconButton
          key={rating}
          icon={icon}
          label={label}
          aria-pressed={rating === current}
          onClick={() => rate(rating)}
          className={classes(rating === current ? 'text-accent!' : 'opacity-70')}
        />
      ))}
      <Dialog
        isOpen={isAsking}
        onClose={() => setAsking(false)}
        title="What was wrong with this answer?"
        lead="Your dislike is saved. Tell us why so we can fix it."
        actions={
          <>
            <Button look="quiet" onClick={() => setAsking(false)}>
              Skip
            </Button>
            <Button look="main" disabled={!comment.trim() || isSending} onClick={explain}>
              {isSending ? 'Sending...' : 'Send'}
            </Button>
          </>
        }
      >
        <TextArea
          label="Why this answer was wrong"
          isLabelHidden
          data-first
          rows={4}
          maxLength={LONGEST_COMMENT}
          placeholder="For example: the pot odds are wrong, or it misread my hand."
          value={comment}
          onChange={event => setComment(event.target.value)}
        />
      </Dialog>
    </div>
  );
}
