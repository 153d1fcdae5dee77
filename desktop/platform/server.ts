import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { WebSocketServer } from 'ws';
import { isFromOurPage } from './access';
import { ORIGIN, PATHS } from './address';
import type { Connection } from './connection';
import { isDevelopment } from './environment';
import { FRAME, FRAME_AT_START } from './frame';
import type { PageSettings } from './messages';
import { builtPage } from './pageFiles';

/** Where a request for one of the page's own files goes, and where its bridge script comes from. */
export type PageSource = {
  serve: (request: IncomingMessage, response: ServerResponse) => void;
  readScript: () => Promise<string>;
};

const DEVELOPMENT_PORT = 5180;

/** Serves the window on this computer's own address. Whatever doesn't come from our page gets a refusal and nothing else. */
export async function startServer(options: { secret: string; connection: Connection; settings: PageSettings }) {
  const { secret, connection, settings } = options;
  const server = createServer((request, response) => {
    answer(request, response).catch(error => {
      console.error(`[Window] No answer to ${request.url}:`, error);
      response.writeHead(500).end();
    });
  });
  const page = isDevelopment
    ? await (await import('./developmentPage')).developmentPage(server)
    : builtPage(join(import.meta.dirname, '..', 'interface'));

  async function answer(request: IncomingMessage, response: ServerResponse) {
    if (!isFromOurPage(request, secret)) return reply(response, FRAME_AT_START, 'text/html', 403);
    const { pathname } = new URL(request.url!, ORIGIN);
    if (pathname === PATHS.frame) return reply(response, FRAME, 'text/html');
    if (pathname === PATHS.script) return reply(response, await scriptWith(settings), 'text/javascript');
    if (!pathname.startsWith(PATHS.largeAnswers)) return page.serve(request, response);
    const json = connection.takeLargeAnswer(pathname.slice(PATHS.largeAnswers.length));
    return json === undefined ? reply(response, '', 'text/plain', 404) : reply(response, json, 'application/json');
  }

  const scriptWith = async (settings: PageSettings) =>
    `{ const pageSettings = ${JSON.stringify(settings)};\n${await page.readScript()}\n}`;

  const sockets = new WebSocketServer({ noServer: true, maxPayload: 0 });
  server.on('upgrade', (request, socket, head) => {
    if (!isFromOurPage(request, secret)) return socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
    if (request.url === PATHS.socket) sockets.handleUpgrade(request, socket, head, connection.accept);
  });

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(isDevelopment ? DEVELOPMENT_PORT : 0, '127.0.0.1', resolve);
  });
  return { port: (server.address() as AddressInfo).port };
}

function reply(response: ServerResponse, body: string | Uint8Array, type: string, status = 200) {
  response.writeHead(status, { 'content-type': `${type}; charset=utf-8`, 'cache-control': 'no-store' }).end(body);
}
