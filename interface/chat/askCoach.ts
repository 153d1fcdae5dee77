import type {
  CoachChatRequest,
  CoachChatResponse,
  CoachHistoryMessage,
  CoachStreamEvents,
  CoachText,
} from '../../bridge/service';
import { apiClient, type Realtime } from '../service';
import { coachTurnWatch } from './coachTurnWatch';
import { createPacedTextReveal } from './pacedTextReveal';
import { type CoachToolStep, toolStepOf } from './toolSteps';

/** How the streams of a subject are called: "coach_1700000000000_k3j2h1g9f" on "coach-hand-coach_1700000000000_k3j2h1g9f". */
export type StreamNames = {
  idPrefix: string;
  channelPrefix: string;
  /** The service is told the id, too. */
  isIdSent?: boolean;
};

export type AskedQuestion = Pick<CoachChatRequest, 'message' | 'chatId' | 'focusSnapshot'> & {
  /** What a new chat is about. */
  about: Pick<CoachChatRequest, 'handId' | 'drillSpotId'>;
};

/** What becomes of a question. */
export type ReplyListener = {
  /** The text so far. */
  onText: (text: string) => void;
  /** The first words are on their way. */
  onWriting: () => void;
  onTool: (step: CoachToolStep) => void;
  onThought: (snippet: string) => void;
  /** Null when the service no longer knows the chat that was to go on. Also told when nobody waits for the reply any more. */
  onChat: (chatId: string | null) => void;
  onEnd: (end: ReplyEnd) => void;
};
export type ReplyEnd =
  /** `isStreamed`: the steps that were told belong to it. */
  | { kind: 'done'; text: string; isStreamed: boolean }
  /** The coach began, and could not finish. */
  | { kind: 'unfinished'; canRetry: boolean; reason?: string }
  /** The hand is still being solved. */
  | { kind: 'notReady'; message: string }
  | { kind: 'unsent' };

const REQUEST_LASTS_MS = 180_000;
/** Whatever gets lost on the way, the player is told in the end. */
const REPLY_COMES_WITHIN_MS = 330_000;
/** Else the request overtakes its channel, and the first words are lost. */
const LISTENS_WITHIN_MS = 1000;
const STREAM_BEGINS_WITHIN_MS = 1500;
const NOT_READY = 'This hand is still being solved. Coach opens once its score is ready.';

/**
 * Sends one question. Its reply can come by several roads, of which the first counts: the stream, the answer of the request, the
 * turn or the history of the chat. Answers what drops the question: then only the id of its chat is still told.
 */
