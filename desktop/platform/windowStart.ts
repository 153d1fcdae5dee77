import { randomBytes } from 'node:crypto';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { isTooEarly } from './access';
import { PATHS } from './address';
import { startBrowser } from './browserProcess';
import { isDevelopment } from './environment';
import { FRAME } from './frame';
import { windowBoundsIn } from './windowBounds';

const FRAME_HEADERS = { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-store' };

export type StartedWindow = Awaited<ReturnType<typeof startWindow>>;

/**
 * The first step of every start: the browser takes longer to get ready than all that it will show. What it asks for before
 * the rest of the application is there has to wait.
 */
export async function startWindow(userData: string) {
  const secret = randomBytes(32).toString('base64url');
  let listener!: Promise<RequestListener>;
  let answerWith!: (listener: RequestListener) => void;
  const holdRequests = () => {
    listener = new Promise(resolve => {
      answerWith = resolve;
    });
  };
  holdRequests();
  let tellReady!: () => void;
  const isReady = new Promise<void>(resolve => {
    tellReady = resolve;
  });
  const server = createServer(async (request, response) => {
    tellReady();
    if (request.url === PATHS.frame) return response.writeHead(200, FRAME_HEADERS).end(FRAME); // the frame holds no secret
    if (isTooEarly(request, secret)) {
      await browser.hasCookie;
      return response.writeHead(307, { location: request.url }).end();
    }
    (await listener)(request, response);
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(isDevelopment ? 5180 : 0, '127.0.0.1', resolve);
  });

  const { port } = server.address() as AddressInfo;
  const storedBounds = windowBoundsIn(userData);
  const bounds = storedBounds.read();
  const browser = startBrowser({ port, secret, userData, bounds });
  return {
    secret,
    server,
    answerWith: (next: RequestListener) => answerWith(next),
    /** What the window asks for from now on waits until somebody else answers. */
    holdRequests,
    browser,
    /** The browser asks for the page, so it no longer needs the whole computer for itself. */
    isReady,
    storedBounds,
    bounds,
  };
}
