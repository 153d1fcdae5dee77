/*
 * Measures how fast the bridge is by opening a headless window on a page that holds little more
 * than `measure`. That function runs in the page, times bridge calls and their bare counterparts,
 * and sends the four times back through `setPreference`. The handler for it resolves `reported`,
 * which the main flow awaits before it closes the window and prints both comparisons.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { WebSocketServer } from 'ws';
import { type Handlers, JsonText } from '../../bridge/requests';
import { reportBench } from '../../testing/benchmark';
import { bundlePageScript } from './developmentPage';
import type { PageSource } from './server';

/** The bridge between a real window and this process, beside the same work over a bare socket and a bare download. */
process.env.OSTELVAN_HEADLESS = '1';
/**
 * `environment.ts` reads OSTELVAN_HEADLESS once, while it loads. Static imports run before this
 * module's own statements, so these two have to be dynamic and come after the assignment.
 */
const { openWindow } = await import('./window');
const { startWindow } = await import('./windowStart');

const REQUESTS = 20_000;
const SMALL = { text: 'x'.repeat(1000) };
/**
 * About 1,000 characters per entry, so some 50 MB, far above the 256 KB from which
 * `createConnection` hands out an address instead of the answer itself.
 */
const LARGE = JSON.stringify(Array.from({ length: 50_000 }, (_, id) => ({ id, text: 'x'.repeat(980) })));

type Times = { requestsMs: number; echoesMs: number; answerMs: number; downloadMs: number };

/** Runs in the page: `echo` is the floor for `getHand`, the download the floor for `getHands`. */
async function measure(requests: number) {
  // `measure` reaches the page as source text, so it can use nothing from this module but types;
  // that is why the number of requests is an argument. 20,000 requests make 400 turns of 50. A
  // number that 50 doesn't divide would send more than it counts.
  const AT_ONCE = 50;
  const timed = async (work: () => Promise<unknown>) => {
    const startedMs = performance.now();
    await work();
    return performance.now() - startedMs;
  };
  const inTurns = async (ask: () => Promise<unknown>) => {
    for (let done = 0; done < requests; done += AT_ONCE) await Promise.all(Array.from({ length: AT_ONCE }, ask));
  };
  const socket = new WebSocket(`ws://${location.host}/echo`);
  await new Promise(resolve => socket.addEventListener('open', resolve));
  // Echoes carry no id. They come back in the order they were sent, so the oldest waiting promise
  // belongs to the next message.
  const waiting: ((text: string) => void)[] = [];
  socket.addEventListener('message', ({ data }) => waiting.shift()!(data));
  const echo = () =>
    new Promise(resolve => {
      waiting.push(resolve);
      socket.send('x'.repeat(1000));
    });
  const { db } = window.ostelvan;
  await inTurns(() => db.getHand(1)); // warm
  // The properties are evaluated one after the other, so no measurement overlaps another.
  const times: Times = {
    echoesMs: await timed(() => inTurns(echo)),
    requestsMs: await timed(() => inTurns(() => db.getHand(1))),
    downloadMs: await timed(async () => (await fetch('/large')).json()),
    answerMs: await timed(() => db.getHands()),
  };
  await db.setPreference('times', times);
}

const source: PageSource = async server => {
  const echoes = new WebSocketServer({ noServer: true });
  // Upgrades for other paths pass untouched, as this server may have further listeners.
  server.on('upgrade', (request, socket, head) => {
    if (request.url === '/echo') {
      echoes.handleUpgrade(request, socket, head, page => page.on('message', data => page.send(String(data))));
    }
  });
  // The compiler wraps functions into a call of "__name".
  const page = `<!doctype html><script src="/__bridge.js"></script><script>const __name = f => f; (${measure})(${REQUESTS})</script>`;
  return {
    serve: (request, response) =>
      request.url === '/large'
        ? response.writeHead(200, { 'content-type': 'application/json' }).end(LARGE)
        : response.writeHead(200, { 'content-type': 'text/html' }).end(page),
    readScript: bundlePageScript,
  };
};

let report!: (times: Times) => void;
/**
 * A promise runs its executor at once, so `report` is set before a handler can call it.
 */
const reported = new Promise<Times>(resolve => {
  report = resolve;
});
const handlers: Partial<Handlers> = {
  'db:getHand': async () => SMALL as never,
  'db:getHands': async () => new JsonText(LARGE),
  'db:setPreference': async (_key, times) => {
    report(times as Times);
    return { success: true };
  },
};

/**
 * A fresh folder keeps the run away from real user data. It is removed only after the window has
 * closed, as the browser's profile usually lies in it.
 */
const userData = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const ourWindow = await openWindow({
  started: await startWindow(userData),
  source,
  menus: [],
  handlers: handlers as Handlers,
  outside: Promise.resolve({}),
  onClosed: () => {},
});
await ourWindow.isShown();
const times = await reported;
await ourWindow.close();
rmSync(userData, { recursive: true });

/**
 * For example, 20,000 requests in 4,000 ms are 5,000 a second. Here more is better, while the
 * large answer is compared in plain milliseconds.
 */
const perSecond = (ms: number) => (REQUESTS / ms) * 1000;
reportBench('Bridge: requests with 1 KB', {
  value: perSecond(times.requestsMs),
  floor: perSecond(times.echoesMs),
  unit: 'a second',
  floorName: 'a bare socket',
});
reportBench('Bridge: one answer of 50 MB', {
  value: times.answerMs,
  floor: times.downloadMs,
  unit: 'ms',
  floorName: 'a bare download',
});
process.exit();
