/*
 * Answers the window's HTTP requests and its WebSocket upgrades, both only after the same check of
 * the sender. A request gets the bridge script, a large answer that the connection holds ready, or
 * whatever the page's source serves. An upgrade on the socket's path is handed to the connection,
 * which talks to the page from then on.
 */
import type { IncomingMessage, Server, ServerResponse } from 'node:http';
import { WebSocketServer } from 'ws';
import { isFromOurPage } from './access';
import { ORIGIN, PATHS } from './address';
import type { Connection } from './connection';
import type { PageSettings } from './messages';
import type { StartedWindow } from './windowStart';

/** Where the page comes from: its own files, and the script that gives it the bridge. */
export type Page = {
  serve: (request: IncomingMessage, response: ServerResponse) => unknown;
  readScript: () => Promise<string>;
};
export type PageSource = (server: Server) => Promise<Page>;

type Started = Pick<StartedWindow, 'secret' | 'server' | 'answerWith'>;
type Options = { source: PageSource; settings: Promise<PageSettings>; connection: Connection };

/** Serves the window. Whoever isn't our page gets a refusal and nothing else. */
export async function serveWindow({ secret, server, answerWith }: Started, { source, settings, connection }: Options) {
  const page = await source(server);
  answerWith((request, response) => {
    answer(request, response).catch(error => {
      console.error(`[Window] No answer to ${request.url}:`, error);
      // The headers may already be out, so no error status can be relied on; cutting the
      // connection works at any point.
      response.destroy();
    });
  });

  async function answer(request: IncomingMessage, response: ServerResponse) {
    if (!isFromOurPage(request, secret))
      return reply(response, 403, 'text/plain', 'This is for the window of Ostelvan alone.');
    const { pathname } = new URL(request.url!, ORIGIN);
    if (pathname === PATHS.script) return reply(response, 200, 'text/javascript', await readScript());
    if (!pathname.startsWith(PATHS.largeAnswers)) return page.serve(request, response);
    // The rest of the path names the answer. If the connection has none under it, the reply is a
    // 404, which the page turns into an error.
    const json = connection.takeLargeAnswer(pathname.slice(PATHS.largeAnswers.length));
    return reply(response, json ? 200 : 404, 'application/json', json ?? 'null');
  }

  // The braces keep `pageSettings` out of the page's global names. Settings are awaited here, so
  // the server can start before they are ready, and the script waits for them.
  const readScript = async () =>
    `{ const pageSettings = ${JSON.stringify(await settings)};\n${await page.readScript()}\n}`;

  // The upgrade is handled below, so that the check comes before the handshake. A `maxPayload` of
  // 0 means no limit on a message's size.
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 0 });
  server.on('upgrade', (request, socket, head) => {
    // Without a listener, an error on this socket would be thrown and end the process.
    socket.on('error', () => {}); // whoever asked is gone
    if (!isFromOurPage(request, secret)) return socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
    if (request.url === PATHS.socket) sockets.handleUpgrade(request, socket, head, connection.accept);
  });
}

function reply(response: ServerResponse, status: number, type: string, body: string | Uint8Array) {
  response.writeHead(status, { 'content-type': `${type}; charset=utf-8`, 'cache-control': 'no-store' }).end(body);
}
