/*
 * Tests `createConnection` without a network or a browser. An event emitter stands in for the
 * socket: a test emits `message` or `close` as a page would cause them, and what the connection
 * sends lands in `heard`. Requests run asynchronously, so their answers are waited for, while
 * events sent to the page can be checked at once.
 */
import { EventEmitter } from 'node:events';
import { expect, onTestFinished, test, vi } from 'vitest';
import { type Handlers, JsonText } from '../../bridge/requests';
import { PATHS } from './address';
import { createConnection } from './connection';
import { pack, type ToPage } from './messages';

/** A page at the other end of the socket, and what it has heard. */
function connected(handlers: Partial<Handlers>, onLost?: () => void) {
  const heard: string[] = [];
  const socket = Object.assign(new EventEmitter(), { send: (text: string) => heard.push(text) });
  // The listeners for notices may be empty because each message in these tests carries an id and
  // so counts as a request.
  const connection = createConnection(handlers as Handlers, {} as never, onLost);
  connection.accept(socket as never);
  return {
    connection,
    socket,
    heard,
    async ask(request: string, ...args: unknown[]): Promise<ToPage> {
      socket.emit('message', JSON.stringify({ id: 7, request, args: pack(args) }));
      // Taking the answer out leaves `heard` empty for the next call. Calls must therefore follow
      // one another: two at once could leave two answers, and the length would not be 1.
      await vi.waitFor(() => expect(heard).toHaveLength(1));
      return JSON.parse(heard.pop()!);
    },
  };
}

test('absent arguments arrive absent, also between others, and null stays null', async () => {
  // JSON writes an undefined array item as null, and null would not trigger a default such as `_id
  // = 5`.
  const updateSession = vi.fn(async (_id = 5, _changes?: unknown) => ({ success: true }) as const);
  const page = connected({ 'db:updateSession': updateSession });
  await page.ask('db:updateSession', undefined, { title: null });
  expect(updateSession).toHaveBeenCalledWith(undefined, { title: null });
});

test('finished JSON text passes as it is', async () => {
  // The odd spaces would vanish if the text were parsed and written again. For the same reason
  // this test compares the raw message and doesn't use `ask`, which parses it.
  const json = '[ {"id" : 1} ]';
  const page = connected({ 'db:getHands': async () => new JsonText(Buffer.from(json)) });
  page.socket.emit('message', JSON.stringify({ id: 7, request: 'db:getHands', args: {} }));
  await vi.waitFor(() => expect(page.heard).toEqual([`{"id":7,"answer":${json}}`]));
});

test('a large answer waits at an address that nobody can guess, and is handed out once', async () => {
  // With quotes and brackets the JSON has 300,004 characters, above the limit of 262,144.
  const names = ['ä'.repeat(300_000)];
  const page = connected({ 'db:getCashoutHeroes': async () => names });
  const { address } = (await page.ask('db:getCashoutHeroes')) as { address: string };
  const key = address.slice(PATHS.largeAnswers.length);
  expect(key).toHaveLength(36);
  expect(page.connection.takeLargeAnswer(key)).toBe(JSON.stringify(names));
  expect(page.connection.takeLargeAnswer(key)).toBeUndefined();
});

test('a failed request answers why', async () => {
  const page = connected({ 'db:getHand': () => Promise.reject(new Error('no such hand')) });
  expect(await page.ask('db:getHand', 1)).toEqual({ id: 7, error: 'no such hand' });
  // Every plain object inherits `constructor`, so a simple lookup would find a function here. Only
  // the handlers' own names count.
  expect(await page.ask('constructor')).toEqual({ id: 7, error: 'No handler for "constructor"' });
});

test('a page that is gone is told nothing', () => {
  const page = connected({});
  page.connection.send('navigate', '/settings');
  page.socket.emit('close');
  page.connection.send('navigate', '/hands');
  expect(page.heard).toEqual(['{"event":"navigate","payload":{"0":"/settings"}}']);
});

test('a page that reloads comes back by itself, and one that stays away is missed', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const onLost = vi.fn();
  const page = connected({}, onLost);
  let socket: EventEmitter = page.socket;
  // Each absence of 2,500 ms stays below the 5,000 ms allowed. The second one ends just when the
  // timer of the first close would run out, so `accept` must have cleared that timer or `onLost`
  // would be called.
  for (let reload = 0; reload < 3; reload++) {
    socket.emit('close');
    vi.advanceTimersByTime(2500); // while it is away, the time of an earlier reload may end
    socket = Object.assign(new EventEmitter(), { send: () => {} });
    page.connection.accept(socket as never);
  }
  vi.advanceTimersByTime(10_000);
  expect(onLost).not.toHaveBeenCalled();
  socket.emit('close');
  vi.advanceTimersByTime(10_000);
  expect(onLost).toHaveBeenCalledOnce();
});
