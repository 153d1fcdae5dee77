import { createStore } from 'zustand/vanilla';
import { createLatest } from '../kit/latest';
import { apiClient, createRealtime } from '../service';
import { type AskedQuestion, askCoach, type ReplyEnd, type StreamNames } from './askCoach';
import { historyMessages } from './chatHistory';
import { createStatusLine } from './statusLine';
import { type CoachToolStep, finishedSteps, withToolStep } from './toolSteps';

export type CoachChatMessage = {
  id: number | string;
  /** Of a reply that is still being written, what is shown of it. */
  text: string;
  isUser: boolean;
  timestamp: number | string;
  isStreaming?: boolean;
  isError?: boolean;
  /** The coach doesn't answer such questions, and says so. */
  isNotice?: boolean;
  /** The question to send again. */
  retryText?: string;
  tools?: CoachToolStep[];
  /** Shown as formatted text in any case. */
  isAnalysis?: boolean;
};

export type CoachChatState = {
  messages: CoachChatMessage[];
  /** Null until the service has named the chat. */
  chatId: string | null;
  /** A reply is awaited, and none of its text is there. */
  isWaiting: boolean;
  /** What the coach does meanwhile. */
  status: string;
};

/** What he says when something goes wrong. */
export type CoachChatTexts = {
  unfinished: string;
  unsent: string;
  /** The service's own reason takes the place of `unfinished`, where it gives one. */
  isReasonTold?: boolean;
};

/** `onChat` hears the id of the chat for as long as the request may bring it: also when the player has gone on to something else. */
export type NewQuestion = AskedQuestion & {
  isRetry?: boolean;
  onChat: (chatId: string | null) => void;
};

const REPLY_READ_EVERY_MS = 2000;

const EMPTY: CoachChatState = { messages: [], chatId: null, isWaiting: false, status: '' };

