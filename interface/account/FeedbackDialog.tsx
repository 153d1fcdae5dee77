/*
 * Shows a dialog in which the user picks a subject, types a message and posts both to the feedback
 * endpoint. The form owns the input and the sending state, while the caller decides whether the
 * dialog is open. After a successful post the form shows a thank-you and calls onSent, which is
 * the dialog's onClose; a failed post doesn't close it.
 */
import { LoaderCircle } from 'lucide-react';
import { useState } from 'react';
import { useAction } from '../kit/action';
import { classes } from '../look/classes';
import { Button } from '../pieces/Button';
import { Dialog } from '../pieces/Dialog';
import { TextArea } from '../pieces/TextArea';
import { apiClient, outside } from '../service';
import { useToast } from '../toasts/ToastProvider';

/**
 * The id of the chosen kind is posted as the subject, so changing an id changes what the server
 * receives. Label and emoji are not sent.
 */
export const FEEDBACK_KINDS = [
  { id: 'bug', label: 'Bug report', emoji: '🐛' },
  { id: 'feature', label: 'Feature idea', emoji: '💡' },
  { id: 'hello', label: 'Just saying hi', emoji: '👋' },
  { id: 'other', label: 'Other', emoji: '💬' },
];

type FeedbackDialogProps = { isOpen: boolean; onClose: () => void };

/** Sends what the user thinks to the makers. Whatever was typed is gone once it closes. */
export function FeedbackDialog({ isOpen, onClose }: FeedbackDialogProps) {
  return (
    <Dialog
      isOpen={isOpen}
      onClose={onClose}
      title="Got thoughts? Spill 'em."
      lead="Bug, feature idea, or just want to say hi—we read everything."
    >
      <FeedbackForm onSent={onClose} />
    </Dialog>
  );
}

function FeedbackForm({ onSent }: { onSent: () => void }) {
  const toast = useToast();
  // Null until a kind is picked, which keeps the send button disabled.
  const [subject, setSubject] = useState<string | null>(null);
  const [message, setMessage] = useState('');
  const [isSending, setIsSending] = useState(false);

  // The message is trimmed here as in the button's check, so outer spaces don't reach the server
  // and spaces alone don't count as a message.
  const post = useAction(
    'Failed to send feedback',
    () => apiClient.post('/v1/feedback', { subject, message: message.trim() }),
    { message: 'Failed to send feedback. Try again or email us directly!', duration: 5000 },
  );

  async function send() {
    // Disables the button while the request runs, so that a second click doesn't post the same
    // message again.
    setIsSending(true);
    const isSent = await post();
    // Reset before the result is looked at, so that the button works again after a failed post
    // too.
    setIsSending(false);
    // Subject and message stay in state, so the user can retry without typing again.
    if (!isSent) return;
    toast.success("Thanks! We'll take a look.", { duration: 4000 });
    onSent();
  }

  return (
    <div className="space-y-4">
      <fieldset>
        <legend className="type-small mb-1.5 font-medium">What's this about?</legend>
        <div className="grid grid-cols-2 gap-2">
          {FEEDBACK_KINDS.map(({ id, label, emoji }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === subject}
              onClick={() => setSubject(id)}
              className={classes(
                'type-small flex h-10 items-center gap-2.5 rounded-control border px-3 font-medium transition',
                id === subject ? 'border-accent bg-accent/10' : 'border-line-strong text-text-2 hover:bg-card-hover',
              )}
            >
              <span className="text-[16px]" aria-hidden>
                {emoji}
              </span>
              {label}
            </button>
          ))}
        </div>
      </fieldset>
      <TextArea
        label="Tell us more"
        placeholder="What's on your mind?"
        value={message}
        onChange={event => setMessage(event.target.value)}
      />
      {outside.supportMail && (
        <p className="type-small text-text-2">
          Or drop us a line at{' '}
          <a href={`mailto:${outside.supportMail}`} className="text-text underline underline-offset-2">
            {outside.supportMail}
          </a>
        </p>
      )}
      <Button look="main" disabled={!subject || !message.trim() || isSending} onClick={send} className="w-full">
        {isSending && <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />}
        {isSending ? 'Sending...' : 'Send it'}
      </Button>
    </div>
  );
}
