import { MessageCircle } from 'lucide-react';
import { memo, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { CoachChatState } from '../../chat/coachChat';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { useReplay } from '../../replay';
import { studyHandKey } from '../../solves';
import COACH_QUICK_SUGGESTIONS from '../data/coachQuickSuggestions.json';
import { type HandChat, hasDecisions } from '../handChat';
import { CoachInput } from './CoachInput';
import { CoachMessage } from './CoachMessage';
import { CoachThinkingLine } from './CoachThinkingLine';

const SHOWN_SUGGESTIONS = 4;

/** The conversation about the hand around it. */
export function ChatTab({ chat }: { chat: HandChat }) {
  const hand = useReplay(replay => replay.hand);
  const isAnalyzed = useReplay(replay => hasDecisions(replay.hand, replay.analysisData));
  const storedChatId = useReplay(replay => replay.analysisData?.chatId ?? null);
  const chatId = useStore(chat.store, state => state.chatId) ?? storedChatId;
  const isEmpty = useStore(chat.store, state => state.messages.length === 0);
  const isAtService = studyHandKey(hand) !== null;

  return (
    <div className="flex h-full flex-col">
      {isEmpty ? (
        <div className="min-h-0 flex-1 overflow-y-auto">
          {isAnalyzed || chatId ? <Welcome chat={chat} /> : <AnalyzeFirst />}
        </div>
      ) : (
        <Messages chat={chat} chatId={chatId} />
      )}
      {(isAtService || chatId) && (
        <div className="shrink-0 pt-3">
          <CoachInput onSendMessage={chat.ask} suggestions={COACH_QUICK_SUGGESTIONS} />
        </div>
      )}
    </div>
  );
}

const AnalyzeFirst = () => (
  <div className="px-4 py-8 text-center">
    <h3 className="font-semibold">Analyze First</h3>
    <p className="type-small mt-1 text-text-2">
      This hand needs to be analyzed before you can chat with the coach. Click{' '}
      <strong className="text-text">Analyze Hand</strong> above to get started.
    </p>
  </div>
);

const Welcome = ({ chat }: { chat: HandChat }) => (
  <EmptyState
    picture={<MessageCircle size={20} strokeWidth={1.75} aria-hidden />}
    title="Chat with Coach"
    text="Start a conversation with your AI coach to get personalized insights and strategy advice."
    action={
      <div className="flex flex-col gap-2">
        {COACH_QUICK_SUGGESTIONS.slice(0, SHOWN_SUGGESTIONS).map(question => (
          <Button key={question} onClick={() => chat.ask(question, { source: 'quick_suggestion' })}>
            {question}
          </Button>
        ))}
      </div>
    }
  />
);

/** While a reply grows, it alone is drawn again. */
const Messages = memo(({ chat, chatId }: { chat: HandChat; chatId: string | null }) => {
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
          <Message key={id} id={id} chat={chat} chatId={chatId} />
        ))}
        <Thinking chat={chat} />
      </div>
    </div>
  );
});

const Message = memo(({ id, chat, chatId }: { id: number | string; chat: HandChat; chatId: string | null }) => {
  const message = useStore(chat.store, ({ messages }) => messages.find(one => one.id === id));
  if (!message || (message.isStreaming && !message.text && !message.tools?.length)) return null;
  return <CoachMessage message={message} onRetry={chat.retry} feedbackChatId={chatId} />;
});

function Thinking({ chat }: { chat: HandChat }) {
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
    const onScroll = () => {
      isFollowing.current = element.scrollHeight - element.clientHeight - element.scrollTop < NEAR_END_PX;
    };
    const observer = new ResizeObserver(toEnd);
    observer.observe(content.current!);
    element.addEventListener('scroll', onScroll);
    return () => {
      observer.disconnect();
      element.removeEventListener('scroll', onScroll);
    };
  }, []);
  return { frame, content };
}