/** A conversation with the coach about one thing after the other. It draws nothing, and whoever shows it knows what it is about. */
export function createCoachChat({ streams, texts }: { streams: StreamNames; texts: CoachChatTexts }) {
  const store = createStore<CoachChatState>(() => EMPTY);
  const realtime = createRealtime();
  const status = createStatusLine(line => store.setState({ status: line }));
  const history = createLatest();
  let current: { replyId: number; drop: () => void } | null = null;
  /** A new object for each thing that is talked about, by which what comes late for an older one is known. */
  let talk = {};
  let lastId = 0;

  /** By the time, and never the same twice. */
  function newId(): number {
    lastId = Math.max(Date.now(), lastId + 1);
    return lastId;
  }
  const add = (message: CoachChatMessage) => store.setState(({ messages }) => ({ messages: [...messages, message] }));
  const change = (id: number, changes: (message: CoachChatMessage) => Partial<CoachChatMessage>) =>
    store.setState(({ messages }) => ({
      messages: messages.map(message => (message.id === id ? { ...message, ...changes(message) } : message)),
    }));
  const remove = (id: number | string) =>
    store.setState(({ messages }) => ({ messages: messages.filter(message => message.id !== id) }));

  function endWaiting() {
    status.stop();
    if (store.getState().isWaiting) store.setState({ isWaiting: false });
  }

  /** A reply that is cut off ends where it is. */
  function cutOff() {
    if (!current) return;
    const { replyId, drop } = current;
    current = null;
    drop();
    endWaiting();
    const isEmpty = store.getState().messages.some(({ id, text }) => id === replyId && text === '');
    if (isEmpty) remove(replyId);
    else change(replyId, ({ tools = [] }) => ({ isStreaming: false, tools: finishedSteps(tools) }));
  }

  function reset(chatId: string | null = null) {
    history.drop();
    cutOff();
    endWaiting();
    talk = {};
    store.setState({ ...EMPTY, chatId });
  }

  async function readMessages(chatId: string) {
    const { data } = await apiClient.get(`/v1/coach/chat/${encodeURIComponent(chatId)}`);
    return data.status === 'success' ? historyMessages(data.data.messages, texts.unfinished) : null;
  }

  /** For a reply that was still being written when the player came back: it comes when it is whole. */
  async function awaitReply(chatId: string, isWanted: () => boolean) {
    store.setState({ isWaiting: true });
    status.start();
    for (;;) {
      await new Promise(resolve => setTimeout(resolve, REPLY_READ_EVERY_MS));
      if (!isWanted()) return;
      const messages = await readMessages(chatId).catch(() => null); // the next look asks for the same again
      if (!isWanted()) return;
      if (!messages || messages.at(-1)?.isUser) continue;
      endWaiting();
      return store.setState({ messages });
    }
  }

  return {
    store,
    prepare: realtime.prepare,

    ask({ isRetry = false, onChat, ...question }: NewQuestion) {
      history.drop();
      cutOff();
      const { message } = question;
      if (!isRetry) add({ id: newId(), text: message, isUser: true, timestamp: Date.now() });
      const replyId = newId();
      add({ id: replyId, text: '', isUser: false, timestamp: Date.now(), isStreaming: true, tools: [] });
      store.setState({ isWaiting: true });
      status.start();

      const ownTalk = talk;
      let knownId = question.chatId ?? null;
      const drop = askCoach(question, {
        streams,
        realtime,
        listener: {
          onText: text => change(replyId, () => ({ text })),
          onWriting: endWaiting,
          onTool: step => change(replyId, ({ tools = [] }) => ({ tools: withToolStep(tools, step) })),
          onThought: status.think,
          onChat: chatId => {
            if (talk === ownTalk) store.setState({ chatId });
            if (chatId !== knownId) onChat(chatId);
            knownId = chatId;
          },
          onEnd: end => {
            current = null;
            endWaiting();
            change(replyId, ({ tools = [] }) => ({ isStreaming: false, ...endedReply(end, message, tools, texts) }));
          },
        },
      });
      current = { replyId, drop };
    },

    /** Says something that nobody at the service was asked for. */
    addNote: (text: string) => add({ id: newId(), text, isUser: false, timestamp: Date.now(), isError: true }),
    remove,
    /** Begins anew, for another thing to talk about. */
    reset,

    /** Shows what was said before. */
    async readHistory(chatId: string) {
      reset(chatId);
      const isWanted = history.begin();
      try {
        const messages = await readMessages(chatId);
        if (!isWanted() || !messages) return;
        store.setState({ messages });
        if (messages.at(-1)?.isUser) void awaitReply(chatId, isWanted);
      } catch (error) {
        console.error('Failed to load coach chat:', error);
        if (isWanted()) store.setState(EMPTY);
      }
    },

    close() {
      reset();
      realtime.disconnect();
    },
  };
}

function endedReply(
  end: ReplyEnd,
  question: string,
  tools: readonly CoachToolStep[],
  texts: CoachChatTexts,
): Partial<CoachChatMessage> {
  switch (end.kind) {
    case 'done': {
      const notice = offTopicNotice(end.text);
      if (notice) return { text: notice, tools: [], isNotice: true };
      return { text: end.text, tools: end.isStreamed ? finishedSteps(tools) : [] };
    }
    case 'notReady':
      return { text: end.message, tools: [] };
    case 'unfinished':
      return {
        text: (texts.isReasonTold && end.reason) || texts.unfinished,
        tools: [],
        isError: true,
        retryText: end.canRetry ? question : undefined,
      };
    case 'unsent':
      return { text: texts.unsent, tools: [], isError: true, retryText: question };
  }
}

/** A question about something else is answered with a record in place of a text. */
function offTopicNotice(text: string): string | null {
  if (!text.trimStart().startsWith('{')) return null;
  try {
    const { type, message } = JSON.parse(text);
    return type === 'off_topic' && typeof message === 'string' ? message : null;
  } catch {
    return null; // a text that begins like one
  }
}
