import type { NamedId } from './hands';

/** The coach: questions about a hand, and what became of his answers. */
export type CoachService = {
  /** Accepted at once. The text comes on the channel that the request names. */
  'POST /v1/coach/chat': { body: CoachChatRequest; answer: CoachChatResponse };
  'GET /v1/coach/chat/:chatId': { answer: CoachChatHistory };
  'GET /v1/coach/chat/:chatId/turns/:turnId': { answer: { status: 'success'; data: CoachTurn } };
  /** The same for chats as `POST /v1/hands/known` for hands. */
  'POST /v1/coach/chats/known': { body: { named: NamedId[] }; answer: { data: boolean[] } };
  'POST /v1/coach/chats/:chatId/feedback': { body: CoachFeedback; answer: { status: 'success' } };
};

export type CoachChatRequest = {
  message: string;
  /** The chat that goes on. Without one, what a new chat is about. */
  chatId?: string;
  handId?: string;
  drillSpotId?: string;
  focusSnapshot?: FocusSnapshot | null;
  requestId?: string;
  streamChannel?: string;
  stream?: true;
  streamDeltas?: true;
  detach?: true;
};

/** The decision that the player looks at. */
export type FocusSnapshot = {
  index: number;
  street?: string;
  actionIndex?: number;
  /** The replay stands before the first action, as it opens: he looks at the hand, and not yet at a decision of it. */
  isAtStart?: true;
};

export type CoachChatResponse = {
  status: 'accepted' | 'streaming' | 'success' | (string & {});
  message?: string;
  data?: {
    chatId?: string;
    /** Of an accepted question. */
    turnId?: string;
    turn?: CoachTurn;
    /** The whole reply, where nothing is streamed. */
    response?: CoachText;
    content?: CoachText;
  };
};
export type CoachText = string | { text?: string; content?: string };

/** A question and its reply. Any other status says that it is still being written. */
export type CoachTurn = { status: 'done' | 'failed' | (string & {}); content?: string };

export type CoachChatHistory = {
  status: 'success' | (string & {});
  data: { _id: string; messages: CoachHistoryMessage[] };
};
export type CoachHistoryMessage = {
  role: 'user' | 'assistant' | (string & {});
  /** A record where the message is no text for the player. */
  content: string | Record<string, unknown>;
  timestamp?: string;
  metadata?: { isInitialAnalysis?: boolean; isDrillContext?: boolean };
};

export type CoachFeedback = { rating: 'up' | 'down'; comment?: string; messageText: string; platform: string };

/** What is told on the channel of a question. */
export type CoachStreamEvents = {
  coach_chunk: CoachChunk;
  coach_reasoning: { isThinking?: boolean; snippet?: string };
  coach_tool: { id?: string; tool?: string; label?: string; status?: string };
  coach_complete: { content?: string; chatId?: string };
  coach_error: { message?: string; retryable?: boolean };
};

/** The whole text so far, or the next piece of it. */
export type CoachChunk = {
  content?: string;
  delta?: string;
  seq?: number;
  /** The text starts over with this piece. */
  reset?: boolean;
};
