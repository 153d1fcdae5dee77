import type { IncomingMessage, Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Channels } from './channels';

/** The client asks whether we are still there after this much silence. */
const ACTIVITY_TIMEOUT_S = 120;
const WITH_CLIENT_KEY = /^\/app\/\w+/;

type Message = { event: string; channel?: string; data?: unknown };

let connections = 0;

/**
 * Brings the channels to clients that speak the public protocol of hosted channels, version 7. `findPath` answers what a request
 * asks for, or null for whoever is not to have an answer.
 */
export function serveRealtime(
  server: Server,
  channels: Channels,
  findPath: (request: IncomingMessage) => string | null,
) {
  const sockets = new WebSocketServer({ noServer: true });
  server.on('upgrade', (request, socket, head) => {
    socket.on('error', () => {}); // whoever asked is gone
    const path = findPath(request);
    if (path === null) return socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
    if (!WITH_CLIENT_KEY.test(path)) return socket.end('HTTP/1.1 404 Not Found\r\n\r\n');
    sockets.handleUpgrade(request, socket, head, client => serveClient(client, channels));
  });
  return () => {
    for (const client of sockets.clients) client.terminate();
  };
}

function serveClient(client: WebSocket, channels: Channels) {
  const subscriptions = new Map<string, () => void>();
  // The protocol wants the data as JSON text inside the JSON text.
  const send = ({ data = {}, ...message }: Message) =>
    client.send(JSON.stringify({ ...message, data: JSON.stringify(data) }));

  function subscribe(channel: string) {
    if (!subscriptions.has(channel)) {
      subscriptions.set(
        channel,
        channels.subscribe(channel, ({ event, data }) => send({ event, channel, data })),
      );
    }
    send({ event: 'pusher_internal:subscription_succeeded', channel });
  }

  function unsubscribe(channel: string) {
    subscriptions.get(channel)?.();
    subscriptions.delete(channel);
  }

  client.on('message', text => {
    const { event, channel } = readMessage(String(text));
    if (event === 'pusher:ping') send({ event: 'pusher:pong' });
    if (event === 'pusher:subscribe') subscribe(channel);
    if (event === 'pusher:unsubscribe') unsubscribe(channel);
  });
  client.on('error', error => console.warn('[LocalService] A realtime client was cut off:', error));
  client.on('close', () => {
    for (const channel of [...subscriptions.keys()]) unsubscribe(channel);
  });

  connections += 1;
  const socketId = `${process.pid}.${connections}`;
  send({
    event: 'pusher:connection_established',
    data: { socket_id: socketId, activity_timeout: ACTIVITY_TIMEOUT_S },
  });
}

/** Any program on this computer can write here, so any text may come. */
function readMessage(text: string): { event: string; channel: string } {
  try {
    const { event, data } = JSON.parse(text);
    return { event: String(event), channel: String(data?.channel) };
  } catch {
    return { event: '', channel: '' };
  }
}
