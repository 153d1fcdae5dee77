/*
 * Drives the page's bridge over a fake socket: the tests read what it sends and speak for the main
 * process. Each test gets a new bridge and socket, so no subscription outlives its test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../../../bridge/desktopBridge';
import { pack } from '../messages';
import { createBridge } from './bridge';
import { connect } from './connection';

/** The page's end of the bridge, with its socket in our hand. */
class Socket extends EventTarget {
  static readonly OPEN = 1;
  readonly readyState = Socket.OPEN;
  readonly sent: string[] = [];
  send = (text: string) => this.sent.push(text);
  /**
   * Goes through JSON text as on a real socket, so a value that is undefined is left out on the
   * way.
   */
  hear = (message: object) => this.dispatchEvent(new MessageEvent('message', { data: JSON.stringify(message) }));
  tell = (event: string, ...payload: unknown[]) => this.hear({ event, payload: pack(payload) });
}
let socket: Socket;
let bridge: DesktopBridge;

beforeEach(() => {
  vi.stubGlobal('location', { host: 'ostelvan.localhost' });
  // Has to be in place before connect() runs, which makes the socket. The constructor hands it to
  // the tests.
  vi.stubGlobal(
    'WebSocket',
    class extends Socket {
      constructor() {
        super();
        socket = this;
      }
    },
  );
  bridge = createBridge(connect(), 'linux');
});

test('a request ends with its own answer, in whatever order they come', async () => {
  const answers = [bridge.db.getSettings(), bridge.contextMenu.show([]), bridge.db.getHand(3)];
  expect(socket.sent.map(text => JSON.parse(text).request)).toEqual([
    'db:getAllPreferences',
    'context-menu:show',
    'db:getHand',
  ]);
  // The ids follow the order of the calls above, and the answers come as 3, 1, 2. The one for 2
  // carries no value, so its request ends with undefined.
  socket.hear({ id: 3, error: 'gone' });
  socket.hear({ id: 1, answer: { theme: 'dark' } });
  socket.hear({ id: 2 });
  expect(await Promise.allSettled(answers)).toEqual([
    { status: 'fulfilled', value: { theme: 'dark' } },
    { status: 'fulfilled', value: undefined },
    { status: 'rejected', reason: new Error('gone') },
  ]);
});

test('"on" hears a whole event, a named subscription its first value', () => {
  const [all, first] = [vi.fn(), vi.fn()];
  bridge.on('vov:classification-progress', all);
  bridge.vov.onClassificationProgress(first);
  socket.tell('vov:classification-progress', { processed: 1 }, 'more');
  expect(all).toHaveBeenCalledWith({ processed: 1 }, 'more');
  // Compares the whole list of calls, so a second argument such as 'more' would fail here.
  expect(first.mock.calls).toEqual([[{ processed: 1 }]]);
});

test('a subscription ends alone, and those of the classification also together', () => {
  const listener = vi.fn();
  const end = bridge.on('vov:classification-complete', listener);
  // The same function a second time counts as a subscription of its own: one event calls it twice.
  bridge.on('vov:classification-complete', listener);
  socket.tell('vov:classification-complete');
  expect(listener).toHaveBeenCalledTimes(2);
  end();
  // Ending twice must not take the other subscription along. One is left, so the next event brings
  // the count from 2 to 3.
  end();
  socket.tell('vov:classification-complete');
  expect(listener).toHaveBeenCalledTimes(3);
  // Also ends a subscription that was made with "on", so the count stays at 3.
  bridge.vov.removeClassificationListeners();
  socket.tell('vov:classification-complete');
  expect(listener).toHaveBeenCalledTimes(3);
});
