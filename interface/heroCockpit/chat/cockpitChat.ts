import type { FocusSnapshot } from '../../../bridge/service';
import { type CoachChatMessage, createCoachChat } from '../../chat/coachChat';
import { progressStore } from '../../progress/progressStore';

const SORRY = 'Sorry, something went wrong. Please try again.';

/** What a question is about at the moment when it is asked. */
export type CockpitSubject = {
  handId: string | null;
  /** The chat that the hand has already. */
  chatId: string | null;
  focus: FocusSnapshot;
};

export type CockpitChat = ReturnType<typeof createCockpitChat>;

/** The conversation about the hand in a cockpit. It goes on in the chat that the first answer names. */
export function createCockpitChat(subject: () => CockpitSubject) {
  const chat = createCoachChat({
    streams: { idPrefix: 'cockpit', channelPrefix: 'coach-hand-', isIdSent: true },
    texts: { unfinished: SORRY, unsent: SORRY, isReasonTold: true },
  });

  function ask(text: string, isRetry = false) {
    const message = text.trim();
    if (!message || isReplying(chat.store.getState())) return;
    const { handId, chatId, focus } = subject();
    void progressStore.getState().completeTask('askCoach');
    chat.ask({
      message,
      chatId: chat.store.getState().chatId ?? chatId ?? undefined,
      about: handId === null ? {} : { handId },
      focusSnapshot: focus,
      isRetry,
      onChat: () => {},
    });
  }

  return {
    store: chat.store,
    ask: (text: string) => ask(text),
    retry({ id, retryText }: CoachChatMessage) {
      if (!retryText || isReplying(chat.store.getState())) return;
      chat.remove(id);
      ask(retryText, true);
    },
    close: chat.close,
  };
}

/** One question at a time: the next one waits until the reply is whole. */
export const isReplying = ({ messages }: { messages: readonly CoachChatMessage[] }) =>
  messages.at(-1)?.isStreaming ?? false;
