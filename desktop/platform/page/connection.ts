/*
 * Carries all talk between page and application over one WebSocket, as JSON. A request gets a
 * number and leaves its promise in a map; the answer with that number settles it, either directly
 * or by fetching a large answer from an address. Events go to the listeners of their name, while
 * context menus and desktop notices go to one handler each, which does nothing until it is set.
 */
import type { ContextMenuItem } from '../../../bridge/requests';
import { PATHS } from '../address';
import { type DesktopNotice, type FromPage, type Notices, pack, type ToPage, unpack } from '../messages';

export type PageConnection = ReturnType<typeof connect>;
type Listener = (...payload: unknown[]) => void;

/** The page's end of the bridge. What is asked before the socket is open waits for it. */
export function connect() {
  const socket = new WebSocket(`ws://${location.host}${PATHS.socket}`);
  const opened = new Promise(resolve => socket.addEventListener('open', resolve));
  const requests = new Map<number, { resolve: (answer: unknown) => void; reject: (error: Error) => void }>();
  const subscriptions = new Map<string, Set<{ listener: Listener }>>();
  let lastId = 0;
  let showContextMenu = (_items: ContextMenuItem[]) => {};
  let showDesktopNotice = (_notice: DesktopNotice) => {};

  const send = (message: FromPage) => {
    const text = JSON.stringify(message); // now, since the caller may change it while we wait
    // Messages that wait go out in the order in which they were sent, since the callbacks of one
    // promise run in that order.
    if (socket.readyState === WebSocket.OPEN) socket.send(text);
    else void opened.then(() => socket.send(text));
  };

  socket.addEventListener('message', ({ data }) => {
    const message: ToPage = JSON.parse(data);
    // The kinds are told apart by the key they carry; what has none of these three is the answer
    // to a request.
    if ('event' in message) tellListeners(message.event, unpack(message.payload));
    else if ('contextMenu' in message) showContextMenu(message.contextMenu);
    else if ('desktopNotice' in message) showDesktopNotice(message.desktopNotice);
    else settle(message);
  });
  socket.addEventListener('close', () => {
    // No answer can come over a closed socket, so whoever still waits gets an error instead of
    // waiting forever.
    for (const { reject } of requests.values()) reject(new Error('The application has ended'));
  });

  function settle(message: Extract<ToPage, { id: number }>) {
    const { resolve, reject } = requests.get(message.id)!;
    // From here on a closing socket no longer rejects this request: a large answer depends on its
    // fetch alone.
    requests.delete(message.id);
    if ('error' in message) reject(new Error(message.error));
    else if ('address' in message) fetchAnswer(message.address).then(resolve, reject);
    else resolve(message.answer);
  }

  function tellListeners(event: string, payload: unknown[]) {
    // A copy, so a listener that adds or removes others doesn't change who hears this event.
    for (const { listener } of [...(subscriptions.get(event) ?? [])]) {
      try {
        listener(...payload);
      } catch (error) {
        reportError(error); // the other listeners still hear it
      }
    }
  }

  return {
    request(request: string, args: unknown[]): Promise<unknown> {
      const id = ++lastId;
      return new Promise((resolve, reject) => {
        requests.set(id, { resolve, reject });
        send({ id, request, args: pack(args) });
      });
    },
    notify: <Name extends keyof Notices>(notice: Name, ...args: Notices[Name]) =>
      send({ notice, args } as Extract<FromPage, { notice: Name }>),
    /** A listener that is added twice hears everything twice, and each answered function ends one of the two. */
    on(event: string, listener: Listener) {
      // A new object each time, because a set would keep the same function only once.
      const subscription = { listener };
      const all = subscriptions.get(event) ?? new Set();
      subscriptions.set(event, all.add(subscription));
      return () => void all.delete(subscription);
    },
    removeListeners: (event: string) => subscriptions.get(event)?.clear(),
    onContextMenu(show: typeof showContextMenu) {
      showContextMenu = show;
    },
    onDesktopNotice(show: typeof showDesktopNotice) {
      showDesktopNotice = show;
    },
  };
}

async function fetchAnswer(address: string): Promise<unknown> {
  const response = await fetch(address);
  // A fetch also succeeds with status 404, and the body "null" that comes with it would pass for a
  // real answer.
  if (!response.ok) throw new Error('The answer was not fetched in time');
  return response.json();
}
