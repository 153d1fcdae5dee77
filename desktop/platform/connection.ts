import { randomUUID } from 'node:crypto';
import type { WebSocket } from 'ws';
import type { EventChannel, Events } from '../../bridge/events';
import { type Handlers, JsonText } from '../../bridge/requests';
import { PATHS } from './address';
import { type FromPage, type Notices, pack, type ToPage, unpack } from './messages';

export type Connection = ReturnType<typeof createConnection>;
export type NoticeListeners = { [Name in keyof Notices]: (...args: Notices[Name]) => void };

/** Above this an answer is fetched like a file: over the socket it would hold up all others behind it. */
const LARGE_ANSWER_LENGTH = 256 * 1024;
const FETCHED_WITHIN_MS = 60_000;
const BACK_WITHIN_MS = 5000;

/**
 * The main process's end of the bridge: answers the page's requests and tells it what happens. `onLost` hears when the page
 * has gone and not come back, as it does after a reload.
 */
export function createConnection(handlers: Handlers, notices: NoticeListeners, onLost = () => {}) {
  const pages = new Set<WebSocket>();
  const largeAnswers = new Map<string, string | Uint8Array>();
  let missed: NodeJS.Timeout | undefined;

  async function answer(page: WebSocket, { id, request, args }: Extract<FromPage, { id: number }>) {
    try {
      if (!Object.hasOwn(handlers, request)) throw new Error(`No handler for "${request}"`);
      const handler = handlers[request as keyof Handlers] as (...args: unknown[]) => Promise<unknown>;
      const value = await handler(...unpack(args));
      page.send(answerText(id, value instanceof JsonText ? value.json : JSON.stringify(value)));
    } catch (error) {
      page.send(text({ id, error: error instanceof Error ? error.message : String(error) }));
    }
  }

  function answerText(id: number, json: string | Uint8Array | undefined): string {
    if (json === undefined) return text({ id });
    if (json.length <= LARGE_ANSWER_LENGTH) return `{"id":${id},"answer":${Buffer.from(json)}}`;
    const key = randomUUID();
    largeAnswers.set(key, json);
    setTimeout(() => largeAnswers.delete(key), FETCHED_WITHIN_MS).unref();
    return text({ id, address: PATHS.largeAnswers + key });
  }

  function tell(message: ToPage) {
    for (const page of pages) page.send(text(message));
  }

  return {
    accept(page: WebSocket) {
      clearTimeout(missed);
      pages.add(page);
      page.on('close', () => {
        pages.delete(page);
        if (pages.size === 0) missed = setTimeout(onLost, BACK_WITHIN_MS).unref();
      });
      page.on('error', error => console.warn('[Window] The page was cut off:', error));
      page.on('message', data => {
        const message: FromPage = JSON.parse(String(data));
        if ('id' in message) void answer(page, message);
        else (notices[message.notice] as (...args: unknown[]) => void)(...message.args);
      });
    },
    /** Without a page this does nothing: what happens late must not stop the program. */
    send: <Channel extends EventChannel>(event: Channel, ...payload: Events[Channel]) =>
      tell({ event, payload: pack(payload) }),
    tell,
    /** Each one is handed out once. */
    takeLargeAnswer(key: string) {
      const json = largeAnswers.get(key);
      largeAnswers.delete(key);
      return json;
    },
  };
}

const text = (message: ToPage) => JSON.stringify(message);