export function askCoach(
  { message, about, chatId, focusSnapshot }: AskedQuestion,
  { streams, realtime, listener }: { streams: StreamNames; realtime: Realtime; listener: ReplyListener },
): () => void {
  const streamId = `${streams.idPrefix}_${Date.now()}_${Math.random().toString(36).slice(2, 11)}`;
  const streamChannel = streams.channelPrefix + streamId;
  let isSettled = false;
  let lastEventAtMs = 0;
  let stopWatch = () => {};

  const reveal = createPacedTextReveal(listener.onText);
  const heard =
    <Data>(handle: (data: Data) => void) =>
    (data: Data) => {
      lastEventAtMs = Date.now();
      if (!isSettled) handle(data ?? ({} as Data));
    };
  const channel = realtime.listen<CoachStreamEvents>(streamChannel, {
    coach_chunk: heard(chunk => reveal.push(chunk) && listener.onWriting()),
    coach_reasoning: heard(({ isThinking, snippet }) => isThinking && listener.onThought(snippet || 'Thinking...')),
    coach_tool: heard(event => {
      const step = toolStepOf(event);
      if (step) listener.onTool(step);
    }),
    coach_complete: heard(({ content = '', chatId: ofTurn }) => {
      if (ofTurn) listener.onChat(ofTurn);
      settle({ kind: 'done', text: content, isStreamed: true });
    }),
    coach_error: heard(({ message: reason, retryable }) => {
      console.error('[CoachInterface] coach_error:', reason);
      settle({ kind: 'unfinished', canRetry: retryable !== false, reason });
    }),
  });

  const deadline = setTimeout(() => settle({ kind: 'unfinished', canRetry: true }), REPLY_COMES_WITHIN_MS);

  function drop() {
    isSettled = true;
    clearTimeout(deadline);
    reveal.stop();
    stopWatch();
    channel.leave();
  }
  function settle(end: ReplyEnd) {
    if (isSettled) return;
    drop();
    listener.onEnd(end);
  }

  async function post(continued: string | undefined): Promise<void> {
    try {
      const request: CoachChatRequest = {
        ...(continued ? { chatId: continued } : about),
        message,
        focusSnapshot,
        ...(streams.isIdSent && { requestId: streamId }),
        streamChannel,
        stream: true,
        streamDeltas: true,
        detach: true,
      };
      const { data } = await apiClient.post('/v1/coach/chat', request, { timeout: REQUEST_LASTS_MS });
      takeAnswer(data, continued);
    } catch (error) {
      const { status, response } = error as { status?: number; response?: { data?: unknown } };
      const refusal = response?.data as { code?: string; message?: string } | undefined;
      if (status === 404 && continued && !lastEventAtMs) {
        console.warn('[CoachInterface] Chat not found, creating new chat:', continued);
        listener.onChat(null);
        return post(undefined);
      }
      if (isSettled || lastEventAtMs) {
        console.warn('[CoachInterface] HTTP error while stream active (harmless):', (error as Error).message);
      } else if (status === 409 && refusal?.code === 'STUDY_NOT_READY') {
        settle({ kind: 'notReady', message: refusal.message || NOT_READY });
      } else {
        console.error('Error sending message to coach:', error);
        settle({ kind: 'unsent' });
      }
    }
  }

  function takeAnswer({ status, message: reason, data = {} }: CoachChatResponse, continued: string | undefined) {
    const { turnId, turn } = data;
    const ofAnswer = data.chatId ?? continued;
    if (!['accepted', 'streaming', 'success'].includes(status))
      throw new Error(reason || 'Failed to get coach response');
    if (data.chatId) listener.onChat(data.chatId);
    if (isSettled) return;
    if (status === 'success') {
      const text = textOf(data.response) || textOf(data.content);
      if (!text) throw new Error('Coach returned no text');
      settle({ kind: 'done', text, isStreamed: false });
    } else if (status === 'streaming') {
      if (ofAnswer) setTimeout(() => void recover(ofAnswer), STREAM_BEGINS_WITHIN_MS);
    } else if (turn?.status === 'done' && turn.content?.trim()) {
      settle({ kind: 'done', text: turn.content, isStreamed: false });
    } else if (ofAnswer && turnId) {
      stopWatch = coachTurnWatch({
        apiClient,
        chatId: ofAnswer,
        turnId,
        lastEventAt: () => lastEventAtMs,
        isSettled: () => isSettled,
        onDone: ({ content = '' }) => settle({ kind: 'done', text: content, isStreamed: false }),
        onFailed: () => settle({ kind: 'unfinished', canRetry: true }),
      });
    }
  }

  /** For a stream that has ended before anybody listened. */
  async function recover(ofAnswer: string) {
    if (isSettled || lastEventAtMs) return;
    console.warn('[CoachInterface] stream finished but no events arrived — recovering from history');
    let text: string | null = null;
    try {
      const { data } = await apiClient.get(`/v1/coach/chat/${encodeURIComponent(ofAnswer)}`);
      text = replyIn(data.data.messages, message);
    } catch (error) {
      console.error('[CoachInterface] recovery fetch failed:', error);
    }
    settle(text === null ? { kind: 'unfinished', canRetry: true } : { kind: 'done', text, isStreamed: false });
  }

  void Promise.race([
    channel.isHeard.catch(error => console.warn('[CoachInterface] No stream (non-fatal):', error)),
    new Promise(resolve => setTimeout(resolve, LISTENS_WITHIN_MS)),
  ]).then(() => post(chatId));
  return drop;
}

function textOf(said: CoachText | undefined): string {
  const text = typeof said === 'object' ? said.text || said.content : said;
  return typeof text === 'string' && text.trim() ? text : '';
}

/** The last words of a chat, when they answer this very question. */
function replyIn(messages: readonly CoachHistoryMessage[], question: string): string | null {
  const [asked, reply] = messages.slice(-2);
  const isReply = asked?.role === 'user' && asked.content === question && reply?.role === 'assistant';
  if (!isReply || reply.metadata?.isInitialAnalysis || typeof reply.content !== 'string') return null;
  return reply.content.trim() ? reply.content : null;
}
