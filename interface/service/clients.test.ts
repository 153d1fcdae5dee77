/*
 * Runs the clients against a real HTTP server on this computer and looks at what they send and how
 * they fail. The server answers with whatever `answer` holds and notes url and token in
 * `received`, while the page bridge hands out `tokenAnswer`. A test sets these before its request,
 * and they are put back before the next one together with an empty token.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { apiClient } from './apiClient';
import { outside } from './outside';
import type { RequestError, RequestOptions } from './request';
import { userApiClient } from './userApiClient';

// What is asked for doesn't matter here.
const get = apiClient.get as (path: string, options?: RequestOptions) => Promise<unknown>;
const post = apiClient.post as (path: string, body: unknown) => Promise<unknown>;

let service: Server;
let answer = { status: 200, body: {} as unknown };
const received: { url?: string; token?: string }[] = [];
let tokenAnswer = { success: true, token: 'secret' as string | null };

beforeAll(async () => {
  service = createServer((request, response) => {
    received.push({ url: request.url, token: request.headers.authorization });
    response.writeHead(answer.status, { location: 'http://127.0.0.1:1/elsewhere' }).end(JSON.stringify(answer.body));
  });
  await new Promise<void>(resolve => service.listen(0, '127.0.0.1', resolve));
  outside.serviceUrl = `http://127.0.0.1:${(service.address() as AddressInfo).port}/api`;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterAll(() => void service.close());

beforeEach(() => {
  received.length = 0;
  answer = { status: 200, body: {} };
  tokenAnswer = { success: true, token: 'secret' };
  apiClient.setAccessToken(null);
  givePageBridge({ auth: { getToken: async () => tokenAnswer } });
});

// A 401 clears the token, and so does the word "token" in the message, in upper or lower case,
// even with status 500. Public paths keep it. The last row loses it although `public` is sent,
// since that parameter is not part of the path's text.
test.each<[string, number, string, boolean]>([
  ['/v1/leak-patterns', 401, 'No', false],
  ['/v1/leak-patterns', 500, 'Bad TOKEN count', false],
  ['/v1/leak-patterns', 403, 'Not for you', true],
  ['/v1/hands/analyze-text', 401, 'No', true],
  ['/v1/hands/5?isVirtual=true', 401, 'No', true],
  ['/v1/hands/5', 401, 'No', false],
])('%s refused with %i "%s": the token is kept: %s', async (path, status, message, isKept) => {
  answer = { status, body: { message, code: 'why' } };
  await expect(get(path, { params: { public: true } })).rejects.toMatchObject({
    message,
    status,
    response: { status, data: { code: 'why' } },
  });
  expect(apiClient.accessToken).toBe(isKept ? 'secret' : null);
});

test('a refused solve says why in a record of its own', async () => {
  answer = { status: 404, body: { error: { code: 'SOLVE_NOT_FOUND', message: 'There is no such solve.' } } };
  await expect(get('/v1/solves/7')).rejects.toMatchObject({ message: 'There is no such solve.', status: 404 });
});

test('a request that was given up says so by its name', async () => {
  await expect(get('/v1/hands', { signal: AbortSignal.abort() })).rejects.toMatchObject({ name: 'AbortError' });
  const silent = createServer(() => {});
  await new Promise<void>(resolve => silent.listen(0, '127.0.0.1', resolve));
  const { serviceUrl } = outside;
  // The address is shared by the whole file, so it is put back for the later tests.
  outside.serviceUrl = `http://127.0.0.1:${(silent.address() as AddressInfo).port}`;
  await expect(get('/v1/hands', { timeout: 20 })).rejects.toMatchObject({ name: 'TimeoutError' });
  outside.serviceUrl = serviceUrl;
  // The silent server never answers, so its open connection is closed first; `close` alone would
  // wait for it.
  silent.closeAllConnections();
  silent.close();
});

test('without a new token the last one goes along', async () => {
  await get('/v1/hands', { params: { limit: 5, room: null } });
  tokenAnswer = { success: false, token: null };
  await post('/v1/hands', {});
  expect(received).toEqual([
    { url: '/api/v1/hands?limit=5', token: 'Bearer secret' },
    { url: '/api/v1/hands', token: 'Bearer secret' },
  ]);
});

// `/../v1` begins with a slash but resolves from `/api/../v1` to `/v1`, outside the root. The
// others lack the slash. The refusal comes before sending, so `received` stays empty.
test.each(['http://127.0.0.1:1/v1', '@127.0.0.1:1/v1', '/../v1', '.evil.test/v1'])(
  'no client sends the token to %s',
  async path => {
    await expect(get(path)).rejects.toThrow('is no path of the service');
    expect(received).toEqual([]);
  },
);

test('the token does not follow a redirection, and a lost network keeps it', async () => {
  // A redirection makes `fetch` fail, so there is no response, no status and no message that could
  // clear the token.
  answer.status = 302;
  const error = (await get('/v1/hands').catch(error => error)) as RequestError;
  expect([error.status, error.response, apiClient.accessToken]).toEqual([undefined, undefined, 'secret']);
});

test('the profile is what the answer wraps', async () => {
  answer.body = { data: { created_at: '2026-01-02' } };
  // The client wraps the body in `data`, and the body has a `data` of its own.
  expect(await userApiClient.getProfile()).toEqual({ created_at: '2026-01-02' });
  expect(received).toEqual([{ url: '/api/v1/my-profile', token: 'Bearer secret' }]);
});
