/*
 * Ties a coach chat to whatever spot is on screen when a question is asked. Each question goes on
 * in the chat whose id the store holds, if there is one. A retry takes the old message out and
 * sends its text again the same way.
 */
import { analytics } from '../../analytics';
import { type CoachChatMessage, createCoachChat } from '../../chat/coachChat';
import { progressStore } from '../../progress/progressStore';

const SORRY = 'Sorry, I encountered an error. Please try again.';

/** The conversation about the spot on screen. `reset` ends it when the next one stands there. */
export function createDrillChat(spotId: () => string | undefined) {
  const chat = createCoachChat({
    streams: { idPrefix: 'drill', channelPrefix: 'coach-drill-', isIdSent: true },
    texts: { unfinished: SORRY, unsent: SORRY, isReasonTold: true },
  });

  function ask(message: string, isRetry = false) {
    const drillSpotId = spotId();
    // Without a spot nothing is sent, counted in analytics or ticked off as a task.
    if (!drillSpotId) return;
    const { chatId } = chat.store.getState();
    analytics.drillChatMessage({
      spot_id: drillSpotId,
      message_length: message.length,
      has_existing_chat: chatId !== null,
    });
    void progressStore.getState().completeTask('askCoach');
    chat.ask({ message, chatId: chatId ?? undefined, about: { drillSpotId }, isRetry, onChat: () => {} });
  }

  return {
    store: chat.store,
    prepare: chat.prepare,
    reset: () => chat.reset(),
    close: chat.close,
    // Takes the message alone, so callers can't set `isRetry`.
    ask: (message: string) => ask(message),
    retry({ id, retryText }: CoachChatMessage) {
      if (!retryText) return;
      chat.remove(id);
      ask(retryText, true);
    },
  };
}
