/*
 * Runs the window's server on a real port and checks whom it lets in. The same six askers try a
 * page file and the WebSocket, and only the one with the right host, cookie and origin may
 * succeed. A last test breaks off connections during the handshake and then asks once more, to see
 * that the server still answers.
 */
import { createServer, type RequestListener } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { statusOf } from '../../testing/statusOf';
import { PATHS } from './address';
import { createConnection } from './connection';
import { serveWindow } from './server';

const secret = 'known to our window alone';
const connection = createConnection({} as never, {} as never);
const server = createServer();
const answerWith = (listener: RequestListener) => void server.on('request', listener);
let port: number;

beforeAll(async () => {
  const source = async () => ({ serve: () => {}, readScript: async () => 'run()' });
  const settings = Promise.resolve({ platform: 'linux', isDevelopment: false, menus: [], outside: {} });
  await serveWindow({ secret, server, answerWith }, { source, settings, connection });
  // Port 0 lets the system pick a free one, which is read back on the next line.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  port = (server.address() as AddressInfo).port;
});
afterAll(() => void server.close());

const ours = { host: 'ostelvan.localhost', cookie: `ostelvan=${secret}`, 'sec-fetch-site': 'same-origin' };
const { cookie, ...withoutCookie } = ours;
/**
 * What a WebSocket handshake has to carry. The key must be 16 bytes in base64, which makes 22
 * characters and two equals signs.
 */
const asSocket = {
  connection: 'Upgrade',
  upgrade: 'websocket',
  'sec-websocket-version': '13',
  'sec-websocket-key': `${'a'.repeat(22)}==`,
};

// Success looks different for the two: 200 for a file, 101 for a switch to the WebSocket protocol.
describe.each([
  ['a page file', PATHS.script, 200, {}],
  ['the bridge', PATHS.socket, 101, { ...asSocket, origin: 'http://ostelvan.localhost' }],
])('%s', (_what, path, granted, more) => {
  // Later entries win in these objects, so a case puts its deviation after `more`, which brings an
  // origin of its own for the bridge.
  test.each<[string, Record<string, string>, number]>([
    ['our own page', { ...ours, ...more }, granted],
    ['another local user, who can reach the port but not our window', { ...withoutCookie, ...more }, 403],
    ['a guessed secret', { ...ours, ...more, cookie: 'ostelvan=known' }, 403],
    ['another web page', { ...ours, ...more, origin: 'https://example.com', 'sec-fetch-site': 'cross-site' }, 403],
    ['a name that was pointed at this computer', { ...ours, ...more, host: 'example.com' }, 403],
    ['a plain HTTP client', { host: `127.0.0.1:0`, ...(more as object) }, 403],
  ])('for %s', async (_who, headers, status) => {
    expect(await askFor(path, headers)).toBe(status);
  });
});

// An error that nobody expects would end the application, or this test.
test('whoever breaks off in the middle of asking harms nobody', async () => {
  // The foreign host leads to a refusal, so the server is writing to a connection that is being
  // torn down.
  const headers = Object.entries({ ...asSocket, host: 'example.com' }).map(([name, value]) => `${name}: ${value}\r\n`);
  for (let visit = 0; visit < 20; visit++) {
    await new Promise<void>(resolve => {
      const socket = connect(port, '127.0.0.1', () => {
        socket.write(`GET ${PATHS.socket} HTTP/1.1\r\n${headers.join('')}\r\n`);
        // A reset, unlike an orderly end, can surface as an error on the server's socket. When it
        // arrives isn't fixed, hence the many visits.
        setImmediate(() => socket.resetAndDestroy());
      });
      socket.on('close', () => resolve());
    });
  }
  expect(await askFor(PATHS.script, ours)).toBe(200);
});

const askFor = (path: string, headers: Record<string, string>) =>
  statusOf(`http://127.0.0.1:${port}${path}`, { headers });
