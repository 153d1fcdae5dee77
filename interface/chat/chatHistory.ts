import type { CoachHistoryMessage } from '../../bridge/service';
import type { CoachChatMessage } from './coachChat';

/** A stored chat as it was seen. It begins with the hand and its first analysis, which stand elsewhere. */
export const historyMessages = (messages: readonly CoachHistoryMessage[], unfinishedText: string): CoachChatMessage[] =>
  messages.flatMap(({ role, content, timestamp, metadata }, place): CoachChatMessage[] => {
    const isReply = role === 'assistant';
    if (place === 0 || (isReply && (place === 1 || metadata?.isInitialAnalysis))) return [];
    const message = { id: `msg-${place}`, timestamp: timestamp ?? Date.now(), isUser: role === 'user' };
    if (typeof content === 'string') return [{ ...message, text: content, isAnalysis: isReply && place === 2 }];
    return isReply ? [{ ...message, text: unfinishedText, isError: true }] : [];
  });
