/*
 * Shows the chat about the replay's hand: its messages once there are some, and before that a
 * welcome with questions or a hint to analyze first. Hand and analysis come from the replay,
 * messages from the store of the chat passed in. The field and the welcome's buttons both send
 * through chat.ask.
 */
import { MessageCircle } from 'lucide-react';
import { useStore } from 'zustand';
import { useOccupation } from '../../kit';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { useReplay } from '../../replay';
import { studyHandKey } from '../../solves';
import COACH_QUICK_SUGGESTIONS from '../data/coachQuickSuggestions.json';
import { type HandChat, hasDecisions } from '../handChat';
import { CoachInput } from './CoachInput';
import { Conversation } from './Conversation';

const SHOWN_SUGGESTIONS = 4;

/** The conversation about the hand around it. */
export function ChatTab({ chat }: { chat: HandChat }) {
  const hand = useReplay(replay => replay.hand);
  const isAnalyzed = useReplay(replay => hasDecisions(replay.hand, replay.analysisData));
  const storedChatId = useReplay(replay => replay.analysisData?.chatId ?? null);
  // The chat's own id goes first, and the one kept with the analysis fills in until the store has
  // one. Either is enough for the welcome and the field, and it tells the conversation where
  // replies are rated.
  const chatId = useStore(chat.store, state => state.chatId) ?? storedChatId;
  const isEmpty = useStore(chat.store, state => state.messages.length === 0);
  // Judged apart from isAnalyzed: a hand with a study key gets the field even while the hint to
  // analyze first stands above it.
  const isAtService = studyHandKey(hand) !== null;
  useOccupation();

  return (
    <div className="flex h-full flex-col">
      {isEmpty ? (
        <div className="min-h-0 flex-1 overflow-y-auto">
          {isAnalyzed || chatId ? <Welcome chat={chat} /> : <AnalyzeFirst />}
        </div>
      ) : (
        <Conversation chat={chat} feedbackChatId={chatId} />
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

/**
 * A click asks at once, without passing through the field. Four questions are offered here, while
 * the field gets the whole list to search.
 */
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
