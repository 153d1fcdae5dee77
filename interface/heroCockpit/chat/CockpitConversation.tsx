/*
 * Shows the messages of the cockpit's chat, or an invitation with ready questions while there are
 * none. Messages and the waiting state are read from the chat's store, so each piece of a streamed
 * reply renders the list again. Suggestions go up to the parent, while retries and choices go
 * straight to the chat. An empty element after the last message serves both as the target to
 * scroll to and as the measure of whether the player still follows.
 */
import { MessageCircle } from 'lucide-react';
import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { CoachChatMessage } from '../../chat/coachChat';
import { CoachMessage } from '../../coach';
import { useOccupation } from '../../kit';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { AnalysisSnapshotContext } from '../../widgets';
import { type CockpitChat, isReplying } from './cockpitChat';

type CockpitConversationProps = {
  chat: CockpitChat;
  decision: DecisionSnapshot;
  /** Puts a question into the field below, to be sent from there. */
  onSuggest: (question: string) => void;
};

/**
 * Each text is label, question and React key at once, so no two may be the same.
 */
const SUGGESTIONS = ['What should I do?', 'Analyze this', 'Best sizing?'];

/** What was asked about the hand, and what the coach said. */
export function CockpitConversation({ chat, decision, onSuggest }: CockpitConversationProps) {
  const messages = useStore(chat.store, state => state.messages);
  const isWaiting = useStore(chat.store, isReplying);
  const end = useRef<HTMLDivElement>(null);
  // Has to stand before the early return, since hooks must run in the same order on every render.
  // With no messages the ref is null and the scrolling does nothing.
  useShownEnd(end, messages);
  useOccupation();
  if (messages.length === 0) {
    return (
      <div className="min-h-[400px] pt-6">
        <EmptyState
          picture={<MessageCircle size={20} strokeWidth={1.75} aria-hidden />}
          title="Ask about this spot"
          text="Get personalized strategy advice for this decision"
          action={
            <div className="flex flex-wrap justify-center gap-2">
              {SUGGESTIONS.map(question => (
                <Button key={question} onClick={() => onSuggest(question)}>
                  {question}
                </Button>
              ))}
            </div>
          }
        />
      </div>
    );
  }
  // A reply that streams but has no text yet is left out, and Thinking stands in its place. Only
  // the last message gets onChoose, so choices in older replies can't be asked again.
  return (
    <AnalysisSnapshotContext value={decision}>
      <div role="log" aria-label="Conversation" className="min-h-[400px] space-y-4">
        {messages.map(message =>
          message.isStreaming && !message.text ? null : (
            <CoachMessage
              key={message.id}
              message={message}
              onRetry={chat.retry}
              onChoose={message === messages.at(-1) ? chat.ask : undefined}
              feedbackChatId={null}
            />
          ),
        )}
        {isWaiting && <Thinking />}
        <div ref={end} className="scroll-mb-36" />
      </div>
    </AnalysisSnapshotContext>
  );
}

const Thinking = () => (
  <p role="status" className="type-small flex items-center gap-2 text-text-2">
    <span aria-hidden className="flex gap-1">
      {[0, 150, 300].map(delayMs => (
        <span
          key={delayMs}
          className="size-1.5 animate-pulse rounded-full bg-accent"
          style={{ animationDelay: `${delayMs}ms` }}
        />
      ))}
    </span>
    Thinking...
  </p>
);

/** A question and its reply come into view, and stay there while the text grows, unless the player has scrolled up to read. */
function useShownEnd(end: RefObject<HTMLDivElement | null>, messages: readonly CoachChatMessage[]) {
  // A ref, because a change of it needs no new render.
  const isFollowing = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each new message
  useLayoutEffect(() => {
    // Must stay above the effect that scrolls: effects run in order, so a new message turns
    // following on again before the position is decided.
    isFollowing.current = true;
  }, [messages.length]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with every piece of text
  useLayoutEffect(() => {
    if (isFollowing.current) end.current?.scrollIntoView({ block: 'end' });
  }, [end, messages]);
  useEffect(() => {
    const onWheel = () =>
      requestAnimationFrame(() => {
        // Measured a frame later, when the wheel has moved the page. In a window 800 px high, an
        // end at 780 keeps following and one at 900 stops it; a missing end counts as 0 and so as
        // followed.
        const { top = 0 } = end.current?.getBoundingClientRect() ?? {};
        isFollowing.current = top < innerHeight;
      });
    addEventListener('wheel', onWheel, { passive: true });
    return () => removeEventListener('wheel', onWheel);
  }, [end]);
}
