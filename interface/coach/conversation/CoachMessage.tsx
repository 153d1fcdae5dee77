/*
 * Draws one chat message in the form that its flags call for. Questions, notices and errors each
 * return early, so the rest deals with replies alone. A reply consists of tool steps, its text
 * and, once it no longer streams, the choices it offers and a rating.
 */
import { CircleAlert, RotateCcw } from 'lucide-react';
import { offeredIn } from '../../../words/askBack';
import { capitalized } from '../../../words/forms';
import type { CoachChatMessage } from '../../chat/coachChat';
import { Button } from '../../pieces/Button';
import { useReplay } from '../../replay';
import { CoachMarkdown } from '../../widgets';
import { CoachReplyFeedback } from './CoachReplyFeedback';
import { CoachToolSteps } from './CoachToolSteps';
import { isFormatted } from './isFormatted';

type CoachMessageProps = {
  message: CoachChatMessage;
  onRetry: (message: CoachChatMessage) => void;
  /** Asks what the coach offers to choose from. Missing where the talk has gone on. */
  onChoose?: ((words: string) => void) | undefined;
  /** The chat in which a reply can be rated. */
  feedbackChatId: string | null;
};

/** A question of the player, a reply of the coach, or a note that there is none. */
export function CoachMessage({ message, onRetry, onChoose, feedbackChatId }: CoachMessageProps) {
  const { text, isUser, isError, isNotice, isStreaming, retryText, tools = [] } = message;
  // The order settles messages with several flags: a question goes before a notice, and a notice
  // before an error.
  if (isUser) return <Question {...message} />;
  if (isNotice) return <p className="type-small text-center text-text-2 italic">{text}</p>;
  // The button to try again depends on retryText; without it the error is text alone. onRetry
  // receives the whole message, not just that text.
  if (isError) {
    return (
      <div role="alert" className="flex flex-wrap items-center gap-x-3 gap-y-2 text-text-2">
        <p className="type-small flex min-w-0 flex-1 basis-48 gap-2">
          <CircleAlert size={16} strokeWidth={1.75} className="mt-0.5 shrink-0 text-caution" aria-hidden />
          {text}
        </p>
        {retryText && (
          <Button look="quiet" icon={RotateCcw} onClick={() => onRetry(message)} className="h-8! px-3!">
            Try again
          </Button>
        )}
      </div>
    );
  }
  // Steps can stand here before there is any text. Choices and rating wait for the end of the
  // stream, because both work on the full text: offeredIn searches it, and the rating sends it
  // along.
  return (
    <div>
      <CoachToolSteps tools={tools} />
      {text && <ReplyText {...message} />}
      {!isStreaming && onChoose && <Choices offered={offeredIn(text)} onChoose={onChoose} />}
      {!isStreaming && text && feedbackChatId && <CoachReplyFeedback chatId={feedbackChatId} messageText={text} />}
    </div>
  );
}

/**
 * The buttons show the words capitalized, but onChoose gets them as they were offered. The
 * comparison with 0 matters, since React would print a bare length of 0.
 */
const Choices = ({ offered, onChoose }: { offered: string[]; onChoose: (words: string) => void }) =>
  offered.length > 0 && (
    <div className="mt-3 flex flex-wrap gap-2">
      {offered.map(words => (
        <Button key={words} onClick={() => onChoose(words)} className="h-auto! min-h-9 py-1.5! text-left">
          {capitalized(words)}
        </Button>
      ))}
    </div>
  );

function Question({ text, timestamp }: CoachChatMessage) {
  // The empty list of locales means the default one, so the time follows the player's own
  // conventions.
  const time = new Date(timestamp).toLocaleTimeString([], { hour: '2-digit', minute: '2-digit' });
  return (
    <div className="ml-auto w-fit max-w-[88%] rounded-2xl rounded-br-md bg-white/8 px-3.5 py-2">
      <p className="whitespace-pre-wrap break-words">{text}</p>
      <p className="text-right text-[11px] text-text-2 leading-4">{time}</p>
    </div>
  );
}

function ReplyText({ text, isAnalysis, isStreaming = false }: CoachChatMessage) {
  // Read before the branch, because a hook must run on each render and isFormatted may change its
  // answer as the text grows.
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  if (isAnalysis || isFormatted(text)) {
    return (
      <CoachMarkdown currentSnapshot={snapshot} streaming={isStreaming}>
        {text}
      </CoachMarkdown>
    );
  }
  // Plain text keeps its line breaks: each line becomes a block, and a blank one becomes a small
  // gap. data-streaming falls back to undefined, as React would write false into the attribute
  // instead of leaving it out.
  return (
    <div className="coach-text" data-streaming={isStreaming || undefined}>
      {text.split('\n').map((line, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a text only grows at its end
        <div key={place} className={line.trim() ? 'paragraph' : 'h-2'}>
          {line}
        </div>
      ))}
    </div>
  );
}
