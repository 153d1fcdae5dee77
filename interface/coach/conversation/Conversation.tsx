import { memo, useLayoutEffect, useRef } from 'react';
import { type StoreApi, useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { CoachChatMessage, CoachChatState } from '../../chat/coachChat';
import { CoachMessage } from './CoachMessage';
import { CoachThinkingLine } from './CoachThinkingLine';

type ConversationProps = {
  chat: {
    store: StoreApi<CoachChatState>;
    ask: (message: string) => void;
    retry: (message: CoachChatMessage) => void;
  };
  /** The chat in which replies can be rated. */
  feedbackChatId?: string | null;
};

/** What was said so far, with its end in view. While a reply grows, it alone is drawn again. */
export const Conversation = memo(({ chat, feedbackChatId = null }: ConversationProps) => {
  const ids = useStore(
    chat.store,
    useShallow((state: CoachChatState) => state.messages.map(({ id }) => id)),
  );
  const { frame, content } = useFollowedEnd(ids.length);
  return (
    <div ref={frame} role="log" aria-label="Conversation" className="min-h-0 flex-1 overflow-y-auto pr-1">
      <div
        ref={content}
        className="space-y-4 pb-1 [&_.table-frame]:my-2! [&_:is(td,th)]:px-2.5! [&_:is(td,th)]:py-1.5! [&_:is(td,th)]:text-[13px]!"
      >
        {ids.map(id => (
          <Message key={id} id={id} chat={chat} feedbackChatId={feedbackChatId} />
        ))}
        <Thinking chat={chat} />
      </div>
    </div>
  );
});

const Message = memo(({ id, chat, feedbackChatId = null }: ConversationProps & { id: number | string }) => {
  const message = useStore(chat.store, ({ messages }) => messages.find(one => one.id === id));
  const isLast = useStore(chat.store, ({ messages }) => messages.at(-1)?.id === id);
  if (!message || (message.isStreaming && !message.text && !message.tools?.length)) return null;
  return (
    <CoachMessage
      message={message}
      onRetry={chat.retry}
      onChoose={isLast ? chat.ask : undefined}
      feedbackChatId={feedbackChatId}
    />
  );
});

function Thinking({ chat }: ConversationProps) {
  const status = useStore(chat.store, ({ isWaiting, status, messages }) =>
    isWaiting && !messages.at(-1)?.tools?.length ? status : null,
  );
  return status === null ? null : <CoachThinkingLine message={status} />;
}

const NEAR_END_PX = 60;

/** Keeps the end in view while the text grows, unless the player has scrolled up to read. A new question leads there again. */
function useFollowedEnd(count: number) {
  const frame = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const isFollowing = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each new message
  useLayoutEffect(() => {
    isFollowing.current = true;
  }, [count]);
  useLayoutEffect(() => {
    const element = frame.current!;
    const toEnd = () => {
      if (isFollowing.current) element.scrollTop = element.scrollHeight;
    };
    let lastTop = element.scrollTop;
    // The text may have grown before the event of the last scroll comes, so only who goes up has left the end.
    const onScroll = () => {
      const isNearEnd = element.scrollHeight - element.clientHeight - element.scrollTop < NEAR_END_PX;
      if (isNearEnd || element.scrollTop < lastTop) isFollowing.current = isNearEnd;
      lastTop = element.scrollTop;
    };
    const observer = new ResizeObserver(toEnd);
    observer.observe(content.current!);
    observer.observe(element);
    element.addEventListener('scroll', onScroll);
    return () => {
      observer.disconnect();
      element.removeEventListener('scroll', onScroll);
    };
  }, []);
  return { frame, content };
}
